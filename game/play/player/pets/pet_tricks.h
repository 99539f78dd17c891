// Idle tricks of pets: played at random intervals, and at once when the pet is tapped. Animation clips
// trigger the sounds.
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
  void StartIdleTricks();
  void PlayTrickNow();
  void PlayIdleSound(const SoundName& sound) const;  // softly, unless the pet was tapped
  static void Appear(SceneObject& pet, Vec2 size);   // with a puff of smoke
  static constexpr Vec2 middle{0, 1};                // of a pet, relative to its feet
  static constexpr double petGrowTime = 0.2;         // seconds; also the time to shrink

  virtual bool ReactsToTaps() const = 0;
  virtual void DoTrick() = 0;
  virtual void OnTapped() { DoTrick(); }
  virtual void PlayTrickSound(int number) = 0;

 private:
  bool wasTapped = false;  // the current trick was requested by a tap

  // Called by animation clips.
  template <int number>
  void PlayTrick() {
    PlayTrickSound(number);
  }
};

}  // namespace quill
