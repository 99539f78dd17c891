// A sprite that deforms with a soft body. Strong bending would thin out the ink of its outline, so the
// outline is then drawn again on top at its normal width.
#pragma once

#include <vector>

#include "engine/render/sprite_renderer.h"

namespace quill {

class SoftBody;

class SoftSprite final : public SpriteRenderer {
 public:
  static void Describe(Type<SoftSprite>& type);

  Ref<SoftBody> body;
  Color inkColor{0, 0, 0, 1};
  // Objects fixed on the sprite, such as a face or a hat; they move, turn and squash with it.
  std::vector<Ref<SceneObject>> riders;

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  // How strongly each body of the soft body moves one point of the sprite.
  using Weights = std::vector<double>;
  struct Rider {
    // For the rider's origin and for a point to the right of it. The line between them gives the angle.
    Weights foot, right;
    Vec2 scale;
    double angle;
  };
  // The sprite's deformation, limited so that a hard impact can't turn the sprite inside out.
  struct Bend {
    std::vector<Vec2> bodies;  // world positions of the soft body's bodies
    Vec2 stretch;              // of the whole sprite
    double strain = 0;         // 0 at rest; higher the more the sprite is bent
    Vec2 PositionOf(const Weights& weights) const;
  };
  void ComputeWeights() const;
  std::vector<Vec2> Outline() const;
  Bend BendAt(double stepFraction) const;

  std::vector<Rider> carried;
  // For the mesh's vertices and for points of the ink outline, computed for the sprite `weightsFor`.
  mutable std::vector<Weights> meshWeights, outlineWeights;
  mutable const Sprite* weightsFor = nullptr;
};

}  // namespace quill
