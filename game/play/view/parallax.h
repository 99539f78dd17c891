// A background layer that moves with the camera at a fraction of its speed, and repeats endlessly.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Parallax final : public Component {
 public:
  static void Describe(Type<Parallax>& type);

  // Fraction of the camera's movement: 0 is fixed in the world, 1 fixed in the view.
  double parallaxEffect = 0;
  double length = 96;  // units after which the sprite repeats

  void OnStart() override;
  void OnLateFrame() override;

 private:
  double startPos = 0;
};

// Attaches an object to the upper edge of the view.
class HangsFromView final : public Component {
 public:
  static void Describe(Type<HangsFromView>& type);

  double fromMiddle = 0;  // horizontal offset from the view's middle

  void OnLateFrame() override;
};

// Varies the position and size of a background object from level to level. Each level uses the next entry of
// a list, starting over at its end.
class VariedPlace final : public Component {
 public:
  static void Describe(Type<VariedPlace>& type);

  std::vector<int> levels;    // levels that show the object; empty: all
  std::vector<double> ways;   // horizontal offsets
  std::vector<double> sizes;  // scale factors

  void OnCreate() override;
};

// Rotates at a constant speed, like a windmill's sails.
class Turning final : public Component {
 public:
  static void Describe(Type<Turning>& type);

  double speed = 0;  // degrees per second

  void OnFrame() override;
};

// Moves up and down and tilts, like a ship on the waves.
class Rocking final : public Component {
 public:
  static void Describe(Type<Rocking>& type);

  double height = 0.4;  // units up and down from its position
  double tilt = 0;      // degrees to either side
  double seconds = 6;   // duration of one cycle

  void OnStart() override;
  void OnFrame() override;

 private:
  Vec2 restPosition;
  double phase = 0;
};

}  // namespace quill
