// Singleton<T> gives global access to a component that exists only once at a time:
//
//   class Kettle final : public Component, public Singleton<Kettle> { … };
//   if (Kettle* kettle = Kettle::Instance()) kettle->Whistle();
//
// Instance() is set when the component is first activated and null again once it is destroyed. It stays set
// while the component is disabled. Further components of the same type are ignored meanwhile.
#pragma once

#include "engine/object/component.h"

namespace quill {

template <class T>
class Singleton {
 public:
  static T* Instance() { return static_cast<T*>(instance); }

 private:
  template <class Heir>
  friend const TypeInfo& TypeOf();

  static inline Component* instance = nullptr;
};

}  // namespace quill
