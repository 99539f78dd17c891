// A hit as a plain value, passed from a shot, blast or device to whatever it strikes. The target decides what
// the hit does to it and returns what happens to the shot.
#pragma once

#include <optional>

#include "engine/data/names.h"
#include "engine/data/vec2.h"
#include "engine/object/ref.h"
#include "engine/object/tag.h"
#include "game/play/effects/scorch_type.h"

namespace quill {

class Component;
class SceneObject;

NAMED_ENUM(KillerType, Regular, Barrel, Nuke, NoPlayerDmg, CannonBall, Grenade, NoEnemyDmg, Poison)

// Skeleton that an enemy shows when lightning strikes it.
NAMED_ENUM(SkeletonType, None, Regular, Green)

NAMED_ENUM(DestructionType, Regular, Damage_100_Percent, ConeShaped, StoneOnly)

// How an explosion breaks structures. Each building material reacts in its own way.
struct Destruction {
  DestructionType Type = DestructionType::Regular;
  double Radius = 0;
  ScorchType Scorch = ScorchType::Fire;  // fire or smoke that the fragments trail
};

struct DamageArgs {
  KillerType Type = KillerType::Regular;
  int BossDamage = 1;  // to enemies; ordinary ones die from any value above 0
  int BalkDamage = 0;  // to structures and machines
  double Reach = 0;    // radius of the explosion; 0 if the hit is not from one
  int PlayerDamage = 0;
  Ref<Component> Attacker;  // the enemy or device that hurt the player
  Vec2 Point;               // of impact
  // Where the hit came from. Enemies that die are flung away from there, unless this is zero.
  Vec2 From;
  double HoleRadius = 1;             // of the hole, if the hit breaks a piece of a structure
  std::optional<ScorchType> Scorch;  // fire or smoke that the fragments trail; if empty, the material decides
  std::optional<Destruction> Blast;
  SkeletonType Bones = SkeletonType::None;
  Tag CustomData;      // tag of the weapon, for targets that react to certain weapons only
  bool ByPet = false;  // pets always hit the weak spot

  static constexpr int damageThatBreaksAll = 1'000'000;  // more than any structure withstands
  static constexpr int grenadeImpact = 500;  // damage that a grenade's first impact does to structures

  // True when the hit is too weak for any damage, such as a ball that rolls against the target.
  bool DoesNoDamage() const { return BossDamage <= 0 && BalkDamage <= 0; }
  // Whether the hit breaks cables, fans, turrets and the like: any explosion does, and any impact harder than
  // a grenade's.
  bool BreaksDevices() const { return Reach > 0 || BalkDamage > grenadeImpact; }
  // True for pets and lightning: their hits count as weak-spot hits wherever they land.
  bool AlwaysHitsWeakSpot() const { return ByPet || Bones != SkeletonType::None; }
  // Returns `From`, such as the center of a blast, or `Point` if `From` is zero.
  Vec2 Origin() const { return From == Vec2() ? Point : From; }
};

enum class HitResult {
  Ignored,     // the shot continues as if there were no target
  FliesOn,     // the target breaks or gives way, and the shot continues
  Stopped,     // the target withstands the hit
  ThrownBack,  // the shot bounces off
  Swallowed,   // the shot stays inside the target
};

// Interface of everything that can be hit.
class IDamageable {
 public:
  virtual ~IDamageable() = default;
  virtual HitResult Damage(const DamageArgs& hit) = 0;
  // Shots that pierce a target, such as the laser, normally hit it once. True if each of its parts takes a
  // hit of its own, because only some of them are vulnerable.
  virtual bool TakesHitPerPart() const { return false; }
};

// Passes the hit to the nearest IDamageable among the object and its parents. Returns `Ignored` if a
// Shelter protects the point of impact. Any result other than `Ignored` wakes the enemies.
HitResult Strike(const SceneObject& struck, const DamageArgs& hit);
HitResult Strike(IDamageable& target, const DamageArgs& hit);

}  // namespace quill
