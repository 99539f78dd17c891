// What goes off, and how hard: the values and the deeds that rockets, grenades and barrels have in common.
//
// A component that explodes has this as a second base, lists its fields with type.Inherit<Explosion>() and
// calls Burst. All of it happens within the call: push, picture, broken structures, harm, craters, sound.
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
  Ref<Component> attacker;  // who means it for the postman, if anybody does
  Tag _customData;          // by which some enemies know the weapon

  DestructionType destructionType = DestructionType::Regular;
  double destructionRadius = 2.3;
  ScorchType scorchType = ScorchType::Fire;  // on broken pieces

  StampShape groundStamp;
  int groundHoleSize = 13;
  double metalHoleSize = 1.3;
  bool penetrateConcrete = false;  // else the hole in concrete is smaller
  double concreteModifier = 0.55;

  double killerRadius = 3.8;
  double blastRadius = 7;
  int blastForce = 600;
  double blastLifetime = 0.14;  // seconds

  TemplateName explosionObj = "RegularExplosion"_template;
  double animationSize = 0.7;
  double shake = 3, shakeTime = 0.2;  // of the view, in units and seconds
  SoundName audioType = "Rocket_Explosion"_sound;

  // `contact` is where the thing that was hit begins: structures and ground break from there. A cone opens
  // in the direction of `angle`.
  void Burst(Vec2 center, Vec2 contact, double angle = 0) const;
  void Burst(Vec2 center) const { Burst(center, center); }

  // Without harm to anybody.
  void ShowVisualEffect(Vec2 center) const;
  void DamageGround(Vec2 center) const;

  void ShowReach(Vec2 center) const;  // to developers: how far it pushes, kills and breaks

  void Boost(double percent);
};

}  // namespace quill
