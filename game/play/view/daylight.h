// The light of a level: its sky, and how the landscape is tinted. Every island has a default one; a level may
// add another, such as "Night" or "Evening", which then replaces it.
#pragma once

#include <vector>

#include "engine/render/renderer.h"

namespace quill {

class SpriteRenderer;

class Daylight final : public Renderer {
 public:
  static void Describe(Type<Daylight>& type);
  static const Daylight* Current();  // null outside levels

  // Tints of the background layers, from the clouds to the decorations on the ground. Alpha is the strength:
  // 1 leaves nothing of the sprite's own colors.
  static constexpr Color none{1, 1, 1, 0};
  Color clouds = none, far = none, middle = none, near = none, front = none, scenery = none;

  std::vector<Color> sky;  // gradient from the top of the view to the horizon; covers the island's own sky
  Color edge = none;       // color of the bright edge on figures and structures
  Vec2 edgeWay;            // points towards the light; the vector's length is the width of the bright edge
  Color shade;             // tint of ground and structures, from which figures stand out
  Color sea;               // tint of water, or of a sea of clouds
  bool lamps = false;      // lights lamps: a sprite such as `hut` also shows the sprite `hut-by-night`

  // Tints a sprite with the color of its layer.
  void TintSprite(SpriteRenderer& picture) const;

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
  void OnStart() override;

 private:
  Color TintOfLayer(int order) const;
  void ApplyToLevel();
  void TintDecoration(SpriteRenderer& picture, const std::vector<Vec2>& enemies) const;
  void LightLampsOf(const SpriteRenderer& picture) const;
};

}  // namespace quill
