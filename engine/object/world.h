// The running scene: all objects that live, who wants which hook, and what waits to start or to end.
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
  // Searches all living objects, inactive ones too if asked.
  static SceneObject* FindObject(std::string_view name, bool inactiveToo = false);
  static std::vector<SceneObject*> FindTagged(Tag tag);  // active ones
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

  // A persistent root survives scene changes. A scene that brings one of its name doesn't get it in.
  static void KeepAcrossScenes(SceneObject& object);
  static void DestroyScene();              // everything that is not persistent, at once
  static void OpenScene(Template& scene);  // moves the template's children into the world

  // The frame's steps; see frame.cpp.
  static void RunStarts();
  static void RunHook(Hook hook, void (Component::*method)());
  static void DestroyPending();
  template <class Function>
  static void TellAll(Hook hook, Function call) {
    for (SceneObject* root : std::vector<SceneObject*>(Roots())) TellBelow(*root, hook, call);
  }

  // Grows whenever something drawn came, went or moved within the tree.
  static unsigned DrawingChanges();

  // Destroys everything and forgets all; for tests and the end.
  static void Reset();

 private:
  friend class SceneObject;
  friend class Component;
  friend SceneObject& Instantiate(const SceneObject&, const Placement&);

  template <class Function>
  static void TellBelow(SceneObject& object, Hook hook, Function call) {
    object.Deliver(hook, call);
    for (SceneObject* child : std::vector<SceneObject*>(object.Children())) TellBelow(*child, hook, call);
  }

  static void Enter(SceneObject& object);   // an object tree joins the scene; no hooks yet
  static void Awaken(SceneObject& object);  // creation, then enabling, of all that is active now
  static void Awaken(const std::vector<SceneObject*>& objects);
  static void Awaken(Component& component);
  static void Note(Component& component);    // if it is One of its kind,
  static void Forget(Component& component);  // until it ends
  static void Create(Component& component);
  static void Enable(Component& component);
  static void FallAsleep(SceneObject& object);
  static void SetLive(Component& component, bool live);
  static void NoteDrawingChange();
  static void DestroyLater(Handled& target, double delaySeconds);
  static void End(SceneObject& object);  // end hooks; memory goes with the frame
  static void End(Component& component);
};

}  // namespace quill
