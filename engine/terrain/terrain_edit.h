// Keeps a list of all destructible sprites in the scene, and applies a stamp to them.
#pragma once

#include <span>
#include <vector>

#include "engine/object/ref.h"
#include "engine/terrain/destructible_sprite.h"

namespace quill {

class TerrainEdit {
 public:
  static void Register(DestructibleSprite& sprite);
  static void Unregister(DestructibleSprite& sprite);
  static int AlphaAt(Vec2 world, std::span<DestructibleSprite* const> grounds);

  TerrainEdit(StampMode mode) : mode(mode) {}
  void ApplyStamp(const StampShape::Pixels& shape, Vec2 center, Vec2 size, double angle, unsigned layerMask);
  void Finish();

 private:
  struct Changed {
    Ref<DestructibleSprite> sprite;
    CellRect cells;
    std::vector<Ref<DestructibleSprite>> pieces;  // the sprite itself, then the pieces that broke off
  };
  // Connected cells, possibly of several sprites.
  struct Island {
    struct Member {
      DestructibleSprite* sprite;
      int part;
    };
    std::vector<Member> members;
    bool isSupported = false;
    int cellCount = 0;
  };

  static void UpdateBorderCells(DestructibleSprite& sprite, const Rect& area);
  static Rect WorldArea(const DestructibleSprite& sprite, const CellRect& cells);

  void LetLooseGroundFall();
  static void NoteCutThrough(DestructibleSprite& sprite);
  static bool IsSelfSupporting(const DestructibleSprite& sprite, int part);
  static Island IslandOf(DestructibleSprite& sprite, int part);
  void LetFall(const Island& island);
  void SplitIntoPieces(Changed& changed);
  static DestructibleSprite& BreakOff(DestructibleSprite& whole, PixelGrid pixels);
  void Lift(const Changed& changed);
  Changed& FindOrAddChange(DestructibleSprite& sprite);

  StampMode mode;
  std::vector<Changed> all;
};

}  // namespace quill
