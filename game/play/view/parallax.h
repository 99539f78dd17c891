// A layer of the backdrop: it goes along with the camera by a part of its way, and begins anew where it ends.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Parallax final : public Component {
 public:
  static void Describe(Type<Parallax>& type);

  double parallaxEffect = 0;  // the part of the way: 0 stays in the world, 1 stays in the view
  double length = 96;         // after which the picture repeats

  void OnStart() override;
  void OnLateFrame() override;

 private:
  double startPos = 0;
};

// Hangs from the upper edge of the view, however high that is.
class HangsFromView final : public Component {
 public:
  static void Describe(Type<HangsFromView>& type);

  double fromMiddle = 0;  // sideways

  void OnLateFrame() override;
};

// Stands elsewhere, and nearer or further, from level to level; the lists begin anew after their ends.
class VariedPlace final : public Component {
 public:
  static void Describe(Type<VariedPlace>& type);

  std::vector<int> levels;    // that show it; none named: all
  std::vector<double> ways;   // sideways from its usual place
  std::vector<double> sizes;  // of the usual one

  void OnCreate() override;
};

// Turns evenly, like a windmill's sails.
class Turning final : public Component {
 public:
  static void Describe(Type<Turning>& type);

  double speed = 0;  // degrees a second

  void OnFrame() override;
};

// Rises and sinks, and tilts with it: ships on the swell, islands in the air.
class Rocking final : public Component {
 public:
  static void Describe(Type<Rocking>& type);

  double height = 0.4;  // up and down from its place
  double tilt = 0;      // degrees to either side
  double seconds = 6;   // up and down once

  void OnStart() override;
  void OnFrame() override;

 private:
  Vec2 place;
  double phase = 0;
};

}  // namespace quill
