// Tweens: values that travel to their goal over some time.
//
//   Tween::Move(Object(), gate, 0.4);                                   // plays at once, out-quad
//   Tween::Scale(Object(), {1, 1}, 0.3).With(Ease::OutBack).After(0.2).Then([this] { Open(); });
//   co_await Tween::Fade(*picture, 0, 0.5);
//
// A tween starts from the value that it finds when its delay is over, ends on the exact goal, and dies
// silently with its target. Whoever keeps the Tween can rewind and play it again as often as wanted.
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
#include "engine/tween/faded.h"

namespace quill {

class TweenRun;
class TweenCourse;

// What happens to a tween while the object that it is tied to is switched off.
enum class WhileOff { GoesOn, Waits, Ends };

struct Shaking {
  Vec2 strength{1, 1};     // farthest way per axis; for angles x alone counts
  int vibrations = 10;     // a second
  double randomness = 90;  // degrees by which the direction strays from back and forth
  bool fadesOut = true;
};

class Tween {
 public:
  Tween() = default;

  // --- What moves. World places unless the name says otherwise; angles go the shorter way.
  static Tween Move(SceneObject& object, Vec2 to, double seconds);
  static Tween MoveX(SceneObject& object, double to, double seconds);
  static Tween MoveY(SceneObject& object, double to, double seconds);
  static Tween MoveLocal(SceneObject& object, Vec2 to, double seconds);
  static Tween MoveLocalX(SceneObject& object, double to, double seconds);
  static Tween MoveLocalY(SceneObject& object, double to, double seconds);
  static Tween Turn(SceneObject& object, double to, double seconds);
  static Tween TurnLocal(SceneObject& object, double to, double seconds);
  static Tween TurnBy(SceneObject& object, double degrees, double seconds);  // more than a full turn too
  static Tween Scale(SceneObject& object, Vec2 to, double seconds);
  static Tween Fade(Faded& target, double to, double seconds);
  static Tween Tint(Colored& target, const Color& to, double seconds);
  // A value handed to the callback at every step. Tied to whatever owner is given.
  static Tween Value(Handled* owner, double from, double to, double seconds,
                     std::function<void(double)> step);
  // Any property: read once when it starts, written at every step.
  template <class T, class Read, class Write>
  static Tween To(Handled* owner, T to, double seconds, Read read, Write write) {
    return Steps(owner, seconds, [=, from = std::optional<T>()](double way) mutable {
      if (!from) from = read();
      if (way == 1)
        write(to);
      else
        write(static_cast<T>(Lerp(*from, to, way)));
    });
  }
  // The bare form: called with the eased share of the way, 0 to 1, beyond where the easing overshoots.
  static Tween Steps(Handled* owner, double seconds, std::function<void(double way)> step);

  // Shakes end where the object was; they ignore easings.
  static Tween ShakePosition(SceneObject& object, double seconds,
                             const Shaking& shaking = {});  // local place
  static Tween ShakeAngle(SceneObject& object, double seconds, const Shaking& shaking = {});
  static Tween ShakeScale(SceneObject& object, double seconds, const Shaking& shaking = {});
  static Tween Punch(SceneObject& object, Vec2 scale, double seconds,
                     int vibrations = 10);  // a blow to the scale

  // Through all points, smoothly, at an even pace. Faces: also turns the object along the path.
  enum class Facing { Kept, Ahead };
  static Tween Path(SceneObject& object, std::span<const Vec2> points, double seconds, Facing = Facing::Kept);
  // A curve of one piece, drawn to the goal by two handles.
  static Tween Bezier(SceneObject& object, Vec2 handle1, Vec2 handle2, Vec2 to, double seconds);

  // In some even hops to a place below the same parent.
  static Tween HopLocal(SceneObject& object, Vec2 to, double height, int hops, double seconds);

  // --- How. Each returns the same tween.
  Tween& With(Ease ease);                    // out-quad unless named
  Tween& After(double seconds);              // delay
  Tween& AtSpeed(double unitsPerSecond);     // of moves: the time follows from the way
  Tween& Repeat(int times = endless);        // from the start again
  Tween& BackAndForth(int times = endless);  // every other time backwards; 2 is there and back
  Tween& InRealTime();
  Tween& TiedTo(SceneObject& object, WhileOff whileOff = WhileOff::GoesOn);
  Tween& Then(std::function<void()> end);       // once it has reached its end
  Tween& EachStep(std::function<void()> step);  // after every step
  static constexpr int endless = -1;

  // --- Control
  void Complete();  // to the end, with everything that belongs to it
  void Kill();      // stops where it is; for good
  bool Playing() const;
  explicit operator bool() const { return run != nullptr; }

  // Of all tweens that move the object, one of its components, or are tied to it.
  static void KillAll(const SceneObject& object);

  // co_await tween: goes on once it has ended, was killed, or has been rewound.
  Pause operator co_await() const;

 private:
  friend class Sequence;
  explicit Tween(std::shared_ptr<TweenRun> run) : run(std::move(run)) {}
  static Tween Along(SceneObject& object, double seconds, Facing facing, std::function<TweenCourse()> make);

  std::shared_ptr<TweenRun> run;
};

// Tweens one after another; itself a tween.
//
//   Sequence(this).Append(Tween::MoveY(…)).Wait(0.5).Call([this] { Leave(); });
class Sequence : public Tween {
 public:
  explicit Sequence(Handled* owner);
  Sequence& Append(Tween tween);  // after everything so far
  Sequence& Insert(double seconds, Tween tween);
  Sequence& Wait(double seconds);
  Sequence& Call(std::function<void()> call);
};

}  // namespace quill
