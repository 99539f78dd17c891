#include "game/ui/panels/ui_effects.h"

#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"

namespace quill {

namespace {

constexpr Vec2 openingScale{0.3, 0.3};
constexpr Vec2 closingScale{0.5, 0.5};

void Play(Tween tween, const Transition& how) {
  tween.After(how.delay);
  if (how.independentUpdate) tween.InRealTime();
}

void Fade(CanvasGroup* group, float from, float to, const Transition& how) {
  if (!group) return;
  group->SetAlpha(from);
  Play(Tween::Fade(*group, to, UIEffects::fadeTime / (2 * how.speed)), how);
}

void Scale(SceneObject& panel, Vec2 to, const Transition& how, std::function<void()> atEnd) {
  Play(Tween::Scale(panel, to, UIEffects::animationTime / how.speed)
           .With(Ease::OutBack)
           .Then(std::move(atEnd)),
       how);
}

void Grow(SceneObject& panel, CanvasGroup* group, const Transition& how) {
  Fade(group, 0, 1, how);
  panel.SetLocalScale(openingScale);
  Scale(panel, how.oldScale, how, how.onComplete);
}

// Input is disabled at once, since the panel is invisible before it has finished shrinking.
void Shrink(SceneObject& panel, CanvasGroup* group, const Transition& how, std::function<void()> hide) {
  if (group) group->interactable = false;
  Fade(group, 1, 0, how);
  Scale(panel, closingScale, how, [panel = &panel, how, hide = std::move(hide)] {
    hide();
    panel->SetLocalScale(how.oldScale);
    if (how.onComplete) how.onComplete();
  });
}

}  // namespace

void UIEffects::PanelOpenTransition(SceneObject& panel, Transition how) {
  Tween::KillAll(panel);  // a closing animation may still be running
  if (!panel.Get<UiFrame>()) return;
  panel.SetLocalScale(how.oldScale);
  panel.SetActive(true);
  CanvasGroup* group = panel.Get<CanvasGroup>();
  if (group) group->interactable = true;
  Grow(panel, group, how);
}

void UIEffects::PanelCloseTransition(SceneObject& panel, Transition how) {
  if (panel.Get<UiFrame>())
    Shrink(panel, panel.Get<CanvasGroup>(), how, [panel = &panel] { panel->SetActive(false); });
}

void UIEffects::CanvasOpenTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, Transition how) {
  Tween::KillAll(rect.Object());
  if (canvas) canvas->SetEnabled(true);
  how.onComplete = [group = Ref(group), then = std::move(how.onComplete)] {
    if (then) then();
    if (group) group->interactable = true;
  };
  Grow(rect.Object(), group, how);
}

void UIEffects::CanvasCloseTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, Transition how) {
  Shrink(rect.Object(), group, how, [canvas = Ref(canvas)] {
    if (canvas) canvas->SetEnabled(false);
  });
}

void UIEffects::PopUp(UiFrame& transform) {
  const Vec2 rest = transform.Object().LocalScale();
  transform.Object().SetLocalScale(rest * popUpScaleFactor);
  Tween::Scale(transform.Object(), rest, popUpScaleTime);
}

void UIEffects::CopyRect(const UiFrame& from, UiFrame& to) {
  to.SetAnchors(from.GetAnchors());
  to.SetPosition(from.Position());
  to.SetSizeBeyondAnchors(from.SizeBeyondAnchors());
  to.SetPivot(from.Pivot());
}

void DestroyAllChild(SceneObject& transform) {
  while (SceneObject* child = transform.Child(0)) {
    child->SetParent(nullptr);
    child->Destroy();
  }
}

}  // namespace quill
