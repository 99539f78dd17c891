// The state of a tween, shared by its Tween handles and the scheduler.
#pragma once

#include "engine/tween/tween.h"

namespace quill {

class TweenRun : public std::enable_shared_from_this<TweenRun> {
 public:
  enum class State { Playing, Done };

  TweenRun(RefTarget* owner, double seconds);
  virtual ~TweenRun();
  TweenRun(const TweenRun&) = delete;

  void Start();
  void UseRealTime();
  void Complete();
  void Kill();
  // Jumps to a time counted from the start of the delay. Returns true when the end is reached, or the start
  // when going backwards.
  bool Seek(double newTime);
  bool Advance();

  // Computes the duration (`length`) from `speed`. The distance is only known when the tween begins.
  void ComputeDuration();
  double TotalSeconds() const;
  bool Alive() const;
  void TieTo(SceneObject& object);
  // All tweens that animate the object or are tied to it, newest first.
  static std::vector<std::shared_ptr<TweenRun>> AllOf(const SceneObject& object);

  State state = State::Playing;
  double time = 0;
  double delay = 0;
  double length;  // seconds, of one loop
  double speed = 0;
  int loops = 1;
  bool mirrored = false;  // every other loop runs backwards
  bool isPart = false;    // belongs to a sequence, which advances it
  bool killed = false;
  bool restores = false;  // returns to the initial value when killed, as shakes do
  Ease ease = Ease::OutQuad;
  WhenInactive whenInactive = WhenInactive::GoesOn;
  Ref<SceneObject> tiedTo;
  bool isTiedToObject = false;
  std::function<void(double progress)> step;
  std::function<double()> distance;  // returns the distance to cover, for tweens with a `speed`
  std::function<void()> afterStep;
  std::function<void()> end;

 protected:
  virtual void Show(double share);
  // When a frame goes past a loop's end, applies that end first: a sequence may have callbacks there.
  bool appliesLoopEnd = false;

 private:
  double Clock() const;
  void ChangeKey(const SceneObject*& key, const SceneObject* newKey);

  Ref<RefTarget> owner;
  bool startedWithOwner;  // stays true when the owner is destroyed, which empties `owner` and ends the tween
  bool begun = false;
  bool realTime = false;
  double lastClock = 0;
  double cycle = 0;  // number of the current loop, from 0
  // Keys in the list of tweens by object; the objects may be gone.
  const SceneObject *mover = nullptr, *tie = nullptr;
};

}  // namespace quill
