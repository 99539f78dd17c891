// Shows the player's pet in menus, or the postman's duck if there is none.
#pragma once

#include "game/play/player/pets/pet_tricks.h"

namespace quill {

struct Pet;

class PetPlace final : public PetTricks {
 public:
  static void Describe(Type<PetPlace>& type);

  void Show(const Pet* pet);  // null: the duck. Lasts until the equipment changes.

  void OnStart() override;

 protected:
  bool ReactsToTaps() const override { return showsPets; }
  void DoTrick() override;
  void OnTapped() override;
  void PlayTrickSound(int number) override;

 private:
  void ShowEquippedPet();

  bool showsPets = true;  // false: a place for the duck only, which stays empty if the player has a pet
  Ref<SceneObject> duck, figure;
  const Pet* shown = nullptr;
};

}  // namespace quill
