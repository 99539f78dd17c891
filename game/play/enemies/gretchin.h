// What all beets in arms share: they notice the player's attacks, miss before they hit, rejoice when he is
// dead, catch fire, and fall to pieces. A kind of them names its poses and says what it does once it is
// awake.
#pragma once

#include <string>

#include "game/base/audio_type.h"
#include "game/play/enemies/enemy_controller.h"

namespace quill {

class Animator;
class Body;
class Figure;

class Gretchin : public EnemyController {
 public:
  static void Describe(Type<Gretchin>& type);

  int minMissShots = 0, maxMissShots = 0;  // shots after an alert that miss

  void GetPoisoned() override;
  void OnChildParticleHit(SceneObject& particles) override;

 protected:
  void Init() override;
  void EnemyUpdate() override;

  // --- Alerts: a shot of the player has struck, or he is back from the dead.
  virtual void Alert() { WakeUp(); }
  bool WakeUp();               // false when he knows already
  virtual void OnAlert() = 0;  // takes the pose whose clip ends with Alerted
  void ReAlert();              // at the end of a victory: may be woken again
  virtual int IdlePose() const = 0;
  virtual void Celebrate() = 0;  // the player is dead

  // Counts the shot, too.
  bool DoesNextShotMiss() { return missCounter++ <= missShots; }

  virtual bool IsAsleep() const { return false; }

  // --- Fire and poison
  virtual void Burn() = 0;      // what the first flames make him do
  virtual void PoisonDamage();  // a second after the poison
  Parts BurningParts() const;
  void ShowBones(SkeletonType type);  // unless it is None

  // --- Death. Every limb becomes a body of its own, flung away from where the blow came from.
  void FallApart(Vec2 direction, SkeletonType skeletonType);
  void Splash() const;  // leaves and juice
  // Turns the loose limbs about a point, as one.
  void Swing(Vec2 about, double degreesPerSecond);
  // A thing that he held goes its own way, and is gone some time later.
  static void Drop(SceneObject& thing, double mass, Vec2 velocity, int order, double seconds);

  void PlaySound(AudioType sound) const;  // where he stands
  void Face(double x);                    // below zero: left
  double Facing() const;                  // -1 or 1
  void SetPose(int pose);                 // seen at once
  void MoveToLayer(int layer);            // all limbs

  std::string skeleton;  // folder with the pictures of his bones
  Ref<Animator> anim;
  Ref<Figure> figure;
  Ref<SceneObject> sleepEffect;
  int state = 0;  // the animator's number of his pose
  bool isAlerted = false;
  bool isWinning = false;

 private:
  void AttachAlertListeners();
  void Sleeping();  // called by the clip
  void SleepSound();
  void Fling(Vec2 from);
  void GetSoul();
  Routine FadeAway();

  int missCounter = 1;  // number of the next shot since the last alert
  int missShots = 0;
};

}  // namespace quill
