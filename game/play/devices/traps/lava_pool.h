// Lava in a hole in the ground. Its level never changes: when a blast opens the bank, lava fills the crater.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class LavaPool final : public Component {
 public:
  static void Describe(Type<LavaPool>& type);

  void OnCreate() override;
  void OnDestroy() override;
  void OnStart() override;

  // Lets the picture of a thing sink out of sight. The thing itself is removed earlier.
  void Swallow(const SceneObject& thing) const;

 private:
  void Flow();
  double ShoreX(int side) const;  // -1: left shore, 1: right shore
  bool IsGroundMissingAt(double x) const;
  void Fill(double left, double right, double down);

  double width = 12;  // of the original hole
  Rect area;          // in world coordinates
};

}  // namespace quill
