#include "game/play/shots/enemy/sticking_weapon.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

void StickingWeapon::StickIn(SceneObject& other) {
  SoundManager::PlayOnce(AudioType::Ground_Impact);
  if (auto* body = Get<Body>()) {
    body->SetVelocity({});
    body->Freeze(true, true, true);
  }
  Object().SetParent(&other);
  hasCollided = true;
}

void StickingWeapon::HurtPlayer(Collider& limb, int damage, Component* attacker) {
  SoundManager::PlayOnce(AudioType::Player_Impact);
  if (PlayerController* player = PlayerDynamicHolder::Player())
    player->ReceiveDamage(limb, Object().Position(), damage, attacker);
  Object().SetParent(&limb.Object());
  hasCollided = true;
  for (Collider* each : Object().GetAll<Collider>()) each->Destroy();
  Get<Body>()->Destroy();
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
