// A registry of all active instances of a class, which saves searching the scene for them:
//
//   class Lamp : Registered<Lamp> { void OnEnable() { Register(); } void OnDisable() { Unregister(); } };
#pragma once

#include <vector>

namespace quill {

template <class T>
class Registered {
 protected:
  ~Registered() { Unregister(); }
  void Register() { all.push_back(static_cast<T*>(this)); }
  void Unregister() { std::erase(all, static_cast<T*>(this)); }

  static inline std::vector<T*> all;
};

}  // namespace quill
