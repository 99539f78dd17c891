// A node in the scene tree: a transform, ordered children and components.
#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/affine.h"
#include "engine/object/component.h"
#include "engine/object/ref.h"
#include "engine/object/tag.h"
#include "engine/object/type.h"

namespace quill {

struct Placement;

enum class CastResult : char { Unknown, Yes, No };

// Casts a component to T, which may be an interface. Null if it isn't a T. The result of dynamic_cast is
// cached for each component type, because searches call this very often.
template <class T>
T* As(Component* component) {
  const TypeInfo& type = component->TypeOfThis();
  constexpr bool isComponent = std::is_base_of_v<Component, T>;
  if constexpr (isComponent && std::is_final_v<T>) {
    return &type == &TypeOf<T>() ? static_cast<T*>(component) : nullptr;
  } else {
    static std::vector<CastResult> results;  // indexed by TypeInfo::number
    if (type.number >= results.size()) results.resize(type.number + 1);
    CastResult& result = results[type.number];
    if (result == CastResult::Unknown)
      result = dynamic_cast<T*>(component) ? CastResult::Yes : CastResult::No;
    if (result == CastResult::No) return nullptr;
    if constexpr (isComponent)
      return static_cast<T*>(component);
    else
      return dynamic_cast<T*>(component);
  }
}

class SceneObject final : public RefTarget {
 public:
  std::string name;
  Tag tag;

  explicit SceneObject(std::string name = "Object") : name(std::move(name)) {}
  ~SceneObject() override;

  // Creates an empty, active object in the running scene.
  static SceneObject& Create(std::string name, SceneObject* parent = nullptr);

  int Layer() const { return layer; }
  void SetLayer(int number);  // doesn't affect children

  bool ActiveSelf() const { return activeSelf; }
  bool ActiveInHierarchy() const;
  void SetActive(bool active);

  // Destroys the object at the end of the frame, or after a delay in game time.
  void Destroy(double delaySeconds = 0);
  // Runs OnDisable and OnDestroy and removes the object from the scene immediately.
  void DestroyNow();

  // --- Transform. Angles are in degrees. A world angle looks the same on the screen even if a parent is
  // mirrored. The world scale is the product of all scales up to the root.
  Vec2 Position() const { return World().origin; }
  void SetPosition(Vec2 position);
  Vec2 LocalPosition() const { return localPosition; }
  void SetLocalPosition(Vec2 position);
  double Angle() const;  // in [0, 360)
  void SetAngle(double degrees);
  double LocalAngle() const { return localAngle; }
  void SetLocalAngle(double degrees);
  Vec2 LocalScale() const { return localScale; }
  void SetLocalScale(Vec2 scale);
  Vec2 WorldScale() const;
  double Depth() const;  // distance from the viewer; drawing ignores it, sounds don't
  void SetDepth(double depth);
  // The direction of the object's own x axis in the world, mirrored scales included.
  Vec2 Forward() const { return World().xAxis.Normalized(); }
  Vec2 Up() const { return World().yAxis.Normalized(); }
  const Affine& World() const;
  Vec2 ToWorld(Vec2 local) const { return World().Point(local); }
  Vec2 ToLocal(Vec2 world) const { return World().InversePoint(world); }
  // Increases when the world transform changes. Several changes between two calls of World() count as one.
  unsigned MoveCount() const { return moveCount; }
  // Change tracking for physics. The first move after SetTrackingId or RestartTracking adds the id to
  // `movedObjectIds`; later moves don't. -1 turns tracking off.
  void SetTrackingId(int id);
  int TrackingId() const { return trackingId; }
  void RestartTracking();
  static std::vector<int> movedObjectIds;
  // Lets physics move the object without adding it to `movedObjectIds`; its descendants are still added.
  // `cosine` and `sine` are those of the angle.
  void SetPoseFromPhysics(Vec2 position, double degrees, double cosine, double sine);

  // --- Hierarchy
  SceneObject* Parent() const { return parent; }
  SceneObject& Root();
  void SetParent(SceneObject* newParent, bool keepWorldPose = true);
  const std::vector<SceneObject*>& Children() const { return children; }
  SceneObject* Child(int index) const;  // null if there is none
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  bool IsSelfOrDescendantOf(const SceneObject& ancestor) const;
  // Finds an object by path: "Bow/Muzzle" below this one, ".." its parent, "" itself. Null if not found.
  SceneObject* Find(std::string_view path) const;

  // --- Components. T may be an interface. GetInParents and GetInChildren start with the object itself.
  template <class T>
  T& Add() {
    return static_cast<T&>(AddComponent(TypeOf<T>()));
  }
  Component& AddComponent(const TypeInfo& type);
  const std::vector<Component*>& Components() const { return components; }

  template <class T>
  T* Get() const {
    for (Component* each : components)
      if (T* found = As<T>(each)) return found;
    return nullptr;
  }
  template <class T>
  T* GetInParents() const {
    for (const SceneObject* each = this; each; each = each->parent)
      if (T* found = each->Get<T>()) return found;
    return nullptr;
  }
  template <class T>
  T* GetInChildren(bool inactiveToo = false) const {
    if (!inactiveToo && !activeSelf) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const SceneObject* each : children)
      if (T* found = each->GetInChildren<T>(inactiveToo)) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAll() const {
    std::vector<T*> found;
    for (Component* each : components)
      if (T* match = As<T>(each)) found.push_back(match);
    return found;
  }
  template <class T>
  std::vector<T*> GetAllInChildren(bool inactiveToo = false) const {
    std::vector<T*> found;
    Collect(found, inactiveToo);
    return found;
  }

  // Calls a hook on every component that overrides it:
  //   Dispatch(Hook::Contact, [&](Component& each) { each.OnContact(contact); });
  template <class Function>
  void Dispatch(Hook hook, Function call) {
    if (!HasHook(hook)) return;
    const std::vector<Component*> snapshot = components;
    for (Component* each : snapshot)
      if (each->created && !each->IsDestroyed() && each->type->Has(hook))
        CatchErrors(*each, [&] { call(*each); });
  }
  bool HasHook(Hook hook) const { return hooks & static_cast<unsigned>(hook); }

 private:
  friend class Component;
  friend class World;
  friend class Template;
  friend class CopyContext;
  friend class TemplateBuilder;
  friend SceneObject& Instantiate(const SceneObject&, const Placement&);

  template <class T>
  void Collect(std::vector<T*>& found, bool inactiveToo) const {
    if (!inactiveToo && !activeSelf) return;
    for (Component* each : components)
      if (T* match = As<T>(each)) found.push_back(match);
    for (const SceneObject* each : children) each->Collect(found, inactiveToo);
  }
  template <class Function>
  static void CatchErrors(Component& component, Function call) {
    try {
      call();
    } catch (const std::exception& error) {
      LogFailure(component, error);
    }
  }
  static void LogFailure(const Component& component, const std::exception& error);

  Component& AppendComponent(const TypeInfo& type);  // runs no hooks
  SceneObject* Copy() const;                         // a deep copy outside the scene, field values included
  SceneObject* CopyObjectsAndComponents() const;
  void CopyFields() const;
  void ClearPointersToCopies() const;
  std::vector<SceneObject*>* Siblings() const;
  void Detach();
  void MarkMoved() const;

  int layer = 0;
  bool activeSelf = true;
  bool inWorld = false;  // false in templates
  bool dying = false;
  unsigned hooks = 0;

  Vec2 localPosition;
  Vec2 localScale{1, 1};
  double localAngle = 0;
  double localDepth = 0;
  mutable Affine world;
  mutable bool isWorldOutdated = true;
  mutable unsigned moveCount = 0;
  int trackingId = -1;
  mutable bool isListedAsMoved = false;

  SceneObject* parent = nullptr;
  std::vector<SceneObject*> children;
  std::vector<Component*> components;
  mutable SceneObject* copy = nullptr;  // only set while this object is being copied
};

template <class T>
T* Component::Get() const {
  return object->Get<T>();
}
template <class T>
T* Component::GetInParents() const {
  return object->GetInParents<T>();
}
template <class T>
T* Component::GetInChildren(bool inactiveToo) const {
  return object->GetInChildren<T>(inactiveToo);
}

}  // namespace quill
