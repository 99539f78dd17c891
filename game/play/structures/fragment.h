// A fragment of a broken object. Fragments of one object share numbered corners, which define the neighbors.
// Sides without a neighbor are drawn torn: a zigzag band in the material's inner color, with an ink line.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/terrain/fragments.h"
#include "engine/terrain/outlines.h"

namespace quill {

struct Sprite;

class Fragment final : public Component {
 public:
  struct Cut {
    bool inCells = false;            // Voronoi cells; otherwise triangles
    int extraPoints = 0;             // more points give smaller fragments
    int timesToCutAgain = 0;         // for each fragment
    const Sprite* sprite = nullptr;  // the fragments' sprite
  };
  // Cuts an object's sprite at random points within its collider's outline. Returns inactive children of the
  // object, at their original positions, each with a mesh and a polygon collider.
  static std::vector<SceneObject*> CutUp(SceneObject& object, const Cut& cut);

  // Groups of connected fragments, the largest first.
  static std::vector<std::vector<SceneObject*>> Islands(const std::vector<SceneObject*>& pieces);
  // Makes the fragments children of `group`, which moves as one body. Collisions use a few merged convex
  // shapes, and only sides without a neighbor in the group are drawn torn. A fragment without a parent
  // collides and is drawn on its own.
  static void Join(SceneObject& group, const std::vector<SceneObject*>& pieces);

  bool Touches(Vec2 center, double radius) const;  // in world coordinates
  double Area() const { return quill::Area(outline); }

  void OnCreate() override { OnParentChanged(); }
  void OnParentChanged() override;

 private:
  static void Draw(const std::vector<SceneObject*>& pieces);
  static void AddCombinedCollider(SceneObject& group, const std::vector<SceneObject*>& pieces);

  enum class Side { Contour, Seam, Torn };
  struct Edge {
    OutlineLine line;
    std::vector<bool> isTorn;  // for each segment of `line`
  };
  Edge CreateEdge(const std::vector<Side>& kinds) const;
  void DrawWithSides(const std::vector<Side>& kinds) const;
  Vec2 ToSpriteCoordinates(Vec2 place) const;
  Vec2 ClampToSprite(Vec2 place) const;

  Polygon outline;             // in local coordinates
  Corners corners;             // number of each corner, the same in all fragments that share the corner
  std::vector<Vec2> outwards;  // offset from each corner to the sprite's contour
  std::vector<bool> inner;     // for each side: whether the object was cut there
  const Sprite* sprite = nullptr;
  Vec2 spriteOffset, spriteScale{1, 1};  // from local to sprite coordinates
};

}  // namespace quill
