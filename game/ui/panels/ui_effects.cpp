#include "game/ui/panels/ui_effects.h"

#include <map>

namespace quill {

COMPONENT(ToggleCanvasGroup);

namespace {

constexpr Vec2 openingScale{0.3, 0.3};
constexpr Vec2 closingScale{0.5, 0.5};

enum class PanelState { Opening, Closing, Closed };

std::map<Ref<SceneObject>, PanelState>& PlayingObjects() {
  static std::map<Ref<SceneObject>, PanelState> states;
  return states;
}

// A transition as both kinds of panel share it.
struct Transition {
  SceneObject& panel;
  CanvasGroup* group;
  int speed;
  double delay;
  Vec2 rest;
  bool inRealTime;

  void Play(Tween tween) const {
    tween.After(delay);
    if (inRealTime) tween.InRealTime();
  }

  void Fade(float from, float to) const {
    if (!group) return;
    group->SetAlpha(from);
    Play(Tween::Fade(*group, to, UIEffects::fadeTime / (2 * speed)));
  }

  void Scale(Vec2 to, UIEffects::Callback atEnd) const {
    Play(
        Tween::Scale(panel, to, UIEffects::animationTime / speed).With(Ease::OutBack).Then(std::move(atEnd)));
  }

  void Open(UIEffects::Callback atEnd) const {
    Fade(0, 1);
    panel.SetLocalScale(openingScale);
    Scale(rest, std::move(atEnd));
  }

  // An opening that began meanwhile wins.
  void Close(UIEffects::Callback hide, UIEffects::Callback atEnd) const {
    Fade(1, 0);
    PlayingObjects()[panel] = PanelState::Closing;
    Scale(closingScale, [panel = &panel, rest = rest, hide = std::move(hide), atEnd = std::move(atEnd)] {
      if (PlayingObjects()[panel] == PanelState::Opening) return;
      hide();
      panel->SetLocalScale(rest);
      if (atEnd) atEnd();
      PlayingObjects()[panel] = PanelState::Closed;
    });
  }
};

void MarkOpening(SceneObject& panel) {
  std::erase_if(PlayingObjects(), [](const auto& each) { return !each.first; });
  PlayingObjects()[panel] = PanelState::Opening;
  Tween::KillAll(panel);
}

}  // namespace

void UIEffects::PanelOpenTransition(SceneObject& panel, int speed, double delay, Callback onComplete,
                                    std::optional<Vec2> oldScale, bool independentUpdate) {
  MarkOpening(panel);
  if (!panel.Get<UiFrame>()) return;
  const Vec2 rest = oldScale.value_or(Vec2{1, 1});
  panel.SetLocalScale(rest);
  panel.SetActive(true);
  Transition{panel, panel.Get<CanvasGroup>(), speed, delay, rest, independentUpdate}.Open(
      std::move(onComplete));
}

void UIEffects::PanelCloseTransition(SceneObject& panel, int speed, double delay, Callback onComplete,
                                     std::optional<Vec2> oldScale, bool independentUpdate) {
  if (!panel.Get<UiFrame>()) return;
  Transition{panel, panel.Get<CanvasGroup>(), speed, delay, oldScale.value_or(Vec2{1, 1}), independentUpdate}
      .Close([panel = &panel] { panel->SetActive(false); }, std::move(onComplete));
}

void UIEffects::CanvasOpenTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, int speed,
                                     Callback onComplete, std::optional<Vec2> oldScale, double delay,
                                     bool independentUpdate) {
  MarkOpening(rect.Object());
  if (canvas) canvas->SetEnabled(true);
  Transition{rect.Object(), group, speed, delay, oldScale.value_or(Vec2{1, 1}), independentUpdate}.Open(
      [group = Ref(group), onComplete = std::move(onComplete)] {
        if (onComplete) onComplete();
        if (group) group->interactable = true;
      });
}

void UIEffects::CanvasCloseTransition(UiFrame& rect, CanvasGroup* group, Canvas* canvas, int speed,
                                      Callback onComplete, std::optional<Vec2> oldScale, double delay,
                                      bool independentUpdate) {
  if (group) group->interactable = false;
  Transition{rect.Object(), group, speed, delay, oldScale.value_or(Vec2{1, 1}), independentUpdate}.Close(
      [canvas = Ref(canvas)] {
        if (canvas) canvas->SetEnabled(false);
      },
      std::move(onComplete));
}

void UIEffects::PopUp(UiFrame& transform) {
  const Vec2 rest = transform.Object().LocalScale();
  transform.Object().SetLocalScale(rest * popUpScaleFactor);
  Tween::Scale(transform.Object(), rest, popUpScaleTime);
}

void UIEffects::CopyRect(const UiFrame& from, UiFrame& to) {
  to.SetAnchors(from.GetAnchors());
  to.SetPosition(from.Position());
  to.SetSizeDifference(from.SizeDifference());
  to.SetPivot(from.Pivot());
}

// --- Canvas groups

void ToggleCanvasGroup::Describe(Type<ToggleCanvasGroup>& type) {
  type.Field("CanvasGroup", &ToggleCanvasGroup::CanvasGroup);
}

void ToggleCanvasGroup::OnCreate() {
  if (!CanvasGroup) CanvasGroup = Get<quill::CanvasGroup>();
}

void ToggleCanvasGroup::ToggleObject(bool isOn, const std::function<void()>& onActivate,
                                     const std::function<void()>& onDeactivate) {
  if (const auto& tell = isOn ? onActivate : onDeactivate) tell();
  OnCreate();
  CanvasGroup->interactable = CanvasGroup->blocksTouches = isOn;
  CanvasGroup->SetAlpha(isOn);
}

void ToggleCanvasGroup::AnimateIn(std::function<void()> action, double time) {
  Animate(true, std::move(action), time);
}
void ToggleCanvasGroup::AnimateOut(std::function<void()> action, double time) {
  Animate(false, std::move(action), time);
}

void ToggleCanvasGroup::Animate(bool isOn, std::function<void()> action, double time) {
  OnCreate();
  Tween::Value(this, isOn ? 0 : 1, isOn, time, [this](double alpha) { CanvasGroup->SetAlpha(alpha); })
      .InRealTime()
      .Then([this, isOn, action = std::move(action)] {
        ToggleObject(isOn);
        if (action) action();
      });
}

void DestroyAllChild(SceneObject& transform) {
  while (SceneObject* child = transform.Child(0)) {
    child->SetParent(nullptr);
    child->Destroy();
  }
}

}  // namespace quill
