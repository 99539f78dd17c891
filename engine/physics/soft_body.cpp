#include "engine/physics/soft_body.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(SoftBody);

namespace {

constexpr double step = Time::physicsStep;
constexpr double longest = 1.2;    // rope, against the shape
constexpr double flattest = 0.15;  // of its area: below, it only wants back
constexpr double bulge = 0.5;      // pressed flat, it keeps its width at 0 and its area at 1
constexpr double immovable = 1e9;

// What a damped spring does in one step, exactly: it stays stable however stiff it is, and loses only what
// its damping takes.
struct Spring {
  double pull;   // speed for each unit that it is off
  double brake;  // share of the speed that goes

  Spring(double wobbles, double damping) {
    const double turn = 2 * std::numbers::pi * wobbles * step, fade = std::exp(-damping * turn);
    brake = 1 - fade * fade;
    pull = (2 - brake - 2 * fade * std::cos(turn * std::sqrt(1 - damping * damping))) / step;
  }
};

}  // namespace

void SoftBody::Describe(Type<SoftBody>& type) {
  type.Fields<&SoftBody::radius, &SoftBody::mass, &SoftBody::footing, &SoftBody::friction,
              &SoftBody::gravityScale, &SoftBody::wobbles, &SoftBody::damping, &SoftBody::bounce,
              &SoftBody::rolls>();
  type.PartsIfAny<&SoftBody::figure>();
}

void SoftBody::OnCreate() {
  std::vector<SceneObject*> all{&Object()};
  while (SceneObject* next = figure->Find("Bone" + std::to_string(all.size()))) all.push_back(next);
  const auto weight = [this](Vec2 place) { return place.y > radius ? 1 : footing; };
  double sum = 0;
  for (const SceneObject* each : all) sum += weight(shape.emplace_back(Object().ToLocal(each->Position())));
  for (std::size_t i = 0; i < all.size(); ++i) Furnish(*all[i], weight(shape[i]) / sum);
}

void SoftBody::Furnish(SceneObject& bone, double share) {
  const bool isMiddle = bodies.empty();
  bone.SetLayer(Object().Layer());
  bone.tag = Object().tag;
  auto& circle = bone.Add<CircleCollider>();
  circle.SetRadius(radius);
  circle.SetFriction(friction);
  circle.SetBounce(bounce);
  auto& body = bone.Add<Body>();
  body.SetMass(mass * share);
  body.SetGravityScale(gravityScale);
  body.FreezeRotation(!isMiddle || !rolls);
  if (!isMiddle) {
    // A chain of ropes: nothing tears a bone out of the lump, and they wake and sleep together.
    Body& last = *bodies.back();
    auto& rope = bone.Add<DistanceJoint>();
    rope.SetConnectedBody(&last);
    rope.SetConnectedAnchor(Vec2{});
    rope.SetMaximumOnly(true);
    rope.SetDistance(longest * Distance(bone.Position(), last.Object().Position()));
  }
  bodies.emplace_back(body);
}

// False while all of it sleeps.
bool SoftBody::Look() {
  places.clear();
  speeds.clear();
  middle = speed = {};
  double weight = 0;
  bool isAwake = false;
  for (std::size_t i = 0; i < bodies.size(); ++i) {
    const Body* body = bodies[i].Get();
    if (!body) return false;
    isAwake |= body->Awake();
    const double mass = body->Kind() == BodyType::Dynamic ? body->Mass() : immovable;
    places.push_back({Object().World().Direction(shape[i]), body->Object().Position(), mass});
    speeds.push_back(body->Velocity());
    weight += mass;
  }
  if (!isAwake) return false;
  for (std::size_t i = 0; i < places.size(); ++i) {
    places[i].weight /= weight;
    middle += places[i].to * places[i].weight;
    speed += speeds[i] * places[i].weight;
  }
  for (Vec2& each : speeds) each -= speed;
  return true;
}

// The middle turns along with the others, which gives the lump its frame. Radians a second.
double SoftBody::Roll(Vec2 upright) {
  double spin = 0, inertia = 0;
  for (std::size_t i = 0; i < places.size(); ++i) {
    const Vec2 arm = places[i].to - middle;
    spin += Cross(arm, speeds[i]) * places[i].weight;
    inertia += arm.LengthSquared() * places[i].weight;
  }
  spin /= inertia;
  bodies.front()->SetAngularVelocity(spin / degreesToRadians + upright.Angle() / (2 * step));
  return spin;
}

// Every body is drawn to its place about the common middle. Springs from body to body would find a second
// rest once the lump is inside out; a place can be reached from everywhere.
void SoftBody::OnPhysicsStep() {
  if (!Look()) return;
  // Pressed flat it grows wide: its places follow the shape that it has now, at its full area.
  const Affine now = BestFit(places);
  const double area = now.Determinant(), part = area > flattest ? bulge : 0;
  const Vec2 upright =
      rolls ? Vec2{now.xAxis.x + now.yAxis.y, now.xAxis.y - now.yAxis.x}.Normalized() : Vec2{1, 0};
  const double spin = rolls ? Roll(upright) : 0, full = part / std::sqrt(std::max(area, flattest));
  Affine wanted{
      now.xAxis * full + upright * (1 - part), now.yAxis * full + upright.Perpendicular() * (1 - part), {}};
  for (const Moved& each : places) wanted.origin -= wanted.Direction(each.from) * each.weight;

  const Spring spring(wobbles, damping);
  Vec2 sum;
  for (std::size_t i = 0; i < places.size(); ++i) {
    const Vec2 arm = places[i].to - middle;
    const Vec2 change = (wanted.Point(places[i].from) - arm) * spring.pull -
                        (speeds[i] - arm.Perpendicular() * spin) * spring.brake;
    speeds[i] += change;
    sum += change * places[i].weight;
  }
  for (std::size_t i = 0; i < places.size(); ++i)
    if (bodies[i]->Kind() == BodyType::Dynamic) bodies[i]->SetVelocity(speed + speeds[i] - sum);
}

}  // namespace quill
