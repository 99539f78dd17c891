// An object of the scene: a place in the world, children in an order that is data, and components.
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

// The component as a T, which may be an interface; nothing if it is none. Casts are slow and searches ask
// often, so each type is asked once.
template <class T>
T* As(Component* component) {
  const TypeInfo& type = component->TypeOfThis();
  constexpr bool isComponent = std::is_base_of_v<Component, T>;
  if constexpr (isComponent && std::is_final_v<T>) {
    return &type == &TypeOf<T>() ? static_cast<T*>(component) : nullptr;
  } else {
    enum class Answer : char { None, Yes, No };
    static std::vector<Answer> answers;  // by the type's number
    if (type.number >= answers.size()) answers.resize(type.number + 1);
    Answer& answer = answers[type.number];
    if (answer == Answer::None) answer = dynamic_cast<T*>(component) ? Answer::Yes : Answer::No;
    if (answer == Answer::No) return nullptr;
    if constexpr (isComponent)
      return static_cast<T*>(component);
    else
      return dynamic_cast<T*>(component);
  }
}

class SceneObject final : public Handled {
 public:
  std::string name;
  Tag tag;

  explicit SceneObject(std::string name = "Object") : name(std::move(name)) {}
  ~SceneObject() override;

  // Makes an empty, active object in the running scene.
  static SceneObject& Create(std::string name, SceneObject* parent = nullptr);

  int Layer() const { return layer; }
  void SetLayer(int number);  // of this object alone

  bool ActiveSelf() const { return activeSelf; }
  bool ActiveInHierarchy() const;
  void SetActive(bool active);

  // Takes effect at the end of the frame, later if a delay in game time is given.
  void Destroy(double delaySeconds = 0);
  // Runs the end hooks and leaves the scene at once.
  void DestroyNow();

  // --- Place. Angles in degrees. World scale is the product of the scales above it; where it mirrors, an
  // angle turns the picture as it is seen: the same angle looks the same under any parent.
  Vec2 Position() const { return World().origin; }
  void SetPosition(Vec2 position);
  Vec2 LocalPosition() const { return localPosition; }
  void SetLocalPosition(Vec2 position);
  double Angle() const;  // 0 to below 360
  void SetAngle(double degrees);
  double LocalAngle() const { return localAngle; }
  void SetLocalAngle(double degrees);
  Vec2 LocalScale() const { return localScale; }
  void SetLocalScale(Vec2 scale);
  Vec2 WorldScale() const;
  double Depth() const;  // away from the viewer; distances may count it
  void SetDepth(double depth);
  // Where the object's own x axis points, mirrored scales included.
  Vec2 Forward() const { return World().xAxis.Normalized(); }
  Vec2 Up() const { return World().yAxis.Normalized(); }
  const Affine& World() const;
  Vec2 ToWorld(Vec2 local) const { return World().Point(local); }
  Vec2 ToLocal(Vec2 world) const { return World().InversePoint(world); }
  // Grows whenever the world place changed since World() was last asked.
  unsigned MoveCount() const { return moveCount; }
  // Physics follows objects: a number given here is listed in `movedFollowers` once the object is moved,
  // until RestartFollowing.
  void SetFollower(int number);
  int Follower() const { return follower; }
  void RestartFollowing();
  static std::vector<int> movedFollowers;
  // Physics carries the object to a new place in the world, without listing it; all below it are.
  void CarryTo(Vec2 position, double degrees, double cosine, double sine);

  // --- Family
  SceneObject* Parent() const { return parent; }
  SceneObject& Root();
  void SetParent(SceneObject* newParent, bool keepWorldPose = true);
  const std::vector<SceneObject*>& Children() const { return children; }
  SceneObject* Child(int index) const;  // nothing when there is none
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  bool IsBelow(const SceneObject& ancestor) const;  // an object is below itself
  // "Bow/Muzzle" below this object, "" itself, ".." its parent.
  SceneObject* Find(std::string_view path) const;

  // --- Components. T may be an interface.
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

  // Calls a hook on every component that has it:
  //   Deliver(Hook::Contact, [&](Component& each) { each.OnContact(contact); });
  template <class Function>
  void Deliver(Hook hook, Function call) {
    if (!HasHook(hook)) return;
    const std::vector<Component*> snapshot = components;
    for (Component* each : snapshot)
      if (each->created && !each->Retired() && each->type->Has(hook)) Guarded(*each, [&] { call(*each); });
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
  static void Guarded(Component& component, Function call) {
    try {
      call();
    } catch (const std::exception& error) {
      LogFailure(component, error);
    }
  }
  static void LogFailure(const Component& component, const std::exception& error);

  Component& AppendComponent(const TypeInfo& type);  // runs no hooks
  SceneObject* Copy() const;                         // a tree outside the scene, with all field values
  SceneObject* CopyTree() const;
  void CopyFields() const;
  void ForgetCopies() const;
  std::vector<SceneObject*>* Siblings() const;
  void Detach();
  void Moved() const;

  int layer = 0;
  bool activeSelf = true;
  bool inWorld = false;  // templates' prototypes are not
  bool dying = false;
  unsigned hooks = 0;

  Vec2 localPosition;
  Vec2 localScale{1, 1};
  double localAngle = 0;
  double localDepth = 0;
  mutable Affine world;
  mutable bool worldIsOld = true;
  mutable unsigned moveCount = 0;
  int follower = -1;
  mutable bool listedAsMoved = false;

  SceneObject* parent = nullptr;
  std::vector<SceneObject*> children;
  std::vector<Component*> components;
  mutable SceneObject* copy = nullptr;  // while this object is being copied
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
