#include "game/play/player/pets/postmans_duck.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "game/play/level/level_events.h"

namespace quill {

COMPONENT(PostmansDuck);

void PostmansDuck::Describe(Type<PostmansDuck>& type) {
  type.InheritFrom<PetController>();
  type.AddClipMethods<&PostmansDuck::Quack>();
}

void PostmansDuck::OnStart() {
  PetController::OnStart();
  LevelEvents::pulled.Add(this, &PostmansDuck::SetEarsCovered);
  LevelEvents::shotFired.Add(this, &PostmansDuck::AnimateReactionToShot);
  LevelEvents::hpChanged.Add(this, &PostmansDuck::Panic);
  LevelEvents::playerDied.Add(this, [this] { anim->Play("Lost"); });
  LevelEvents::respawnPlayer.Add(this, [this] { anim->Play("Happy"); });
}

void PostmansDuck::SetEarsCovered(bool covered) {
  anim->SetBool("pulled", covered);
  if (covered) anim->Play("Cover");
}

void PostmansDuck::AnimateReactionToShot() {
  anim->Play("Shot");
  anim->SetTrigger("Count");
}

void PostmansDuck::Panic(Component* attacker) {
  if (attacker) anim->Play("Panic");
}

void PostmansDuck::OnBlast(Vec2, double) {
  constexpr double halfway = 0.5;
  const bool ducks = anim->IsInState("Cower") && anim->NormalizedTime() < halfway;
  if (!ducks && !anim->IsInState("Panic") && !anim->IsInState("Lost")) anim->Play("Cower");
}

void PostmansDuck::Quack() {
  const SoundName voices[]{"Duck1"_sound, "Duck2"_sound, "Duck4"_sound};
  PlaySound(voices[Random::cosmetic.Range(0, 3)]);
}

}  // namespace quill
