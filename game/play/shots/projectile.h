// A shot of the player: launched once, and over when it has struck, come to rest or left the play area.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/hold.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Body;
class Collider;
class TrailRenderer;

class Projectile : public Component {
 public:
  static void Describe(Type<Projectile>& type);

  double boostPercent = 0;       // by which a boosted shot is stronger
  bool isHeavy = false;          // a skill's bomb: it comes down where its mark lies
  static inline Held isBoosted;  // whatever is shot now is
  static inline Held anyFlies;   // of the player's
  bool Flies() const { return static_cast<bool>(flight); }
  virtual bool IsAtWork() const { return Flies(); }  // and sure to end: the level waits for it

  // The shots that will touch something in the physics step after the next one, and where: whoever swallows
  // them has to be quicker than they, or they would burst there.
  struct Approach {
    Projectile* shot;
    Vec2 place;
  };
  static std::vector<Approach> AboutToTouch(const Collider& what);

  std::vector<Ref<Projectile>> volley;  // that flew out with it, in order

  Event<> projectileDisabled;  // the shot is over; once, whatever ends it

  virtual void Shoot(Vec2 direction, double force);
  virtual void ApplyBoost() = 0;
  void End();                            // over, and gone
  virtual void ShootDown() { End(); }    // an enemy's fire has met it
  void Ignore(const Projectile& other);  // they pass through each other
  void TouchNothing(double seconds);     // so that it gets clear of where it begins

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;
  void OnDestroy() override { Announce(); }

 protected:
  void Announce();  // over, though it may still lie about

  // --- For kinds that harm with their own weight. They do so while they are fast, and lie on the layer of
  // live shots then, else on that of spent ones.
  void SetLayers(double harmfulSpeed);  // at every physics step
  // One blow, from where the shot is, though several limbs are touched: the same target feels the next a
  // moment later.
  virtual HitAnswer Knock(const SceneObject& other, DamageArgs hit);
  double thisFrameSpeed = 0;

  void MoveToLayer(int layer);  // with all that feels for it
  void TouchAgain();
  void FlyOn(Vec2 from, Vec2 velocity);  // thrown back; the trail bends there
  void StayIn(const Collider& jelly);    // only its picture does

  Ref<Body> rb;
  Ref<TrailRenderer> trail;

 private:
  void StayBehind();

  Hold flight;
  double edge = 0;  // to the right, of where it may get
  bool isOver = false;
  bool canDealDamage = true;  // is on the layer of live shots
  const IDamageable* lastStruck = nullptr;
  double sparedUntil = 0;  // game time
};

}  // namespace quill
