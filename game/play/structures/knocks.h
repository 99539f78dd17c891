// How a structure answers hard knocks: with splinters and a sound, each not too often.
#pragma once

#include "engine/physics/contact.h"

namespace quill {

class Knocks {
 public:
  void Show(const SceneObject& struck, const Contact& knock);

 private:
  double particlesFrom = 0, soundFrom = 0;  // game time
};

}  // namespace quill
