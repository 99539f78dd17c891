#include "game/play/enemies/bosses/boss_ship.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/roles.h"
#include "game/play/level/level_events.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BossShip);

void BossShip::Describe(Type<BossShip>& type) {
  type.AddFields<&BossShip::_captain, &BossShip::lookout, &BossShip::creakDelayMin,
                 &BossShip::creakDelayMax>();
  type.AddClipMethods<&BossShip::Arrive>();
}

void BossShip::Init() {
  _animator = GetInChildren<Animator>(true);
  _captain->enemyDied.Add(this, &BossShip::Sink);
  for (EnemyController* each : Object().GetAllInChildren<EnemyController>(true)) {
    if (_captain == each) continue;
    crew.push_back(each);
    each->enemyDied.Add(this, &BossShip::CrewMemberDied);
  }
  // Any shot makes the ship appear, since there may be nothing to hit. Skills don't raise `shotFired`, only
  // `attackedCastleEvent`.
  LevelEvents::shotFired.Add(this, [this](Weapon*, Projectile*) { Appear(); });
  LevelEvents::attackedCastleEvent.Add(this, &BossShip::Appear);
}

void BossShip::Appear() {
  if (_animator->Object().ActiveSelf()) return;  // has appeared already
  _animator->Object().SetActive(true);
  PlaySound("ShipArrival"_sound);
  creaking = Start(&BossShip::Creak);
}

Routine BossShip::Creak() {
  for (;;) {
    co_await Seconds(Random::cosmetic.Range(creakDelayMin, creakDelayMax));
    PlaySound("ShipCreak"_sound);
  }
}

void BossShip::Arrive() {
  for (const Ref<EnemyController>& each : crew)
    if (each) each->ForceAlert();
}

void BossShip::CrewMemberDied() {
  std::erase_if(crew, [](const Ref<EnemyController>& each) { return !each || each->isDead; });
  if (crew.empty()) return ShowCaptain();
  if (crew.size() > 1 || crew[0] != lookout) return;
  _animator->SetTrigger("Lurch");
  lookout->Get<IPlatformEnemy>()->LooseFooting();
}

void BossShip::ShowCaptain() {
  constexpr double lidTime = 0.2, rise = 0.6;
  _animator->SetTrigger("Captain");
  _captain->Object().SetActive(true);
  Tween::MoveLocalY(_captain->Object(), 0, rise)
      .With(Ease::OutBack)
      .After(lidTime)
      .Then([captain = _captain] { captain->ForceAlert(); });
}

void BossShip::Sink() {
  creaking.Stop();
  _animator->SetTrigger("Death");
  PlaySound("ShipSink"_sound);
}

void BossShip::PlaySound(const SoundName& sound) const {
  SoundManager::PlayOnceAt(Object().Position(), sound);
}

}  // namespace quill
