#include "game/play/shots/sticking_weapon.h"

#include <span>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/terrain/destructible_sprite.h"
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
  if (auto* earth = other.Get<DestructibleSprite>()) {
    earth->modified.Add(this, [this, &other](Rect crater) {
      const Vec2 corner = other.ToWorld(crater.min);
      OnGroundCut({corner, corner + crater.Size()});
    });
    earth->split.Add(this, &StickingWeapon::ReattachToPiece);
  }
  RemoveOldestWeapons(other);
}

// A crater near the weapon may also make it fall, since craters can be larger than the blast that shakes
// weapons loose.
void StickingWeapon::OnGroundCut(const Rect& crater) {
  const auto* blade = GetInChildren<Collider>();
  if (blade && crater.Overlaps(blade->Bounds())) ScheduleFallIfLoose();
}

// When the ground splits, the weapon moves to the piece it sticks in.
void StickingWeapon::ReattachToPiece(const std::vector<Ref<DestructibleSprite>>& pieces) {
  const auto* blade = GetInChildren<Collider>();
  if (!blade || Object().Parent() != &pieces[0]->Object()) return;
  for (const Ref<DestructibleSprite>& each : std::span(pieces).subspan(1))
    if (each && each->IsSolidAt(blade->ClosestPoint(each->Object().Position())))
      return Object().SetParent(&each->Object());
  ScheduleFallIfLoose();
}

// Limits the weapons that stick in one object, so that the object stays visible in long fights.
void StickingWeapon::RemoveOldestWeapons(const SceneObject& holder) {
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
  Start(&StickingWeapon::BreakOnGround);
}

// Destroys a weapon that sticks in the postman when its end touches the ground, for example because he has
// fallen on it.
Routine StickingWeapon::BreakOnGround() {
  constexpr double halfLength = 1.4;
  const auto isInEarth = [this] {
    const Vec2 end = Object().Position() - FromAngle(Object().Angle()) * halfLength;
    return Physics::FirstAtPoint(end, {.layers = Layer::allGround, .triggers = false}) != nullptr;
  };
  while (!isInEarth()) co_await NextFrame();
  Object().Destroy();
}

void StickingWeapon::ScheduleFallIfLoose() {
  if (!isFallCheckScheduled) Start(&StickingWeapon::FallIfLoose);
  isFallCheckScheduled = true;
}

Routine StickingWeapon::FallIfLoose() {
  co_await EndOfFrame();
  isFallCheckScheduled = false;
  auto* body = Get<Body>();
  if (!body || Holds()) co_return;
  for (Collider* each : Object().GetAll<Collider>()) each->SetTrigger(false);
  body->Freeze(false, false, false);
}

}  // namespace quill
