#include "engine/tween/tween.h"

#include <algorithm>

#include "engine/tween/run.h"

namespace quill {

namespace {

RefTarget* AsRefTarget(Fadeable& target) { return dynamic_cast<RefTarget*>(&target); }

}  // namespace

Tween Tween::Steps(RefTarget* owner, double seconds, std::function<void(double)> step) {
  auto run = std::make_shared<TweenRun>(owner, seconds);
  run->step = std::move(step);
  run->Start();
  return Tween(std::move(run));
}

Tween Tween::Move(SceneObject& object, Vec2 to, double seconds) {
  Tween tween = To(
      &object, to, seconds, [&object] { return object.Position(); },
      [&object](Vec2 position) { object.SetPosition(position); });
  tween.run->distance = [&object, to] { return Distance(object.Position(), to); };
  return tween;
}

Tween Tween::MoveX(SceneObject& object, double to, double seconds) {
  Tween tween = To(
      &object, to, seconds, [&object] { return object.Position().x; },
      [&object](double x) {
        object.SetPosition({x, object.Position().y});
      });
  tween.run->distance = [&object, to] { return std::abs(object.Position().x - to); };
  return tween;
}

Tween Tween::MoveY(SceneObject& object, double to, double seconds) {
  Tween tween = To(
      &object, to, seconds, [&object] { return object.Position().y; },
      [&object](double y) {
        object.SetPosition({object.Position().x, y});
      });
  tween.run->distance = [&object, to] { return std::abs(object.Position().y - to); };
  return tween;
}

Tween Tween::MoveLocal(SceneObject& object, Vec2 to, double seconds) {
  Tween tween = To(
      &object, to, seconds, [&object] { return object.LocalPosition(); },
      [&object](Vec2 position) { object.SetLocalPosition(position); });
  tween.run->distance = [&object, to] { return Distance(object.LocalPosition(), to); };
  return tween;
}

Tween Tween::MoveLocalX(SceneObject& object, double to, double seconds) {
  Tween tween = To(
      &object, to, seconds, [&object] { return object.LocalPosition().x; },
      [&object](double x) {
        object.SetLocalPosition({x, object.LocalPosition().y});
      });
  tween.run->distance = [&object, to] { return std::abs(object.LocalPosition().x - to); };
  return tween;
}

Tween Tween::MoveLocalY(SceneObject& object, double to, double seconds) {
  Tween tween = To(
      &object, to, seconds, [&object] { return object.LocalPosition().y; },
      [&object](double y) {
        object.SetLocalPosition({object.LocalPosition().x, y});
      });
  tween.run->distance = [&object, to] { return std::abs(object.LocalPosition().y - to); };
  return tween;
}

Tween Tween::Turn(SceneObject& object, double to, double seconds) {
  return Steps(&object, seconds, [&object, to, from = std::optional<double>()](double progress) mutable {
    if (!from) from = object.Angle();
    object.SetAngle(progress == 1 ? to : *from + SignedAngle(to - *from) * progress);
  });
}

Tween Tween::TurnLocal(SceneObject& object, double to, double seconds) {
  return Steps(&object, seconds, [&object, to, from = std::optional<double>()](double progress) mutable {
    if (!from) from = object.LocalAngle();
    object.SetLocalAngle(progress == 1 ? to : *from + SignedAngle(to - *from) * progress);
  });
}

Tween Tween::TurnBy(SceneObject& object, double degrees, double seconds) {
  return Steps(&object, seconds, [&object, degrees, from = std::optional<double>()](double progress) mutable {
    if (!from) from = object.LocalAngle();
    object.SetLocalAngle(*from + degrees * progress);
  });
}

Tween Tween::Scale(SceneObject& object, Vec2 to, double seconds) {
  return To(
      &object, to, seconds, [&object] { return object.LocalScale(); },
      [&object](Vec2 scale) { object.SetLocalScale(scale); });
}

Tween Tween::Fade(Fadeable& target, double to, double seconds) {
  return To(
      AsRefTarget(target), static_cast<float>(to), seconds, [&target] { return target.Alpha(); },
      [&target](float alpha) { target.SetAlpha(alpha); });
}

Tween Tween::Tint(Tintable& target, const Color& to, double seconds) {
  return To(
      AsRefTarget(target), to, seconds, [&target] { return target.GetColor(); },
      [&target](const Color& color) { target.SetColor(color); });
}

Tween Tween::Value(RefTarget* owner, double from, double to, double seconds,
                   std::function<void(double)> step) {
  return To(
      owner, to, seconds, [from] { return from; }, std::move(step));
}

Tween& Tween::With(Ease ease) {
  run->ease = ease;
  return *this;
}

Tween& Tween::After(double seconds) {
  run->delay = seconds;
  return *this;
}

Tween& Tween::AtSpeed(double unitsPerSecond) {
  run->speed = unitsPerSecond;
  return *this;
}

Tween& Tween::Repeat(int times) {
  run->loops = times;
  return *this;
}

Tween& Tween::BackAndForth(int times) {
  run->mirrored = true;
  return Repeat(times);
}

Tween& Tween::InRealTime() {
  run->UseRealTime();
  return *this;
}

Tween& Tween::TiedTo(SceneObject& object, WhenInactive whenInactive) {
  run->TieTo(object);
  run->whenInactive = whenInactive;
  return *this;
}

Tween& Tween::Then(std::function<void()> end) {
  run->end = std::move(end);
  return *this;
}

Tween& Tween::EachFrame(std::function<void()> callback) {
  run->afterStep = std::move(callback);
  return *this;
}

void Tween::Complete() {
  if (run) run->Complete();
}
void Tween::Kill() {
  if (run) run->Kill();
}
bool Tween::Playing() const { return run && run->state == TweenRun::State::Playing && run->Alive(); }

void Tween::KillAll(const SceneObject& object) {
  for (const auto& run : TweenRun::AllOf(object)) run->Kill();
}

Pause Tween::operator co_await() const {
  return UntilHolds([run = run] { return !run || run->state == TweenRun::State::Done || !run->Alive(); });
}

// Plays its parts by seeking each of them to the current time.
class SequenceRun final : public TweenRun {
 public:
  explicit SequenceRun(RefTarget* owner) : TweenRun(owner, 0) {
    ease = Ease::Linear;
    appliesLoopEnd = true;
  }

  void Insert(double start, std::shared_ptr<TweenRun> part) {
    part->isPart = true;
    part->ComputeDuration();
    length = std::max(length, start + part->TotalSeconds());
    const auto later = std::ranges::upper_bound(parts, start, {}, &Part::start);
    parts.insert(later, {start, std::move(part)});
  }

 protected:
  void Show(double share) override {
    const double from = position;
    position = share == 1 ? length : Eased(ease, share) * length;
    if (position >= from) {
      for (std::size_t i = 0; i < parts.size() && !killed; ++i) Forward(parts[i]);
    } else {
      for (std::size_t i = parts.size(); i-- > 0 && !killed;) Backward(parts[i], from);
    }
  }

 private:
  struct Part {
    double start;
    std::shared_ptr<TweenRun> run;
    bool over = false;
  };

  void Forward(Part& part) const {
    if (part.over || position < part.start || part.run->killed || !part.run->Alive()) return;
    part.over = part.run->Seek(position == length ? part.run->TotalSeconds() : position - part.start);
    if (part.over && part.run->end) part.run->end();
  }

  void Backward(Part& part, double from) const {
    if (from < part.start || part.run->killed || !part.run->Alive()) return;
    part.run->Seek(std::max(position - part.start, 0.0));
    if (position < part.start + part.run->TotalSeconds() || position <= part.start) part.over = false;
  }

  std::vector<Part> parts;
  double position = 0;
};

Sequence::Sequence(RefTarget* owner) : Tween(std::make_shared<SequenceRun>(owner)) { run->Start(); }

Sequence& Sequence::Insert(double seconds, Tween tween) {
  static_cast<SequenceRun&>(*run).Insert(seconds, std::move(tween.run));
  return *this;
}
Sequence& Sequence::Append(Tween tween) { return Insert(run->length, std::move(tween)); }
Sequence& Sequence::Wait(double seconds) {
  run->length += seconds;
  return *this;
}
Sequence& Sequence::Call(std::function<void()> call) {
  Tween tween = Steps(nullptr, 0, nullptr);
  tween.Then(std::move(call));
  return Append(std::move(tween));
}

}  // namespace quill
