// The running scene: owns all objects, calls their hooks, and manages their creation and destruction.
#pragma once

#include <string>
#include <vector>

#include "engine/object/event.h"
#include "engine/object/scene_object.h"

namespace quill {

class Template;

class World {
 public:
  static const std::vector<SceneObject*>& Roots();
  // Returns the first object with this name, or null. Skips inactive objects unless `inactiveToo` is set.
  static SceneObject* FindObject(std::string_view name, bool inactiveToo = false);
  static std::vector<SceneObject*> FindTagged(Tag tag);  // active ones only
  template <class T>
  static T* Find(bool inactiveToo = false) {
    for (SceneObject* root : Roots())
      if (T* found = root->GetInChildren<T>(inactiveToo)) return found;
    return nullptr;
  }
  template <class T>
  static std::vector<T*> FindAll(bool inactiveToo = false) {
    std::vector<T*> found;
    for (SceneObject* root : Roots())
      for (T* each : root->GetAllInChildren<T>(inactiveToo)) found.push_back(each);
    return found;
  }

  // Makes the object's root persistent: it stays when the scene changes. If the new scene has a root of the
  // same name, the new root is dropped.
  static void KeepAcrossScenes(SceneObject& object);
  static void DestroyScene();              // immediately destroys all objects except persistent roots
  static void OpenScene(Template& scene);  // moves the template's children into the world

  // The steps of a frame; see frame.cpp.
  static void RunStartHooks();
  static void RunHook(Hook hook, void (Component::*method)());
  static void DestroyPending();
  template <class Function>
  static void Broadcast(Hook hook, Function call) {
    for (SceneObject* root : std::vector<SceneObject*>(Roots())) BroadcastBelow(*root, hook, call);
  }

  // Increases when the drawing order may have changed: a renderer was added or removed, or an
  // object moved in the tree.
  static unsigned DrawingOrderVersion();

  // Destroys everything, persistent objects included, and cancels all scheduled work. For tests and shutdown.
  static void Reset();

 private:
  friend class SceneObject;
  friend class Component;
  friend SceneObject& Instantiate(const SceneObject&, const Placement&);

  template <class Function>
  static void BroadcastBelow(SceneObject& object, Hook hook, Function call) {
    object.Dispatch(hook, call);
    for (SceneObject* child : std::vector<SceneObject*>(object.Children()))
      BroadcastBelow(*child, hook, call);
  }

  static void Enter(SceneObject& object);     // adds an object tree to the scene; runs no hooks
  static void Activate(SceneObject& object);  // runs OnCreate, then OnEnable, on all that is active
  static void Activate(const std::vector<SceneObject*>& objects);
  static void Activate(Component& component);
  static void RegisterSingleton(Component& component);  // sets Instance() if the type is a Singleton
  static void ClearReferences(Component& component);    // clears Instance() and all Refs to the component
  static void RunOnCreate(Component& component);
  static void EnableIfActive(Component& component);  // runs OnEnable unless component or object is off
  static void Deactivate(SceneObject& object);
  static void UpdateActiveAndEnabled(Component& component, bool on);  // runs OnEnable or OnDisable
  static void MarkDrawingOrderOutdated();
  static void DestroyLater(RefTarget& target, double delaySeconds);
  static void End(SceneObject& object);  // runs OnDisable and OnDestroy; memory is freed later
  static void End(Component& component);
};

}  // namespace quill
