// What a Tween holds on to: how far it has come, and what it does on the way.
#pragma once

#include "engine/tween/tween.h"

namespace quill {

class TweenRun : public std::enable_shared_from_this<TweenRun> {
 public:
  enum class State { Playing, Done };

  TweenRun(Handled* owner, double seconds);
  virtual ~TweenRun();
  TweenRun(const TweenRun&) = delete;

  void Start();
  void UseRealTime();
  void Complete();
  void Kill();
  // Shows the place at a time that counts from the start of the delay. True once the end is reached.
  bool Seek(double newTime);
  bool Advance();

  void FixLength();  // a speed needs the way, which is known when the tween begins
  double TotalSeconds() const;
  bool Alive() const;
  void TieTo(SceneObject& object);
  // Those that move the object or are tied to it, the newest first.
  static std::vector<std::shared_ptr<TweenRun>> AllOf(const SceneObject& object);

  State state = State::Playing;
  double time = 0;
  double delay = 0;
  double length;  // of one loop
  double speed = 0;
  int loops = 1;
  bool mirrored = false;
  bool isPart = false;  // of a sequence, which plays it
  bool killed = false;
  bool restores = false;  // a shake, which leaves nothing behind
  Ease ease = Ease::OutQuad;
  WhileOff whileOff = WhileOff::GoesOn;
  Ref<SceneObject> tiedTo;
  bool isTied = false;
  std::function<void(double way)> step;
  std::function<double()> way;  // how far it is
  std::function<void()> afterStep;
  std::function<void()> end;

 protected:
  virtual void Show(double share);
  bool showsEveryTurn = false;  // loops must not skip the ends: calls stand there

 private:
  double Clock() const;
  void ListUnder(const SceneObject*& place, const SceneObject* object);

  Ref<Handled> owner;
  bool isOwned;
  bool begun = false;
  bool realTime = false;
  double lastClock = 0;
  double cycle = 0;
  const SceneObject *mover = nullptr, *tie = nullptr;  // where this is listed; they may be gone
};

}  // namespace quill
