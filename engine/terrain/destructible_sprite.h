// A sprite whose pixels can be cut away and restored while the game runs. Its colliders are updated at once.
//
// Without a body, or with a static one, it is ground: bodies roll on its smooth `SurfaceCollider`, queries
// and triggers use its filled `CoreCollider`, and parts that lose their support fall. With a dynamic or
// kinematic body, such as a metal beam, it is a solid object: its mass depends on the number of pixels, and
// it breaks apart where it is cut through.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/terrain/connected_parts.h"
#include "engine/terrain/pixel_grid.h"

namespace quill {

class Body;
class CoreCollider;
class SurfaceCollider;

class DestructibleSprite final : public Component {
 public:
  static void Describe(Type<DestructibleSprite>& type);

  bool indestructible = false;
  double massPerSolidPixel = 0.025;  // a square unit has 10 × 10 pixels

  // Raised when the sprite broke apart, with all pieces. The first one is this sprite itself.
  Event<const std::vector<Ref<DestructibleSprite>>&> split;
  // Raised when a stamp changed the sprite, with the changed rectangle in the sprite's own frame.
  Event<Rect> modified;
  Event<> changed;  // raised after `split` and after `modified`
  // Raised when bits too small for a piece turn to dust: their world position and area in square units.
  Event<Vec2, double> crumbled;

  bool IsSolidAt(Vec2 world) const { return pixels.AlphaAt(Object().ToLocal(world)) >= halfAlpha; }
  bool IsGround() const { return isGround; }

  // Replaces the pixels, which otherwise come from the object's sprite.
  void SetPixels(PixelGrid grid);
  const PixelGrid& Pixels() const { return pixels; }
  const std::vector<Shape>& Tiles() const { return shapes; }
  bool IsWhole() const { return isWhole; }  // no stamp has changed it
  int Version() const { return version; }   // increases whenever the outline changes
  int Version(std::size_t tile) const { return versions[tile]; }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnPhysicsStep() override;

 private:
  friend class TerrainEdit;

  void MarkOutdated(const CellRect& cells);
  void RebuildOutdatedTiles();
  void RebuildSurfaceCollider(const CellRect& tiles);
  void UpdateMass();

  PixelGrid pixels;
  ConnectedParts parts;
  std::vector<Shape> shapes;      // one per tile; a movable sprite has a single one
  std::vector<bool> isOutdated;   // by tile: cells changed since the shape was traced
  std::vector<int> versions;      // by tile
  std::vector<Ref<Body>> buried;  // bodies covered by restored ground, pushed up until they are free
  Ref<CoreCollider> core;
  Ref<SurfaceCollider> skin;
  int version = 0;
  bool isGround = true;
  bool isWhole = true;
  bool isCutThrough = false;  // a horizontal girder that was cut in two, so both halves need other support
};

}  // namespace quill
