// A sprite that bends with a soft body. Where it is bent hard, its ink would thin out and tear: then it is
// drawn once more on top, as wide as ever.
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
  std::vector<Ref<SceneObject>> riders;  // a face, a hat: they move, turn and squash with what is below them

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  // How much a place in the picture follows each body.
  using Pulls = std::vector<double>;
  struct Rider {
    Pulls foot, right;
    Vec2 scale;
    double angle;
  };
  // Where the bodies seem to be, within what the picture can bear, and how they stretch it as a whole.
  struct Bend {
    std::vector<Vec2> bodies;
    Vec2 stretch;
    double strain = 0;  // 0 at rest
    Vec2 At(const Pulls& pulls) const;
  };
  void Weave() const;
  std::vector<Vec2> Outline() const;
  Bend BendNow(double share) const;

  std::vector<Rider> carried;
  mutable std::vector<Pulls> knots, edge;
  mutable const Sprite* woven = nullptr;
};

}  // namespace quill
