#include "game/play/devices/traps/fuse.h"

#include <algorithm>
#include <limits>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/queries.h"
#include "engine/render/line_renderer.h"
#include "engine/render/particle_system.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/devices/traps/dynamite_controller.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/fire_radius.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(Fuse);

void Fuse::Describe(Type<Fuse>& type) {
  type.AddFields<&Fuse::burningSpeed>();
  type.AddChildReferences<&Fuse::leftFire, &Fuse::rightFire>();
}

void Fuse::OnStart() {
  if (!line.points.empty()) return;  // `SeparateAndBurn` has already set up this piece
  dynamite = GetInParents<DynamiteController>();
  Polyline laid;
  for (const Vec2 each : Get<EdgeCollider>()->Points()) laid.points.push_back(Object().ToWorld(each));
  Setup(std::move(laid));
}

void Fuse::Setup(Polyline newLine) {
  line = std::move(newLine);
  left.offset = 0;
  right.offset = line.Length();
  std::vector<Vec2> points;
  for (const Vec2 each : line.points) points.push_back(Object().ToLocal(each));
  Get<EdgeCollider>()->SetPoints(std::move(points));
  Get<LineRenderer>()->inWorld = true;
  Draw();
}

void Fuse::Draw() {
  Get<LineRenderer>()->points = line.Part(left.offset, right.offset).points;
  leftFire->Object().SetPosition(line.At(left.offset));
  rightFire->Object().SetPosition(line.At(right.offset));
}

// --- Lighting

HitResult Fuse::Damage(const DamageArgs& hit) {
  SetOnFire(hit.Origin());
  return HitResult::FliesOn;
}

// Fire lights the fuse at the nearest point. A spark lights its free end, and nothing else can light it after
// that.
void Fuse::OnParticleHit(SceneObject& flame) {
  if (flame.Get<FireRadius>()) return SetOnFire(flame.Position());
  if (Time::Now() < lightableFrom) return;
  lightableFrom = std::numeric_limits<double>::infinity();
  Light(left);
}

void Fuse::SetOnFire(Vec2 position) {
  constexpr double pause = 0.1;  // seconds, so that an explosion lights it only once
  constexpr double tip = 0.2;    // no shorter pieces are split off
  if (Time::Now() < lightableFrom) return;
  lightableFrom = Time::Now() + pause;
  const double offset = line.ClosestOffset(position);
  if (offset < left.offset + tip)
    Light(left);
  else if (offset > right.offset - tip)
    Light(right);
  else
    SeparateAndBurn(offset);
}

void Fuse::Light(End& end) {
  if (std::exchange(end.burns, true)) return;
  (&end == &left ? leftFire : rightFire)->Play();
  Get<Hum>()->SetEnabled(true);
}

void Fuse::SeparateAndBurn(double offset) {
  if (SceneObject* made = Assets::Instantiate("Fuse"_template, {.parent = Object().Parent()})) {
    Fuse& piece = *made->Get<Fuse>();
    piece.burningSpeed = burningSpeed;
    piece.lightableFrom = lightableFrom;
    piece.Setup(line.Part(left.offset, offset));
    if (left.burns) piece.Light(piece.left);
    piece.Light(piece.right);
  }
  Setup(line.Part(offset, right.offset));
  Light(left);
}

// --- Burning

void Fuse::OnPhysicsStep() {
  if (left.burns) left.offset += burningSpeed;
  if (right.burns) right.offset -= burningSpeed;
  if (!dynamite) Fall();
  if (left.offset >= right.offset)
    BurnOut();
  else if (left.burns || right.burns)
    Draw();
}

void Fuse::Fall() {
  constexpr double gravity = 36;
  if (LiesOnSomething()) {
    fallingSpeed = 0;
    return;
  }
  fallingSpeed += gravity * Time::physicsStep;
  const Vec2 step{0, -fallingSpeed * Time::physicsStep};
  for (Vec2& each : line.points) each += step;
  Object().SetPosition(Object().Position() + step);
  Draw();
}

bool Fuse::LiesOnSomething() const {
  constexpr double reach = 0.5;
  constexpr std::uint32_t layers = Layer::allGround | Layers::Mask(Layer::Default);
  return std::ranges::any_of(line.Part(left.offset, right.offset).points, [](Vec2 each) {
    return Physics::FirstInCircle(each, reach, {.layers = layers, .triggers = false});
  });
}

// If both ends burn, the flames meet and the charge doesn't explode.
void Fuse::BurnOut() {
  const bool met = left.burns && right.burns;
  if (dynamite && !met)
    dynamite->Explode();
  else
    ParticleEmitter::ExtinguishFire(line.At(right.offset));
  Object().Destroy();
}

}  // namespace quill
