// Base class of all enemies. An enemy wakes up when attacked, misses its first shots, celebrates when the
// postman dies, can burn and be poisoned, and reports its death. Derived classes define its fight and death.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/enemy.h"

namespace quill {

class Animator;
class Wounds;

NAMED_ENUM(Blood, Green, Red, Blue)

class EnemyController : public Enemy, public IDamageable {
 public:
  static void Describe(Type<EnemyController>& type);

  bool isOutOfScreen = false;  // starts off screen on purpose; tools/prove then ignores it
  bool isPoisoned = false;
  bool isOnFire = false;
  std::optional<Blood> blood;                     // color of the stains it leaves on a saw
  int playerDamageMain = 0;                       // damage to the postman by its main attack
  int playerDamageSecondary = 0;                  // damage by a thrown weapon
  std::optional<int> minMissShots, maxMissShots;  // override the level's values

  int Health() const override;
  bool IgnoresFriendlyFire() const override { return wounds != nullptr; }
  HitResult Damage(const DamageArgs& hit) override;  // ignores hits before `Init` and after death
  // Every part that a shot pierces takes a hit, but `Wounds` limits the total damage.
  bool TakesHitPerPart() const override { return wounds != nullptr; }
  // Handles a hit that `Damage` has accepted. Any hit kills, unless the object also has a `Wounds` component.
  virtual HitResult DamageEnemy(const DamageArgs& hit);
  void Die(const DamageArgs& hit);         // does nothing once it is dead; pass {} for a fall
  virtual void ForceAlert() { WakeUp(); }  // for enemies spawned during a fight: they attack at once
  virtual void GetPoisoned();

  // Called by the `BodyPart`s on its limbs.
  virtual void OnChildCollision(const Contact&) {}
  virtual void OnChildTrigger(const Trigger&) {}
  virtual void OnChildParticleHit(SceneObject& particles);  // the particles are flames

  void OnPhysicsStep() override;
  void OnFrame() override;
  void OnLateFrame() override;

 protected:
  using Parts = std::vector<Ref<SceneObject>>;

  void Init() override;
  virtual void EnemyUpdate();
  virtual void EnemyFixedUpdate() {}
  virtual void EnemyLateUpdate();

  // --- Alerts: a player's shot has reached the enemies, or the postman has respawned.
  virtual void Alert() { WakeUp(); }
  bool WakeUp();  // false if it is dead or was alerted already
  virtual void OnAlert() {}
  void ReAlert();  // called at the end of the victory clip: back to idle
  bool IsAsleep() const { return InPose("idleSleeping"); }
  virtual void Celebrate() {}                        // called when the postman dies
  virtual bool StaysAlert() const { return false; }  // true: stays alert after the postman's death

  // Starts a routine that stops automatically when the enemy dies.
  RoutineHandle StartWhileAlive(Routine routine);

  // Returns true if the next shot must miss. Call this once per shot.
  bool DecideWhetherShotMisses() { return missCounter++ <= missShots; }
  // A melee hit. Returns true if the postman survives it.
  bool StrikePlayer(const SoundName& sound, Vec2 from);

  // --- Hits, fire, poison and lightning
  void ReceiveDamage(const DamageArgs& hit);       // hurts even while `Wounds` is invulnerable
  virtual void Hurt(const DamageArgs& /*hit*/) {}  // called when it survives a hit
  virtual void Burn();                             // called when it catches fire
  virtual void PoisonDamage();                     // called one second after it was poisoned
  virtual Parts PartsForParticles() const { return Pictures(); }
  // Shows flames on the parts for five seconds, or until the object `burning` is deactivated.
  Routine GetBurningParticles(Parts parts, Ref<SceneObject> burning = nullptr);
  Routine GetPoisonParticles(Parts parts);
  // Makes the skeleton flash through the body. Does nothing for `SkeletonType::None`.
  void FlashSkeleton(SkeletonType type);
  virtual Parts Bones();  // by default the objects named "Bones" in its figure's parts
  bool IsStruckByLightning() const { return isStruckByLightning; }

  // Plays the enemy's death. Its routines, tweens and looping sounds have already been stopped. Overrides
  // must call `Perish` or `CountAsDead`, at once or when the enemy has fallen to the ground.
  virtual void PlayDeath(const DamageArgs& hit) = 0;
  // Marks the enemy as dead, releases its soul, and removes the body some seconds later.
  void Perish();
  void CountAsDead();  // marks it as dead but leaves its wreck to the caller

  void PlaySound(const SoundName& sound) const;     // at its position
  void PlayDeathCry(const SoundName& sound) const;  // delayed, so that the explosion doesn't drown it out
  void PlayAlertCry(const SoundName& sound);        // the cry of an enemy that wakes up; slightly delayed
  void PlayImpactSound(const Contact& contact, const SoundName& sound);  // at most once a second
  virtual void SetPose(std::string_view pose);  // shows a pose that the figure's file defines
  virtual bool InPose(std::string_view pose) const;
  // Sets the pose, and restarts the clip of `state` if it is already playing. Without the restart, the clip
  // would skip the callbacks that it has already passed.
  void Flinch(std::string_view pose, std::string_view state);
  Parts Pictures() const;  // the parts of its body that have a sprite
  // False for children that don't flash or burn with the enemy, such as the riders of a balloon.
  virtual bool IsPartOfBody(const SceneObject& child) const;
  void Sleeping();  // called by the clip: plays a snore

  Ref<Animator> anim;
  Ref<Wounds> wounds;  // null for enemies that die at the first hit
  Ref<SceneObject> sleepEffect;
  bool isAlerted = false;
  bool isWinning = false;

 private:
  void AttachAlertListeners();
  void SleepSound();
  Routine CryAfterExplosion(SoundName sound);
  Routine Blink();
  Routine Skeleton(SkeletonType type);
  void GetSoul();
  Routine FadeAway();

  bool isStruckByLightning = false;
  int missCounter = 1;  // number of the next shot, counted from 1 after each alert
  int missShots = 0;
  double lastImpactSoundTime = -1;
  std::vector<RoutineHandle> lifelongRoutines;  // stopped at its death
};

}  // namespace quill
