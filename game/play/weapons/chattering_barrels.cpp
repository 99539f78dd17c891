#include "game/play/weapons/chattering_barrels.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "engine/time/clock.h"
#include "game/play/weapons/player_weapon.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ChatteringBarrels);

namespace {

constexpr double hotFrom = 0.2;   // share of the firing time after which the barrels smoke
constexpr double endSoundAt = 2;  // seconds after the trigger was pulled

}  // namespace

void ChatteringBarrels::Describe(Type<ChatteringBarrels>& type) {
  type.AddFields<&ChatteringBarrels::overheat>();
}

void ChatteringBarrels::OnCreate() {
  anim = GetInChildren<Animator>();
  weapon = Get<PlayerWeapon>();
  weapon->pulled.Add(this, &ChatteringBarrels::StartSpinning);
}

void ChatteringBarrels::StartSpinning() { Start(&ChatteringBarrels::Chatter); }

// The barrels spin faster until half of the time has passed, then slower.
Routine ChatteringBarrels::Chatter() {
  SoundManager::PlayOnce("Minigun_Start"_sound);
  anim->SetBool("shooting", true);
  bool isEnding = false;
  for (double time = 0; time < weapon->kickTime; time += Time::Delta()) {
    const double part = time / weapon->kickTime;
    anim->SetFloat("speed", part > 0.5 ? 1 - part : part);
    if (part > hotFrom && overheat && !overheat->IsPlaying()) overheat->Play();
    if (time > endSoundAt && !std::exchange(isEnding, true)) SoundManager::PlayOnce("Minigun_End"_sound);
    co_await NextFrame();
  }
  anim->SetBool("shooting", false);
}

}  // namespace quill
