// A piece of something that broke. Pieces cut from one object share numbered corners, which tell who hangs
// together with whom. Where a neighbour is gone, the edge is torn: a zigzag of bare material, then ink.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/terrain/fragments.h"
#include "engine/terrain/outlines.h"

namespace quill {

struct Sprite;

class Fragment final : public Component {
 public:
  // Cuts the picture of an object inside the outline of its collider, with its random points. The pieces are
  // switched off, lie where they belong, below the object, with a mesh and a polygon collider each.
  struct Cut {
    bool inCells = false;  // else in splinters
    int extraPoints = 0;
    int furtherCuts = 0;
    const Sprite* sprite = nullptr;  // what the pieces show
  };
  static std::vector<SceneObject*> CutUp(SceneObject& object, const Cut& cut);

  // Which pieces hang together; the largest group first.
  static std::vector<std::vector<SceneObject*>> Islands(const std::vector<SceneObject*>& pieces);
  // Makes the pieces the children of a group that moves as one body: they meet others with few larger shapes,
  // and are torn only at the sides without a neighbour among them. A piece that leaves its group is on its
  // own.
  static void Join(SceneObject& group, const std::vector<SceneObject*>& pieces);

  bool Touches(Vec2 center, double radius) const;  // in the world
  double Area() const { return quill::Area(outline); }

  void OnCreate() override { OnParentChanged(); }
  void OnParentChanged() override;

 private:
  static void Draw(const std::vector<SceneObject*>& pieces);
  static void AddSolidShape(SceneObject& group, const std::vector<SceneObject*>& pieces);

  enum class Side { Contour, Seam, Torn };
  struct Edge {
    OutlineLine line;
    std::vector<bool> isTorn;  // by side of the line
  };
  Edge EdgeWith(const std::vector<Side>& kinds) const;
  void DrawWith(const std::vector<Side>& kinds) const;
  Vec2 ToPicture(Vec2 place) const;
  Vec2 KeptInPicture(Vec2 place) const;  // beyond the sprite's box there is nothing to draw

  Polygon outline;             // in the object's frame
  Corners corners;             // numbers shared with the neighbours, by corner
  std::vector<Vec2> outwards;  // from each corner to the picture's contour
  std::vector<bool> inner;     // sides along which the object was cut
  const Sprite* sprite = nullptr;
  Vec2 spriteOffset, spriteScale{1, 1};  // from the object's frame to the sprite's
};

}  // namespace quill
