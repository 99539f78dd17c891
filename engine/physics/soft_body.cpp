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
constexpr double longest = 1.2;    // maximum distance between neighboring bodies, relative to that at rest
constexpr double flattest = 0.15;  // below this share of its full area, a jelly stops bulging
constexpr double bulge = 0.5;      // when pressed flat, 0 keeps the width and 1 keeps the area
constexpr double immovable = 1e9;

// The exact effect of a damped spring over one physics step. Stable at any stiffness, with no extra loss of
// energy.
struct Spring {
  double pull;   // speed gained per step, for each unit of distance from the rest position
  double brake;  // share of the speed that is lost per step

  Spring(double wobbles, double damping) {
    const double turn = 2 * std::numbers::pi * wobbles * step, fade = std::exp(-damping * turn);
    brake = 1 - fade * fade;
    pull = (2 - brake - 2 * fade * std::cos(turn * std::sqrt(1 - damping * damping))) / step;
  }
};

}  // namespace

void SoftBody::Describe(Type<SoftBody>& type) {
  type.AddFields<&SoftBody::radius, &SoftBody::mass, &SoftBody::footing, &SoftBody::friction,
                 &SoftBody::gravityScale, &SoftBody::wobbles, &SoftBody::damping, &SoftBody::bounce,
                 &SoftBody::rolls>();
  type.AddOptionalChildReferences<&SoftBody::figure>();
}

void SoftBody::OnCreate() {
  std::vector<SceneObject*> all{&Object()};
  while (SceneObject* next = figure->Find("Bone" + std::to_string(all.size()))) all.push_back(next);
  const auto weight = [this](Vec2 place) { return place.y > radius ? 1 : footing; };
  double sum = 0;
  for (const SceneObject* each : all) sum += weight(shape.emplace_back(Object().ToLocal(each->Position())));
  for (std::size_t i = 0; i < all.size(); ++i) AddBody(*all[i], weight(shape[i]) / sum);
}

void SoftBody::AddBody(SceneObject& bone, double share) {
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
    // A rope to the previous bone: it keeps the bones together and makes them wake and sleep as one.
    Body& last = *bodies.back();
    auto& rope = bone.Add<DistanceJoint>();
    rope.SetConnectedBody(&last);
    rope.SetConnectedAnchor(Vec2{});
    rope.SetMaximumOnly(true);
    rope.SetDistance(longest * Distance(bone.Position(), last.Object().Position()));
  }
  bodies.emplace_back(body);
}

// Reads the current state of the bodies. Returns false if all of them sleep or if one is gone.
bool SoftBody::ReadBodiesIfAwake() {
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

// Turns the center body along with the others, since its object defines the frame of the jelly. Returns the
// common angular velocity in radians per second.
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

// Pulls every body to its place in the common shape. Springs between the bodies wouldn't do: they have a
// second rest position in which the jelly is inside out.
void SoftBody::OnPhysicsStep() {
  if (!ReadBodiesIfAwake()) return;
  // A flattened jelly gets wider: the target shape partly follows the current one, scaled to the full area.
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
