// For components of which one lives at a time: everybody finds it by its type.
//
//   class Kettle final : public Component, public One<Kettle> { … };
//   if (Kettle* kettle = Kettle::Instance()) kettle->Whistle();
//
// The world notes it when it is created and forgets it when it ends; switched off, it is still found. As long
// as one lives, further ones are nobody's Instance().
#pragma once

#include "engine/object/component.h"

namespace quill {

template <class T>
class One {
 public:
  static T* Instance() { return static_cast<T*>(instance); }

 private:
  template <class Heir>
  friend const TypeInfo& TypeOf();

  static inline Component* instance = nullptr;
};

}  // namespace quill
