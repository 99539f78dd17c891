// Animations that open and close panels: they grow with a slight overshoot while fading in, and shrink while
// fading out.
#pragma once

#include <functional>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"

namespace quill {

class Canvas;
class CanvasGroup;

// Options of a panel's animation: PanelOpenTransition(panel, {.delay = 0.5, .independentUpdate = true}).
struct Transition {
  int speed = 1;  // divides the durations
  double delay = 0;
  std::function<void()> onComplete;
  Vec2 oldScale{1, 1};             // the panel's normal scale
  bool independentUpdate = false;  // runs in real time, as it must while the game is paused
};

class UIEffects {
 public:
  static constexpr double popUpScaleFactor = 0.7;
  static constexpr double popUpScaleTime = 0.7;
  static constexpr double fadeTime = 0.45;
  static constexpr double animationTime = 0.6;

  static void PanelOpenTransition(SceneObject& panel, Transition how = {});
  static void PanelCloseTransition(SceneObject& panel, Transition how = {});
  // For objects that stay active while they are closed: only their Canvas is switched on and off.
  static void CanvasOpenTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, Transition how = {});
  static void CanvasCloseTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, Transition how = {});

  static void PopUp(UiFrame& transform);
  static void CopyRect(const UiFrame& from, UiFrame& to);
};

// Also detaches the children, because they are only destroyed at the end of the frame.
void DestroyAllChild(SceneObject& transform);

}  // namespace quill
