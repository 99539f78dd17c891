// A hit, whole and as a plain value: what a shot, a blast or a device tells whatever it strikes. Whoever is
// struck knows himself what comes of it, and answers how the shot fares.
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

// How a death by lightning shows the bones.
NAMED_ENUM(SkeletonType, None, Regular, Green)

NAMED_ENUM(DestructionType, Regular, Damage_100_Percent, ConeShaped, StoneOnly)

// How an explosion tears at structures. Each material takes it in its own way.
struct Destruction {
  DestructionType Type = DestructionType::Regular;
  double Radius = 0;
  ScorchType Scorch = ScorchType::Fire;
};

struct DamageArgs {
  KillerType Type = KillerType::Regular;
  int BossDamage = 1;  // common enemies die of any but 0
  int BalkDamage = 0;  // to structures and machines
  double Reach = 0;    // of the explosion whose harm this is; 0: it comes from none
  int PlayerDamage = 0;
  Ref<Component> Attacker;           // who does that to him
  Vec2 Point;                        // where it strikes
  Vec2 From;                         // whoever dies of it is flung away from there; zero flings nobody
  double HoleRadius = 1;             // in a piece that breaks of it
  std::optional<ScorchType> Scorch;  // that the pieces out of it trail
  std::optional<Destruction> Blast;
  SkeletonType Bones = SkeletonType::None;
  Tag CustomData;      // the weapon, where somebody minds which one it was
  bool ByPet = false;  // who knows where it hurts

  static constexpr int breaksAll = 1'000'000;  // more than any structure bears
  static constexpr int grenadeKnock = 500;     // of its first touch; a second grenade goes through

  // Too gentle to harm anything: a ball that rolls against it.
  bool IsTouch() const { return BossDamage <= 0 && BalkDamage <= 0; }
  // Cables, fans, turrets and the like feel an explosion as far as it harms anybody, and every hard blow.
  bool BreaksDevices() const { return Reach > 0 || BalkDamage > grenadeKnock; }
  // Wherever it strikes.
  bool FindsWeakSpot() const { return ByPet || Bones != SkeletonType::None; }
  Vec2 Origin() const { return From == Vec2() ? Point : From; }  // a blast's middle
};

enum class HitAnswer {
  Ignored,     // as if nothing were there
  FliesOn,     // what was struck gives way
  Stopped,     // it holds
  ThrownBack,  // whatever strikes it bounces off
  Swallowed,   // and stays inside
};

// Everything that can take a hit.
class IDamageable {
 public:
  virtual ~IDamageable() = default;
  virtual HitAnswer Damage(const DamageArgs& hit) = 0;
  // What goes through several of its parts strikes each of them: only one may be the weak one.
  virtual bool FeelsEachPart() const { return false; }
};

// Strikes whoever answers for an object: itself, or something above it. The enemies hear of it.
HitAnswer Strike(const SceneObject& struck, const DamageArgs& hit);
HitAnswer Strike(IDamageable& target, const DamageArgs& hit);

}  // namespace quill
