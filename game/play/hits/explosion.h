// Base of everything that explodes, such as rockets, grenades and barrels: its radii, forces and damage.
//
// Use it as a second base of the component, list its fields with type.InheritFrom<Explosion>() and call
// Burst. Everything happens within that call: push, visual effect, broken structures, damage, craters and
// sound.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/type.h"
#include "engine/terrain/stamp_shape.h"
#include "game/play/effects/scorch_type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

struct Explosion {
  static void Describe(Type<Explosion>& type);

  KillerType killerType = KillerType::Regular;
  int bossDamage = 1;
  int playerDamage = 60;
  Ref<Component> attacker;  // the enemy who caused it, if any
  Tag _customData;          // tag of the weapon, for enemies that react to certain weapons

  DestructionType destructionType = DestructionType::Regular;
  double destructionRadius = 2.3;
  ScorchType scorchType = ScorchType::Fire;  // left on broken pieces

  StampShape groundStamp;
  int groundHoleSize = 13;
  double metalHoleSize = 1.3;
  bool penetrateConcrete = false;  // false: `concreteModifier` shrinks holes in concrete
  double concreteModifier = 0.55;

  double killerRadius = 3.8;
  double blastRadius = 7;
  int blastForce = 600;
  double blastLifetime = 0.14;  // seconds

  TemplateName explosionObj = "RegularExplosion"_template;
  double animationSize = 0.7;
  double shake = 3, shakeTime = 0.2;  // camera shake, in units and seconds
  SoundName audioType = "Rocket_Explosion"_sound;

  // `contact` is the point of impact on the object that was hit: structures and ground break from there.
  // `angle` is the direction of a cone-shaped explosion.
  void Burst(Vec2 center, Vec2 contact, double angle = 0) const;
  void Burst(Vec2 center) const { Burst(center, center); }

  // Shows the explosion, but does no damage.
  void ShowVisualEffect(Vec2 center) const;
  void DamageGround(Vec2 center) const;

  void DrawDebugRadii(Vec2 center) const;  // debug lines: radius of push, damage and destruction

  void Boost(double percent);
};

}  // namespace quill
