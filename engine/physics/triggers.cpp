#include "engine/physics/triggers.h"

#include <algorithm>
#include <array>

#include "engine/physics/solver.h"

namespace quill {

namespace {

struct Overlap {
  int number;  // of the other collider
  Ref<Collider> collider;
  Ref<SceneObject> object;
};

struct Area {
  int number = 0;
  Ref<Collider> trigger;
  Ref<SceneObject> object;
  Collider* present = nullptr;    // in the world
  std::vector<Overlap> overlaps;  // by number
};

struct Report {
  Hook hook;
  std::array<Ref<Collider>, 2> colliders;
  std::array<Ref<SceneObject>, 2> objects;
};

struct State {
  std::vector<Area> areas;
  std::vector<Report> reports;
  unsigned mark = 0;
};

State state;

bool Wants(const Collider* collider, const SceneObject* object, Hook hook) {
  if (object && object->HasHook(hook)) return true;
  const Body* body = collider ? Solver::AttachedTo(*collider) : nullptr;
  return body && body->Object().HasHook(hook);
}

void Note(Hook hook, const Area& area, const Overlap& overlap) {
  if (Wants(area.trigger.Get(), area.object.Get(), hook) ||
      Wants(overlap.collider.Get(), overlap.object.Get(), hook))
    state.reports.push_back({hook, {area.trigger, overlap.collider}, {area.object, overlap.object}});
}

}  // namespace

// Asks the broad phase what a trigger may overlap and tests it exactly.
class OverlapSearch {
 public:
  explicit OverlapSearch(Collider& trigger) : trigger(trigger), mark(++state.mark) {}

  std::vector<Overlap>& Run() {
    found.clear();
    const b2BroadPhase& broadPhase = Solver::World().GetContactManager().m_broadPhase;
    for (b2Fixture* each : Solver::Fixtures(trigger)) {
      mine = each;
      each->GetShape()->ComputeAABB(&bounds, each->GetBody()->GetTransform(), 0);
      broadPhase.Query(this, bounds);
    }
    std::sort(found.begin(), found.end(),
              [](const Overlap& a, const Overlap& b) { return a.number < b.number; });
    return found;
  }

  bool QueryCallback(int32 proxyId) {
    const b2BroadPhase& broadPhase = Solver::World().GetContactManager().m_broadPhase;
    const auto& proxy = *static_cast<b2FixtureProxy*>(broadPhase.GetUserData(proxyId));
    b2Fixture& theirs = *proxy.fixture;
    if (!b2TestOverlap(bounds, proxy.aabb) || Has(theirs, isSolidOnly)) return true;
    if (!Layers::Touch(LayerOf(*mine), LayerOf(theirs))) return true;
    Collider& other = ColliderOf(theirs);
    if (Solver::Mark(other) == mark || theirs.GetBody() == mine->GetBody()) return true;
    // Two triggers find each other twice: the older one's search counts.
    if (Has(theirs, isTrigger) && Solver::Number(other) < Solver::Number(trigger)) return true;
    if (&other.Object() == &trigger.Object()) return true;
    if (Has(*mine, ignoresSome) && Has(theirs, ignoresSome) && Solver::Ignore(trigger, other)) return true;
    if (!Overlaps(theirs, proxy.childIndex)) return true;
    Solver::Mark(other) = mark;
    found.push_back({Solver::Number(other), other, other.Object()});
    return true;
  }

 private:
  bool Overlaps(const b2Fixture& theirs, int child) const {
    const b2Transform &here = mine->GetBody()->GetTransform(), &there = theirs.GetBody()->GetTransform();
    return b2TestOverlap(mine->GetShape(), 0, theirs.GetShape(), child, here, there);
  }

  static std::vector<Overlap> found;

  Collider& trigger;
  const unsigned mark;
  b2Fixture* mine = nullptr;
  b2AABB bounds;
};

std::vector<Overlap> OverlapSearch::found;

void Triggers::Add(Collider& trigger) {
  if (Solver::Area(trigger) >= 0) return;
  Solver::Area(trigger) = static_cast<int>(state.areas.size());
  state.areas.push_back({Solver::Number(trigger), trigger, trigger.Object(), &trigger, {}});
}

void Triggers::Remove(Collider& trigger) {
  state.areas[Solver::Area(trigger)].present = nullptr;
  Solver::Area(trigger) = -1;
}

void Triggers::FindOverlaps() {
  // Areas that went end their overlaps and make room, in an order that does not depend on anything else.
  std::size_t kept = 0;
  for (std::size_t i = 0; i < state.areas.size(); ++i) {
    Area& area = state.areas[i];
    if (!area.present) {
      for (const Overlap& each : area.overlaps) Note(Hook::TriggerExit, area, each);
      continue;
    }
    if (kept != i) state.areas[kept] = std::move(area);
    Solver::Area(*state.areas[kept].present) = static_cast<int>(kept);
    ++kept;
  }
  state.areas.resize(kept);

  for (Area& area : state.areas) {
    std::vector<Overlap>& now = OverlapSearch(*area.present).Run();
    auto before = area.overlaps.begin();
    for (const Overlap& each : now) {
      for (; before != area.overlaps.end() && before->number < each.number; ++before)
        Note(Hook::TriggerExit, area, *before);
      if (before != area.overlaps.end() && before->number == each.number) {
        Note(Hook::TriggerStay, area, each);
        ++before;
      } else {
        Note(Hook::Trigger, area, each);
      }
    }
    for (; before != area.overlaps.end(); ++before) Note(Hook::TriggerExit, area, *before);
    std::swap(area.overlaps, now);
  }
}

void Triggers::Deliver() {
  for (const Report& report : std::exchange(state.reports, {})) {
    for (const int self : {0, 1}) {
      Trigger trigger{report.objects[1 - self], report.colliders[self], report.colliders[1 - self]};
      const auto call = [&](Component& each) {
        if (report.hook == Hook::Trigger)
          each.OnTrigger(trigger);
        else if (report.hook == Hook::TriggerStay)
          each.OnTriggerStay(trigger);
        else
          each.OnTriggerExit(trigger);
      };
      SceneObject* const object = report.objects[self].Get();
      const Body* body = report.colliders[self] ? Solver::AttachedTo(*report.colliders[self]) : nullptr;
      const Ref<SceneObject> holder = body ? &body->Object() : nullptr;
      if (object) object->Deliver(report.hook, call);
      if (holder && holder.Get() != object) holder->Deliver(report.hook, call);
    }
  }
}

void Triggers::Reset() { state = {}; }

}  // namespace quill
