// A registry of all active instances of a class, which saves searching the scene for them:
//
//   class Lamp : Listed<Lamp> { void OnEnable() { Join(); } void OnDisable() { Leave(); } };
#pragma once

#include <vector>

namespace quill {

template <class T>
class Listed {
 protected:
  ~Listed() { Leave(); }
  void Join() { all.push_back(static_cast<T*>(this)); }
  void Leave() { std::erase(all, static_cast<T*>(this)); }

  static inline std::vector<T*> all;
};

}  // namespace quill
