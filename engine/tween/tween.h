// Tweens: values that are animated over some time.
//
//   Tween::Move(Object(), gate, 0.4);                                   // starts at once, with Ease::OutQuad
//   Tween::Scale(Object(), {1, 1}, 0.3).With(Ease::OutBack).After(0.2).Then([this] { Open(); });
//   co_await Tween::Fade(*picture, 0, 0.5);
//
// A tween reads its start value when its delay is over, and ends on exactly the target value. When its object
// is destroyed, it stops without calling `Then`.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/data/color.h"
#include "engine/data/vec2.h"
#include "engine/object/scene_object.h"
#include "engine/time/routine.h"
#include "engine/tween/ease.h"
#include "engine/tween/fadeable.h"

namespace quill {

class TweenRun;
class TweenCourse;

// What a tween does while the object it is tied to is inactive.
enum class WhenInactive { GoesOn, Waits, Ends };

struct ShakeOptions {
  Vec2 strength{1, 1};     // largest offset per axis; for angles, x in degrees
  int vibrations = 10;     // per second
  double randomness = 90;  // degrees by which each vibration may deviate from straight back and forth
  bool fadesOut = true;
};

class Tween {
 public:
  Tween() = default;

  // --- What to animate, in world coordinates unless the name says otherwise. Turns take the shorter way.
  static Tween Move(SceneObject& object, Vec2 to, double seconds);
  static Tween MoveX(SceneObject& object, double to, double seconds);
  static Tween MoveY(SceneObject& object, double to, double seconds);
  static Tween MoveLocal(SceneObject& object, Vec2 to, double seconds);
  static Tween MoveLocalX(SceneObject& object, double to, double seconds);
  static Tween MoveLocalY(SceneObject& object, double to, double seconds);
  static Tween Turn(SceneObject& object, double to, double seconds);
  static Tween TurnLocal(SceneObject& object, double to, double seconds);
  static Tween TurnBy(SceneObject& object, double degrees, double seconds);  // any angle, also more than 360
  static Tween Scale(SceneObject& object, Vec2 to, double seconds);
  static Tween Fade(Fadeable& target, double to, double seconds);
  static Tween Tint(Tintable& target, const Color& to, double seconds);
  // Calls `step` with the current value. Stops when `owner` is destroyed.
  static Tween Value(RefTarget* owner, double from, double to, double seconds,
                     std::function<void(double)> step);
  // Animates any property. `read` is called once, when the tween begins; `write` at every step.
  template <class T, class Read, class Write>
  static Tween To(RefTarget* owner, T to, double seconds, Read read, Write write) {
    return Steps(owner, seconds, [=, from = std::optional<T>()](double progress) mutable {
      if (!from) from = read();
      if (progress == 1)
        write(to);
      else
        write(static_cast<T>(Lerp(*from, to, progress)));
    });
  }
  // Calls `step` with the eased progress: 0 to 1, and beyond for easings that overshoot.
  static Tween Steps(RefTarget* owner, double seconds, std::function<void(double progress)> step);

  // Shakes end at the original value and ignore easings. ShakePosition changes the local position.
  static Tween ShakePosition(SceneObject& object, double seconds, const ShakeOptions& shaking = {});
  static Tween ShakeAngle(SceneObject& object, double seconds, const ShakeOptions& shaking = {});
  static Tween ShakeScale(SceneObject& object, double seconds, const ShakeOptions& shaking = {});
  // Makes the scale spring back and forth by up to `scale`, less and less until it is at rest.
  static Tween Punch(SceneObject& object, Vec2 scale, double seconds, int vibrations = 10);

  // Moves smoothly through all points at an even speed. Facing::Ahead also turns the object along the path.
  enum class Facing { Kept, Ahead };
  static Tween Path(SceneObject& object, std::span<const Vec2> points, double seconds, Facing = Facing::Kept);
  // Moves along a single cubic Bézier curve.
  static Tween Bezier(SceneObject& object, Vec2 handle1, Vec2 handle2, Vec2 to, double seconds);

  // Moves to a local position in several equal hops.
  static Tween HopLocal(SceneObject& object, Vec2 to, double height, int hops, double seconds);

  // --- Options. Each returns the same tween.
  Tween& With(Ease ease);                    // the default is OutQuad
  Tween& After(double seconds);              // delay
  Tween& AtSpeed(double unitsPerSecond);     // for moves: computes the duration from the distance
  Tween& Repeat(int times = endless);        // starts over each time
  Tween& BackAndForth(int times = endless);  // runs backwards every other time; 2 is there and back
  Tween& InRealTime();
  // Ends the tween when the object is destroyed.
  Tween& TiedTo(SceneObject& object, WhenInactive whenInactive = WhenInactive::GoesOn);
  Tween& Then(std::function<void()> end);            // called at the end, but not after Kill()
  Tween& EachFrame(std::function<void()> callback);  // called after the value has changed
  static constexpr int endless = -1;

  // --- Control
  void Complete();  // jumps to the end and calls the `Then` callback
  void Kill();      // stops at the current value; shakes restore the original one
  bool Playing() const;
  explicit operator bool() const { return run != nullptr; }

  // Kills all tweens that animate the object or one of its components, or are tied to the object.
  static void KillAll(const SceneObject& object);

  // co_await tween: continues once the tween has ended or was killed.
  Pause operator co_await() const;

 private:
  friend class Sequence;
  explicit Tween(std::shared_ptr<TweenRun> run) : run(std::move(run)) {}
  static Tween Along(SceneObject& object, double seconds, Facing facing, std::function<TweenCourse()> make);

  std::shared_ptr<TweenRun> run;
};

// Plays tweens one after another. A sequence is itself a tween.
//
//   Sequence(this).Append(Tween::MoveY(…)).Wait(0.5).Call([this] { Leave(); });
class Sequence : public Tween {
 public:
  explicit Sequence(RefTarget* owner);
  Sequence& Append(Tween tween);                  // starts after everything added so far
  Sequence& Insert(double seconds, Tween tween);  // starts at this time
  Sequence& Wait(double seconds);
  Sequence& Call(std::function<void()> call);
};

}  // namespace quill
