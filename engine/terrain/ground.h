// Destructible earth or concrete: rectangles with hollows, dressed with a folder of pictures.
//
//   "Ground": { "art": "ground/meadow", "blocks": [[-68, -26, 68, -10], [6, -10, 10, -4.5]],
//               "holes": [[-2, -16, 2, -12]], "hills": [[[14, -10], [20, -6], [26, -6], [38, -10]]] }
//
// Rectangles are [left, bottom, right, top] in the object's own frame; keep them and the object's place on
// multiples of 0.1. A hill is the line over its back, from left to right; it stands at the height of its
// lowest point. What no longer hangs together with the lowest row falls.
#pragma once

#include <string>
#include <vector>

#include "engine/assets/names.h"
#include "engine/terrain/back_wall.h"
#include "engine/terrain/destructible_sprite.h"
#include "engine/terrain/ground_shape.h"
#include "engine/terrain/outlines.h"

namespace quill {

class Ground final : public Component {
 public:
  static void Describe(Type<Ground>& type);

  SheetName art;
  bool concrete = false;
  std::vector<Rect> blocks;
  std::vector<Rect> holes;
  std::vector<Polygon> hills;
  Vec2 outskirts;  // from, to: a hill that ends there runs out in a slope, not in a cliff
  int order = 0;

  // Water stands before everything but the earth that holds it, and below its line grows what grows there.
  // Whoever floods the scene tells, from left to right, from where on and how high.
  static constexpr double dry = -1e9;
  static inline std::vector<Vec2> floods;
  static double FloodAt(double x);
  static constexpr int beforeWater = 61;  // the order of what holds it
  // So do pools of anything else, each in its rectangle. Whoever keeps one keeps this up to date.
  static inline std::vector<const Rect*> pools;

  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  // Flowers and grass, which stand as long as there is ground below them.
  struct Plant {
    Vec2 foot;
    const Sprite* sprite = nullptr;
    int brink = 0;  // that it hangs over: -1 on the left, 1 on the right
  };
  // The soil and turf of a tile.
  struct TileDress {
    int version = -1;
    std::vector<MeshPart> parts;
  };
  // The ground itself, and every piece that fell off it. A piece keeps the look of the place it came from.
  struct Dressed {
    Ref<DestructibleSprite> sprite;
    Ref<MeshRenderer> mesh;
    Vec2 offset;  // from the piece's frame to the ground's
    int version = -1;
    bool waits = false;            // until the next frame
    std::vector<TileDress> tiles;  // most stay as they are
  };
  std::vector<Vec2> BorderLayers() const;
  void Grow();
  void HangOverBrinks(const PixelGrid& pixels);
  void LayLawns();
  bool IsBuried(Vec2 surface) const;
  double WaterLine() const;
  bool IsWet(double height) const;
  void AddPieces(const std::vector<Ref<DestructibleSprite>>& pieces);
  void Dress(Dressed& dressed) const;
  void AddSoilAndTurf(Dressed& dressed, std::vector<MeshPart>& parts) const;
  void AddSoil(const Shape& tile, Vec2 offset, std::span<MeshPart> soils) const;
  void AddTurf(const Shape& tile, Vec2 offset, MeshPart& turf) const;
  void AddPlant(const Dressed& dressed, const Plant& plant, std::vector<MeshPart>& parts) const;
  void AddClods(const Dressed& dressed, std::vector<MeshPart>& parts) const;
  void HoldWater(const std::vector<MeshPart>& parts) const;
  // What water or a pool may cover, how deep, and the power by which its banks rise.
  struct Bed {
    double left, right, height, depth, curve;
  };
  std::vector<Bed> Beds() const;
  // There no bank stands upright: earth has slid down from it. It is only drawn.
  void AddSlides(std::vector<MeshPart>& parts) const;
  OutlineLine SlideFrom(Vec2 foot, int side, double width, double deepest, double curve) const;
  const Sprite* Art(const char* name) const;

  GroundShape shape;
  std::vector<Bank> lawns;  // what turf follows
  std::vector<Plant> plants;
  std::vector<Dressed> all;
  BackWall backWall;
  Ref<MeshRenderer> basin;  // the ground's lower part once more, before the water
};

}  // namespace quill
