// Where the postman's pet plays while he is in a menu. Without a pet his duck is there.
#pragma once

#include "game/play/player/pets/pet_tricks.h"

namespace quill {

struct Pet;

class PetPlace final : public PetTricks {
 public:
  static void Describe(Type<PetPlace>& type);

  void Show(const Pet* pet);  // until something is bought or equipped

  void OnStart() override;

 protected:
  bool IsShown() const override { return showsPets; }
  void DoTrick() override;
  void OnTapped() override;
  void PlayTrickSound(int number) override;

 private:
  void ShowOwn();

  bool showsPets = true;  // otherwise the duck alone, and nobody in her place
  Ref<SceneObject> duck, figure;
  const Pet* shown = nullptr;
};

}  // namespace quill
