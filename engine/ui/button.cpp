#include "engine/ui/button.h"

#include "engine/anim/animator.h"
#include "engine/object/world.h"
#include "engine/render/sprite.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/graphic.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"

namespace quill {

COMPONENT(Button);

void ButtonCall::Describe(Type<ButtonCall>& type) {
  type.AddFields<&ButtonCall::object, &ButtonCall::method, &ButtonCall::with>();
}

void Button::Describe(Type<Button>& type) {
  type.AddFields<&Button::look, &Button::image, &Button::disabledSprite, &Button::colors, &Button::fadeTime,
                 &Button::content, &Button::sink, &Button::calls, &Button::leadsBack, &Button::leadsOn,
                 &Button::interactable>();
}

namespace {

// Calls the method on the given object. If none is given, searches for the method from the button upwards.
// Returns false if nothing has it.
bool Perform(const ButtonCall& call, SceneObject& button) {
  for (SceneObject* at = call.object ? call.object.Get() : &button; at;
       at = call.object ? nullptr : at->Parent())
    for (Component* each : std::vector<Component*>(at->Components()))
      if (each->TypeOfThis().FindMethod(call.method)) return CallMethod(*each, call.method, call.with);
  return false;
}

}  // namespace

void Button::Click() {
  if (!IsInteractable()) return;
  const Ref<Button> self(this);
  for (const ButtonCall& each : std::vector<ButtonCall>(calls))
    if (self && !Perform(each, Object()))
      Log::Error("{} calls {}, which no component has", Object().name, each.method);
  if (self) clicked.Raise();
}

void Button::SetInteractable(bool on) {
  interactable = on;
  if (IsActiveAndEnabled()) UpdateState();
}

void Button::DisableFor(double seconds, bool inRealTime) {
  usesRealTime = inRealTime;
  disabledUntil = (usesRealTime ? Time::RealNow() : Time::Now()) + seconds;
}

bool Button::IsDisabledItself() const {
  return !interactable || (usesRealTime ? Time::RealNow() : Time::Now()) < disabledUntil;
}

bool Button::IsInteractable() const {
  if (IsDisabledItself() || !IsActiveAndEnabled()) return false;
  for (const SceneObject* each = &Object(); each; each = each->Parent()) {
    const CanvasGroup* group = each->Get<CanvasGroup>();
    if (!group || !group->Enabled()) continue;
    if (!group->interactable) return false;
    if (group->ignoresParents) break;
  }
  return true;
}

void Button::OnEnable() {
  appearedAt = Time::ClampedRealNow();
  if (!image) image = Get<Image>();
  if (content) contentRestPosition = content->Position();
  isPressed = isFingerOver = false;
  UpdateState(true);
}

void Button::OnDisable() {
  isPressed = isFingerOver = false;
  if (state != ButtonState::Normal) {
    state = ButtonState::Normal;
    OnStateChanged(state, true);
  }
}

void Button::OnFrame() { UpdateState(); }

// A CanvasGroup that isn't interactable blocks touches but doesn't gray out its buttons, because groups are
// often off only for a moment, as while fading.
void Button::UpdateState(bool instant) {
  const ButtonState now = IsDisabledItself()                   ? ButtonState::Disabled
                          : isPressed && isFingerOver          ? ButtonState::Pressed
                          : Interface::Selected() == &Object() ? ButtonState::Selected
                          : isFingerOver                       ? ButtonState::Highlighted
                                                               : ButtonState::Normal;
  if (now == state && !instant) return;
  state = now;
  OnStateChanged(now, instant);
}

void Button::OnStateChanged(ButtonState now, bool instant) {
  const bool isDown = now == ButtonState::Pressed;
  if (content && sink != 0) content->SetPosition(contentRestPosition - Vec2{0, isDown ? sink : 0});
  if (!image) return;
  switch (look) {
    case ButtonLook::None:
      break;
    case ButtonLook::Tint:
      Tint(*image, now, instant);
      break;
    case ButtonLook::Sprite:
      image->overrideSprite = isDown                         ? PressedSprite()
                              : now == ButtonState::Disabled ? disabledSprite
                                                             : nullptr;
      break;
    case ButtonLook::Trigger:
      if (Animator* animator = Get<Animator>()) {
        for (const EnumName& each : NamesOf(now)) animator->ResetTrigger(each.name);
        animator->SetTrigger(ToString(now));
      }
      break;
  }
}

void Button::Tint(Graphic& graphic, ButtonState now, bool instant) const {
  const Color& goal = colors[static_cast<int>(now)];
  if (instant || fadeTime <= 0)
    graphic.SetColor(goal);
  else
    Tween::Tint(graphic, goal, fadeTime).InRealTime();
}

const Sprite* Button::PressedSprite() const {
  if (!image->sprite) return nullptr;
  const std::string name = image->sprite->name + "-down";
  return Sprites::Exists(name) ? Sprites::Find(name) : nullptr;
}

bool Button::OnPointerDown(const PointerEvent&) {
  if (IsInteractable()) {
    isPressed = true;
    Interface::Select(&Object());
    UpdateState();
  }
  return true;
}

void Button::OnPointerUp(const PointerEvent&) {
  isPressed = false;
  UpdateState();
}

bool Button::OnPointerClick(const PointerEvent&) {
  Click();
  return true;
}

void Button::OnPointerEnter(const PointerEvent&) {
  isFingerOver = true;
  UpdateState();
}

void Button::OnPointerExit(const PointerEvent&) {
  isFingerOver = false;
  UpdateState();
}

}  // namespace quill
