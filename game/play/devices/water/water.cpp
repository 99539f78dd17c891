#include "game/play/devices/water/water.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/submersion.h"
#include "engine/render/camera.h"
#include "engine/render/wave_renderer.h"
#include "engine/terrain/ground.h"
#include "engine/terrain/terrain.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/tags.h"
#include "game/play/view/cloud_controller.h"
#include "game/play/weapons/laser_gun.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(SkipWaterInteraction);
COMPONENT(SkipWaterDrag);
COMPONENT(Water);

namespace {

// Mass that a square unit of water lifts. `carriedStone` is for stone, metal and ground, which sink.
constexpr double carried = 7;
constexpr double carriedStone = 1;
constexpr double skimDrag = 0.4;  // drag of fast shots in water
constexpr double wakingWave = 0.08;
constexpr double hardestSplash = 24;

double WidthOf(const Body& body) {
  double width = 0;
  for (const Collider* each : body.Colliders()) width = std::max(width, each->Bounds().Size().x);
  return width;
}

// Returns the body that touched the water, or null if the water has no effect on it.
Body* BodyInWater(const Trigger& trigger) {
  Body* body = trigger.otherCollider ? trigger.otherCollider->AttachedBody() : nullptr;
  if (!body || body->Kind() == BodyType::Static || body->Get<SkipWaterInteraction>()) return nullptr;
  return trigger.otherCollider->Get<SkipWaterInteraction>() ? nullptr : body;
}

void SetWaterOf(const Body& body, Water* water) {
  for (IWaterObject* each : body.Object().GetAll<IWaterObject>()) each->SetWater(water);
}

}  // namespace

void Water::Describe(Type<Water>& type) {
  type.AddFields<&Water::_splash, &Water::_underwaterTrail, &Water::_gravityScale, &Water::_velocityThreshold,
                 &Water::_drag, &Water::_angularDrag, &Water::_velocityHitDamp>();
}

void Water::OnCreate() { Ground::waterSurfacePositions.push_back(Object().Position()); }

void Water::OnDestroy() {
  if (!Instance() || Instance() == this) Ground::waterSurfacePositions.clear();
}

void Water::Init() {
  if (Water* first = Instance(); first != this) {
    first->MoveTo(Object().Position().y);
    Object().Destroy();
    return;
  }
  constexpr double quietStart = 0.5;
  noSplashBefore = Time::Now() + quietStart;
  for (WaveRenderer* each : Object().GetAllInChildren<WaveRenderer>()) each->skin = &skin;
  Object().SetParent(nullptr);
  Register();
  LaserGun::BeamFired.Add(this, &Water::SplashFromBeam);
}

void Water::MoveTo(double height) {
  isMoving = true;
  for (Cloud* each : World::FindAll<Cloud>()) each->AdjustToNextWater(height - Object().Position().y);
  Tween::MoveY(Object(), height, 1).Then([this] { isMoving = false; });
}

void Water::OnLateFrame() {
  const Camera* camera = Camera::Main();
  if (IsInited && camera) Object().SetPosition({camera->Object().Position().x, Object().Position().y});
}

// --- Shots

double Water::ModifyGravity(double gravityScale) const { return -std::abs(gravityScale) * _gravityScale; }

void Water::Deflect(Flight& flight) const {
  const SceneObject* shot = flight.shot;
  if (flight.position.y >= Object().Position().y || (shot && shot->Get<SkipWaterInteraction>())) {
    flight.isInWater = false;
    return;
  }
  const bool isFree = shot && shot->Get<SkipWaterDrag>();
  if (!std::exchange(flight.isInWater, true)) {
    flight.isSkimming = !isFree && flight.velocity.Length() > _velocityThreshold;
    if (!flight.isSkimming) flight.velocity *= _velocityHitDamp;
  } else if (flight.hasHitObject && flight.velocity.Length() <= _velocityThreshold) {
    flight.isSkimming = false;  // the impact has slowed the shot down, so it sinks
  }
  if (isFree) return;
  flight.effectiveGravityScale = flight.isSkimming ? ModifyGravity(flight.gravityScale) : flight.gravityScale;
  flight.effectiveDrag = flight.isSkimming ? skimDrag : _drag;
}

void Water::LeaveBubbleTrail(Body& shot) {
  constexpr double lifetime = 2;
  SceneObject* trail = Assets::Instantiate(_underwaterTrail, {.position = shot.Object().Position()});
  if (!trail) return;
  trail->SetParent(&shot.Object());
  trail->Destroy(lifetime);
  if (auto* bubbles = trail->Get<IWaterObject>()) bubbles->SetWater(this);
}

// --- Other bodies

std::vector<Water::Swimmer>::iterator Water::FindSwimmer(const Body* body) {
  return std::ranges::find_if(swimmers, [body](const Swimmer& each) { return each.body == body; });
}

void Water::OnTrigger(const Trigger& trigger) {
  Body* body = BodyInWater(trigger);
  if (!body) return;
  auto swimmer = FindSwimmer(body);
  if (swimmer == swimmers.end()) {
    swimmers.push_back(
        {.body = body, .width = WidthOf(*body), .drag = body->Drag(), .angularDrag = body->AngularDrag()});
    swimmer = swimmers.end() - 1;
    Enter(*swimmer);
  }
  ++swimmer->colliders;
}

void Water::OnTriggerExit(const Trigger& trigger) {
  const Body* body = BodyInWater(trigger);
  const auto swimmer = FindSwimmer(body);
  if (!body || swimmer == swimmers.end() || --swimmer->colliders > 0) return;
  Leave(*swimmer);
  swimmers.erase(swimmer);
}

void Water::Enter(Swimmer& swimmer) {
  Body& body = *swimmer.body;
  const double speed = body.Velocity().y;
  skin.Push(body.Object().Position().x, swimmer.width,
            std::clamp(speed, -hardestSplash, hardestSplash) * std::min(1.0, body.Mass() / 8));
  Splash(body, std::abs(speed), swimmer.width);
  if (body.Get<FlyingShot>()) {
    SoundManager::PlayOnceAt(body.Object().Position(), "ProjectileEnterWater"_sound);
    LeaveBubbleTrail(body);
  } else if (body.IsMovedBySolver() && !body.Get<ISkipWaterBuoyancy>()) {
    body.SetVelocity(body.Velocity() * _velocityHitDamp);
    body.SetAngularVelocity(body.AngularVelocity() * _velocityHitDamp);
  }
  SetWaterOf(body, this);
}

void Water::Leave(const Swimmer& swimmer) {
  Body& body = *swimmer.body;
  SetWaterOf(body, nullptr);
  if (body.Get<FlyingShot>()) {
    Splash(body, body.Speed(), 1);
    SoundManager::PlayOnceAt(body.Object().Position(), "ProjectileExitWater"_sound);
  } else if (!body.Get<ISkipWaterBuoyancy>()) {
    body.SetDrag(swimmer.drag);
    body.SetAngularDrag(swimmer.angularDrag);
  }
}

void Water::OnPhysicsStep() {
  if (!IsInited) return;
  skin.Step();
  std::erase_if(swimmers, [](const Swimmer& each) { return !each.body; });
  for (const Swimmer& each : swimmers)
    if (!each.body->Get<FlyingShot>() && !each.body->Get<ISkipWaterBuoyancy>()) Lift(each);
}

// Checks the kind of body in each step, because a soldier's limbs only become dynamic when he dies. They may
// be in the water by then.
void Water::Lift(const Swimmer& swimmer) {
  Body& body = *swimmer.body;
  if (body.Kind() != BodyType::Dynamic || !body.IsMovedBySolver()) return;
  const double x = body.Object().Position().x, half = swimmer.width / 2;
  const double level = (SurfaceYAt(x - half) + SurfaceYAt(x) + SurfaceYAt(x + half)) / 3;
  if (!body.Awake()) {
    if (std::abs(level - Object().Position().y) > wakingWave) body.Wake();
    return;
  }
  const Submersion under = SubmersionOf(body, level);
  const double wet = body.Get<SkipWaterDrag>() ? 0 : std::min(1.0, 4 * under.share);
  body.SetDrag(swimmer.drag + _drag * wet);
  body.SetAngularDrag(swimmer.angularDrag + _angularDrag * wet);
  if (under.area == 0) return;
  const bool sinks = body.Object().tag.IsOneOf({Tags::Stone, Tags::Metal, Tags::Ground});
  const double mass = under.area * (sinks ? carriedStone : carried);
  body.AddForceAt(-Physics::gravity * (mass * body.GravityScale()), under.center);
}

// --- Splashes

// Only the first body to fall in at a place causes a splash, because a figure has sixteen limbs. Bodies that
// sink through the ground cause none.
void Water::Splash(const Body& body, double speed, double width) {
  constexpr double minSpeed = 4, minMass = 0.5, pause = 0.4, reach = 3, deepest = 5;
  constexpr std::size_t maxSounds = 2;  // per second
  const Vec2 at = body.Object().Position(), surface = Object().Position();
  std::erase_if(splashes, [](const RecentSplash& each) { return Time::Now() - each.time > 1; });
  if (Time::Now() < noSplashBefore || speed < minSpeed || body.Mass() < minMass ||
      at.y < surface.y - deepest || Terrain::IsGroundAt({at.x, surface.y}) ||
      std::ranges::any_of(splashes, [&](const RecentSplash& each) {
        return Time::Now() - each.time < pause && std::abs(each.x - at.x) < reach;
      }))
    return;
  splashes.push_back({at.x, Time::Now()});
  SpawnSplashAt({at.x, surface.y + 0.2}, std::clamp(0.35 + width * speed / 90, 0.4, 1.3));
  if (!body.Get<FlyingShot>() && splashes.size() <= maxSounds)
    SoundManager::PlayOnceAt(at, "ObjectEnterWater"_sound);
}

void Water::SplashFromBeam(Vec2 from, Vec2 to) {
  const double height = from.y - Object().Position().y, depth = Object().Position().y - to.y;
  if (height <= 0 || depth <= 0) return;
  const Vec2 at = Lerp(from, to, height / (height + depth));
  SpawnSplashAt(at);
  SoundManager::PlayOnceAt(at, "ProjectileEnterWater"_sound);
}

void Water::SpawnSplashAt(Vec2 position, double size) {
  constexpr double lifetime = 2;
  SceneObject* made = Assets::Instantiate(_splash, {.position = position});
  if (!made) return;
  made->SetLocalScale({size, size});
  made->Destroy(lifetime);
}

}  // namespace quill
