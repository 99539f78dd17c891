// A component gives a scene object its behaviour: override the hooks that it needs.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/method_key.h"
#include "engine/object/ref.h"
#include "engine/physics/contact.h"
#include "engine/time/routine.h"

namespace quill {

class SceneObject;
struct TypeInfo;

class Component : public Handled {
 public:
  Component() = default;  // no side effects: templates keep components that never run
  ~Component() override = default;

  // Hooks. Creation and enabling run inside the call that makes an object active; OnStart comes before the
  // first physics step or frame, whichever is first.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnPhysicsStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

  // Touches reach a component also while it is switched off alone.
  virtual void OnContact(const Contact&) {}
  virtual void OnContactStay(const Contact&) {}
  virtual void OnContactExit(const Contact&) {}
  virtual void OnTrigger(const Trigger&) {}
  virtual void OnTriggerStay(const Trigger&) {}
  virtual void OnTriggerExit(const Trigger&) {}
  virtual void OnParticleHit(SceneObject& /*particles*/) {}

  virtual void OnParentChanged() {}  // this object or one above it has a new parent
  virtual void OnLayerChanged() {}

  virtual void OnFocus(bool /*hasFocus*/) {}
  virtual void OnPause(bool /*paused*/) {}
  virtual void OnQuit() {}

  SceneObject& Object() const { return *object; }
  const TypeInfo& TypeOfThis() const { return *type; }
  bool Enabled() const { return enabled; }
  void SetEnabled(bool on);
  bool Created() const { return created; }
  bool Live() const { return live; }  // enabled on an active object
  void Destroy(double delaySeconds = 0);

  template <class T>
  T* Get() const;
  template <class T>
  T* GetInParents() const;
  template <class T>
  T* GetInChildren(bool inactiveToo = false) const;

  // Calls a method after some game time, also while the object is inactive; dropped with the component.
  template <class T>
  void Invoke(void (T::*method)(), double seconds) {
    InvokeCall(
        method, [this, method] { (static_cast<T*>(this)->*method)(); }, seconds);
  }
  template <class T>
  void CancelInvoke(void (T::*method)()) {
    CancelCalls(method);
  }
  void CancelInvokes();
  template <class T>
  bool IsInvoking(void (T::*method)()) const {
    return HasCall(method);
  }

  // Starts a routine that ends when this component is disabled or destroyed.
  template <class T, class... Parameters, class... Args>
  RoutineHandle Start(Routine (T::*method)(Parameters...), Args&&... args) {
    return Host((static_cast<T*>(this)->*method)(std::forward<Args>(args)...));
  }
  // The same for a coroutine that was just called: Start(Boil()).
  RoutineHandle Start(Routine routine) { return Host(std::move(routine)); }
  void StopRoutines();

  // For routines: the memory outlives the component until the last of them has ended.
  void PinMemory() { ++pins; }
  void UnpinMemory() { --pins; }

 private:
  friend class SceneObject;
  friend class World;
  friend class TemplateBuilder;

  class DelayedCall;

  void InvokeCall(MethodKey key, std::function<void()> call, double seconds);
  void CancelCalls(MethodKey key);
  bool HasCall(MethodKey key) const;
  RoutineHandle Host(Routine routine);

  SceneObject* object = nullptr;
  const TypeInfo* type = nullptr;
  int pins = 0;
  bool enabled = true;
  bool created = false;
  bool live = false;
  bool started = false;
  bool dying = false;
  unsigned char listed = 0;  // in which of the scene's lists of hooks this stands
  std::vector<Ref<DelayedCall>> calls;
  std::vector<RoutineHandle> routines;
};

}  // namespace quill

#include "engine/object/scene_object.h"
