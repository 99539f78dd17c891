#include "engine/render/drawing_order.h"

#include <algorithm>

#include "engine/object/world.h"
#include "engine/render/renderer.h"
#include "engine/render/sorting_group.h"
#include "engine/render/sprite_mask.h"

namespace quill {

namespace {

// A renderer, or a nested group given by its index.
struct Member {
  int order;
  Renderer* renderer;
  std::size_t group;
};

struct WatchedGroup {
  SortingGroup* group;
  int order;
};

struct State {
  unsigned version = 0;
  // The first group is the scene itself. The lists are kept between sorts to reuse their memory.
  std::vector<std::vector<Member>> groups;
  std::size_t groupCount = 0;
  std::vector<WatchedGroup> watched;
  std::vector<DrawingOrder::Entry> sorted;
  std::vector<SpriteMask*> masks;
};
State state;

std::size_t AddGroup() {
  if (state.groupCount == state.groups.size()) state.groups.emplace_back();
  state.groups[state.groupCount].clear();
  return state.groupCount++;
}

void Flatten(std::size_t group) {
  auto& members = state.groups[group];
  const auto byOrder = [](const Member& a, const Member& b) { return a.order < b.order; };
  if (!std::ranges::is_sorted(members, byOrder)) std::ranges::stable_sort(members, byOrder);
  for (const Member& each : members) {
    const std::size_t first = state.sorted.size();
    if (each.renderer)
      state.sorted.push_back({each.renderer, each.order});
    else
      Flatten(each.group);
    if (group != 0 || state.sorted.size() == first) continue;
    state.sorted[first].orderInScene = each.order;
    state.sorted[first].size = static_cast<int>(state.sorted.size() - first);
    if (!each.renderer) state.sorted[first].group = state.watched[each.group - 1].group;
  }
}

bool IsOutdated() {
  return state.version != World::DrawingOrderVersion() ||
         std::ranges::any_of(state.watched,
                             [](const WatchedGroup& each) { return each.group->order != each.order; }) ||
         std::ranges::any_of(state.sorted, [](const DrawingOrder::Entry& each) {
           return each.renderer->order != each.order;
         });
}

}  // namespace

void DrawingOrder::Collect(const SceneObject& object, std::size_t group, const Renderer* holder) {
  if (!object.ActiveSelf()) return;
  if (object.HasHook(Hook::Draw)) {
    if (SortingGroup* found = object.Get<SortingGroup>(); found && found->IsActiveAndEnabled()) {
      const std::size_t inner = AddGroup();
      state.groups[group].push_back({found->order, nullptr, inner});
      state.watched.push_back({found, found->order});
      group = inner;
    }
    for (Component* each : object.Components()) {
      const TypeInfo& type = each->TypeOfThis();
      if (!each->IsActiveAndEnabled() || !type.Has(Hook::Draw) || &type == &TypeOf<SortingGroup>()) continue;
      auto* renderer = static_cast<Renderer*>(each);  // all types with Hook::Draw are renderers
      renderer->holder = holder;
      if (renderer->HoldsRenderers()) holder = renderer;
      if (&type == &TypeOf<SpriteMask>())
        state.masks.push_back(static_cast<SpriteMask*>(renderer));
      else
        state.groups[group].push_back({renderer->order, renderer, 0});
    }
  }
  for (const SceneObject* child : object.Children()) Collect(*child, group, holder);
}

const std::vector<DrawingOrder::Entry>& DrawingOrder::BackToFront() {
  if (!IsOutdated()) return state.sorted;
  state.version = World::DrawingOrderVersion();
  state.groupCount = 0;
  state.watched.clear();
  state.sorted.clear();
  state.masks.clear();
  const std::size_t scene = AddGroup();
  for (const SceneObject* root : World::Roots()) Collect(*root, scene, nullptr);
  Flatten(scene);
  return state.sorted;
}

const std::vector<SpriteMask*>& DrawingOrder::Masks() { return state.masks; }

}  // namespace quill
