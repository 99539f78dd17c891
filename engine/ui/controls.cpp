#include "engine/ui/controls.h"

#include <algorithm>
#include <cmath>

#include "engine/input/input.h"
#include "engine/render/screen.h"
#include "engine/text/unicode.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"

namespace quill {

COMPONENT(Toggle);
COMPONENT(Slider);
COMPONENT(TextField);

// --- Toggle

void Toggle::Describe(Type<Toggle>& type) {
  type.InheritFrom<Button>();
  type.AddFields<&Toggle::onSprite, &Toggle::offSprite, &Toggle::isOn>();
}

void Toggle::OnEnable() {
  Button::OnEnable();
  Show();
}

void Toggle::SetOn(bool on) {
  if (isOn == on) return;
  isOn = on;
  Show();
  changed.Raise(on);
}

bool Toggle::OnPointerClick(const PointerEvent& event) {
  if (IsInteractable()) SetOn(!isOn);
  return Button::OnPointerClick(event);
}

void Toggle::Show() {
  if (image && onSprite && offSprite) image->sprite = isOn ? onSprite : offSprite;
}

// --- Slider

void Slider::Describe(Type<Slider>& type) {
  type.AddFields<&Slider::maxValue, &Slider::interactable, &Slider::fill, &Slider::knob, &Slider::value>();
}

double Slider::NormalizedValue() const { return maxValue > 0 ? std::clamp(value / maxValue, 0.0, 1.0) : 0; }

void Slider::SetValue(double wanted) {
  wanted = std::clamp(wanted, 0.0, std::max(0.0, maxValue));
  if (wanted == value) return;
  value = wanted;
  Show();
  changed.Raise(value);
}

void Slider::OnEnable() { Show(); }

void Slider::Show() {
  if (fill) fill->fill = NormalizedValue();
  if (!knob) return;
  Anchors anchors = knob->GetAnchors();
  anchors.min.x = anchors.max.x = NormalizedValue();
  knob->SetAnchors(anchors);
}

void Slider::Follow(const PointerEvent& event) {
  const UiFrame* track = knob ? knob->ParentFrame() : Get<UiFrame>();
  const Canvas* canvas = GetInParents<Canvas>();
  if (!track || !canvas) return;
  const Rect area = track->LocalRect();
  const double x = track->Object().ToLocal(canvas->ToWorld(event.position)).x;
  SetValue(maxValue * (x - area.min.x) / area.Size().x);
}

bool Slider::OnPointerDown(const PointerEvent& event) {
  if (!interactable) return false;
  Follow(event);
  return true;
}

bool Slider::OnDragBegin(const PointerEvent&) { return interactable; }
void Slider::OnDrag(const PointerEvent& event) { Follow(event); }

// --- Text field

void TextField::Describe(Type<TextField>& type) {
  type.AddFields<&TextField::label, &TextField::longest, &TextField::text>();
}

void TextField::SetText(std::string newText) {
  if (text == newText) return;
  text = std::move(newText);
  if (label) label->SetText(text);
  changed.Raise(text);
}

bool TextField::OnPointerClick(const PointerEvent&) {
  Interface::Select(&Object());
  return true;
}

Rect TextField::ScreenRect() const {
  const UiFrame* frame = Get<UiFrame>();
  const Canvas* canvas = GetInParents<Canvas>();
  if (!frame || !canvas) return {};
  const auto corners = frame->WorldCorners();
  return {canvas->ToPixels(corners[0]), canvas->ToPixels(corners[2])};
}

void TextField::OnDisable() { SetTyping(false); }

void TextField::SetTyping(bool on) {
  if (std::exchange(isTyping, on) == on) return;
  on ? Screen::OpenKeyboard(ScreenRect()) : Screen::CloseKeyboard();
}

void TextField::OnFrame() {
  SetTyping(Interface::Selected() == &Object());
  if (!isTyping) return;
  std::u32string characters = ToCharacters(text);
  for (const char32_t c : ToCharacters(Input::TypedText()))
    if (static_cast<int>(characters.size()) < longest) characters += c;
  if (Input::KeyDown("Backspace") && !characters.empty()) characters.pop_back();
  SetText(ToUtf8(characters));
  if (!Input::KeyDown("Return")) return;
  Interface::Select(nullptr);
  submitted.Raise(text);
}

}  // namespace quill
