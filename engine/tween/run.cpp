#include "engine/tween/run.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/data/log.h"
#include "engine/time/clock.h"
#include "engine/time/scheduler.h"

namespace quill {

namespace {

class ScheduledTween : public Scheduled {
 public:
  explicit ScheduledTween(std::shared_ptr<TweenRun> run) : run(std::move(run)) {}
  bool Advance(Phase phase) override {
    if (phase != Phase::Frame) return true;
    try {
      return run->Advance();
    } catch (const std::exception& error) {
      Log::Error("A tween failed: {}", error.what());
      run->Kill();
      return false;
    }
  }

 private:
  std::shared_ptr<TweenRun> run;
};

// Never destroyed, because tweens in other files' globals may be destroyed later.
auto& runsByObject = *new std::unordered_map<const SceneObject*, std::vector<TweenRun*>>;

const SceneObject* ObjectOf(const RefTarget* owner) {
  const auto* component = dynamic_cast<const Component*>(owner);
  return component ? &component->Object() : dynamic_cast<const SceneObject*>(owner);
}

}  // namespace

TweenRun::TweenRun(RefTarget* owner, double seconds)
    : length(seconds), owner(owner), startedWithOwner(owner != nullptr) {
  ChangeKey(mover, ObjectOf(owner));
}

TweenRun::~TweenRun() {
  ChangeKey(mover, nullptr);
  ChangeKey(tie, nullptr);
}

void TweenRun::ChangeKey(const SceneObject*& key, const SceneObject* newKey) {
  if (const auto before = runsByObject.find(key); before != runsByObject.end()) {
    std::erase(before->second, this);
    if (before->second.empty()) runsByObject.erase(before);
  }
  key = newKey;
  if (newKey) runsByObject[newKey].push_back(this);
}

void TweenRun::TieTo(SceneObject& object) {
  isTiedToObject = true;
  tiedTo = object;
  ChangeKey(tie, &object == mover ? nullptr : &object);
}

std::vector<std::shared_ptr<TweenRun>> TweenRun::AllOf(const SceneObject& object) {
  std::vector<std::shared_ptr<TweenRun>> found;
  const auto runs = runsByObject.find(&object);
  if (runs == runsByObject.end()) return found;
  for (auto run = runs->second.rbegin(); run != runs->second.rend(); ++run)
    found.push_back((*run)->shared_from_this());
  return found;
}

double TweenRun::Clock() const { return realTime ? Time::RealNow() : Time::Now(); }

bool TweenRun::Alive() const { return (!startedWithOwner || owner) && (!isTiedToObject || tiedTo); }

void TweenRun::Start() {
  lastClock = Clock();
  Scheduler::Add(std::make_unique<ScheduledTween>(shared_from_this()));
}

void TweenRun::UseRealTime() {
  realTime = true;
  lastClock = Clock();
}

bool TweenRun::Advance() {
  if (state != State::Playing || isPart) return false;
  if (!Alive()) {
    state = State::Done;
    return false;
  }
  const double now = Clock();
  // Due to rounding, the time of a physics step may be slightly later than that of its frame. Without the
  // maximum, a tween that was started in the step could run backwards and end.
  const double passed = std::max(now - lastClock, 0.0);
  lastClock = now;
  if (whenInactive != WhenInactive::GoesOn && !tiedTo->ActiveInHierarchy()) {
    if (whenInactive == WhenInactive::Ends) Kill();
    return state == State::Playing;
  }
  if (passed == 0 && begun && length > 0) return true;

  const bool atEnd = Seek(time + passed);
  if (state != State::Playing) return false;
  if (!atEnd) return true;
  state = State::Done;
  if (end) {
    const auto call = end;  // a copy, since the callback may replace it
    call();
  }
  return false;
}

void TweenRun::ComputeDuration() {
  if (speed > 0 && distance) length = distance() / speed;
  speed = 0;
}

double TweenRun::TotalSeconds() const {
  if (loops == Tween::endless) return std::numeric_limits<double>::infinity();
  return delay + length * loops;
}

bool TweenRun::Seek(double newTime) {
  const bool backwards = newTime < time;
  time = std::max(newTime, 0.0);
  if (time < delay && !begun) return false;
  if (!begun) ComputeDuration();
  begun = true;

  const bool atEnd = time >= TotalSeconds();
  if (atEnd) time = TotalSeconds();
  const double local = std::max(time - delay, 0.0);
  double newCycle = length > 0 ? std::floor(local / length) : loops;
  double share = length > 0 ? local / length - newCycle : 0;
  if (atEnd) {
    newCycle = loops - 1;
    share = 1;
  }
  const auto isReturn = [this](double number) { return mirrored && std::fmod(number, 2) == 1; };
  if (newCycle != cycle && appliesLoopEnd) {
    const double far = backwards == isReturn(cycle) ? 1 : 0;
    Show(far);
    if (!mirrored) Show(1 - far);
  }
  cycle = newCycle;
  Show(isReturn(cycle) ? 1 - share : share);
  if (afterStep) afterStep();
  return backwards ? time == 0 : atEnd;
}

void TweenRun::Show(double share) {
  if (step) step(Eased(ease, share));
}

void TweenRun::Complete() {
  if (state == State::Done || !Alive()) return;
  state = State::Done;
  const int loopsMeant = loops;
  if (loops == Tween::endless) loops = static_cast<int>(cycle) + 1;
  Seek(TotalSeconds());
  loops = loopsMeant;
  if (end) {
    const auto call = end;
    call();
  }
}

void TweenRun::Kill() {
  const bool wasDone = state == State::Done;
  killed = true;
  state = State::Done;
  if (!wasDone && restores && begun && Alive()) Show(1);
}

}  // namespace quill
