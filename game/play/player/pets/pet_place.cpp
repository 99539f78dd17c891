#include "game/play/player/pets/pet_place.h"

#include <utility>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(PetPlace);

void PetPlace::Describe(Type<PetPlace>& type) {
  type.Fields<&PetPlace::showsPets>();
  type.Parts<&PetPlace::duck>();
}

void PetPlace::OnStart() {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // the scene is only being pictured
  progress->itemsChanged.Add(this, &PetPlace::ShowOwn);
  ShowOwn();
}

void PetPlace::ShowOwn() { Show(PlayerProgress::Instance()->GetPet()); }

void PetPlace::Show(const Pet* pet) {
  if (std::exchange(shown, pet) == pet) return;
  if (figure) figure->DestroyNow();
  duck->SetActive(!pet);
  if (pet && showsPets)
    figure = Assets::Instantiate(TemplateName(pet->petType + "Figure"), {.parent = &Object()});
}

}  // namespace quill
