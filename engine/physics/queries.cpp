#include "engine/physics/queries.h"

#include <box2d/b2_distance.h>

#include <algorithm>
#include <array>

#include "engine/physics/solver.h"

namespace quill::Physics {

namespace {

constexpr double farthest = 10000;  // maximum length of endless rays and casts
constexpr double touching = 0.001;  // a cast shape this close counts as touching

// Sorts by distance, then by order of creation.
bool IsNearer(const Hit& a, const Hit& b) {
  return a.distance != b.distance ? a.distance < b.distance
                                  : Solver::Number(*a.collider) < Solver::Number(*b.collider);
}

// Collects the results of a search: each collider once, with its nearest hit.
class Findings {
 public:
  explicit Findings(const Filter& filter, bool includesSkins = false)
      : filter(filter), includesSkins(includesSkins) {
    hits.clear();
  }

  bool Admits(const b2Fixture& fixture) const {
    return (includesSkins || !Has(fixture, isSolidOnly)) && (filter.triggers || !Has(fixture, isTrigger)) &&
           (filter.layers >> LayerOf(fixture) & 1);
  }

  void Add(const Hit& hit) {
    for (Hit& each : hits) {
      if (each.collider != hit.collider) continue;
      if (hit.distance < each.distance) each = hit;
      return;
    }
    hits.push_back(hit);
  }

  std::span<Hit> Sorted() {
    std::ranges::sort(hits, IsNearer);
    return hits;
  }
  std::span<Hit> CopyTo(std::span<Hit> buffer) {
    const std::span<Hit> sorted = Sorted();
    const std::size_t count = std::min(buffer.size(), sorted.size());
    std::copy_n(sorted.begin(), count, buffer.begin());
    return buffer.first(count);
  }
  std::span<Collider*> CopyTo(std::span<Collider*> buffer) {
    const std::span<Hit> sorted = Sorted();
    const std::size_t count = std::min(buffer.size(), sorted.size());
    std::transform(sorted.begin(), sorted.begin() + static_cast<std::ptrdiff_t>(count), buffer.begin(),
                   [](const Hit& each) { return each.collider; });
    return buffer.first(count);
  }
  Hit First() {
    const auto nearest = std::ranges::min_element(hits, IsNearer);
    return nearest == hits.end() ? Hit{} : *nearest;
  }

 private:
  static std::vector<Hit> hits;  // static, to reuse its memory
  const Filter& filter;
  bool includesSkins;
};

std::vector<Hit> Findings::hits;

const b2BroadPhase& BroadPhase() { return Solver::World().GetContactManager().m_broadPhase; }
const b2FixtureProxy& ProxyOf(int32 id) {
  return *static_cast<const b2FixtureProxy*>(BroadPhase().GetUserData(id));
}

// Calls `visit` for every fixture that passes the filter and whose bounding box overlaps `bounds`.
template <class Visit>
void VisitFixtures(const b2AABB& bounds, const Findings& findings, Visit visit) {
  struct Callback {
    const b2AABB& bounds;
    const Findings& findings;
    Visit& visit;
    bool QueryCallback(int32 id) {
      const b2FixtureProxy& proxy = ProxyOf(id);
      if (b2TestOverlap(bounds, proxy.aabb) && findings.Admits(*proxy.fixture))
        visit(*proxy.fixture, proxy.childIndex);
      return true;
    }
  } callback{bounds, findings, visit};
  BroadPhase().Query(&callback, bounds);
}

// The point, circle or box with which a query searches.
struct Probe {
  std::array<b2Vec2, 4> corners;
  int count = 1;
  float radius = 0;

  static Probe Circle(double radius) { return {{b2Vec2_zero}, 1, static_cast<float>(radius)}; }
  static Probe Box(Vec2 size, double degrees) {
    const Vec2 half = size / 2;
    Probe probe{{}, 4, 0};
    const std::array corners = Rect{-half, half}.Corners();
    for (int i = 0; i < 4; ++i) probe.corners[i] = ToSolver(corners[i].Rotated(degrees));
    return probe;
  }

  b2AABB Bounds(Vec2 from, Vec2 to) const {
    b2AABB box{corners[0], corners[0]};
    for (int i = 1; i < count; ++i) {
      box.lowerBound = b2Min(box.lowerBound, corners[i]);
      box.upperBound = b2Max(box.upperBound, corners[i]);
    }
    const b2Vec2 grown(radius + static_cast<float>(touching), radius + static_cast<float>(touching));
    box.lowerBound += b2Min(ToSolver(from), ToSolver(to)) - grown;
    box.upperBound += b2Max(ToSolver(from), ToSolver(to)) + grown;
    return box;
  }
};

struct Gap {
  double distance;  // 0 or less if they overlap
  Vec2 point;       // on the surface of the other shape
  Vec2 normal;      // unit vector from `point` towards the probe
};

Gap GapTo(const Probe& probe, Vec2 center, const b2Fixture& other, int child) {
  b2DistanceInput input;
  input.proxyA.Set(probe.corners.data(), probe.count, 0);
  input.transformA = b2Transform(ToSolver(center), b2Rot(0));
  input.proxyB.Set(other.GetShape(), child);
  input.transformB = other.GetBody()->GetTransform();
  input.useRadii = false;
  b2SimplexCache cache{};
  b2DistanceOutput output;
  b2Distance(&output, &cache, &input);
  const double round = other.GetType() == b2Shape::e_circle ? other.GetShape()->m_radius : 0;
  const Vec2 normal = (FromSolver(output.pointA) - FromSolver(output.pointB)).Normalized();
  return {output.distance - round - probe.radius, FromSolver(output.pointB) + normal * round, normal};
}

void FindOverlaps(const Probe& probe, Vec2 center, Findings& findings) {
  Solver::ApplyPendingChanges();
  const Probe middle = Probe::Circle(0);
  VisitFixtures(probe.Bounds(center, center), findings, [&](b2Fixture& fixture, int child) {
    const Gap gap = GapTo(probe, center, fixture, child);
    if (gap.distance > 0) return;
    // Results are sorted by the collider's distance from the probe's center.
    const double distance =
        probe.count == 1 ? gap.distance + probe.radius : GapTo(middle, center, fixture, child).distance;
    findings.Add({&ColliderOf(fixture), gap.point, gap.normal, center, std::max(0.0, distance)});
  });
}

// Repeatedly moves the probe forward by the remaining gap, until the shapes touch or miss each other.
std::optional<Hit> Cast(const Probe& probe, Vec2 from, Vec2 direction, double length, b2Fixture& fixture,
                        int child) {
  constexpr int maxRounds = 24;
  double traveled = 0;
  for (int i = 0; i < maxRounds; ++i) {
    const Vec2 center = from + direction * traveled;
    const Gap gap = GapTo(probe, center, fixture, child);
    if (gap.distance <= touching) {
      const Vec2 normal = gap.normal == Vec2{} || traveled == 0 ? -direction : gap.normal;
      return Hit{&ColliderOf(fixture), gap.point, normal, center, traveled};
    }
    const double approach = -Dot(gap.normal, direction);
    if (approach <= 1e-6) return std::nullopt;
    traveled += (gap.distance - touching / 2) / approach;
    if (traveled > length) return std::nullopt;
  }
  return std::nullopt;
}

void FindCastHits(const Probe& probe, Vec2 from, Vec2 direction, double length, Findings& findings) {
  Solver::ApplyPendingChanges();
  const Vec2 unit = direction.Normalized();
  const double range = std::min(length, farthest);
  VisitFixtures(probe.Bounds(from, from + unit * range), findings, [&](b2Fixture& fixture, int child) {
    if (const auto hit = Cast(probe, from, unit, range, fixture, child)) findings.Add(*hit);
  });
}

struct RayCaster {
  Findings& findings;
  Vec2 from, direction;
  double range;
  bool firstOnly;

  RayCaster(Vec2 from, Vec2 direction, double length, bool firstOnly, Findings& findings)
      : findings(findings),
        from(from),
        direction(direction.Normalized()),
        range(std::min(length, farthest)),
        firstOnly(firstOnly) {}

  Vec2 End() const { return from + direction * range; }

  float RayCastCallback(const b2RayCastInput& input, int32 id) {
    const b2FixtureProxy& proxy = ProxyOf(id);
    b2Fixture& fixture = *proxy.fixture;
    if (!findings.Admits(fixture)) return input.maxFraction;
    if (fixture.TestPoint(input.p1)) {
      findings.Add({&ColliderOf(fixture), from, -direction, from, 0});
      return input.maxFraction;  // another collider may contain the start, too
    }
    b2RayCastOutput output;
    if (!fixture.RayCast(&output, input, proxy.childIndex)) return input.maxFraction;
    const double distance = output.fraction * range;
    const Vec2 point = from + direction * distance;
    findings.Add({&ColliderOf(fixture), point, FromSolver(output.normal), point, distance});
    return firstOnly ? output.fraction : input.maxFraction;
  }
};

void FindRayHits(Vec2 from, Vec2 direction, double length, bool firstOnly, Findings& findings) {
  Solver::ApplyPendingChanges();
  RayCaster caster(from, direction, length, firstOnly, findings);
  const Vec2 to = caster.End();
  if (ToSolver(from) == ToSolver(to)) return FindOverlaps(Probe::Circle(0), from, findings);
  BroadPhase().RayCast(&caster, {ToSolver(from), ToSolver(to), 1});
}

}  // namespace

std::span<Collider*> InCircle(Vec2 center, double radius, std::span<Collider*> buffer, const Filter& filter) {
  Findings findings(filter);
  FindOverlaps(Probe::Circle(radius), center, findings);
  return findings.CopyTo(buffer);
}

std::span<Collider*> InBox(Vec2 center, Vec2 size, double degrees, std::span<Collider*> buffer,
                           const Filter& filter) {
  Findings findings(filter);
  FindOverlaps(Probe::Box(size, degrees), center, findings);
  return findings.CopyTo(buffer);
}

std::span<Collider*> Overlapping(const Collider& collider, std::span<Collider*> buffer,
                                 const Filter& filter) {
  Solver::ApplyPendingChanges();
  Findings findings(filter, true);
  for (const b2Fixture* mine : Solver::Fixtures(collider)) {
    const b2Transform& here = mine->GetBody()->GetTransform();
    for (int part = 0; part < mine->GetShape()->GetChildCount(); ++part) {
      b2AABB bounds;
      mine->GetShape()->ComputeAABB(&bounds, here, part);
      VisitFixtures(bounds, findings, [&](b2Fixture& theirs, int child) {
        if (theirs.GetBody() == mine->GetBody()) return;
        if (Overlap(*mine, part, theirs, child)) findings.Add({&ColliderOf(theirs), {}, {}, {}, 0});
      });
    }
  }
  return findings.CopyTo(buffer);
}

Collider* FirstAtPoint(Vec2 point, const Filter& filter) { return FirstInCircle(point, 0, filter); }

Collider* FirstInCircle(Vec2 center, double radius, const Filter& filter) {
  Findings findings(filter);
  FindOverlaps(Probe::Circle(radius), center, findings);
  return findings.First().collider;
}

Hit Ray(Vec2 from, Vec2 direction, double length, const Filter& filter) {
  Findings findings(filter);
  FindRayHits(from, direction, length, true, findings);
  return findings.First();
}

std::span<Hit> RayAll(Vec2 from, Vec2 direction, double length, std::span<Hit> buffer, const Filter& filter) {
  Findings findings(filter);
  FindRayHits(from, direction, length, false, findings);
  return findings.CopyTo(buffer);
}

Hit Line(Vec2 from, Vec2 to, const Filter& filter) {
  return Ray(from, to - from, Distance(from, to), filter);
}

std::span<Hit> LineAll(Vec2 from, Vec2 to, std::span<Hit> buffer, const Filter& filter) {
  return RayAll(from, to - from, Distance(from, to), buffer, filter);
}

std::span<Hit> CastCircleAll(Vec2 from, double radius, Vec2 direction, double length, std::span<Hit> buffer,
                             const Filter& filter) {
  Findings findings(filter);
  FindCastHits(Probe::Circle(radius), from, direction, length, findings);
  return findings.CopyTo(buffer);
}

std::span<Hit> CastBoxAll(Vec2 from, Vec2 size, double degrees, Vec2 direction, double length,
                          std::span<Hit> buffer, const Filter& filter) {
  Findings findings(filter);
  FindCastHits(Probe::Box(size, degrees), from, direction, length, findings);
  return findings.CopyTo(buffer);
}

LineCastCache::LineCastCache(const Rect& place, const Filter& filter) : filter(filter) {
  struct Callback {
    const Findings& findings;
    std::vector<Near>& near;
    bool QueryCallback(int32 id) {
      const b2FixtureProxy& proxy = ProxyOf(id);
      if (findings.Admits(*proxy.fixture))
        near.push_back({{FromSolver(proxy.aabb.lowerBound), FromSolver(proxy.aabb.upperBound)}, id});
      return true;
    }
  } callback{Findings(filter), near};
  const b2AABB bounds{ToSolver(place.min), ToSolver(place.max)};
  BroadPhase().Query(&callback, bounds);
}

Hit LineCastCache::Line(Vec2 from, Vec2 to) const {
  const Rect bounds{{std::min(from.x, to.x), std::min(from.y, to.y)},
                    {std::max(from.x, to.x), std::max(from.y, to.y)}};
  Findings findings(filter);
  RayCaster caster(from, to - from, Distance(from, to), true, findings);
  b2RayCastInput input{ToSolver(from), ToSolver(caster.End()), 1};
  if (input.p1 == input.p2) return {};
  for (const Near& each : near)
    if (each.box.Overlaps(bounds)) input.maxFraction = caster.RayCastCallback(input, each.proxy);
  return findings.First();
}

}  // namespace quill::Physics
