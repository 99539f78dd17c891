#include "engine/object/world.h"

#include <algorithm>
#include <array>

#include "engine/object/template.h"
#include "engine/time/clock.h"
#include "engine/time/scheduler.h"

namespace quill {

namespace {

// Hooks that run every frame or physics step have a list of the components that override them.
constexpr std::array repeatedHooks{Hook::PhysicsStep, Hook::Frame, Hook::LateFrame};

struct State {
  std::vector<SceneObject*> roots;
  std::vector<Ref<SceneObject>> persistent;
  struct List {
    std::vector<Ref<Component>> members;
    bool isOld = false;  // some members may be disabled or destroyed
  };
  std::array<List, repeatedHooks.size()> lists;
  std::vector<Ref<Component>> starts;
  std::vector<Ref<RefTarget>> toDestroy;
  // Destroyed, but not freed yet: their hooks and routines may still be running.
  std::vector<SceneObject*> deadObjects;
  std::vector<Component*> deadComponents;
};

State state;
// Not part of State: Reset() must not make a cached drawing order look current.
unsigned drawingOrderVersion = 0;

class DelayedDestruction : public Scheduled {
 public:
  DelayedDestruction(RefTarget& target, double due) : target(target), due(due) {}
  bool Advance(Phase phase) override {
    if (!target) return false;
    if (phase != Phase::Frame || Time::Now() < due) return true;
    state.toDestroy.push_back(target);
    return false;
  }

 private:
  const Ref<RefTarget> target;
  const double due;
};

template <class Function>
void ForEachInTree(SceneObject& object, Function call) {
  call(object);
  for (SceneObject* child : object.Children()) ForEachInTree(*child, call);
}

}  // namespace

const std::vector<SceneObject*>& World::Roots() { return state.roots; }

SceneObject* World::FindObject(std::string_view name, bool inactiveToo) {
  const auto search = [&](auto&& self, SceneObject& object) -> SceneObject* {
    if (!inactiveToo && !object.ActiveSelf()) return nullptr;
    if (object.name == name) return &object;
    for (SceneObject* child : object.Children())
      if (SceneObject* found = self(self, *child)) return found;
    return nullptr;
  };
  for (SceneObject* root : state.roots)
    if (SceneObject* found = search(search, *root)) return found;
  return nullptr;
}

std::vector<SceneObject*> World::FindTagged(Tag tag) {
  std::vector<SceneObject*> found;
  const auto search = [&](auto&& self, SceneObject& object) -> void {
    if (!object.ActiveSelf()) return;
    if (object.tag == tag) found.push_back(&object);
    for (SceneObject* child : object.Children()) self(self, *child);
  };
  for (SceneObject* root : state.roots) search(search, *root);
  return found;
}

void World::KeepAcrossScenes(SceneObject& object) { state.persistent.push_back(object.Root()); }

void World::DestroyScene() {
  for (SceneObject* root : std::vector<SceneObject*>(state.roots))
    if (std::ranges::find(state.persistent, root) == state.persistent.end()) End(*root);
  DestroyPending();
}

void World::OpenScene(Template& scene) {
  std::vector<SceneObject*> objects = std::exchange(scene.Prototype().children, {});
  std::erase_if(objects, [](SceneObject* each) {
    const bool hasStayed = std::ranges::any_of(
        state.persistent, [each](const Ref<SceneObject>& kept) { return kept && kept->name == each->name; });
    if (hasStayed) delete each;
    return hasStayed;
  });
  for (SceneObject* each : objects) {
    each->parent = nullptr;
    each->MarkMoved();
    Enter(*each);
  }
  Activate(objects);
}

void World::Enter(SceneObject& object) {
  ForEachInTree(object, [](SceneObject& each) { each.inWorld = true; });
  object.Siblings()->push_back(&object);
}

void World::Activate(SceneObject& object) { Activate(std::vector{&object}); }

void World::Activate(const std::vector<SceneObject*>& objects) {
  std::vector<Component*> awake;
  const auto collect = [&](auto&& self, SceneObject& each) -> void {
    if (!each.activeSelf) return;
    awake.insert(awake.end(), each.components.begin(), each.components.end());
    for (SceneObject* child : each.children) self(self, *child);
  };
  for (SceneObject* each : objects) collect(collect, *each);
  // First, so that Singleton<T>::Instance() works in OnCreate, whatever the order of the components.
  for (Component* each : awake) RegisterSingleton(*each);
  for (Component* each : awake) RunOnCreate(*each);
  for (Component* each : awake) EnableIfActive(*each);
}

void World::Activate(Component& component) {
  RegisterSingleton(component);
  RunOnCreate(component);
  EnableIfActive(component);
}

void World::RegisterSingleton(Component& component) {
  Component** one = component.type->one;
  if (one && !*one && !component.created && !component.IsDestroyed()) *one = &component;
}

void World::ClearReferences(Component& component) {
  Component** one = component.type->one;
  if (one && *one == &component) *one = nullptr;
  component.MarkDestroyed();
}

void World::RunOnCreate(Component& component) {
  if (component.created || component.IsDestroyed()) return;
  component.created = true;
  if (component.type->Has(Hook::Create)) SceneObject::CatchErrors(component, [&] { component.OnCreate(); });
}

void World::EnableIfActive(Component& component) {
  const bool wanted = component.created && component.enabled && !component.IsDestroyed();
  if (wanted && !component.activeAndEnabled && component.object->ActiveInHierarchy())
    UpdateActiveAndEnabled(component, true);
}

void World::Deactivate(SceneObject& object) {
  std::vector<Component*> asleep;
  ForEachInTree(object, [&](SceneObject& each) {
    for (Component* component : each.components)
      if (component->activeAndEnabled) asleep.push_back(component);
  });
  for (Component* each : asleep)
    if (each->activeAndEnabled) UpdateActiveAndEnabled(*each, false);
}

void World::UpdateActiveAndEnabled(Component& component, bool on) {
  component.activeAndEnabled = on;
  if (component.type->Has(Hook::Draw)) MarkDrawingOrderOutdated();
  if (!on) {
    for (State::List& each : state.lists) each.isOld = true;
    if (component.type->Has(Hook::Disable))
      SceneObject::CatchErrors(component, [&] { component.OnDisable(); });
    component.StopRoutines();
    return;
  }
  for (std::size_t i = 0; i < repeatedHooks.size(); ++i) {
    if (!component.type->Has(repeatedHooks[i]) || (component.listed >> i & 1)) continue;
    component.listed |= 1 << i;
    state.lists[i].members.push_back(component);
  }
  if (!component.started) state.starts.push_back(component);
  if (component.type->Has(Hook::Enable)) SceneObject::CatchErrors(component, [&] { component.OnEnable(); });
}

void World::RunStartHooks() {
  // OnStart may create more objects, which start in the same call.
  while (!state.starts.empty()) {
    const auto starts = std::exchange(state.starts, {});
    for (const Ref<Component>& each : starts) {
      if (!each || !each->activeAndEnabled || each->started) continue;
      each->started = true;
      if (each->type->Has(Hook::Start)) SceneObject::CatchErrors(*each, [&] { each->OnStart(); });
    }
  }
}

void World::RunHook(Hook hook, void (Component::*method)()) {
  const auto index = std::ranges::find(repeatedHooks, hook) - repeatedHooks.begin();
  State::List& list = state.lists[index];
  if (std::exchange(list.isOld, false))
    std::erase_if(list.members, [index](const Ref<Component>& each) {
      if (each && each->activeAndEnabled) return false;
      if (each) each->listed &= ~(1 << index);
      return true;
    });
  const std::size_t count = list.members.size();  // components added during the loop haven't started yet
  for (std::size_t i = 0; i < count; ++i) {
    Component* each = list.members[i].Get();
    if (each && each->activeAndEnabled && each->started)
      SceneObject::CatchErrors(*each, [&] { (each->*method)(); });
  }
}

unsigned World::DrawingOrderVersion() { return drawingOrderVersion; }
void World::MarkDrawingOrderOutdated() { ++drawingOrderVersion; }

void World::DestroyLater(RefTarget& target, double delaySeconds) {
  if (delaySeconds > 0)
    Scheduler::Add(std::make_unique<DelayedDestruction>(target, Time::Now() + delaySeconds));
  else
    state.toDestroy.push_back(target);
}

void World::End(SceneObject& object) {
  if (object.IsDestroyed() || object.dying) return;
  object.dying = true;
  Deactivate(object);
  std::vector<Component*> all;
  ForEachInTree(object, [&](SceneObject& each) {
    all.insert(all.end(), each.components.begin(), each.components.end());
  });
  for (Component* each : all)
    if (each->created && !each->IsDestroyed() && each->type->Has(Hook::Destroy))
      SceneObject::CatchErrors(*each, [&] { each->OnDestroy(); });
  object.Detach();
  ForEachInTree(object, [](SceneObject& each) {
    for (Component* component : each.components) ClearReferences(*component);
    each.MarkDestroyed();
  });
  state.deadObjects.push_back(&object);
}

void World::End(Component& component) {
  if (component.IsDestroyed()) return;
  if (component.activeAndEnabled) UpdateActiveAndEnabled(component, false);
  if (component.created && component.type->Has(Hook::Destroy))
    SceneObject::CatchErrors(component, [&] { component.OnDestroy(); });
  ClearReferences(component);
  std::erase(component.object->components, &component);
  state.deadComponents.push_back(&component);
}

void World::DestroyPending() {
  while (!state.toDestroy.empty()) {
    const auto pending = std::exchange(state.toDestroy, {});
    for (const Ref<RefTarget>& each : pending) {
      if (auto* object = dynamic_cast<SceneObject*>(each.Get())) End(*object);
      if (auto* component = dynamic_cast<Component*>(each.Get())) End(*component);
    }
  }
  const auto isPinned = [](const Component* each) { return each->pins > 0; };
  std::erase_if(state.deadComponents, [&](Component* each) {
    if (isPinned(each)) return false;
    delete each;
    return true;
  });
  std::erase_if(state.deadObjects, [&](SceneObject* root) {
    bool pinned = false;
    ForEachInTree(*root,
                  [&](SceneObject& each) { pinned |= std::ranges::any_of(each.components, isPinned); });
    if (pinned) return false;
    delete root;
    return true;
  });
}

void World::Reset() {
  while (!state.roots.empty()) End(*state.roots.back());
  Scheduler::Reset();
  DestroyPending();
  state = {};
}

}  // namespace quill
