#include "engine/physics/triggers.h"

#include <box2d/b2_time_of_impact.h>

#include <algorithm>
#include <array>

#include "engine/physics/layers.h"
#include "engine/physics/solver.h"

namespace quill {

namespace {

// One of two overlapping colliders. It has all that is needed to report the exit, even if the collider is
// gone by then.
struct OverlapParticipant {
  int number = 0;  // the collider's number
  Ref<Collider> collider;
  Ref<SceneObject> object;
  const Body* body = nullptr;  // may be dangling, only for comparison
  Ref<SceneObject> holder;     // the body's object
};

struct WatchedTrigger {
  OverlapParticipant self;
  Collider* present = nullptr;             // null once it was removed
  std::vector<OverlapParticipant> others;  // sorted by `number`
};

struct Report {
  Hook hook;
  std::array<OverlapParticipant, 2> participants;
  float when;
};

// A collider that the trigger overlaps. `when` is the time of first contact within the last step, 0 to 1.
struct FoundOverlap {
  Collider* other;
  float when;
};

struct State {
  std::vector<WatchedTrigger> areas;
  std::vector<Report> reports;
  unsigned mark = 0;
};

State state;

OverlapParticipant ParticipantFor(Collider& collider) {
  const Body* body = Solver::BodyOfCollider(collider);
  return {Solver::Number(collider), collider, collider.Object(), body, body ? &body->Object() : nullptr};
}

bool IsOverlapWith(const FoundOverlap& meeting, const OverlapParticipant& party) {
  return Solver::Number(*meeting.other) == party.number &&
         Solver::BodyOfCollider(*meeting.other) == party.body;
}

bool Listens(const OverlapParticipant& party, Hook hook) {
  return (party.object && party.object->HasHook(hook)) || (party.holder && party.holder->HasHook(hook));
}

void AddReport(Hook hook, const WatchedTrigger& area, const OverlapParticipant& other, float when = 0) {
  if (Listens(area.self, hook) || Listens(other, hook))
    state.reports.push_back({hook, {area.self, other}, when});
}

}  // namespace

// Finds the colliders that a trigger overlaps: the broad phase returns candidates, which are then tested
// exactly. Triggers of continuous bodies also find what they passed through since the last step.
class OverlapSearch {
 public:
  explicit OverlapSearch(Collider& trigger) : trigger(trigger), mark(++state.mark) {
    const Body* body = Solver::BodyOfCollider(trigger);
    if (!body || Solver::Fixtures(trigger).empty()) return;
    const b2Body& solid = *Solver::Fixtures(trigger)[0]->GetBody();
    const Pose& before = body->PreviousPose();
    sweeps = solid.IsBullet() && before.position != body->CurrentPose().position;
    sweep = {b2Vec2_zero,         ToSolver(before.position),
             solid.GetPosition(), static_cast<float>(before.angle * degreesToRadians),
             solid.GetAngle(),    0};
  }

  bool Sweeps() const { return sweeps; }

  const std::vector<FoundOverlap>& Run() {
    found.clear();
    const b2BroadPhase& broadPhase = Solver::World().GetContactManager().m_broadPhase;
    for (b2Fixture* each : Solver::Fixtures(trigger)) {
      mine = each;
      each->GetShape()->ComputeAABB(&bounds, each->GetBody()->GetTransform(), 0);
      if (sweeps) {
        b2AABB start;
        each->GetShape()->ComputeAABB(&start, {sweep.c0, b2Rot(sweep.a0)}, 0);
        bounds.Combine(start);
      }
      broadPhase.Query(this, bounds);
    }
    std::ranges::sort(found, [](const FoundOverlap& a, const FoundOverlap& b) {
      return Solver::Number(*a.other) < Solver::Number(*b.other);
    });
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
    // Two triggers find each other twice. Only the search of the older one counts.
    if (Has(theirs, isTrigger) && Solver::Number(other) < Solver::Number(trigger)) return true;
    if (&other.Object() == &trigger.Object()) return true;
    if (Has(*mine, ignoresSome) && Has(theirs, ignoresSome) && trigger.Ignores(other)) return true;
    const std::optional<float> when = WhenMet(theirs, proxy.childIndex);
    if (!when) return true;
    Solver::Mark(other) = mark;
    found.push_back({&other, *when});
    return true;
  }

 private:
  std::optional<float> WhenMet(const b2Fixture& theirs, int child) const {
    float when = 0;
    if (sweeps) {
      b2TOIInput input;
      input.proxyA.Set(mine->GetShape(), 0);
      input.proxyB.Set(theirs.GetShape(), child);
      const b2Transform& there = theirs.GetBody()->GetTransform();
      input.sweepA = sweep;
      input.sweepB = {b2Vec2_zero, there.p, there.p, there.q.GetAngle(), there.q.GetAngle(), 0};
      input.tMax = 1;
      b2TOIOutput output;
      b2TimeOfImpact(&output, &input);
      when = output.t;
      if (output.state == b2TOIOutput::e_touching) return when;
    }
    return Overlap(*mine, 0, theirs, child) ? std::optional(when) : std::nullopt;
  }

  static std::vector<FoundOverlap> found;  // static, to reuse its memory

  Collider& trigger;
  const unsigned mark;
  b2Fixture* mine = nullptr;
  b2AABB bounds;
  b2Sweep sweep;
  bool sweeps = false;
};

std::vector<FoundOverlap> OverlapSearch::found;

void Triggers::Add(Collider& trigger) {
  if (Solver::TriggerIndex(trigger) >= 0) return;
  Solver::TriggerIndex(trigger) = static_cast<int>(state.areas.size());
  state.areas.push_back({ParticipantFor(trigger), &trigger, {}});
}

void Triggers::Remove(Collider& trigger) {
  state.areas[Solver::TriggerIndex(trigger)].present = nullptr;
  Solver::TriggerIndex(trigger) = -1;
}

namespace {

// Reports the exits of removed triggers and drops them from the list. The others keep their order, so that
// the game stays deterministic.
void DropRemovedTriggers() {
  std::size_t kept = 0;
  for (std::size_t i = 0; i < state.areas.size(); ++i) {
    WatchedTrigger& area = state.areas[i];
    if (!area.present) {
      for (const OverlapParticipant& each : area.others) AddReport(Hook::TriggerExit, area, each);
      continue;
    }
    if (kept != i) state.areas[kept] = std::move(area);
    Solver::TriggerIndex(*state.areas[kept].present) = static_cast<int>(kept);
    ++kept;
  }
  state.areas.resize(kept);
}

// Reports which colliders entered, stayed and left. Both lists are sorted by collider number.
void ReportChanges(WatchedTrigger& area, const std::vector<FoundOverlap>& found) {
  static std::vector<OverlapParticipant> now;
  now.clear();
  auto before = area.others.begin();
  for (const auto& [other, when] : found) {
    const int number = Solver::Number(*other);
    for (; before != area.others.end() && before->number < number; ++before)
      AddReport(Hook::TriggerExit, area, *before);
    const bool known = before != area.others.end() && before->number == number;
    now.push_back(ParticipantFor(*other));
    if (known) ++before;
    AddReport(known ? Hook::TriggerStay : Hook::Trigger, area, now.back(), when);
  }
  for (; before != area.others.end(); ++before) AddReport(Hook::TriggerExit, area, *before);
  std::swap(area.others, now);
}

}  // namespace

void Triggers::FindOverlaps() {
  DropRemovedTriggers();
  for (WatchedTrigger& area : state.areas) {
    if (Solver::BodyOfCollider(*area.present) != area.self.body) area.self = ParticipantFor(*area.present);
    OverlapSearch search(*area.present);
    const std::vector<FoundOverlap>& found = search.Run();
    if (std::ranges::equal(found, area.others, IsOverlapWith)) {
      for (const OverlapParticipant& each : area.others) AddReport(Hook::TriggerStay, area, each);
      continue;
    }
    const auto reportsBefore = static_cast<std::ptrdiff_t>(state.reports.size());
    ReportChanges(area, found);
    if (search.Sweeps())  // a shot receives its hits in the order in which they happened
      std::stable_sort(state.reports.begin() + reportsBefore, state.reports.end(),
                       [](const Report& a, const Report& b) { return a.when < b.when; });
  }
}

void Triggers::Deliver() {
  for (const Report& report : std::exchange(state.reports, {})) {
    for (const int self : {0, 1}) {
      const OverlapParticipant &mine = report.participants[self], &theirs = report.participants[1 - self];
      const Trigger trigger{theirs.object, mine.collider, theirs.collider};
      const auto call = [&](Component& each) {
        if (report.hook == Hook::Trigger)
          each.OnTrigger(trigger);
        else if (report.hook == Hook::TriggerStay)
          each.OnTriggerStay(trigger);
        else
          each.OnTriggerExit(trigger);
      };
      if (mine.object) mine.object->Dispatch(report.hook, call);
      if (mine.holder && mine.holder != mine.object) mine.holder->Dispatch(report.hook, call);
    }
  }
}

void Triggers::Reset() { state = {}; }

}  // namespace quill
