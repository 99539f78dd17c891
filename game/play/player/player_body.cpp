#include "game/play/player/player_body.h"

#include <algorithm>

#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "game/base/tags.h"
#include "game/play/hits/flight.h"
#include "game/play/player/player_controller.h"
#include "game/play/structures/remains.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PlayerBody);
COMPONENT(PlayerBodyPart);

namespace {

constexpr double maxImpact = 50;  // limit of both speed and mass when computing the damage
constexpr double deathPush = 10;  // impulse per unit of distance from the hit
constexpr double fallPush = 5;    // head and chest fall this many times faster than the postman did
constexpr double soulDelay = 1.2;
constexpr double margin = 3;    // distance that a corpse keeps from the view's edge
constexpr double bounce = 0.3;  // share of the speed that a limb keeps when it bounces off the view's edge

}  // namespace

void PlayerBody::Describe(Type<PlayerBody>& type) {
  type.AddFields<&PlayerBody::speedThresholdForDamage, &PlayerBody::damageMultiplier,
                 &PlayerBody::bloodSpawnPosition>();
}

void PlayerBody::OnCreate() {
  for (Collider* each : Object().GetAllInChildren<Collider>(true)) {
    allBodyParts.push_back(each);
    if (each->Object().Get<Body>()) each->Object().Add<PlayerBodyPart>();
  }
}

HitResult PlayerBody::Damage(const DamageArgs& hit) {
  PlayerController& player = *Get<PlayerController>();
  if (player.isDead || hit.PlayerDamage == 0 || hit.Type == KillerType::NoPlayerDmg)
    return HitResult::Ignored;
  if (hit.Type == KillerType::CannonBall) SoundManager::PlayOnce("Cannon_Enemy_Hit"_sound);
  player.ReceiveDamage(hit.PlayerDamage, hit.From, hit.Attacker.Get());
  return HitResult::Stopped;
}

void PlayerBody::ReceiveImpact(const Contact& contact) {
  PlayerController& player = *Get<PlayerController>();
  const bool isLoose = contact.other && !IsPartOfLevel(*contact.other);
  if (isLoose || contact.speed <= speedThresholdForDamage || player.isDead) return;
  const double mass = contact.otherBody ? contact.otherBody->Mass() : maxImpact;
  const auto damage =
      static_cast<int>(damageMultiplier * std::min(contact.speed, maxImpact) * std::min(mass, maxImpact));
  if (damage > 0)
    player.ReceiveDamage(damage, contact.points.empty() ? Object().Position() : contact.points[0]);
}

void PlayerBody::ShowHit(Vec2 from) const {
  constexpr Vec2 heart{0, 1};
  constexpr double skin = 1.1;
  if (!bloodSpawnPosition) return;
  const Vec2 middle = bloodSpawnPosition->Position() + heart;
  const Vec2 side = from == Vec2() ? Vec2() : (from - middle).Normalized() * skin;
  Assets::Instantiate("PostmanHit"_template, {.position = middle + side});
}

void PlayerBody::LetPass(SceneObject* shot) {
  if (shot) Start(&PlayerBody::IgnoreForGraceTime, Ref(shot));
}

Routine PlayerBody::IgnoreForGraceTime(Ref<SceneObject> shot) {
  IgnoreShot(*shot, true);
  co_await Seconds(shooterGraceTime);
  if (shot) IgnoreShot(*shot, false);
}

void PlayerBody::IgnoreShot(const SceneObject& shot, bool ignored) {
  for (Collider* each : shot.GetAllInChildren<Collider>(true))
    for (const Ref<Collider>& limb : allBodyParts)
      if (limb) limb->Ignore(*each, ignored);
}

void PlayerBody::SetSolid(bool solid) {
  for (const Ref<Collider>& each : allBodyParts)
    if (each) each->SetTrigger(!solid);
}

void PlayerBody::BecomeRagdoll(Vec2 fall, Vec2 from) {
  Invoke(&PlayerBody::GetSoul, soulDelay);
  Figure* figure = GetInChildren<Figure>();
  if (!figure) return;
  figure->BecomeRagdoll();
  for (const char* part : {"head", "chest"}) figure->Part(part)->Get<Body>()->SetVelocity(fall * fallPush);
  if (from == Vec2()) return;
  for (Body* limb : figure->Limbs()) limb->AddImpulse((limb->WorldMassCenter() - from) * deathPush);
}

// Keeps the corpse in view: limbs bounce off the view's left and right edge.
void PlayerBody::OnPhysicsStep() {
  const Camera* camera = Camera::Main();
  if (!Get<PlayerController>()->isDead || !camera) return;
  const Rect view = camera->View();
  for (Body* limb : GetInChildren<Figure>()->Limbs()) {
    const double x = limb->WorldMassCenter().x;
    const Vec2 velocity = limb->Velocity();
    const double inwards = x < view.min.x + margin ? 1 : x > view.max.x - margin ? -1 : 0;
    if (velocity.x * inwards < 0) limb->SetVelocity({-bounce * velocity.x, velocity.y});
  }
}

void PlayerBody::GetSoul() {
  Assets::Instantiate("PostmanSoul"_template, {.position = bloodSpawnPosition->Position()});
}

// --- Limbs

void PlayerBodyPart::OnCreate() { parent = GetInParents<PlayerBody>(); }

void PlayerBodyPart::OnContact(const Contact& contact) {
  if (!parent || !contact.other) return;
  if (contact.other->tag.IsOneOf({Tags::Wood, Tags::Stone, Tags::Metal, Tags::Glass}))
    parent->ReceiveImpact(contact);
}

}  // namespace quill
