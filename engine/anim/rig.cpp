#include "engine/anim/rig.h"

#include <algorithm>
#include <stdexcept>

namespace quill {

namespace {

constexpr double longestStretch = 1.13;  // factor by which arms and legs stretch to reach their target
constexpr double farthestSwing = 75;     // degrees
// In rig units. When a figure moves farther than this at once, its ears and other springy tips don't lag.
constexpr double jump = 600;
constexpr double swingStepsASecond = 240;

Vec2 RotatedByAngleOf(const PartTransform& part, Vec2 v) {
  return {v.x * part.heading.x - v.y * part.heading.y, v.x * part.heading.y + v.y * part.heading.x};
}

PartTransform PlaceOf(Vec2 at, double angle) { return {at, angle, FromAngle(angle)}; }

Vec2 ReadPair(const Json& value) { return {value.at(0).get<double>(), value.at(1).get<double>()}; }

bool IsFar(const std::string& name) { return name.size() > 1 && name.back() == 'F'; }

// Replaces the names of near parts ("armN") with those of their far twins ("armF").
Json RenameNearToFar(const Json& value) {
  if (value.is_array()) {
    Json far = Json::array();
    for (const Json& each : value) far.push_back(RenameNearToFar(each));
    return far;
  }
  if (!value.is_string()) return value;
  auto name = value.get<std::string>();
  if (!name.empty() && name.back() == 'N') name.back() = 'F';
  return name;
}

// Completes far parts: whatever they leave out is taken from their near twins.
Json Completed(const Json& parts) {
  Json complete = parts;
  for (auto& [name, part] : complete.items()) {
    if (!IsFar(name)) continue;
    const auto near = parts.find(name.substr(0, name.size() - 1) + "N");
    if (near == parts.end()) continue;
    for (const auto& [key, value] : near->items())
      if (!part.contains(key)) part[key] = RenameNearToFar(value);
  }
  return complete;
}

}  // namespace

int Rig::FindPart(std::string_view name) const {
  for (std::size_t i = 0; i < parts.size(); ++i)
    if (parts[i].name == name) return static_cast<int>(i);
  return -1;
}

Rig::Rig(const Json& text) {
  const Json complete = Completed(text);
  for (const auto& [name, value] : complete.items()) parts.emplace_back().name = name;
  for (RigPart& part : parts) ReadPart(part, complete.at(part.name));
  FindLimbChains();
}

int Rig::PartIndex(const Json& name) const {
  const int found = FindPart(name.get_ref<const std::string&>());
  if (found < 0) throw std::runtime_error("no part " + name.dump());
  return found;
}

void Rig::ReadPart(RigPart& part, const Json& value) const {
  part.jointPosition = ReadPair(value.at("at"));
  part.offset = part.jointPosition;
  if (value.contains("in")) {
    part.parent = PartIndex(value["in"]);
    if (part.parent >= &part - parts.data())
      throw std::runtime_error(part.name + " must be listed after its parent");
    part.offset = part.jointPosition - parts[part.parent].jointPosition;
  }
  part.share = value.value("share", 1.0);
  part.art = value.value("art", "");
  part.order = value.value("order", 0);
  part.piece = value.value("piece", -1);
  const char* bones = value.contains("step") ? "step" : "reach";
  if (value.contains(bones)) part.bones = {PartIndex(value[bones].at(0)), PartIndex(value[bones].at(1))};
  if (value.contains("sole"))
    part.sole = {value["sole"].at(0).get<double>(), value["sole"].at(1).get<double>(),
                 value["sole"].at(2).get<double>()};
  if (value.contains("hold")) {
    part.held = PartIndex(value["hold"].at(0));
    part.grip = {value["hold"].at(1).get<double>(), value["hold"].at(2).get<double>()};
  }
  if (value.contains("swing"))
    part.tip = {ReadPair(value.at("tip")), value["swing"].at(0).get<double>(),
                value["swing"].at(1).get<double>()};
  if (!value.contains("solid")) return;
  const Json& box = value["solid"];
  part.solid = {ReadPair(box), {box.at(2).get<double>(), box.at(3).get<double>()}, value.value("mass", 1.0)};
  if (!value.contains("turn")) return;
  part.solid->minAngle = value["turn"].at(0).get<double>();
  part.solid->maxAngle = value["turn"].at(1).get<double>();
}

// Finds the legs and arms, whose bones follow a foot or hand, and the parts that swing.
void Rig::FindLimbChains() {
  spin = FindPart("spin");
  for (int i = 0; i < static_cast<int>(parts.size()); ++i) {
    const RigPart& part = parts[i];
    if (part.bones) {
      Chain chain{i};
      for (int rider = 0; rider < static_cast<int>(parts.size()); ++rider) {
        const auto isBone = [&](int number) {
          return number == part.bones->at(0) || number == part.bones->at(1);
        };
        if (rider != i && isBone(parts[rider].parent) && !isBone(rider)) chain.riders.push_back(rider);
      }
      (part.sole ? feet : hands).push_back(std::move(chain));
    }
    if (part.tip) swinging.push_back(i);
    if (part.parent >= 0 && parts[part.parent].tip) hanging.push_back(i);
  }
}

void Rig::ComputeTransform(int number, const std::vector<PartPose>& pose,
                           std::vector<PartTransform>& places) const {
  const RigPart& part = parts[number];
  const PartPose& own = pose[number];
  if (part.parent < 0) {
    places[number] = PlaceOf({own.x, own.y}, own.angle);
    return;
  }
  const PartTransform& parent = places[part.parent];
  double angle = parent.angle * part.share + own.angle;
  if (part.share != 1 && spin >= 0 && spin < number) angle += places[spin].angle * (1 - part.share);
  const Vec2 at = parent.at + RotatedByAngleOf(parent, part.offset + Vec2{own.x, own.y});
  if (angle == parent.angle)
    places[number] = {at, angle, parent.heading};
  else
    places[number] = PlaceOf(at, angle);
}

void Rig::ComputeTransforms(const std::vector<PartPose>& pose, double seconds, std::vector<Swing>& swings,
                            const std::vector<Vec2>& grips, std::vector<PartTransform>& places) const {
  places.resize(parts.size());
  for (int i = 0; i < static_cast<int>(parts.size()); ++i) ComputeTransform(i, pose, places);

  for (const Chain& leg : feet) {  // legs follow their feet
    const RigPart& foot = parts[leg.end];
    const PartPose& own = pose[leg.end];
    const PartPose& hip = pose[foot.bones->at(0)];
    const PartTransform& body = places[spin];
    // The edge of the sole that the foot rolls over.
    const double edge = own.angle < 0 ? foot.sole->toe : foot.sole->heel;
    const Vec2 ground{edge, foot.sole->height};
    const Vec2 rolled = ground - ground.Rotated(own.angle);
    const Vec2 ankle = foot.offset + rolled + Vec2{hip.x + own.x, own.y};
    places[leg.end] = PlaceOf(body.at + RotatedByAngleOf(body, ankle), body.angle + own.angle);
    BendLimbTo(leg.end, places[leg.end].at, 1, places);
    for (const int rider : leg.riders) ComputeTransform(rider, pose, places);
  }

  for (const Chain& arm : hands) {  // hands reach for what they hold
    const double share = pose[arm.end].hold;
    if (share <= 0) continue;
    const PartTransform& held = places[parts[arm.end].held];
    const Vec2 hand = places[arm.end].at;
    const Vec2 grip = held.at + RotatedByAngleOf(held, grips[arm.end]);
    BendLimbTo(arm.end, Lerp(hand, grip, share), -1, places);
    for (const int rider : arm.riders) ComputeTransform(rider, pose, places);
  }

  for (const int number : swinging) Sway(number, seconds, swings[number], places[number]);
  for (const int number : hanging) ComputeTransform(number, pose, places);
}

// Inverse kinematics: turns the two bones above a hand or foot so that it reaches the target. `side` is the
// direction in which the knee or elbow bends.
void Rig::BendLimbTo(int end, Vec2 target, double side, std::vector<PartTransform>& places) const {
  const auto [upper, lower] = *parts[end].bones;
  double upperLength = Distance(parts[upper].jointPosition, parts[lower].jointPosition);
  double lowerLength = Distance(parts[lower].jointPosition, parts[end].jointPosition);
  const Vec2 start = places[upper].at;
  const Vec2 toTarget = target - start;
  double distance = std::max(toTarget.Length(), 1e-6);
  const double line = std::atan2(toTarget.x, -toTarget.y);  // 0 is down, π/2 is forwards

  const double stretch = std::clamp(distance / (upperLength + lowerLength), 1.0, longestStretch);
  upperLength *= stretch;
  lowerLength *= stretch;
  distance = std::min(std::max(distance, std::abs(upperLength - lowerLength) + 1), upperLength + lowerLength);
  const double cosine = (upperLength * upperLength + distance * distance - lowerLength * lowerLength) /
                        (2 * upperLength * distance);
  const double upperAngle = line + side * std::acos(std::clamp(cosine, -1.0, 1.0));

  const Vec2 joint = start + Vec2{std::sin(upperAngle), -std::cos(upperAngle)} * upperLength;
  const Vec2 arrival = start + Vec2{std::sin(line), -std::cos(line)} * distance;
  const Vec2 rest = arrival - joint;
  const double lowerAngle = std::atan2(rest.x, -rest.y);
  places[upper] = {start, upperAngle / degreesToRadians, {std::cos(upperAngle), std::sin(upperAngle)}};
  places[lower] = {joint, lowerAngle / degreesToRadians, {std::cos(lowerAngle), std::sin(lowerAngle)}};
  if (parts[end].sole)
    places[end].at = arrival;
  else
    places[end] = {arrival, places[lower].angle, places[lower].heading};
}

// Simulates the tip as a weight on a spring: it lags, overshoots and settles.
void Rig::Sway(int number, double seconds, Swing& swing, PartTransform& place) const {
  const RigPart::Tip& tip = *parts[number].tip;
  const Vec2 toTip = RotatedByAngleOf(place, tip.at);
  const Vec2 home = place.at + toTip;
  if (!swing.hasStarted || Distance(swing.at, home) > jump) swing = {true, home, {}};
  if (seconds > 0) {
    const int steps = std::max(1, static_cast<int>(std::nearbyint(seconds * swingStepsASecond)));
    const double step = seconds / steps;
    for (int i = 0; i < steps; ++i) {
      swing.speed += ((home - swing.at) * tip.stiffness - swing.speed * tip.drag) * step;
      swing.at += swing.speed * step;
    }
  }
  const double turn = SignedAngle((swing.at - place.at).Angle() - toTip.Angle());
  place = PlaceOf(place.at, place.angle + std::clamp(turn, -farthestSwing, farthestSwing));
}

}  // namespace quill
