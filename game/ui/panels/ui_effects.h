// How panels come and go: they grow a little too far and fade in, shrink and fade out.
#pragma once

#include <functional>
#include <optional>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"

namespace quill {

class UIEffects {
 public:
  static constexpr double popUpScaleFactor = 0.7;
  static constexpr double popUpScaleTime = 0.7;
  static constexpr double fadeTime = 0.45;
  static constexpr double animationTime = 0.6;

  using Callback = std::function<void()>;

  // The speed divides both times. `oldScale` is the panel's size at rest, 1 where nothing is given.
  static void PanelOpenTransition(SceneObject& panel, int speed = 1, double delay = 0,
                                  Callback onComplete = {}, std::optional<Vec2> oldScale = {},
                                  bool independentUpdate = false);
  static void PanelCloseTransition(SceneObject& panel, int speed = 1, double delay = 0,
                                   Callback onComplete = {}, std::optional<Vec2> oldScale = {},
                                   bool independentUpdate = false);
  // The same for what stays active and is only drawn or not.
  static void CanvasOpenTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, int speed = 1,
                                   Callback onComplete = {}, std::optional<Vec2> oldScale = {},
                                   double delay = 0, bool independentUpdate = false);
  static void CanvasCloseTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, int speed = 1,
                                    Callback onComplete = {}, std::optional<Vec2> oldScale = {},
                                    double delay = 0, bool independentUpdate = false);

  static void PopUp(UiFrame& transform);
  static void CopyRect(const UiFrame& from, UiFrame& to);
};

// Shows, hides or fades a canvas group, in real time.
class ToggleCanvasGroup final : public Component {
 public:
  static void Describe(Type<ToggleCanvasGroup>& type);

  Ref<quill::CanvasGroup> CanvasGroup;

  void ToggleObject(bool isOn, const std::function<void()>& onActivate = {},
                    const std::function<void()>& onDeactivate = {});
  void ToggleCanvasCG(bool isOn) { ToggleObject(isOn); }
  void AnimateIn(std::function<void()> action, double time);
  void AnimateOut(std::function<void()> action, double time);

  void OnCreate() override;

 private:
  void Animate(bool isOn, std::function<void()> action, double time);
};

// Detaches them first, so that none is left at once.
void DestroyAllChild(SceneObject& transform);

}  // namespace quill
