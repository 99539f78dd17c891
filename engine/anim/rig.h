// A rig: the parts of a figure, how they are connected, and how a pose places them.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/affine.h"
#include "engine/data/json.h"

namespace quill {

// What a pose sets for one part. Lengths are in rig units, 100 to a world unit.
struct PartPose {
  double angle = 0, x = 0, y = 0;
  double size = 1, tall = 1;  // scale only the part's sprite; `tall` keeps the sprite's area
  double hold = 0;            // 0 to 1: how far a hand is pulled to the part that it holds
  int art = -1;               // index in the file's `spriteNames`; -1 means the rig's own sprite
  std::optional<int> order;
};

struct PartTransform {
  Vec2 at;
  double angle = 0;
  Vec2 heading{1, 0};  // unit vector in the direction of the angle
};

struct RigPart {
  struct Tip {
    Vec2 at;
    double stiffness, drag;
  };
  struct Solid {
    Vec2 middle, size;  // relative to the joint
    double mass = 1;
    double minAngle = 0, maxAngle = 0;  // joint limits in degrees, relative to the parent
  };
  struct Sole {
    double heel, toe, height;
  };

  std::string name;
  int parent = -1;
  Vec2 jointPosition;  // while the figure stands straight
  Vec2 offset;         // from the parent's joint
  double share = 1;    // how much it turns with its parent; the rest comes from the part "spin"
  std::string art;
  int order = 0;
  int piece = -1;                           // the armor piece that covers it, or -1
  std::optional<std::array<int, 2>> bones;  // for a hand or foot: the two bones that follow it
  std::optional<Sole> sole;                 // for a foot
  int held = -1;                            // the part that this hand holds, or -1
  Vec2 grip;                                // relative to the held part's joint
  std::optional<Tip> tip;
  std::optional<Solid> solid;
};

// The state of a springy tip on one figure.
struct Swing {
  bool hasStarted = false;
  Vec2 at, speed;
};

class Rig {
 public:
  explicit Rig(const Json& parts);

  int FindPart(std::string_view name) const;  // its index, or -1 when there is none

  // Computes where all parts are. `swings` and `grips` have one entry per part; `grips` override the rig's.
  void ComputeTransforms(const std::vector<PartPose>& pose, double seconds, std::vector<Swing>& swings,
                         const std::vector<Vec2>& grips, std::vector<PartTransform>& places) const;

  std::vector<RigPart> parts;

 private:
  struct Chain {
    int end;
    std::vector<int> riders;  // other parts that are attached to the bones
  };

  int PartIndex(const Json& name) const;
  void ReadPart(RigPart& part, const Json& value) const;
  void FindLimbChains();
  void ComputeTransform(int number, const std::vector<PartPose>& pose,
                        std::vector<PartTransform>& places) const;
  void BendLimbTo(int end, Vec2 target, double side, std::vector<PartTransform>& places) const;
  void Sway(int number, double seconds, Swing& swing, PartTransform& place) const;

  int spin = -1;
  std::vector<Chain> feet, hands;
  std::vector<int> swinging, hanging;  // parts with springy tips, and those attached to them
};

}  // namespace quill
