// Ground that never breaks: an outline of points with tangents, filled with rock and edged all round.
//
//   "Rock": { "art": "ground/meadow", "outline": [{ "at": [-68, -36] }, { "at": [68, -36] }, …] }
//
// A plain block is written shorter: "block": [left, bottom, right, top]. Its object's MeshRenderer draws it
// as a boulder with round shoulders; where the art has pictures of corners, as in the tower, it looks built.
#pragma once

#include <string>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/terrain/outlines.h"

namespace quill {

struct RockPoint {
  static void Describe(Type<RockPoint>& type);

  Vec2 at;
  // Away from the point, towards the one before it and the one after it; zero for a straight line.
  Vec2 leftTangent;
  Vec2 rightTangent;
  bool isSharp = false;  // a plain corner: no round shoulder, no picture of its own
};

class Rock final : public Component {
 public:
  static void Describe(Type<Rock>& type);

  SheetName art;
  std::vector<RockPoint> outline;  // either way round
  Rect block;                      // instead of an outline
  double colliderOffset = 0;       // outwards from the outline
  double fillDensity = 48;         // pixels per unit; fewer make the rock's pattern larger

  // After a change; picture and collider are right when this returns. Throws when there is too much rock.
  void Rebuild();
  std::vector<Polygon> WithinInk() const;  // what one can paint on, in convex pieces
  void OnCreate() override;

 private:
  Polygon Flattened() const;  // counter-clockwise, curves as short lines
  Polygon Drawn() const;      // boulders have round shoulders
  bool IsBuilt() const;
  Polygon SharpCorners() const;
  MeshPart Fill(const Polygon& polygon) const;
  double PictureSide() const;
  void AddEdges(const Polygon& polygon, std::vector<MeshPart>& parts) const;
  MeshPart CornerPicture(const Polygon& polygon, std::size_t corner) const;
  void AddBoulder(const Polygon& polygon, std::vector<MeshPart>& parts) const;
  void AddCracks(const Polygon& polygon, std::vector<MeshPart>& parts) const;
  const Sprite* Art(const char* name) const;
};

}  // namespace quill
