// Base class of everything that can be attached to a scene object. Subclasses override the hooks they need.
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

class Component : public RefTarget {
 public:
  Component() = default;  // no side effects: templates hold components that never run
  ~Component() override = default;

  // Hooks. OnCreate and OnEnable run inside the call that activates the object. OnStart runs once, before the
  // component's first physics step or frame. frame.cpp shows the order within a frame.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnPhysicsStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

  // Contact hooks also run while the component itself is disabled.
  virtual void OnContact(const Contact&) {}
  virtual void OnContactStay(const Contact&) {}
  virtual void OnContactExit(const Contact&) {}
  virtual void OnTrigger(const Trigger&) {}
  virtual void OnTriggerStay(const Trigger&) {}
  virtual void OnTriggerExit(const Trigger&) {}
  virtual void OnParticleHit(SceneObject& /*particles*/) {}

  virtual void OnParentChanged() {}  // the object or one of its ancestors got a new parent
  virtual void OnLayerChanged() {}

  virtual void OnFocus(bool /*hasFocus*/) {}
  virtual void OnPause(bool /*paused*/) {}
  virtual void OnQuit() {}

  SceneObject& Object() const { return *object; }
  const TypeInfo& TypeOfThis() const { return *type; }
  bool Enabled() const { return enabled; }
  void SetEnabled(bool on);
  bool Created() const { return created; }
  bool IsActiveAndEnabled() const { return activeAndEnabled; }  // enabled, and the object is active
  void Destroy(double delaySeconds = 0);

  template <class T>
  T* Get() const;
  template <class T>
  T* GetInParents() const;
  template <class T>
  T* GetInChildren(bool inactiveToo = false) const;

  // Calls a method after a delay in game time, even if the object is inactive by then. Destroying the
  // component cancels the call.
  template <class T>
  void Invoke(void (T::*method)(), double seconds) {
    AddDelayedCall(
        method, [this, method] { (static_cast<T*>(this)->*method)(); }, seconds);
  }
  template <class T>
  void CancelInvoke(void (T::*method)()) {
    CancelDelayedCalls(method);
  }
  void CancelInvokes();  // cancels the delayed calls of all methods
  template <class T>
  bool IsInvokePending(void (T::*method)()) const {
    return HasDelayedCall(method);
  }

  // Starts a routine. Disabling or destroying the component stops it.
  template <class T, class... Parameters, class... Args>
  RoutineHandle Start(Routine (T::*method)(Parameters...), Args&&... args) {
    return AdoptRoutine((static_cast<T*>(this)->*method)(std::forward<Args>(args)...));
  }
  // Overload for a coroutine that was already called: Start(Boil()).
  RoutineHandle Start(Routine routine) { return AdoptRoutine(std::move(routine)); }
  void StopRoutines();

  // For routines: the memory of a destroyed component is freed only when no pin is left, because a running
  // coroutine still uses `this`.
  void PinMemory() { ++pins; }
  void UnpinMemory() { --pins; }

 private:
  friend class SceneObject;
  friend class World;
  friend class TemplateBuilder;

  class DelayedCall;

  void AddDelayedCall(MethodKey key, std::function<void()> call, double seconds);
  void CancelDelayedCalls(MethodKey key);
  bool HasDelayedCall(MethodKey key) const;
  RoutineHandle AdoptRoutine(Routine routine);

  SceneObject* object = nullptr;
  const TypeInfo* type = nullptr;
  int pins = 0;
  bool enabled = true;
  bool created = false;
  bool activeAndEnabled = false;
  bool started = false;
  bool dying = false;
  unsigned char listed = 0;  // bit mask: the hook lists of World that contain this component
  std::vector<Ref<DelayedCall>> calls;
  std::vector<RoutineHandle> routines;
};

}  // namespace quill

#include "engine/object/scene_object.h"
