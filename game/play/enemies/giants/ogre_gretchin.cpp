#include "game/play/enemies/giants/ogre_gretchin.h"

#include <cmath>

#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/view/camera_controller.h"

namespace quill {

COMPONENT(OgreGretchin);

namespace {

constexpr Vec2 throwDirection{0.8, 0.3};
constexpr Vec2 bladeToHand{0, 2};  // offset; the throw is aimed from the blade, which must clear the ground
constexpr double heavyFall = 8;
constexpr double crushing = 50;  // mass of an object that kills the giant by falling on it
// A dead giant that is tilted by less than `upright` degrees tips over backward, by `toppleSpeed` degrees per
// second.
constexpr double toppleSpeed = 110, upright = 10;
constexpr int droppedWeapon = -5;
constexpr double dropTime = 3;

}  // namespace

void OgreGretchin::Describe(Type<OgreGretchin>& type) {
  type.InheritFrom<GuardedGiant>();
  type.AddFields<&OgreGretchin::levelState, &OgreGretchin::throwForce, &OgreGretchin::swordPrefab,
                 &OgreGretchin::axePrefab, &OgreGretchin::deathSound>();
  type.AddPoses({"throwAxe"});
  type.AddOptionalPoses({"throwAxeShield"});
  type.AddClipMethods<&OgreGretchin::Sleeping, &OgreGretchin::BeginThrowAxe, &OgreGretchin::ThrowAxe>();
}

void OgreGretchin::Walk() {
  SetPose("idle");
  if (isThrower)
    ThrowWeapon();
  else if (levelState == GiantGoal::InPosition)
    SetLayerOfLimbs(Layer::enemy);
  else
    SetPose("walk");
}

// --- Axes

// A giant that is asleep or waking up throws later: `Walk` calls this again.
void OgreGretchin::ThrowWeapon() {
  isThrower = true;
  if (!IsAsleep() && !InPose("alert")) SetPose("throwAxe");
}

void OgreGretchin::BeginThrowAxe() {
  sword->SetActive(false);
  if (SceneObject* dropped =
          Assets::Instantiate(swordPrefab, {.position = sword->Position(), .angle = sword->Angle()}))
    dropped->SetActive(true);
}

void OgreGretchin::ThrowAxe() {
  const SceneObject& hand = *figure->Part("axe");
  const Vec2 line{throwDirection.x * Facing(), throwDirection.y};
  const Vec2 velocity =
      throwForce.Velocity(axePrefab, hand.Position() - bladeToHand, line, DecideWhetherShotMisses());
  EnemyShot::Shoot(axePrefab, hand.Position(), velocity, playerDamageSecondary, *this, hand.Angle());
  PlaySound("Spear_Throw"_sound);
}

void OgreGretchin::Hurt(const DamageArgs&) {
  if (HasShield()) return;  // the shield absorbed the hit
  PlaySound("GiantDamage"_sound);
  Splash();
}

// Only heavy objects that fall on the giant kill it.
void OgreGretchin::OnContact(const Contact& contact) {
  const bool fallsOnHim = contact.normal.y < -0.5;
  if (!isDead && fallsOnHim && contact.otherBody && contact.otherBody->Mass() > crushing &&
      IsKnockedDown(contact))
    Die({});
}

// --- Death

void OgreGretchin::PlayDeath(const DamageArgs&) {
  if (triggers) triggers->SetActive(false);
  PlaySound(deathSound);
  PlayRagdollDeath({});
  if (std::abs(SignedAngle(Object().Angle())) < upright) Swing(Object().Position(), toppleSpeed * Facing());
  SetLayerOfLimbs(Layer::deadBody);
  Invoke(&OgreGretchin::DropShieldAndSword, Random::Range(0.1, 0.3));
}

// The ground shakes when the dead giant lands on it.
void OgreGretchin::OnChildCollision(const Contact& contact) {
  if (!isDead || hasFallen || contact.speed < heavyFall || !contact.other ||
      contact.other->tag != Tags::Ground)
    return;
  hasFallen = true;
  StompSound();
  CameraController::ShakeCamera();
  if (!contact.points.empty()) ParticleEmitter::GetGroundParticle(*contact.other, contact.points[0], 90);
}

void OgreGretchin::DropShieldAndSword() {
  if (sword && sword->ActiveSelf()) Drop(*sword, 8, droppedWeapon, dropTime);
  if (shield) Drop(*shield, 10, droppedWeapon, dropTime);
}

}  // namespace quill
