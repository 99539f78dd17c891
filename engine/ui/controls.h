// Toggle, slider and text field.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class Toggle final : public Button {
 public:
  static void Describe(Type<Toggle>& type);

  const Sprite* onSprite = nullptr;  // pictures for the two states
  const Sprite* offSprite = nullptr;

  bool IsOn() const { return isOn; }
  void SetOn(bool on);  // raises `changed`
  Event<bool> changed;

  void OnEnable() override;
  bool OnPointerClick(const PointerEvent&) override;

 private:
  void Show();
  bool isOn = false;
};

// Also serves as a progress bar if only code changes its value.
class Slider final : public Component, public PointerHandler {
 public:
  static void Describe(Type<Slider>& type);

  double maxValue = 1;
  bool interactable = true;
  Ref<Image> fill;    // filled according to the value
  Ref<UiFrame> knob;  // positioned according to the value

  double Value() const { return value; }
  void SetValue(double value);  // raises `changed` if the value is new
  double NormalizedValue() const;
  Event<double> changed;

  void OnEnable() override;
  bool OnPointerDown(const PointerEvent&) override;
  bool OnDragBegin(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override;

 private:
  void Show();
  void Follow(const PointerEvent& event);
  double value = 0;
};

class TextField final : public Component, public PointerHandler {
 public:
  static void Describe(Type<TextField>& type);

  Ref<Label> label;
  int longest = 64;

  const std::string& Text() const { return text; }
  void SetText(std::string newText);
  Event<const std::string&> changed;
  Event<const std::string&> submitted;

  void OnDisable() override;
  void OnFrame() override;
  bool OnPointerClick(const PointerEvent&) override;

 private:
  Rect ScreenRect() const;
  void SetTyping(bool on);

  std::string text;
  bool isTyping = false;
};

}  // namespace quill
