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
  type.Fields<&Fuse::burningSpeed>();
  type.Parts<&Fuse::leftFire, &Fuse::rightFire>();
}

void Fuse::OnStart() {
  if (!line.points.empty()) return;  // a piece of another one
  dynamite = GetInParents<DynamiteController>();
  Polyline laid;
  for (const Vec2 each : Get<EdgeCollider>()->Points()) laid.points.push_back(Object().ToWorld(each));
  Setup(std::move(laid));
}

void Fuse::Setup(Polyline newLine) {
  line = std::move(newLine);
  left.way = 0;
  right.way = line.Length();
  std::vector<Vec2> points;
  for (const Vec2 each : line.points) points.push_back(Object().ToLocal(each));
  Get<EdgeCollider>()->SetPoints(std::move(points));
  Get<LineRenderer>()->inWorld = true;
  Draw();
}

void Fuse::Draw() {
  Get<LineRenderer>()->points = line.Part(left.way, right.way).points;
  leftFire->Object().SetPosition(line.At(left.way));
  rightFire->Object().SetPosition(line.At(right.way));
}

// --- Lighting

HitAnswer Fuse::Damage(const DamageArgs& hit) {
  SetOnFire(hit.Origin());
  return HitAnswer::FliesOn;
}

// A fire lights it where it burns. A spark lights its free end, and from then on nothing else lights it.
void Fuse::OnParticleHit(SceneObject& flame) {
  if (flame.Get<FireRadius>()) return SetOnFire(flame.Position());
  if (Time::Now() < lightableFrom) return;
  lightableFrom = std::numeric_limits<double>::infinity();
  Light(left);
}

void Fuse::SetOnFire(Vec2 position) {
  constexpr double pause = 0.1;  // one explosion lights it once
  constexpr double tip = 0.2;    // too short to be a piece
  if (Time::Now() < lightableFrom) return;
  lightableFrom = Time::Now() + pause;
  const double way = line.Nearest(position);
  if (way < left.way + tip)
    Light(left);
  else if (way > right.way - tip)
    Light(right);
  else
    SeparateAndBurn(way);
}

void Fuse::Light(End& end) {
  if (std::exchange(end.burns, true)) return;
  (&end == &left ? leftFire : rightFire)->Play();
  Get<Hum>()->SetEnabled(true);
}

void Fuse::SeparateAndBurn(double way) {
  if (SceneObject* made = Assets::Instantiate("Fuse"_template, {.parent = Object().Parent()})) {
    Fuse& piece = *made->Get<Fuse>();
    piece.burningSpeed = burningSpeed;
    piece.lightableFrom = lightableFrom;
    piece.Setup(line.Part(left.way, way));
    if (left.burns) piece.Light(piece.left);
    piece.Light(piece.right);
  }
  Setup(line.Part(way, right.way));
  Light(left);
}

// --- Burning

void Fuse::OnPhysicsStep() {
  if (left.burns) left.way += burningSpeed;
  if (right.burns) right.way -= burningSpeed;
  if (!dynamite) Fall();
  if (left.way >= right.way)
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
  const Vec2 way{0, -fallingSpeed * Time::physicsStep};
  for (Vec2& each : line.points) each += way;
  Object().SetPosition(Object().Position() + way);
  Draw();
}

bool Fuse::LiesOnSomething() const {
  constexpr double reach = 0.5;
  constexpr std::uint32_t layers = Layer::allGround | Layers::Mask(Layer::Default);
  return std::ranges::any_of(line.Part(left.way, right.way).points, [](Vec2 each) {
    return Physics::FirstInCircle(each, reach, {.layers = layers, .triggers = false});
  });
}

// Two flames that meet put each other out.
void Fuse::BurnOut() {
  const bool met = left.burns && right.burns;
  if (dynamite && !met)
    dynamite->Explode();
  else
    ParticleEmitter::ExtinguishFire(line.At(right.way));
  Object().Destroy();
}

}  // namespace quill
