#include "game/play/player/pets/pet_tricks.h"

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/audio/audio_source.h"
#include "engine/data/random.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

void PetTricks::Describe(Type<PetTricks>& type) {
  type.AddMethod("PlayTrick1", &PetTricks::PlayTrick<1>);
  type.AddMethod("PlayTrick2", &PetTricks::PlayTrick<2>);
  type.AddMethod("PlayTrick3", &PetTricks::PlayTrick<3>);
  type.AddMethod("PlayTrick4", &PetTricks::PlayTrick<4>);
  type.AddMethod("PlayTrick5", &PetTricks::PlayTrick<5>);
  type.AddMethod("PlayTrick6", &PetTricks::PlayTrick<6>);
  type.AddMethod("PlayTrick7", &PetTricks::PlayTrick<7>);
}

void PetTricks::OnFrame() {
  constexpr double reach = 1.8;
  const Camera* camera = Camera::Main();
  if (!ReactsToTaps() || !camera || !Input::PointerDownInScene()) return;
  if (Distance(camera->ToWorld(Input::PointerPosition()), Object().Position() + middle) < reach)
    PlayTrickNow();
}

void PetTricks::PlayTrickNow() {
  wasTapped = true;
  OnTapped();
}

void PetTricks::StartIdleTricks() {
  wasTapped = false;
  DoTrick();
  Invoke(&PetTricks::StartIdleTricks, Random::cosmetic.Range(5.0, 10.0));
}

void PetTricks::PlayIdleSound(const SoundName& sound) const {
  AudioSource* source = SoundManager::PlayOnce(sound);
  if (source && !wasTapped) source->SetVolume(source->Volume() / 3);
}

void PetTricks::Appear(SceneObject& pet, Vec2 size) {
  pet.GetInChildren<Animator>()->Play("Appear");
  Assets::Instantiate("PetAppearFX"_template, {.position = pet.Position() + middle});
  pet.SetLocalScale({});
  Tween::Scale(pet, size, petGrowTime);
}

}  // namespace quill
