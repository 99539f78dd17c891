#include "game/play/enemies/limbed_enemy.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/enemies/body_part.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/balance.h"
#include "game/play/shots/enemy/enemy_static_weapon.h"
#include "game/play/structures/remains.h"
#include "game/play/structures/wreck.h"
#include "game/profile/progress/played_level.h"

namespace quill {

namespace {

constexpr double hardImpact = 6;
constexpr double stuckAfter = 0.8;  // seconds without progress
constexpr double fling = 20;        // impulse per unit of distance between a limb and the hit
constexpr double farthest = 5;      // distance beyond which the impulse grows no further
constexpr double airDrag = 1.2;     // keeps dead bodies on the screen
constexpr double turnDrag = 2;      // lets dead bodies come to rest
constexpr double lowestHop = 8, highestHop = 12;
constexpr double slowestTumble = 350, fastestTumble = 700;  // degrees per second
constexpr int bonesOrder = 2000;
constexpr int levelStep = 5, stageStep = 2;  // make the first enemy look different in each level and stage

const Sprite* SpriteForCharacter(const Sprite* first, int character) {
  const std::string name = fmt::format("{}-{}", first->name, character);
  return Sprites::Exists(name) ? Sprites::Find(name) : nullptr;
}

}  // namespace

void LimbedEnemy::Describe(Type<LimbedEnemy>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&LimbedEnemy::skeleton>();
  type.AddClipMethods<&LimbedEnemy::ReAlert>();
}

void LimbedEnemy::Init() {
  EnemyController::Init();
  figure = GetInChildren<Figure>();
  for (Body* limb : figure->Limbs()) {
    if (limb->Object().name == "head")
      limb->Object().Add<HeadBodyPart>();
    else
      limb->Object().Add<BodyPart>();
  }
  ChooseAppearance();
}

// A sprite sheet may hold several characters, which the enemies use in turn. The sprites of the second one
// are called "skull-2", "ear-2" and so on.
void LimbedEnemy::ChooseAppearance() {
  const auto pictureOf = [&](const char* part) {
    const SceneObject* object = figure->Part(part);
    auto* picture = object ? object->Get<SpriteRenderer>() : nullptr;
    return picture && picture->sprite ? picture : nullptr;
  };
  const auto* head = pictureOf("head");
  int characters = 1;
  while (head && SpriteForCharacter(head->sprite, characters + 1)) ++characters;
  if (characters == 1) return;
  const int number = IndexAmongLookalikes() % characters + 1;
  for (const char* part : {"head", "ear", "horn", "crest", "helmet", "chest"})
    if (auto* picture = pictureOf(part))
      if (const Sprite* own = SpriteForCharacter(picture->sprite, number)) picture->sprite = own;
  PutOnHat(fmt::format("{}/helmet-{}", figure->art, number));
}

// Adds a hat to a figure that has no helmet, if the sprite exists.
void LimbedEnemy::PutOnHat(const std::string& sprite) {
  constexpr int hatOrder = 330;
  SceneObject* helmet = figure->Part("helmet");
  if (!helmet || helmet->Get<SpriteRenderer>() || !Sprites::Exists(sprite)) return;
  auto& hat = helmet->Add<SpriteRenderer>();
  hat.sprite = Sprites::Find(sprite);
  hat.order = hatOrder;
}

// Returns the enemy's index among those with the same sprite sheet, from left to right, plus an offset for
// the level and stage. The index makes neighbors look different without random numbers.
int LimbedEnemy::IndexAmongLookalikes() const {
  const auto* level = LevelProgression::Instance();
  const auto place = [](const LimbedEnemy& each) {
    const Vec2 at = each.Object().Position();
    return std::pair(at.x, at.y);
  };
  const auto isBefore = [&](const LimbedEnemy* other) {
    const auto* its = other->GetInChildren<Figure>();  // null for inactive enemies on the test range
    return its && its->art == figure->art && place(*other) < place(*this);
  };
  const auto line = level->InCurrentStage<LimbedEnemy>();
  return PlayedLevel::Current().number * levelStep + level->stageIndex * stageStep +
         static_cast<int>(std::ranges::count_if(line, isBefore));
}

LimbedEnemy::Parts LimbedEnemy::PartsForParticles() const {
  Parts parts;
  for (const Body* limb : figure->Limbs()) parts.push_back(limb->Object());
  return parts;
}

// --- Hits

HitResult LimbedEnemy::DamageEnemy(const DamageArgs& hit) {
  if (hasProtection && hit.Bones == SkeletonType::None) return HitResult::Stopped;
  return EnemyController::DamageEnemy(hit);
}

// The enemy's own walking speed doesn't count, so running into something never knocks it down.
bool LimbedEnemy::IsKnockedDown(const Contact& contact) const {
  const double standing = (contact.relativeVelocity + Vec2{pace, 0}).Length();
  return IsPartOfLevel(*contact.other) && std::min(contact.speed, standing) > hardImpact && !hasProtection;
}

// --- Lightning

LimbedEnemy::Parts LimbedEnemy::Bones() {
  Parts bones;
  for (const Body* limb : figure->Limbs()) {
    const std::string& name = limb->Object().name;
    const char* kind = name == "head" ? "skull" : name == "chest" ? "trunk" : "limb";
    SceneObject& bone = SceneObject::Create("Bone", &limb->Object());
    auto& picture = bone.Add<SpriteRenderer>();
    picture.sprite = Sprites::Find(skeleton + "/bone-" + kind);
    picture.order = bonesOrder;
    bones.push_back(bone);
  }
  return bones;
}

// --- Death

void LimbedEnemy::PlayRagdollDeath(const DamageArgs& hit) {
  if (Body* holder = Get<Body>()) {
    figure->BecomeRagdoll(holder->Velocity());
    Swing(Object().Position(), holder->AngularVelocity());
    holder->SetSimulated(false);
  } else {
    figure->BecomeRagdoll();  // in some flying enemies, only the limbs have physics bodies
  }
  if (!IsSkeleton()) FlashSkeleton(hit.Bones);
  SetLayerOfLimbs(Layer::enemy);
  for (Body* limb : figure->Limbs()) {
    limb->SetDrag(airDrag);
    limb->SetAngularDrag(turnDrag);
  }
  if (hit.From != Vec2{}) {
    FlingLimbs(hit.From);
    ComeApartOnce();
  }
  Splash();
  Perish();
}

// Throws the limbs away from `from` and makes them tumble.
void LimbedEnemy::FlingLimbs(Vec2 from) {
  const Vec2 hop{0, Random::Range(lowestHop, highestHop)};
  for (Body* limb : figure->Limbs()) {
    const Vec2 offset = limb->Object().Position() - from;
    limb->AddImpulse(offset.Normalized() * (std::min(offset.Length(), farthest) * fling));
    limb->SetVelocity(limb->Velocity() + hop);
  }
  const Vec2 center = Middle();
  Swing(center, Random::Range(slowestTumble, fastestTumble) * (center.x < from.x ? 1 : -1));
}

void LimbedEnemy::ComeApartOnce() {
  if (!std::exchange(hasComeApart, true)) ComeApart();
}

// Separates the bones of a skeleton. Their new names keep them from setting off explosive barrels.
void LimbedEnemy::ComeApart() {
  constexpr double usualSpeed = 10, fastestSpin = 720;
  if (!IsSkeleton()) return;
  for (Body* limb : figure->Limbs()) {
    limb->Object().name.insert(0, ExplosiveBarrel::harmlessPrefix);
    if (auto* joint = limb->Get<HingeJoint>()) joint->SetEnabled(false);
    if (limb->Speed() > usualSpeed) limb->SetVelocity(limb->Velocity() / 2);
    limb->SetAngularVelocity(Random::Range(-fastestSpin, fastestSpin));
  }
}

void LimbedEnemy::OnChildTrigger(const Trigger& trigger) {
  if (isDead && trigger.other->tag == Tags::impact) ComeApartOnce();
}

void LimbedEnemy::Swing(Vec2 about, double degreesPerSecond) {
  for (Body* limb : figure->Limbs()) {
    const Vec2 offset = limb->Object().Position() - about;
    limb->SetVelocity(limb->Velocity() + offset.Perpendicular() * (degreesPerSecond * degreesToRadians));
    limb->SetAngularVelocity(limb->AngularVelocity() + degreesPerSecond);
  }
}

void LimbedEnemy::Splash() const { Assets::Instantiate("BeetBurst"_template, {.position = Middle()}); }

void LimbedEnemy::Drop(SceneObject& thing, double mass, int order, double seconds) {
  thing.SetLayer(Layer::deadBody);  // doesn't knock over other enemies
  if (auto* weapon = thing.Get<EnemyStaticWeapon>()) weapon->SetEnabled(true);
  if (auto* picture = thing.Get<SpriteRenderer>()) picture->order = order;
  Wreck{.mass = mass, .crumbles = false}.Release(thing);
  constexpr double fadeTime = 0.4;  // as for the bodies of dead enemies
  for (SpriteRenderer* each : thing.GetAllInChildren<SpriteRenderer>())
    Tween::Fade(*each, 0, fadeTime).After(seconds - fadeTime);
  thing.Destroy(seconds);
}

// --- Walking

bool LimbedEnemy::WalkForward(double speed) {
  constexpr double newShare = 0.1;  // smooths the speed, since the enemy may wobble on the spot
  constexpr double enough = 2;      // speed that always counts as progress, since runners accelerate slowly
  Body& stand = *Get<Body>();
  const double step = stand.CurrentPose().position.x - stand.PreviousPose().position.x;
  pace = std::clamp(std::lerp(pace, step / Time::physicsStep, newShare), -speed, speed);
  const bool getsOn = pace * Facing() > std::min(speed / 2, enough);
  timeWithoutProgress = getsOn ? 0 : timeWithoutProgress + Time::physicsStep;
  if (const LimbedEnemy* first = FindStuckEnemyAhead()) {
    Halt();
    timeWithoutProgress = std::max(timeWithoutProgress, first->timeWithoutProgress);
  } else {
    Balance::Walk(stand, speed * Facing());
  }
  return !IsStuck();
}

void LimbedEnemy::GiveUpWalking() {
  Halt();
  timeWithoutProgress = std::numeric_limits<double>::infinity();
}

bool LimbedEnemy::IsStuck() const { return timeWithoutProgress > stuckAfter; }

// Finds a stuck enemy of the same type close ahead. Enemies behind a stuck one stop as well; otherwise they
// would all overlap.
const LimbedEnemy* LimbedEnemy::FindStuckEnemyAhead() const {
  constexpr double spacing = 1.6;
  for (const Ref<Enemy>& each : LevelProgression::Instance()->GetAliveEnemies()) {
    const auto* other = dynamic_cast<const LimbedEnemy*>(each.Get());
    if (!other || &other->TypeOfThis() != &TypeOfThis() || other->timeWithoutProgress <= 0) continue;
    if (other->Facing() != Facing()) continue;
    const Vec2 offset = other->Object().Position() - Object().Position();
    if (offset.x * Facing() > 0 && offset.Length() < spacing) return other;
  }
  return nullptr;
}

void LimbedEnemy::StopWalking() {
  if (pace != 0) Halt();
}

void LimbedEnemy::Halt() {
  pace = 0;
  Body& holder = *Get<Body>();
  holder.SetVelocity({0, holder.Velocity().y});
}

double LimbedEnemy::Facing() const { return figure->Object().LocalScale().x < 0 ? -1 : 1; }

void LimbedEnemy::Face(double x) {
  const Vec2 scale = figure->Object().LocalScale();
  figure->Object().SetLocalScale({std::copysign(scale.x, x), scale.y});
}

// --- Layers

void LimbedEnemy::SetLayerOfLimbs(int layer) {
  for (Body* limb : figure->Limbs()) limb->Object().SetLayer(layer);
}

void LimbedEnemy::SetLayer(int layer) {
  SetLayerOfLimbs(layer);
  Object().SetLayer(layer);
}

}  // namespace quill
