#include "game/play/player/pets/pet_place.h"

#include <utility>

#include "engine/assets/assets.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(PetPlace);

void PetPlace::OnStart() {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // the scene is only being pictured
  progress->itemsChanged.Add(this, &PetPlace::ShowOwn);
  ShowOwn();
}

void PetPlace::ShowOwn() { Show(PlayerProgress::Instance()->GetPet()); }

void PetPlace::Show(const Pet* pet) {
  if (std::exchange(shown, pet) == pet) return;
  while (SceneObject* before = Object().Child(0)) before->DestroyNow();
  if (pet) Assets::Instantiate(std::string(ToString(pet->petType)) + "Figure", {.parent = &Object()});
}

}  // namespace quill
