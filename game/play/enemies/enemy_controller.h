// What every enemy is: it waits until the level runs, notices the player's attacks, misses before it hits,
// rejoices when he is dead, burns, is poisoned, and tells of its death. A kind of them says what it does once
// it is awake, and how it falls.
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

  bool isOutOfScreen = false;  // may stand outside the camera's view
  bool isPoisoned = false;
  bool isOnFire = false;
  std::optional<Blood> blood;                     // that a saw draws
  int playerDamageMain = 0;                       // that its main attack does to the player
  int playerDamageSecondary = 0;                  // and a thrown weapon
  std::optional<int> minMissShots, maxMissShots;  // if it misses more or less often than its level says

  int Health() const override;
  bool IsSpared() const override { return wounds != nullptr; }
  HitAnswer Damage(const DamageArgs& hit) override;  // neither the dead nor who is still to come feel any
  bool FeelsEachPart() const override { return wounds != nullptr; }  // and only one hit a second
  // Any hit kills it, unless Wounds beside it tell how many it bears.
  virtual HitAnswer DamageEnemy(const DamageArgs& hit);
  void Die(const DamageArgs& hit);         // once; of a fall: {}
  virtual void ForceAlert() { WakeUp(); }  // whoever brings it into play wants it to attack at once
  virtual void GetPoisoned();

  // What its limbs feel.
  virtual void OnChildCollision(const Contact&) {}
  virtual void OnChildTrigger(const Trigger&) {}
  virtual void OnChildParticleHit(SceneObject& particles);  // flames

  void OnPhysicsStep() override;
  void OnFrame() override;
  void OnLateFrame() override;

 protected:
  using Parts = std::vector<Ref<SceneObject>>;

  void Init() override;
  virtual void EnemyUpdate();
  virtual void EnemyFixedUpdate() {}
  virtual void EnemyLateUpdate();

  // --- Alerts: a shot of the player has struck, or he is back from the dead.
  virtual void Alert() { WakeUp(); }
  bool WakeUp();  // false when it knows already
  virtual void OnAlert() {}
  void ReAlert();  // at the end of a victory
  bool IsAsleep() const { return InPose("idleSleeping"); }
  virtual void Celebrate() {}                      // the player is dead
  virtual bool FightsOn() const { return false; }  // all the same

  // Begins what it does until it dies: nobody has to end that.
  RoutineHandle WhileAlive(Routine story);

  // Counts the shot, too.
  bool DoesNextShotMiss() { return missCounter++ <= missShots; }
  // A blow with its own hands. True while the player can take another.
  bool StrikePlayer(const SoundName& sound, Vec2 from);

  // --- Hits, fire, poison and lightning
  void ReceiveDamage(const DamageArgs& hit);       // wounds or kills, even just after the last one
  virtual void Hurt(const DamageArgs& /*hit*/) {}  // it survives
  virtual void Burn();                             // what the first flames do to it
  virtual void PoisonDamage();                     // a second after the poison
  virtual Parts BurningParts() const { return Pictures(); }
  // Five seconds in flames; they go out early when what burns is switched off.
  Routine GetBurningParticles(Parts parts, Ref<SceneObject> burning = nullptr);
  Routine GetPoisonParticles(Parts parts);
  // They flash through the body, unless the type is None.
  void ShowBones(SkeletonType type);
  virtual Parts Bones();  // those in the parts of its figure
  bool IsStruckByLightning() const { return isStruckByLightning; }

  // How it dies. All that it did and hummed has ended; it has to Perish or CountAsDead, now or once it is
  // down.
  virtual void DieOf(const DamageArgs& hit) = 0;
  // Dead from now on: tells so, lets the soul go, and fades away some seconds later.
  void Perish();
  void CountAsDead();  // the same for machines, whose wrecks have plans of their own

  void PlaySound(const SoundName& sound) const;                     // where it stands
  void PlayLastCry(const SoundName& sound) const;                   // once the bang that kills it is over
  void PlayWondering(const SoundName& sound) const;                 // or that wakes it
  void KnockSound(const Contact& contact, const SoundName& sound);  // of what strikes it, once a second
  virtual void SetPose(std::string_view pose);                      // of the names in its figure's file
  virtual bool InPose(std::string_view pose) const;
  // The clip of the pose's state begins anew even where it still runs: half of it would never call back.
  void Flinch(std::string_view pose, std::string_view state);
  Parts Pictures() const;  // all that is drawn of it
  void Sleeping();         // called by the clip: it snores

  Ref<Animator> anim;
  Ref<Wounds> wounds;  // nothing for those who die at once
  Ref<SceneObject> sleepEffect;
  bool isAlerted = false;
  bool isWinning = false;

 private:
  void AttachAlertListeners();
  void SleepSound();
  Routine Blink();
  Routine Skeleton(SkeletonType type);
  void GetSoul();
  Routine FadeAway();

  bool isStruckByLightning = false;
  int missCounter = 1;  // number of the next shot since the last alert
  int missShots = 0;
  double lastKnock = -1;
  std::vector<RoutineHandle> stories;  // that end with it
};

}  // namespace quill
