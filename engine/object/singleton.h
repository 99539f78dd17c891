// Components of which one lives at a time.
#pragma once

#include "engine/object/component.h"
#include "engine/object/world.h"

namespace quill {

// Registers itself when it is created; a second one on another object takes that object away.
template <class T>
class Singleton : public Component {
 public:
  static T* Instance() { return static_cast<T*>(instance.Get()); }
  static bool IsInitialized() { return Instance(); }

  // Overriding hooks call these first.
  void OnCreate() override {
    if (instance && &instance->Object() != &Object())
      Object().Destroy();
    else
      instance = this;
  }
  void OnDestroy() override {
    if (instance == this) instance = nullptr;
  }

 private:
  static inline Ref<Singleton> instance;
};

// Is looked for in the open scenes when somebody first asks.
template <class T>
class FoundInScene {
 public:
  static T* Instance() {
    if (!instance) instance = World::Find<T>();
    return instance.Get();
  }

 private:
  static inline Ref<T> instance;
};

}  // namespace quill
