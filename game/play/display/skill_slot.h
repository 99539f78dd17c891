// A skill in the skill book. Dragging it into the level and letting go casts it; dropping it on the book
// costs nothing.
#pragma once

#include "engine/object/event.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer.h"

namespace quill {

class Image;
struct Skill;
class SkillAim;

class SkillSlot final : public Component, public PointerHandler {
 public:
  static void Describe(Type<SkillSlot>& type);

  void Setup(const Skill& skill, UiFrame& bookArea);
  void ShowCost();  // the mana cost depends on the current pet
  void AllowTouches(bool on);
  void ResetCooldown();
  static void CancelDragging();  // does nothing if no skill is being dragged
  static bool IsDragging() { return dragged != nullptr; }

  Event<> cast;
  Event<> manaMissing;

  bool OnPointerDown(const PointerEvent&) override { return true; }
  bool OnDragBegin(const PointerEvent& drag) override;
  void OnDrag(const PointerEvent& drag) override;
  void OnDragEnd(const PointerEvent& drag) override;
  void OnDestroy() override { HidePreview(); }

 private:
  void ReturnIconToBook();
  void HidePreview();
  void ActivateSkill();
  void StartCooldown();
  void ShakeSkill();

  static inline Ref<SkillSlot> dragged;  // only one skill can be dragged at a time

  Ref<Image> skillImage, skillCountdown;
  Ref<Label> manaCostText;
  Ref<UiFrame> area;  // of the skill book
  Ref<SkillAim> preview;
  const Skill* skill = nullptr;
  int manaCost = 0;
  bool onCountDown = false;
  Tween cooldownTween;
};

}  // namespace quill
