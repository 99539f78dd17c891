#include "engine/render/particle_system.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/queries.h"
#include "engine/render/draw_list.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(ParticleSystem);

void FieldTraits<ValueRange>::Read(const Json& value, ValueRange& field, ReadContext&) {
  if (value.is_array())
    field = {value.at(0).get<double>(), value.at(1).get<double>()};
  else
    field = value.get<double>();
}

void ParticleBurst::Describe(Type<ParticleBurst>& type) {
  type.AddFields<&ParticleBurst::time, &ParticleBurst::count>();
}

void ParticleSystem::Describe(Type<ParticleSystem>& type) {
  type.InheritFrom<Renderer>();
  type.AddFields<
      &ParticleSystem::duration, &ParticleSystem::loops, &ParticleSystem::playsAtOnce, &ParticleSystem::rate,
      &ParticleSystem::rateOverDistance, &ParticleSystem::bursts, &ParticleSystem::most,
      &ParticleSystem::shape, &ParticleSystem::shapeSize, &ParticleSystem::shapeSprite,
      &ParticleSystem::speed, &ParticleSystem::direction, &ParticleSystem::spread, &ParticleSystem::outwards,
      &ParticleSystem::gravity, &ParticleSystem::drag, &ParticleSystem::inWorld, &ParticleSystem::localScale,
      &ParticleSystem::sprites, &ParticleSystem::frames, &ParticleSystem::lifetime, &ParticleSystem::size,
      &ParticleSystem::sizes, &ParticleSystem::color, &ParticleSystem::startColors, &ParticleSystem::colors,
      &ParticleSystem::angle, &ParticleSystem::spin, &ParticleSystem::facesFlight, &ParticleSystem::stretch,
      &ParticleSystem::reportsHits, &ParticleSystem::hitLayers, &ParticleSystem::bounce,
      &ParticleSystem::inRealTime>();
  type.AddMethods<&ParticleSystem::Play, &ParticleSystem::Stop, &ParticleSystem::Clear>();
}

namespace {

constexpr float minOpacity = 0.015f;  // fainter particles are skipped, as they would only cause overdraw

constexpr double firstMoment = 1e-9;

// Interpolates between evenly spaced values; `part` runs from 0 to 1.
template <class T>
T Interpolated(const std::vector<T>& values, double part) {
  const double position = std::clamp(part, 0.0, 1.0) * static_cast<double>(values.size() - 1);
  const auto index = static_cast<std::size_t>(position);
  return index + 1 < values.size()
             ? Lerp(values[index], values[index + 1], position - static_cast<double>(index))
             : values.back();
}

template <class T>
const T& Choice(const std::vector<T>& values, double chance) {
  return values[std::min(values.size() - 1,
                         static_cast<std::size_t>(chance * static_cast<double>(values.size())))];
}

}  // namespace

// --- Playing

void ParticleSystem::OnCreate() {
  // Particles that report hits affect gameplay, so they are seeded by the gameplay RNG. Others are cosmetic.
  chance = static_cast<std::uint32_t>(reportsHits ? Random::Range(1, 1 << 30)
                                                  : Random::cosmetic.Range(1, 1 << 30));
  side = Chance();
}

void ParticleSystem::OnEnable() {
  lastPosition = DrawnTransform().origin;
  if (playsAtOnce) Restart();
}

void ParticleSystem::OnDisable() {
  playing = false;
  particles.clear();
}

void ParticleSystem::Restart() {
  playing = true;
  played = owed = 0;
  lastPosition = DrawnTransform().origin;
  EmitInitialBursts();
}

void ParticleSystem::PlayAll(const SceneObject& object) {
  for (ParticleSystem* each : object.GetAllInChildren<ParticleSystem>())
    if (!each->playing || each->HasEmittedAll()) each->Restart();
}

// Effects of a single burst, such as a muzzle flash, may repeat before their duration is over.
bool ParticleSystem::HasEmittedAll() const {
  const bool isSteady = loops || rate > 0 || rateOverDistance > 0;
  return !isSteady && played > 0 &&
         std::ranges::all_of(bursts, [this](const ParticleBurst& each) { return each.time < burst; });
}

void ParticleSystem::Stop() {
  for (ParticleSystem* each : Object().GetAllInChildren<ParticleSystem>(true)) each->playing = false;
}

void ParticleSystem::Clear() {
  for (ParticleSystem* each : Object().GetAllInChildren<ParticleSystem>(true)) each->particles.clear();
}

void ParticleSystem::OnLateFrame() {
  if (!IsAlive()) return;
  const double seconds = inRealTime ? std::min(Time::RealDelta(), Time::maxFrameTime) : Time::Delta();
  if (seconds <= 0) return;
  Move(seconds);
  if (playing) EmitDue(seconds);
  lastPosition = DrawnTransform().origin;
}

void ParticleSystem::EmitDue(double seconds) {
  const double before = played;
  played += seconds;
  EmitBursts(played);

  // The position as drawn, which lags slightly behind the physics body.
  const Vec2 here = DrawnTransform().origin;
  owed += rate * std::min(seconds, std::max(0.0, duration - before)) +
          rateOverDistance * Distance(lastPosition, here);
  const int count = static_cast<int>(owed);
  owed -= count;
  // Spreads the particles along the object's path, so that fast objects leave no gaps.
  for (int i = 0; i < count; ++i) EmitAt(Lerp(lastPosition, here, (i + 1.0) / count), 1);

  if (played < duration) return;
  playing = loops;
  if (!loops) return;
  played = 0;
  EmitInitialBursts();
}

// Emits the bursts at time 0 immediately: an explosion's flash has to appear in the same frame.
void ParticleSystem::EmitInitialBursts() {
  burst = 0;
  EmitBursts(firstMoment);
}

void ParticleSystem::EmitBursts(double until) {
  for (const ParticleBurst& each : bursts)
    if (each.time < duration && each.time >= burst && each.time < until)
      Emit(static_cast<int>(std::lround(Pick(each.count))));
  if (!bursts.empty()) burst = until;
}

// --- One particle's life

double ParticleSystem::Chance() {
  // An RNG of its own (xorshift), so that effects don't change the sequence of the gameplay RNG.
  chance ^= chance << 13;
  chance ^= chance >> 17;
  chance ^= chance << 5;
  return (chance >> 8) / static_cast<double>(1 << 24);
}

// Steps by the golden ratio, so that the particles of a burst never bunch up on one side.
double ParticleSystem::Side() {
  constexpr double step = 0.6180339887;
  side += step;
  side -= std::floor(side);
  return side;
}

double ParticleSystem::Pick(const ValueRange& range) {
  return range.from == range.to ? range.from : Lerp(range.from, range.to, Chance());
}

double ParticleSystem::Scale() const {
  const Vec2 scale = localScale ? Object().LocalScale() : Object().WorldScale();
  return std::sqrt(std::abs(scale.x * scale.y));
}

Vec2 ParticleSystem::RandomPointInShape(Vec2 center) {
  const Affine& world = Object().World();
  switch (shape) {
    case EmissionShape::Point:
      return center;
    case EmissionShape::Circle:
      return center + world.Direction(FromAngle(360 * Side()) * (shapeSize.x * std::sqrt(Chance())));
    case EmissionShape::Box:
      return center + world.Direction({shapeSize.x * (Chance() - 0.5), shapeSize.y * (Chance() - 0.5)});
    case EmissionShape::Sprite: {
      constexpr double opaque = 0.85;  // share of a sprite's box that is certainly opaque
      const Rect box = shapeSprite->LocalBounds();
      const Vec2 half = box.Size() / 2 * opaque;
      const Vec2 at = box.Center() + Vec2{half.x * (2 * Chance() - 1), half.y * (2 * Chance() - 1)};
      return shapeSprite->Object().ToWorld(at);
    }
  }
  return center;
}

void ParticleSystem::Emit(int count) { EmitAt(Object().Position(), count); }

void ParticleSystem::EmitAt(Vec2 position, int count, bool withShape) {
  if (withShape && shape == EmissionShape::Sprite && !shapeSprite) return;
  const double scale = Scale();
  for (int i = 0; i < count; ++i) {
    const Vec2 at = withShape ? RandomPointInShape(position) : position;
    Vec2 heading = Object().World().Direction(FromAngle(direction + spread * (Side() - 0.5))).Normalized();
    if (outwards && at != position) heading = (at - position).Normalized();
    Add(at, heading * (Pick(speed) * scale));
  }
}

void ParticleSystem::EmitAt(Vec2 position, Vec2 velocity) { Add(position, velocity); }

void ParticleSystem::Add(Vec2 position, Vec2 velocity) {
  if (Count() >= most) return;
  Particle made;
  const Affine& world = Object().World();
  made.at = inWorld ? position : world.InversePoint(position);
  made.velocity = inWorld ? velocity : world.InverseDirection(velocity);
  made.age = 0;
  made.lifetime = static_cast<float>(Pick(lifetime));
  made.size = static_cast<float>(Pick(size) * (inWorld ? Scale() : 1));
  made.angle = static_cast<float>(Pick(angle));
  made.spin = static_cast<float>(Pick(spin));
  made.color = startColors.empty() ? Color{} : Choice(startColors, Chance());
  made.sprite = sprites.empty() ? nullptr : Choice(sprites, Chance());
  if (made.lifetime > 0) particles.push_back(made);
}

void ParticleSystem::Move(double seconds) {
  const Vec2 fall = inWorld ? Vec2{0, -gravity} : Object().World().InverseDirection({0, -gravity});
  const double kept = std::exp(-drag * seconds);
  std::vector<Ref<SceneObject>> hit;
  std::erase_if(particles, [&](Particle& each) {
    each.age += static_cast<float>(seconds);
    if (each.age >= each.lifetime) return true;
    if (each.isAtRest) return false;
    each.before = each.at;
    each.velocity = (each.velocity + fall * seconds) * kept;
    each.at += each.velocity * seconds;
    each.angle += static_cast<float>(each.spin * seconds);
    return reportsHits && Hits(each.before, each.at, hit);
  });
  if (bounce > 0) BounceParticles();
  // OnParticleHit may destroy any object, including this one.
  SceneObject& self = Object();
  for (const Ref<SceneObject>& each : hit)
    if (each) each->Dispatch(Hook::ParticleHit, [&](Component& component) { component.OnParticleHit(self); });
}

void ParticleSystem::BounceParticles() {
  const auto first = std::ranges::find(particles, false, &Particle::isAtRest);
  if (first == particles.end()) return;
  Rect flown{first->at, first->at};
  for (const Particle& each : particles) {
    if (each.isAtRest) continue;
    flown.Include(each.before);
    flown.Include(each.at);
  }
  const Physics::LineCastCache near(flown, {.layers = hitLayers, .triggers = false});
  for (Particle& each : particles) {
    if (each.isAtRest) continue;
    if (const Physics::Hit hit = near.Line(each.before, each.at)) Bounce(each, hit);
  }
}

void ParticleSystem::Bounce(Particle& particle, const Physics::Hit& hit) const {
  constexpr double lift = 0.02, slide = 0.7, restSpeed = 1.5;
  constexpr float spinLeft = 0.4f;
  if (hit.distance == 0) {  // the particle started inside, as happens when something breaks on the ground
    particle.velocity.y = std::abs(particle.velocity.y);
    return;
  }
  const Vec2 into = hit.normal * Dot(particle.velocity, hit.normal);
  particle.at = hit.point + hit.normal * lift;
  particle.velocity = (particle.velocity - into) * slide - into * bounce;
  particle.spin *= spinLeft;
  particle.isAtRest = particle.velocity.Length() < restSpeed;
}

// Adds to `hit` the objects that a particle touches between two points, each once per frame. Returns true
// when one of them is solid. Triggers are reported too, but don't stop the particle.
bool ParticleSystem::Hits(Vec2 from, Vec2 to, std::vector<Ref<SceneObject>>& hit) const {
  const Affine transform = Frame();
  Physics::Hit buffer[8];
  for (const Physics::Hit& each :
       Physics::LineAll(transform.Point(from), transform.Point(to), buffer, {.layers = hitLayers})) {
    const bool isSolid = !each.collider->IsTrigger();
    if (!isSolid && !each.Object().HasHook(Hook::ParticleHit)) continue;
    const Ref<SceneObject> object = each.Object();
    if (std::ranges::count(hit, object) == 0) hit.push_back(object);
    if (isSolid) return true;
  }
  return false;
}

// --- Looks

Affine ParticleSystem::Frame() const { return inWorld ? Affine{} : Object().World(); }

Rect ParticleSystem::Bounds() const {
  if (particles.empty()) return {Object().Position(), Object().Position()};
  Rect box{particles[0].at, particles[0].at};
  for (const Particle& each : particles)
    box.Include(each.at, each.size * (each.sprite ? each.sprite->Size().Length() : 1));
  return BoxOf(box, Frame());
}

void ParticleSystem::Draw(DrawList& list) const {
  if (particles.empty()) return;
  const Affine frame = inWorld ? Affine{} : DrawnTransform();
  for (const Particle& each : particles) {
    const double life = each.age / each.lifetime;
    const double drawn = each.size * (sizes.empty() ? 1 : Interpolated(sizes, life));
    const Color tint = color * each.color * (colors.empty() ? Color{} : Interpolated(colors, life));
    if (tint.a < minOpacity) continue;
    const double turn = each.angle + (facesFlight ? each.velocity.Angle() : 0);
    const double length = 1 + stretch * (stretch != 0 ? each.velocity.Length() : 0);
    const Affine transform = frame * Affine::From(each.at, turn, {drawn * length, drawn});
    const Sprite* sprite = frames.empty() ? each.sprite : Choice(frames, life);
    if (!sprite)
      list.DrawRect({{-0.5, -0.5}, {0.5, 0.5}}, transform, tint);
    else
      list.DrawSprite(*sprite, sprite->box, transform, tint, material);
  }
}

}  // namespace quill
