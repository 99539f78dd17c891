// Base of the player's shots. A shot is launched once. It is over when it has hit, come to rest, or left the
// play area.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Body;
class Collider;
class TrailRenderer;

class Projectile : public Component {
 public:
  static void Describe(Type<Projectile>& type);

  double boostPercent = 0;  // bonus from the boost skill
  bool isHeavy = false;     // see Flight::isHeavy; for bombs of skills, which must land on their marks
  static inline RefCountedFlag isBoosted;    // held while the boost skill is active
  static inline RefCountedFlag anyInFlight;  // held while any of the player's shots is in flight
  bool IsInFlight() const { return static_cast<bool>(flight); }
  // The level isn't lost while this is true; must become false eventually.
  virtual bool MayStillHit() const { return IsInFlight(); }

  // A shot that will touch a collider within the next two physics steps, and where. Lets a target swallow or
  // destroy the shot before it explodes on contact.
  struct Approach {
    Projectile* shot;
    Vec2 place;
  };
  static std::vector<Approach> FindShotsAboutToTouch(const Collider& what);

  std::vector<Ref<Projectile>> volley;  // all shots launched together with this one, in order

  Event<> projectileDisabled;  // raised once, when the shot is over for any reason

  virtual void Shoot(Vec2 direction, double force);
  virtual void ApplyBoost() = 0;
  void End();                              // ends and destroys the shot
  virtual void ShootDown() { End(); }      // called when an enemy's fireball hits it
  void Ignore(const Projectile& other);    // disables collisions between the two
  void DisableCollisions(double seconds);  // while it leaves the place where it started

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;
  void OnDestroy() override { MarkAsOver(); }

 protected:
  void MarkAsOver();  // marks the shot as over; its object may remain

  // --- For shots that do damage by their impact
  // Moves the shot to the layer of live shots while it is faster than `harmfulSpeed`, otherwise to the layer
  // of spent shots. Call this at every physics step.
  void SetLayers(double harmfulSpeed);
  // Hits the target that `other` belongs to. Ignores further contacts with the same target for a moment,
  // since one impact may touch several limbs.
  virtual HitResult StrikeUnlessJustStruck(const SceneObject& other, DamageArgs hit);
  double thisFrameSpeed = 0;

  void MoveToLayer(int layer);  // including its child colliders
  void EnableCollisions();
  void ContinueFlight(Vec2 from, Vec2 velocity);  // continues after a rebound; the trail bends there
  void EndInside(const Collider& jelly);          // ends the shot, but leaves its sprite inside the jelly

  Ref<Body> rb;
  Ref<TrailRenderer> trail;

 private:
  void SetEdgeBeforeNextStage();

  ScopedHold flight;
  double edge = 0;  // maximum x position
  bool isFlightOver = false;
  bool canDealDamage = true;  // true while on the layer of live shots
  const IDamageable* lastStruck = nullptr;
  double sparedUntil = 0;  // game time until which `lastStruck` ignores further hits
};

}  // namespace quill
