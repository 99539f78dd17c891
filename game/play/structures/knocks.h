// How a structure answers hard knocks: with splinters or sparks and a sound, each not too often.
#pragma once

#include "engine/physics/contact.h"

namespace quill {

class Knocks {
 public:
  enum class Answer { Splinters, Sparks };  // what never wears down loses nothing

  void Show(const SceneObject& struck, const Contact& knock, Answer answer = Answer::Splinters);

 private:
  void ThrowParticles(const SceneObject& struck, Vec2 at, Answer answer);

  double particlesFrom = 0, soundFrom = 0;  // game time
};

}  // namespace quill
