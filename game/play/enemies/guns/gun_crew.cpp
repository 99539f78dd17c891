#include "game/play/enemies/guns/gun_crew.h"

#include "engine/anim/figure.h"
#include "game/base/layer.h"
#include "game/play/enemies/guns/enemy_gun.h"
#include "game/ui/sound/hum.h"

namespace quill {

namespace {

constexpr double armsLength = 4;  // the crew dies when it is farther than this from its gun

}  // namespace

void GunCrew::Describe(Type<GunCrew>& type) {
  type.InheritFrom<Soldier>();
  type.AddPoses({"startAim", "aim", "shoot"});
}

void GunCrew::Init() {
  Soldier::Init();
  gun = GetInChildren<EnemyGun>();
  gun->Object().SetParent(Object().Parent());
  gun->broken.Add(this, &GunCrew::DieWithGun);
  creaking = &gun->Object().Add<Hum>();
  creaking->sound = "Cannon_Rotate"_sound;
  creaking->SetEnabled(false);
}

void GunCrew::EnemyUpdate() {
  Soldier::EnemyUpdate();
  if (isDead || !gun) return;
  if (Distance(gun->Object().Position(), figure->Object().Position()) > armsLength) Die({});
}

void GunCrew::Interrupt() {
  Soldier::Interrupt();
  if (creaking) creaking->SetEnabled(false);
}

void GunCrew::DieWithGun() {
  if (!IsOffBalance()) Die({});
}

void GunCrew::PlayDeath(const DamageArgs& hit) {
  Soldier::PlayDeath(hit);
  SetLayerOfLimbs(Layer::deadBody);
  if (gun) gun->Break();
}

}  // namespace quill
