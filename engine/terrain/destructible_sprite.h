// A sprite whose pixels can be cut away and healed while the game runs. Its colliders follow at once.
//
// Without a body, or with a static one, it is ground: bodies roll on its smooth skin, queries and triggers
// meet its filled core, and what a cut leaves hanging in the air falls. With a dynamic or kinematic body (a
// metal beam) it is solid, weighs what its pixels weigh, and comes apart where it is cut through.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/terrain/parts.h"
#include "engine/terrain/pixel_grid.h"

namespace quill {

class Body;
class CoreCollider;
class SkinCollider;

class DestructibleSprite final : public Component {
 public:
  static void Describe(Type<DestructibleSprite>& type);

  bool indestructible = false;
  double massPerSolidPixel = 0.025;  // a square unit has 10 × 10 pixels

  // It fell apart: all its pieces, this one first. Ground loses pieces, a beam is divided.
  Event<const std::vector<Ref<DestructibleSprite>>&> split;
  // A stamp changed it: the changed rectangle, in its own frame.
  Event<Rect> modified;
  Event<> changed;  // one of both, for whoever minds no details
  // Bits too small to be pieces turned to dust, here in the world; and how many square units they were.
  Event<Vec2, double> crumbled;

  bool IsSolidAt(Vec2 world) const { return pixels.AlphaAt(Object().ToLocal(world)) >= halfAlpha; }
  bool IsGround() const { return isGround; }

  // Pixels come from the object's sprite, unless somebody sets them.
  void SetPixels(PixelGrid grid);
  const PixelGrid& Pixels() const { return pixels; }
  const std::vector<Shape>& Tiles() const { return shapes; }
  bool IsWhole() const { return isWhole; }  // no stamp has changed it
  int Version() const { return version; }   // grows whenever the outline changes
  int Version(std::size_t tile) const { return versions[tile]; }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnPhysicsStep() override;

 private:
  friend class TerrainEdit;

  void MarkOld(const CellRect& cells);
  void Rebuild();
  void RebuildSkin(const CellRect& tiles);
  void Weigh();

  PixelGrid pixels;
  Parts parts;
  std::vector<Shape> shapes;      // by tile; a movable sprite has one for all
  std::vector<bool> isOld;        // tiles whose cells changed since their shape was found
  std::vector<int> versions;      // of the tiles' shapes
  std::vector<Ref<Body>> buried;  // by healed ground; they are pushed up until they are free
  Ref<CoreCollider> core;
  Ref<SkinCollider> skin;
  int version = 0;
  bool isGround = true;
  bool isWhole = true;
  bool isCutThrough = false;  // a girder that lay there, held at its ends
};

}  // namespace quill
