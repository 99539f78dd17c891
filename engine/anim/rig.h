// A rig: the parts of a figure, how they hang on each other, and how a pose places them.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/affine.h"
#include "engine/data/json.h"

namespace quill {

// What a pose says about one part. Lengths are in the rig's units, 100 to a world unit.
struct PartPose {
  double angle = 0, x = 0, y = 0;
  double size = 1, tall = 1;  // of its picture
  double hold = 0;
  int art = -1;  // number of a sprite's name in the figure's file; -1: the rig's own
  std::optional<int> order;
};

struct PartPlace {
  Vec2 at;
  double angle = 0;
  Vec2 heading{1, 0};  // of the angle
};

struct RigPart {
  struct Tip {
    Vec2 at;
    double stiffness, drag;
  };
  struct Solid {
    Vec2 middle, size;  // about the joint
    double mass = 1;
    double turnFrom = 0, turnTo = 0;
  };
  struct Sole {
    double heel, toe, height;
  };

  std::string name;
  int parent = -1;
  Vec2 at;      // the joint while the figure stands straight
  Vec2 offset;  // from its parent's joint
  double share = 1;
  std::string art;
  int order = 0;
  int piece = -1;
  std::optional<std::array<int, 2>> bones;  // that follow this hand or foot
  std::optional<Sole> sole;                 // a foot
  int held = -1;
  Vec2 grip;  // on the held part
  std::optional<Tip> tip;
  std::optional<Solid> solid;
};

// Where the springy tips of one living figure swing.
struct Swing {
  bool known = false;
  Vec2 at, speed;
};

class Rig {
 public:
  explicit Rig(const Json& parts);

  int Find(std::string_view name) const;  // -1 when there is none

  // `swings` has an entry for each part; `grips` may move those of the rig.
  void Place(const std::vector<PartPose>& pose, double seconds, std::vector<Swing>& swings,
             const std::vector<Vec2>& grips, std::vector<PartPlace>& places) const;

  std::vector<RigPart> parts;

 private:
  struct Chain {
    int end;
    std::vector<int> riders;  // what else hangs on its bones
  };

  int NumberOf(const Json& name) const;
  void ReadPart(RigPart& part, const Json& value) const;
  void FindChains();
  void PlacePart(int number, const std::vector<PartPose>& pose, std::vector<PartPlace>& places) const;
  void Bend(int end, Vec2 target, double side, std::vector<PartPlace>& places) const;
  void Sway(int number, double seconds, Swing& swing, PartPlace& place) const;

  int spin = -1;
  std::vector<Chain> feet, hands;
  std::vector<int> swinging, hanging;
};

}  // namespace quill
