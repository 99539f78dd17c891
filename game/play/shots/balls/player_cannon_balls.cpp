#include "game/play/shots/balls/player_cannon_balls.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/trail_renderer.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(PlayerCannonBallController);
COMPONENT(PirateCannonBallController);
COMPONENT(StoneCannonBallController);

namespace {

constexpr double speedKept = 0.4;  // when it bounces off an enemy
constexpr double holeRadius = 0.2;

}  // namespace

void PirateCannonBallController::OnContact(const Contact& contact) {
  PhysicalProjectile::OnContact(contact);
  if (!contact.other || thisFrameSpeed <= damageSpeed) return;
  if (contact.other->tag == "Enemy" && doRicochet)
    Ricochet(contact);
  else if (contact.other->tag == "Player1")
    KillPlayer();
}

HitAnswer PirateCannonBallController::StrikeEnemy(SceneObject& enemy) {
  const HitAnswer answer = PhysicalProjectile::StrikeEnemy(enemy);
  if (answer == HitAnswer::Stopped || answer == HitAnswer::ThrownBack) doRicochet = canRicochet;
  return answer;
}

// Back the way it came, and always upwards from a falling flight.
void PirateCannonBallController::Ricochet(const Contact& contact) {
  doRicochet = canRicochet = false;
  const Vec2 flight = (-contact.relativeVelocity).Normalized();
  const Vec2 reflected = flight - contact.normal * (2 * Dot(flight, contact.normal));
  rb->SetVelocity(Vec2{reflected.x, -reflected.y} * (speedKept * thisFrameSpeed));
  if (trail) trail->AddPoint(Object().Position());
}

void StoneCannonBallController::StructureCollision(const Contact& contact) {
  if (auto* explodable = contact.other->Get<Explodable>())
    explodable->ExplodeAtPosition(contact.other->Position(), holeRadius, false, ScorchType::Fire);
}

void StoneCannonBallController::MoveToLayer(int layer) {
  for (Collider* each : Object().GetAllInChildren<Collider>(true)) each->Object().SetLayer(layer);
}

}  // namespace quill
