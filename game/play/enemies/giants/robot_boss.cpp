#include "game/play/enemies/giants/robot_boss.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/play/enemies/fly_apart.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(RobotBoss);

namespace {

constexpr double runsDownIn = 2.5, explodesAfter = 3, removedAfter = 10;

}  // namespace

void RobotBoss::Describe(Type<RobotBoss>& type) {
  type.InheritFrom<GuardedGiant>();
  type.AddChildReferences<&RobotBoss::electricity, &RobotBoss::smoke, &RobotBoss::explosion>();
}

void RobotBoss::OnAlert() {
  GuardedGiant::OnAlert();
  PlaySound("Robot_Awaking"_sound);
}

void RobotBoss::EnemyUpdate() {
  GuardedGiant::EnemyUpdate();
  Get<Hum>()->SetEnabled(IsWalking());
}

// --- Wounds

void RobotBoss::Hurt(const DamageArgs&) {
  if (HasShield()) return;  // the shield absorbed the hit
  PlaySound("Machine_Damaged"_sound);
  Start(&RobotBoss::PlayElectricity);
}

Routine RobotBoss::PlayElectricity() {
  while (true) {
    co_await Seconds(Random::cosmetic.Range(0.3, 1.0));
    RandomValue(electricity, Random::cosmetic)->Play();
  }
}

// --- Death

void RobotBoss::PlayDeath(const DamageArgs&) {
  triggers->SetActive(false);
  PlaySound("Machine_Damaged"_sound);
  Tween::Value(&*anim, 1, 0, runsDownIn, [this](double pace) { anim->speed = pace; }).With(Ease::Linear);
  Start(&RobotBoss::PlayElectricity);
  smoke->Play();
  Invoke(&RobotBoss::Explode, explodesAfter);
  Object().Destroy(removedAfter);
  CountAsDead();
}

void RobotBoss::Explode() {
  StopRoutines();
  anim->SetEnabled(false);
  smoke->Stop();
  explosion->Play();
  PlaySound("Robot_Explosion"_sound);
  SetLayerOfLimbs(Layer::deadBody);
  FlyApart(Object());
}

}  // namespace quill
