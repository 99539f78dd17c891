// How panels come and go: they grow a little too far and fade in, shrink and fade out.
#pragma once

#include <functional>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"

namespace quill {

class Canvas;
class CanvasGroup;

// How a panel comes or goes: PanelOpenTransition(panel, {.delay = 0.5, .independentUpdate = true}).
struct Transition {
  int speed = 1;  // divides the times
  double delay = 0;
  std::function<void()> onComplete;
  Vec2 oldScale{1, 1};             // the panel's size at rest
  bool independentUpdate = false;  // in real time, as it must be while the game is paused
};

class UIEffects {
 public:
  static constexpr double popUpScaleFactor = 0.7;
  static constexpr double popUpScaleTime = 0.7;
  static constexpr double fadeTime = 0.45;
  static constexpr double animationTime = 0.6;

  static void PanelOpenTransition(SceneObject& panel, Transition how = {});
  static void PanelCloseTransition(SceneObject& panel, Transition how = {});
  // The same for what stays active and is only drawn or not.
  static void CanvasOpenTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, Transition how = {});
  static void CanvasCloseTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, Transition how = {});

  static void PopUp(UiFrame& transform);
  static void CopyRect(const UiFrame& from, UiFrame& to);
};

// Detaches them first, so that none is left at once.
void DestroyAllChild(SceneObject& transform);

}  // namespace quill
