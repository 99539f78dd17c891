#include "game/play/player/pets/pet_place.h"

#include <utility>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(PetPlace);

namespace {
constexpr double firstTrick = 5;
}

void PetPlace::Describe(Type<PetPlace>& type) {
  type.InheritFrom<PetTricks>();
  type.AddFields<&PetPlace::showsPets>();
  type.AddChildReferences<&PetPlace::duck>();
}

void PetPlace::OnStart() {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // preview of the scene without a game
  progress->itemsChanged.Add(this, &PetPlace::ShowEquippedPet);
  ShowEquippedPet();
  if (!showsPets) return;
  if (Button* onPanel = GetInChildren<Button>()) onPanel->clicked.Add(this, &PetPlace::PlayTrickNow);
  Invoke(&PetPlace::StartIdleTricks, firstTrick);
}

void PetPlace::ShowEquippedPet() { Show(PlayerProgress::Instance()->GetPet()); }

void PetPlace::Show(const Pet* pet) {
  if (std::exchange(shown, pet) == pet) return;
  if (figure) figure->DestroyNow();
  duck->SetActive(!pet);
  if (!pet || !showsPets) return;
  figure = Assets::Instantiate(TemplateName(pet->petType + "Figure"), {.parent = &Object()});
  if (!GetInParents<Canvas>()) Appear(*figure, figure->LocalScale());
}

// Does nothing for the duck, whose own animator plays her idle animations.
void PetPlace::DoTrick() {
  if (figure) figure->Get<Animator>()->SetTrigger("Trick");
}

void PetPlace::OnTapped() {
  if (figure) return DoTrick();
  duck->Get<Animator>()->Play("Happy");
  PlayTrickSound(1);
}

void PetPlace::PlayTrickSound(int number) {
  const TemplateName kind = shown ? shown->petType : "Duck"_template;
  PlayIdleSound(kind + std::to_string(number));
}

}  // namespace quill
