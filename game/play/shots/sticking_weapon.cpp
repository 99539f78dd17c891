#include "game/play/shots/sticking_weapon.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/base/layer.h"
#include "game/play/level/postman.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

void StickingWeapon::StickIn(SceneObject& other) {
  SoundManager::PlayOnce("Ground_Impact"_sound);
  if (auto* body = Get<Body>()) {
    body->SetVelocity({});
    body->Freeze(true, true, true);
  }
  Object().SetParent(&other);
  hasCollided = true;
  ThinOut(other);
}

// A long fight would leave nothing else to see of it.
void StickingWeapon::ThinOut(const SceneObject& holder) {
  constexpr std::size_t most = 10;
  const auto stuck = holder.GetAllInChildren<StickingWeapon>();
  for (std::size_t i = 0; i + most < stuck.size(); ++i) stuck[i]->Object().Destroy();
}

void StickingWeapon::HurtPlayer(Collider& limb, int damage, Component* attacker) {
  SoundManager::PlayOnce("Player_Impact"_sound);
  if (Postman* player = Postman::Instance())
    player->ReceiveDamage(limb, Object().Position(), damage, attacker);
  Object().SetParent(&limb.Object());
  hasCollided = true;
  for (Collider* each : Object().GetAll<Collider>()) each->Destroy();
  Get<Body>()->Destroy();
  Start(&StickingWeapon::BreakUnderHim);
}

// When he falls on its end, or it would stick out of him through the earth.
Routine StickingWeapon::BreakUnderHim() {
  constexpr double halfLength = 1.4;
  const auto isInEarth = [this] {
    const Vec2 end = Object().Position() - FromAngle(Object().Angle()) * halfLength;
    return Physics::FirstAtPoint(end, {.layers = Layer::allGround, .triggers = false}) != nullptr;
  };
  while (!isInEarth()) co_await NextFrame();
  Object().Destroy();
}

void StickingWeapon::TestHold() {
  if (!isChecked) Start(&StickingWeapon::CheckHold);
  isChecked = true;
}

Routine StickingWeapon::CheckHold() {
  co_await EndOfFrame();
  isChecked = false;
  auto* body = Get<Body>();
  if (!body || Holds()) co_return;
  for (Collider* each : Object().GetAll<Collider>()) each->SetTrigger(false);
  body->Freeze(false, false, false);
}

}  // namespace quill
