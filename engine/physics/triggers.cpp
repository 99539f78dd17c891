#include "engine/physics/triggers.h"

#include <algorithm>
#include <array>

#include "engine/physics/layers.h"
#include "engine/physics/solver.h"

namespace quill {

namespace {

// One side of an overlap, to be told also of its end.
struct Party {
  int number = 0;  // of the collider
  Ref<Collider> collider;
  Ref<SceneObject> object;
  const Body* body = nullptr;  // only to be compared
  Ref<SceneObject> holder;     // of the body
};

struct Area {
  Party self;
  Collider* present = nullptr;  // in the world
  std::vector<Party> others;    // by number
};

struct Report {
  Hook hook;
  std::array<Party, 2> sides;
};

struct State {
  std::vector<Area> areas;
  std::vector<Report> reports;
  unsigned mark = 0;
};

State state;

Party PartyOf(Collider& collider) {
  const Body* body = Solver::AttachedTo(collider);
  return {Solver::Number(collider), collider, collider.Object(), body, body ? &body->Object() : nullptr};
}

bool IsKnown(const Collider* collider, const Party& party) {
  return Solver::Number(*collider) == party.number && Solver::AttachedTo(*collider) == party.body;
}

bool Wants(const Party& party, Hook hook) {
  return (party.object && party.object->HasHook(hook)) || (party.holder && party.holder->HasHook(hook));
}

void Note(Hook hook, const Area& area, const Party& other) {
  if (Wants(area.self, hook) || Wants(other, hook)) state.reports.push_back({hook, {area.self, other}});
}

}  // namespace

// Asks the broad phase what a trigger may overlap and tests it exactly.
class OverlapSearch {
 public:
  explicit OverlapSearch(Collider& trigger) : trigger(trigger), mark(++state.mark) {}

  const std::vector<Collider*>& Run() {
    found.clear();
    const b2BroadPhase& broadPhase = Solver::World().GetContactManager().m_broadPhase;
    for (b2Fixture* each : Solver::Fixtures(trigger)) {
      mine = each;
      each->GetShape()->ComputeAABB(&bounds, each->GetBody()->GetTransform(), 0);
      broadPhase.Query(this, bounds);
    }
    std::sort(found.begin(), found.end(),
              [](Collider* a, Collider* b) { return Solver::Number(*a) < Solver::Number(*b); });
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
    if (Has(*mine, ignoresSome) && Has(theirs, ignoresSome) && trigger.Ignores(other)) return true;
    if (!Overlap(*mine, 0, theirs, proxy.childIndex)) return true;
    Solver::Mark(other) = mark;
    found.push_back(&other);
    return true;
  }

 private:
  static std::vector<Collider*> found;  // kept for its memory

  Collider& trigger;
  const unsigned mark;
  b2Fixture* mine = nullptr;
  b2AABB bounds;
};

std::vector<Collider*> OverlapSearch::found;

void Triggers::Add(Collider& trigger) {
  if (Solver::Area(trigger) >= 0) return;
  Solver::Area(trigger) = static_cast<int>(state.areas.size());
  state.areas.push_back({PartyOf(trigger), &trigger, {}});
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
      for (const Party& each : area.others) Note(Hook::TriggerExit, area, each);
      continue;
    }
    if (kept != i) state.areas[kept] = std::move(area);
    Solver::Area(*state.areas[kept].present) = static_cast<int>(kept);
    ++kept;
  }
  state.areas.resize(kept);

  static std::vector<Party> now;
  for (Area& area : state.areas) {
    if (Solver::AttachedTo(*area.present) != area.self.body) area.self = PartyOf(*area.present);
    const std::vector<Collider*>& found = OverlapSearch(*area.present).Run();
    if (std::equal(found.begin(), found.end(), area.others.begin(), area.others.end(), IsKnown)) {
      for (const Party& each : area.others) Note(Hook::TriggerStay, area, each);
      continue;
    }
    now.clear();
    auto before = area.others.begin();
    for (Collider* other : found) {
      const int number = Solver::Number(*other);
      for (; before != area.others.end() && before->number < number; ++before)
        Note(Hook::TriggerExit, area, *before);
      const bool known = before != area.others.end() && before->number == number;
      now.push_back(PartyOf(*other));
      if (known) ++before;
      Note(known ? Hook::TriggerStay : Hook::Trigger, area, now.back());
    }
    for (; before != area.others.end(); ++before) Note(Hook::TriggerExit, area, *before);
    std::swap(area.others, now);
  }
}

void Triggers::Deliver() {
  for (const Report& report : std::exchange(state.reports, {})) {
    for (const int self : {0, 1}) {
      const Party &mine = report.sides[self], &theirs = report.sides[1 - self];
      const Trigger trigger{theirs.object, mine.collider, theirs.collider};
      const auto call = [&](Component& each) {
        if (report.hook == Hook::Trigger)
          each.OnTrigger(trigger);
        else if (report.hook == Hook::TriggerStay)
          each.OnTriggerStay(trigger);
        else
          each.OnTriggerExit(trigger);
      };
      if (mine.object) mine.object->Deliver(report.hook, call);
      if (mine.holder && mine.holder != mine.object) mine.holder->Deliver(report.hook, call);
    }
  }
}

void Triggers::Reset() { state = {}; }

}  // namespace quill
