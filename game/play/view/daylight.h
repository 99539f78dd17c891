// The hour of a level: its sky, and what its light makes of the landscape. Every island has its noon; a level
// may put up another hour, "Night" or "Evening", which then counts instead.
#pragma once

#include <vector>

#include "engine/render/renderer.h"

namespace quill {

class SpriteRenderer;

class Daylight final : public Renderer {
 public:
  static void Describe(Type<Daylight>& type);
  static const Daylight* Now();  // nothing outside levels

  // What each layer takes on, from the clouds to the things that only stand about; the more opaque a colour,
  // the less is left of their own.
  static constexpr Color none{1, 1, 1, 0};
  Color clouds = none, far = none, middle = none, near = none, front = none, scenery = none;

  std::vector<Color> sky;  // from the top of the view down to the horizon; it hides the island's sun
  Color edge = none;       // of light, round all that stands before the sky
  Vec2 edgeWay;            // towards the light, as long as the edge is wide
  Color shade;             // on ground and structures; figures stand out from it
  Color sea;               // the same for water, or a sea of clouds
  bool lamps = false;      // are lit: a picture's lights are another one, "hut-by-night" for "hut"

  // Gives a picture of the landscape the colour of its layer.
  void FallOn(SpriteRenderer& picture) const;

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
  void OnStart() override;

 private:
  Color ToneOfLayer(int order) const;
  void Fall();
  void FallOnThing(SpriteRenderer& picture, const std::vector<Vec2>& enemies) const;
  void LightLamp(const SpriteRenderer& picture) const;
};

}  // namespace quill
