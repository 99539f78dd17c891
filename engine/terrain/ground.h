// Destructible earth or concrete: rectangles with holes, drawn with the pictures of one art folder.
//
//   "Ground": { "art": "ground/meadow", "blocks": [[-68, -26, 68, -10], [6, -10, 10, -4.5]],
//               "holes": [[-2, -16, 2, -12]], "hills": [[[14, -10], [20, -6], [26, -6], [38, -10]]] }
//
// Rectangles are [left, bottom, right, top] in the object's own frame. Keep them and the object's position on
// multiples of 0.1, the size of a cell. A hill is the line of its surface, from left to right, and its lowest
// point is its base. Ground that is no longer connected to the lowest row falls.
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
  Vec2 outskirts;  // x range; the highest block whose right edge lies in it gets a slope there, not a cliff
  int order = 0;

  // Water is drawn in front of everything except the earth that holds it, and only water plants grow below
  // its surface. The game's `Water` adds the position of each surface to `waterSurfacePositions`, from left
  // to right.
  static constexpr double dry = -1e9;
  static inline std::vector<Vec2> waterSurfacePositions;
  static double WaterLevelAt(double x);
  static constexpr int orderInFrontOfWater = 61;  // draw order of the earth that holds water
  // Pools of other liquids, such as lava, are also drawn behind the earth that holds them. The owner of a
  // pool adds its rectangle here and removes it when the pool is destroyed.
  static inline std::vector<const Rect*> pools;

  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  // A flower or tuft of grass. It disappears when the ground below it is gone.
  struct Plant {
    Vec2 foot;
    const Sprite* sprite = nullptr;
    int brink = 0;  // the edge it hangs over: -1 left, 1 right, 0 none
  };
  // The meshes for the soil and turf of one tile.
  struct TileMesh {
    int version = -1;
    std::vector<MeshPart> parts;
  };
  // How the ground itself, or a piece that fell off it, is drawn. Pieces look like the place they came from.
  struct PieceMesh {
    Ref<DestructibleSprite> sprite;
    Ref<MeshRenderer> mesh;
    Vec2 offset;  // from the piece's frame to the ground's
    int version = -1;
    bool isPostponed = false;     // redrawn in the next frame
    std::vector<TileMesh> tiles;  // cached, since most don't change
  };
  std::vector<Vec2> SoilTopsOfNeighbors() const;
  void PlacePlants();
  void HangTurfOverCliffs(const PixelGrid& pixels);
  void FindLawns();
  bool IsBuried(Vec2 surface) const;
  double WaterLevel() const;
  bool IsUnderWater(double height) const;
  void AddPieces(const std::vector<Ref<DestructibleSprite>>& pieces);
  void UpdateMesh(PieceMesh& piece) const;
  void AddSoilAndTurf(PieceMesh& piece, std::vector<MeshPart>& parts) const;
  void AddSoil(const Shape& tile, Vec2 offset, std::span<MeshPart> soils) const;
  void AddTurf(const Shape& tile, Vec2 offset, MeshPart& turf) const;
  void AddPlant(const PieceMesh& piece, const Plant& plant, std::vector<MeshPart>& parts) const;
  void AddClods(const PieceMesh& piece, std::vector<MeshPart>& parts) const;
  void DrawInFrontOfWater(const std::vector<MeshPart>& parts) const;
  // The bottom of a pond or lava pool: its depth, and the exponent of its banks' curve.
  struct Pond {
    double left, right, height, depth, bankExponent;
  };
  std::vector<Pond> FindPonds() const;
  // Draws the banks of ponds below the surface, as earth that has slid down. They have no collider.
  void AddPondBanks(std::vector<MeshPart>& parts) const;
  OutlineLine PondBankLine(Vec2 foot, int side, double width, double deepest, double curve) const;
  const Sprite* Art(const char* name) const;

  GroundShape shape;
  std::vector<GroundSegment> lawns;  // where turf grows
  std::vector<Plant> plants;
  std::vector<PieceMesh> all;
  BackWall backWall;
  Ref<MeshRenderer> basin;  // draws the lower part of the ground again, in front of the water
};

}  // namespace quill
