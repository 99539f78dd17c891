#include "game/play/enemies/fliers/balloon.h"

#include <utility>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "game/play/structures/rope.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(Balloon);

namespace {

constexpr double hardHit = 20;
constexpr double flightTime = 7;        // seconds until it is out of view
constexpr double gravityWithLimb = -4;  // gravity scale that lifts a whole leg

}  // namespace

void Balloon::Describe(Type<Balloon>& type) {
  type.AddFields<&Balloon::colors, &Balloon::knot, &Balloon::bloodFx, &Balloon::rope>();
}

void Balloon::Setup(int newColor) {
  color = newColor;
  for (int i = 0; i < std::ssize(colors); ++i) colors[i]->SetActive(i == color);
  Object().SetActive(true);
  rope->torn.Add(this, &Balloon::LetGoBalloon);
}

// --- Popping

HitResult Balloon::Damage(const DamageArgs&) {
  Explode();
  return HitResult::FliesOn;
}

void Balloon::OnContact(const Contact& contact) {
  if (contact.speed > hardHit) Explode();
}

void Balloon::Explode() {
  if (std::exchange(isExploded, true)) return;
  SceneObject& burst = *colors[color]->Find("Burst");
  burst.SetParent(nullptr);
  burst.SetActive(true);
  SoundManager::PlayOnceAt(burst.Position(), "BalloonExplosion"_sound);
  if (rope) rope->Object().SetParent(nullptr);  // the rope stays on the enemy for a moment
  lost.Raise();
  Object().Destroy();
}

// --- Flying away

void Balloon::LetGoBalloon() {
  if (isExploded || !Object().Parent()) return;
  Object().SetParent(nullptr);
  Get<Body>()->SetKind(BodyType::Dynamic);
  Object().Destroy(flightTime);
  if (!isLimbTied) rope->LetGo();
  lost.Raise();
}

void Balloon::TieLimb(Body& limb) {
  isLimbTied = true;
  Get<Body>()->SetGravityScale(gravityWithLimb);
  bloodFx->SetActive(true);
  auto& joint = limb.Object().Add<DistanceJoint>();
  joint.SetConnectedBody(Get<Body>());
  joint.SetConnectedAnchor(knot->LocalPosition());
}

}  // namespace quill
