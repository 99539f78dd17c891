#include "engine/physics/contacts.h"

#include <algorithm>
#include <array>
#include <unordered_map>

#include "engine/physics/contact_filter.h"
#include "engine/physics/solver.h"

namespace quill {

namespace {

struct Side {
  Ref<Collider> collider;
  Ref<SceneObject> object;
  Ref<Body> body;
};

// Two touching colliders, in order of creation.
struct Pair {
  std::array<Side, 2> sides;
  std::uint64_t key = 0;
  int touching = 0;  // number of touching fixture pairs
  bool began = false;
  bool reported = false;
  bool changed = false;
  std::vector<Vec2> points;
  Vec2 normal;  // points from the second collider to the first
  // Velocity of the second body relative to the first. For a new contact, the velocity before the impact.
  Vec2 velocity;
};

struct Report {
  Hook hook;
  std::array<Side, 2> sides;
  std::vector<Vec2> points;
  Vec2 normal;
  Vec2 velocity;
};

struct State {
  std::vector<Pair> pairs;
  std::vector<int> freePairs;
  std::unordered_map<std::uint64_t, int> places;
  std::vector<int> changed;
  std::vector<int> staying;  // indices of the pairs that have a `ContactStay` listener
};

State state;

Vec2 VelocityOf(const Body* body) { return body ? Solver::EffectiveVelocity(*body) : Vec2{}; }

Side SideOf(Collider& collider) { return {collider, collider.Object(), Solver::BodyOfCollider(collider)}; }

bool Listens(const Side& side, Hook hook) {
  return (side.object && side.object->HasHook(hook)) || (side.body && side.body->Object().HasHook(hook));
}
bool HasListener(const std::array<Side, 2>& sides, Hook hook) {
  return Listens(sides[0], hook) || Listens(sides[1], hook);
}

Pair& FindOrAddPair(Collider& first, Collider& second) {
  const std::uint64_t key =
      std::uint64_t(Solver::Number(first)) << 32 | std::uint32_t(Solver::Number(second));
  const auto [place, isNew] = state.places.try_emplace(key, 0);
  if (isNew) {
    if (state.freePairs.empty()) {
      place->second = static_cast<int>(state.pairs.size());
      state.pairs.emplace_back();
    } else {
      place->second = state.freePairs.back();
      state.freePairs.pop_back();
    }
    state.pairs[place->second].key = key;
  }
  return state.pairs[place->second];
}

void NoteChange(Pair& pair) {
  if (std::exchange(pair.changed, true)) return;
  state.changed.push_back(static_cast<int>(&pair - state.pairs.data()));
}

class Recorder : public b2ContactListener {
  void BeginContact(b2Contact* contact) override {
    Collider* first = &ColliderOf(*contact->GetFixtureA());
    Collider* second = &ColliderOf(*contact->GetFixtureB());
    const bool swapped = Solver::Number(*first) > Solver::Number(*second);
    if (swapped) std::swap(first, second);
    Pair& pair = FindOrAddPair(*first, *second);
    ++pair.touching;
    if (pair.reported || pair.began) {
      // Already known, but a rebuilt collider may belong to another body now.
      pair.sides = {SideOf(*first), SideOf(*second)};
      return;
    }
    pair.began = true;
    pair.sides = {SideOf(*first), SideOf(*second)};
    if (HasListener(pair.sides, Hook::Contact) || HasListener(pair.sides, Hook::ContactStay)) {
      b2WorldManifold manifold;
      contact->GetWorldManifold(&manifold);
      pair.points.clear();
      for (int i = 0; i < contact->GetManifold()->pointCount; ++i)
        pair.points.push_back(FromSolver(manifold.points[i]));
      pair.normal = FromSolver(swapped ? manifold.normal : -manifold.normal);
      pair.velocity = VelocityOf(pair.sides[1].body.Get()) - VelocityOf(pair.sides[0].body.Get());
    }
    NoteChange(pair);
  }

  void EndContact(b2Contact* contact) override {
    Collider* first = &ColliderOf(*contact->GetFixtureA());
    Collider* second = &ColliderOf(*contact->GetFixtureB());
    if (Solver::Number(*first) > Solver::Number(*second)) std::swap(first, second);
    Pair& pair = FindOrAddPair(*first, *second);
    if (--pair.touching == 0) NoteChange(pair);
  }

  void PreSolve(b2Contact* contact, const b2Manifold*) override { ContactFilter::DisableIfNoPush(*contact); }
};

void CallHandlers(const Report& report, int self) {
  const Side &mine = report.sides[self], &theirs = report.sides[1 - self];
  if (!Listens(mine, report.hook)) return;
  const double sign = self == 0 ? 1 : -1;
  Contact contact;
  contact.other = theirs.body ? Ref<SceneObject>(theirs.body->Object()) : theirs.object;
  contact.collider = mine.collider;
  contact.otherCollider = theirs.collider;
  contact.otherBody = theirs.body;
  contact.points = report.points;
  contact.normal = report.normal * sign;
  contact.relativeVelocity = report.velocity * sign;
  contact.speed = report.velocity.Length();
  const auto call = [&](Component& each) {
    if (report.hook == Hook::Contact)
      each.OnContact(contact);
    else if (report.hook == Hook::ContactStay)
      each.OnContactStay(contact);
    else
      each.OnContactExit(contact);
  };
  SceneObject* const object = mine.object.Get();
  SceneObject* const holder = mine.body ? &mine.body->Object() : nullptr;
  const Ref<SceneObject> holderLater = holder;  // the first callback may destroy it
  if (object) object->Dispatch(report.hook, call);
  if (holder != object && holderLater) holderLater->Dispatch(report.hook, call);
}

void ForgetPair(int index) {
  state.places.erase(state.pairs[index].key);
  state.pairs[index] = {};
  state.freePairs.push_back(index);
  std::erase(state.staying, index);
}

}  // namespace

void Contacts::Listen(b2World& world) {
  static Recorder recorder;
  world.SetContactListener(&recorder);
}

void Contacts::Deliver() {
  std::vector<Report> reports;
  const auto report = [&](Hook hook, const Pair& pair) {
    if (HasListener(pair.sides, hook))
      reports.push_back({hook, pair.sides, pair.points, pair.normal, pair.velocity});
  };
  for (const int index : state.staying) {
    Pair& pair = state.pairs[index];
    if (!pair.reported || pair.touching == 0) continue;
    pair.velocity = VelocityOf(pair.sides[1].body.Get()) - VelocityOf(pair.sides[0].body.Get());
    report(Hook::ContactStay, pair);
  }
  for (const int index : std::exchange(state.changed, {})) {
    Pair& pair = state.pairs[index];
    pair.changed = false;
    if (std::exchange(pair.began, false) && !std::exchange(pair.reported, true)) {
      report(Hook::Contact, pair);
      if (HasListener(pair.sides, Hook::ContactStay)) state.staying.push_back(index);
    }
    if (pair.touching > 0) continue;
    if (pair.reported) report(Hook::ContactExit, pair);
    ForgetPair(index);
  }
  for (const Report& each : reports) {
    CallHandlers(each, 0);
    CallHandlers(each, 1);
  }
}

void Contacts::Reset() { state = {}; }

}  // namespace quill
