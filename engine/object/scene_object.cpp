#include "engine/object/scene_object.h"

#include <algorithm>
#include <set>

#include "engine/data/log.h"
#include "engine/object/fields.h"
#include "engine/object/template.h"
#include "engine/object/world.h"

namespace quill {

SceneObject::~SceneObject() {
  for (Component* each : components) delete each;
  for (SceneObject* each : children) {
    each->parent = nullptr;
    delete each;
  }
}

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
  auto* object = new SceneObject(std::move(name));
  World::Enter(*object);
  if (parent) object->SetParent(parent, false);
  return *object;
}

void SceneObject::SetLayer(int number) {
  if (layer == number) return;
  layer = number;
  Dispatch(Hook::LayerChanged, [](Component& each) { each.OnLayerChanged(); });
}

bool SceneObject::ActiveInHierarchy() const {
  if (!inWorld) return false;
  for (const SceneObject* each = this; each; each = each->parent)
    if (!each->activeSelf) return false;
  return true;
}

void SceneObject::SetActive(bool active) {
  if (activeSelf == active) return;
  activeSelf = active;
  if (!inWorld || (parent && !parent->ActiveInHierarchy())) return;
  if (active)
    World::Activate(*this);
  else
    World::Deactivate(*this);
}

void SceneObject::Destroy(double delaySeconds) { World::DestroyLater(*this, delaySeconds); }
void SceneObject::DestroyNow() { World::End(*this); }

// --- Transform

void SceneObject::MarkMoved() const {
  if (isWorldOutdated) return;  // then all descendants are outdated, too
  isWorldOutdated = true;
  ++moveCount;
  if (trackingId >= 0 && !std::exchange(isListedAsMoved, true)) movedObjectIds.push_back(trackingId);
  for (const SceneObject* child : children) child->MarkMoved();
}

std::vector<int> SceneObject::movedObjectIds;

void SceneObject::SetTrackingId(int id) {
  trackingId = id;
  RestartTracking();
}

void SceneObject::RestartTracking() {
  isListedAsMoved = false;
  World();  // updates the transform, because MarkMoved() ignores one that is already outdated
}

void SceneObject::SetPoseFromPhysics(Vec2 position, double degrees, double cosine, double sine) {
  // Fast path without trigonometry: most bodies have a parent that is neither rotated nor scaled.
  const Affine plain{{1, 0}, {0, 1}, parent ? parent->World().origin : Vec2{}};
  if (!parent || parent->World() == plain) {
    localPosition = position - plain.origin;
    localAngle = degrees;
    world = {Vec2{cosine, sine} * localScale.x, Vec2{-sine, cosine} * localScale.y, position};
    isWorldOutdated = false;
    ++moveCount;
    for (const SceneObject* child : children) child->MarkMoved();
    return;
  }
  const int listed = std::exchange(trackingId, -1);
  SetAngle(degrees);
  SetPosition(position);
  World();
  trackingId = listed;
}

const Affine& SceneObject::World() const {
  if (isWorldOutdated) {
    const Affine local = Affine::From(localPosition, localAngle, localScale);
    world = parent ? parent->World() * local : local;
    isWorldOutdated = false;
  }
  return world;
}

void SceneObject::SetPosition(Vec2 position) {
  SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

void SceneObject::SetLocalPosition(Vec2 position) {
  if (localPosition == position) return;
  localPosition = position;
  MarkMoved();
}

namespace {

bool Mirrors(const SceneObject* parent) {
  if (!parent) return false;
  const Vec2 scale = parent->WorldScale();
  return (scale.x < 0) != (scale.y < 0);
}

}  // namespace

double SceneObject::Angle() const {
  double angle = localAngle;
  for (const SceneObject* each = parent; each; each = each->parent) {
    const bool mirrors = (each->localScale.x < 0) != (each->localScale.y < 0);
    angle = each->localAngle + (mirrors ? -angle : angle);
  }
  return PositiveAngle(angle);
}

void SceneObject::SetAngle(double degrees) {
  const double turn = parent ? degrees - parent->Angle() : degrees;
  SetLocalAngle(Mirrors(parent) ? -turn : turn);
}

void SceneObject::SetLocalAngle(double degrees) {
  if (localAngle == degrees) return;
  localAngle = degrees;
  MarkMoved();
}

void SceneObject::SetLocalScale(Vec2 scale) {
  if (localScale == scale) return;
  localScale = scale;
  MarkMoved();
}

Vec2 SceneObject::WorldScale() const {
  Vec2 scale = localScale;
  for (const SceneObject* each = parent; each; each = each->parent)
    scale = {scale.x * each->localScale.x, scale.y * each->localScale.y};
  return scale;
}

double SceneObject::Depth() const { return localDepth + (parent ? parent->Depth() : 0); }
void SceneObject::SetDepth(double depth) { localDepth = depth - (parent ? parent->Depth() : 0); }

// --- Hierarchy

SceneObject& SceneObject::Root() {
  SceneObject* root = this;
  while (root->parent) root = root->parent;
  return *root;
}

std::vector<SceneObject*>* SceneObject::Siblings() const {
  if (parent) return &parent->children;
  return inWorld ? &const_cast<std::vector<SceneObject*>&>(World::Roots()) : nullptr;
}

void SceneObject::Detach() {
  if (auto* siblings = Siblings()) std::erase(*siblings, this);
  parent = nullptr;
}

void SceneObject::SetParent(SceneObject* newParent, bool keepWorldPose) {
  if (newParent == parent) return;
  if (newParent && newParent->IsSelfOrDescendantOf(*this)) {
    Log::Error("{} cannot stand below itself", name);
    return;
  }
  const bool wasActive = ActiveInHierarchy();
  const Vec2 position = Position(), scale = WorldScale();
  const double angle = Angle(), depth = Depth();

  Detach();
  parent = newParent;
  if (auto* siblings = Siblings()) siblings->push_back(this);
  if (keepWorldPose) {
    const Vec2 outer = parent ? parent->WorldScale() : Vec2{1, 1};
    // A parent scaled to zero has no inverse: keep the local scale.
    localScale = {outer.x != 0 ? scale.x / outer.x : localScale.x,
                  outer.y != 0 ? scale.y / outer.y : localScale.y};
    SetAngle(angle);
    SetPosition(position);
    SetDepth(depth);
  }
  MarkMoved();
  if (!inWorld) return;
  World::MarkDrawingOrderOutdated();

  const bool isActive = ActiveInHierarchy();
  if (isActive && !wasActive) World::Activate(*this);
  if (!isActive && wasActive) World::Deactivate(*this);
  World::BroadcastBelow(*this, Hook::ParentChanged, [](Component& each) { each.OnParentChanged(); });
}

SceneObject* SceneObject::Child(int index) const {
  return index >= 0 && index < static_cast<int>(children.size()) ? children[index] : nullptr;
}

int SceneObject::SiblingIndex() const {
  const auto* siblings = Siblings();
  return siblings ? static_cast<int>(std::ranges::find(*siblings, this) - siblings->begin()) : 0;
}

void SceneObject::SetSiblingIndex(int index) {
  auto* siblings = Siblings();
  if (!siblings) return;
  std::erase(*siblings, this);
  siblings->insert(siblings->begin() + std::clamp(index, 0, static_cast<int>(siblings->size())), this);
  if (inWorld) World::MarkDrawingOrderOutdated();
}

bool SceneObject::IsSelfOrDescendantOf(const SceneObject& ancestor) const {
  for (const SceneObject* each = this; each; each = each->parent)
    if (each == &ancestor) return true;
  return false;
}

SceneObject* SceneObject::Find(std::string_view path) const {
  const SceneObject* found = this;
  while (found && !path.empty()) {
    const auto slash = path.find('/');
    const std::string_view step = path.substr(0, slash);
    path = slash == std::string_view::npos ? std::string_view{} : path.substr(slash + 1);
    if (step.empty() || step == ".") continue;
    if (step == "..") {
      found = found->parent;
      continue;
    }
    const auto child =
        std::ranges::find_if(found->children, [&](const SceneObject* each) { return each->name == step; });
    found = child == found->children.end() ? nullptr : *child;
  }
  return const_cast<SceneObject*>(found);
}

// --- Components

void SceneObject::LogFailure(const Component& component, const std::exception& error) {
  // An error that repeats every frame is logged only once.
  static std::set<std::string> logged;
  std::string line =
      fmt::format("{}: {}: {}", component.Object().name, component.TypeOfThis().name, error.what());
  if (logged.insert(line).second) Log::Error("{}", line);
}

Component& SceneObject::AppendComponent(const TypeInfo& type) {
  Component* component = type.make();
  component->object = this;
  component->type = &type;
  components.push_back(component);
  hooks |= type.hooks;
  return *component;
}

Component& SceneObject::AddComponent(const TypeInfo& type) {
  Component& component = AppendComponent(type);
  if (ActiveInHierarchy()) World::Activate(component);
  return component;
}

// --- Copies

SceneObject* SceneObject::CopyObjectsAndComponents() const {
  auto* made = new SceneObject(name);
  copy = made;
  made->tag = tag;
  made->layer = layer;
  made->activeSelf = activeSelf;
  made->localPosition = localPosition;
  made->localAngle = localAngle;
  made->localScale = localScale;
  made->localDepth = localDepth;
  for (const Component* each : components) made->AppendComponent(*each->type).enabled = each->enabled;
  for (const SceneObject* child : children) {
    SceneObject* childCopy = child->CopyObjectsAndComponents();
    childCopy->parent = made;
    made->children.push_back(childCopy);
  }
  return made;
}

void SceneObject::CopyFields() const {
  const CopyContext context;
  for (std::size_t i = 0; i < components.size(); ++i) {
    const TypeInfo& type = *components[i]->type;
    const void* from = type.self(components[i]);
    void* to = type.self(copy->components[i]);
    for (const FieldInfo& field : type.fields) field.copy(from, to, context);
  }
  for (const SceneObject* child : children) child->CopyFields();
}

void SceneObject::ClearPointersToCopies() const {
  copy = nullptr;
  for (const SceneObject* child : children) child->ClearPointersToCopies();
}

SceneObject* SceneObject::Copy() const {
  SceneObject* made = CopyObjectsAndComponents();
  CopyFields();
  ClearPointersToCopies();
  return made;
}

SceneObject* CopyContext::FindCopy(SceneObject* original) const {
  return original && original->copy ? original->copy : original;
}

Component* CopyContext::FindCopy(Component* original) const {
  if (!original || !original->Object().copy) return original;
  const auto& all = original->Object().Components();
  const auto index = std::ranges::find(all, original) - all.begin();
  return original->Object().copy->Components()[index];
}

SceneObject& Instantiate(const SceneObject& original, const Placement& placement) {
  SceneObject* made = original.Copy();
  made->name += "(Clone)";
  made->parent = placement.parent;
  if (placement.angle) made->SetAngle(*placement.angle);
  if (placement.position) made->SetPosition(*placement.position);
  if (placement.active) made->activeSelf = *placement.active;
  World::Enter(*made);
  if (made->ActiveInHierarchy()) World::Activate(*made);
  return *made;
}

SceneObject& Instantiate(const Template& original, const Placement& placement) {
  return Instantiate(original.Prototype(), placement);
}

}  // namespace quill
