#include "engine/render/soft_sprite.h"

#include <algorithm>
#include <array>

#include "engine/data/best_fit.h"
#include "engine/data/thin_plate.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/physics/soft_body.h"
#include "engine/render/draw_list.h"
#include "engine/render/ribbon.h"
#include "engine/render/sprite_pixels.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(SoftSprite);

namespace {

constexpr int cells = 8;  // columns and rows of the mesh
// Limits for the transform of the sprite as a whole.
constexpr double thinnest = 0.4, widest = 1.8, leaning = 0.8, tilted = 0.2;
constexpr double strained = 0.12;  // above this strain, an undistorted outline is drawn over the sprite
constexpr double ink = 0.12;       // width of the sprite's outline
// How far each body of the soft body may move out of shape, as a share of the sprite's height.
constexpr double dent = 0.1;

std::vector<std::uint16_t> Triangles() {
  std::vector<std::uint16_t> all;
  for (int row = 0; row < cells; ++row)
    for (int column = 0; column < cells; ++column) {
      const auto a = static_cast<std::uint16_t>(row * (cells + 1) + column);
      const auto b = static_cast<std::uint16_t>(a + 1), c = static_cast<std::uint16_t>(a + cells + 1);
      const auto d = static_cast<std::uint16_t>(c + 1);
      all.insert(all.end(), {a, b, d, a, d, c});
    }
  return all;
}

}  // namespace

void SoftSprite::Describe(Type<SoftSprite>& type) {
  type.InheritFrom<SpriteRenderer>();
  type.AddFields<&SoftSprite::body, &SoftSprite::inkColor, &SoftSprite::riders>();
}

// Finds the center line of the sprite's ink outline, going inwards from outside along rays to the center.
std::vector<Vec2> SoftSprite::Outline() const {
  constexpr int rays = 72;
  constexpr double half = 128, precision = 0.02;
  const AlphaPicture& picture = AlphaOf(*sprite);
  const Vec2 middle = sprite->box.Center();
  const double reach = sprite->Size().Length() / 2;
  std::vector<Vec2> outline;
  for (int i = 0; i < rays; ++i) {
    const Vec2 ray = FromAngle(360.0 * i / rays);
    double far = reach;
    while (far > 0 && picture.AlphaAt(middle + ray * far) < half) far -= precision;
    outline.push_back(middle + ray * far);
  }
  std::vector<Vec2> inner;
  for (int i = 0; i < rays + 2; ++i) {  // two more, so that the end overlaps the start
    const Vec2 along = outline[(i + 1) % rays] - outline[(i + rays - 1) % rays];
    inner.push_back(outline[i % rays] + along.Normalized().Perpendicular() * (ink / 2));
  }
  return inner;
}

void SoftSprite::ComputeWeights() const {
  weightsFor = sprite;
  meshWeights.clear();
  outlineWeights.clear();
  const ThinPlate plate(body->RestShape());
  const Rect& box = sprite->box;
  for (int row = 0; row <= cells; ++row)
    for (int column = 0; column <= cells; ++column) {
      const Vec2 at{Lerp(box.min.x, box.max.x, double(column) / cells),
                    Lerp(box.max.y, box.min.y, double(row) / cells)};
      meshWeights.push_back(plate.WeightsAt(body->Object().ToLocal(Object().ToWorld(at))));
    }
  for (const Vec2 each : Outline())
    outlineWeights.push_back(plate.WeightsAt(body->Object().ToLocal(Object().ToWorld(each))));
}

Vec2 SoftSprite::Bend::PositionOf(const Weights& weights) const {
  Vec2 at;
  for (std::size_t i = 0; i < bodies.size(); ++i) at += bodies[i] * weights[i];
  return at;
}

// Limits first the stretch and slant of the whole sprite, then the dent that each body of the soft body
// makes. So no impact, however hard, can turn the sprite inside out.
SoftSprite::Bend SoftSprite::BendAt(double stepFraction) const {
  std::vector<Moved> bodies;
  Vec2 from, to;
  const std::vector<Vec2>& rest = body->RestShape();
  for (std::size_t i = 0; i < rest.size(); ++i) {
    const Body* each = body->Bodies()[i].Get();
    const Vec2 now = each ? Physics::InterpolatedTransform(each->Object(), stepFraction).origin
                          : body->Object().ToWorld(rest[i]);
    bodies.push_back({rest[i], now});
    from += rest[i] / static_cast<double>(rest.size());
    to += now / static_cast<double>(rest.size());
  }
  const Affine& frame = body->Object().World();
  Affine whole = BestFit(bodies);
  Vec2 x = frame.InverseDirection(whole.xAxis), y = frame.InverseDirection(whole.yAxis);
  x = {std::clamp(x.x, thinnest, widest), std::clamp(x.y, -tilted, tilted)};
  y = {std::clamp(y.x, -leaning, leaning), std::clamp(y.y, thinnest, widest)};
  whole = {frame.Direction(x), frame.Direction(y), {}};
  whole.origin = to - whole.Direction(from);

  Bend bend{{}, {x.x, y.y}, std::max({std::abs(x.x - 1), std::abs(y.y - 1), std::abs(y.x)})};
  const double height = sprite->Size().y * frame.yAxis.Length(), deepest = dent * std::min({1.0, x.x, y.y});
  for (const Moved& each : bodies) {
    const Vec2 smooth = whole.Point(each.from), off = each.to - smooth;
    const double depth = off.Length() / height;
    bend.bodies.push_back(smooth + off * std::min(1.0, deepest / std::max(depth, 1e-9)));
    bend.strain = std::max(bend.strain, depth);
  }
  return bend;
}

Rect SoftSprite::Bounds() const {
  if (!sprite || !body) return {};
  if (weightsFor != sprite) ComputeWeights();
  const Bend bend = BendAt(1);
  Rect box{bend.PositionOf(meshWeights[0]), bend.PositionOf(meshWeights[0])};
  for (const Weights& each : meshWeights) box.Include(bend.PositionOf(each));
  return box;
}

void SoftSprite::Draw(DrawList& list) const {
  if (!sprite || !sprite->texture || !body) return;
  if (weightsFor != sprite) ComputeWeights();
  const Bend bend = BendAt(Time::StepFraction());
  static const std::vector<std::uint16_t> triangles = Triangles();
  std::array<MeshVertex, (cells + 1) * (cells + 1)> corners;
  Rect box{bend.PositionOf(meshWeights[0]), bend.PositionOf(meshWeights[0])};
  for (int i = 0; i < static_cast<int>(corners.size()); ++i) {
    const Vec2 at = bend.PositionOf(meshWeights[i]);
    corners[i] = {static_cast<float>(at.x), static_cast<float>(at.y), float(i % (cells + 1)) / cells,
                  float(i / (cells + 1)) / cells};
    box.Include(at);
  }
  list.DrawMesh(*sprite->texture, corners, triangles, box, {}, color, material, sprite->uv);
  if (bend.strain < strained) return;
  std::vector<RibbonPoint> line;
  for (const Weights& each : outlineWeights)
    line.push_back({bend.PositionOf(each),
                    ink,
                    {inkColor.r * color.r, inkColor.g * color.g, inkColor.b * color.b, color.a}});
  DrawRibbon(list, line, nullptr, material);
}

void SoftSprite::OnStart() {
  if (!body) return;
  const SceneObject& frame = body->Object();
  const ThinPlate plate(body->RestShape());
  for (const Ref<SceneObject>& each : riders) {
    const Vec2 foot = frame.ToLocal(each->Position());
    carried.push_back({plate.WeightsAt(foot), plate.WeightsAt(foot + Vec2{body->radius, 0}),
                       each->LocalScale(), each->Angle() - frame.Angle()});
  }
}

void SoftSprite::OnLateFrame() {
  if (carried.empty() || !body || !body->Bodies().front()->Awake()) return;
  const double share = Time::StepFraction();
  const Bend bend = BendAt(share);
  for (std::size_t i = 0; i < carried.size(); ++i) {
    SceneObject* rider = riders[i].Get();
    if (!rider) continue;
    const Rider& rest = carried[i];
    const Vec2 foot = bend.PositionOf(rest.foot);
    // The sprite is drawn between two physics steps, and the rider has to match it.
    const SceneObject& carrier = *rider->Parent();
    rider->SetPosition(foot + carrier.Position() - Physics::InterpolatedTransform(carrier, share).origin);
    rider->SetAngle(rest.angle + (bend.PositionOf(rest.right) - foot).Angle());
    rider->SetLocalScale({rest.scale.x * bend.stretch.x, rest.scale.y * bend.stretch.y});
  }
}

}  // namespace quill
