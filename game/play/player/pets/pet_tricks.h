// What pets do for fun: by themselves when nothing happens, and at once when they are tapped. Their clips
// call for the sounds.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class PetTricks : public Component {
 public:
  static void Describe(Type<PetTricks>& type);
  void OnFrame() override;

 protected:
  void GetBored();                                  // from now on
  void BeTapped();                                  // by the player
  void PlayForFun(const SoundName& sound) const;    // softly, unless he asked for it
  static void Appear(SceneObject& pet, Vec2 size);  // out of a cloud
  static constexpr Vec2 middle{0, 1};               // of a pet, above its feet
  static constexpr double growTime = 0.2;

  virtual bool IsShown() const = 0;
  virtual void DoTrick() = 0;
  virtual void OnTapped() { DoTrick(); }
  virtual void PlayTrickSound(int number) = 0;

 private:
  bool isAsked = false;  // for what it does

  template <int number>
  void PlayTrick() {
    PlayTrickSound(number);
  }  // called by the clips
};

}  // namespace quill
