// Resets the game for every test: nothing is saved, and the scene is empty.
#pragma once

#include <gtest/gtest.h>

#include "engine/object/world.h"

namespace quill {

class GameTest : public testing::Test {
 protected:
  GameTest() { ResetGame(); }
  ~GameTest() override { ResetGame(); }

  static void ResetGame();

  template <class T>
  static T& Add() {
    return SceneObject::Create("Test").Add<T>();
  }

  static void Play(double seconds);
};

}  // namespace quill
