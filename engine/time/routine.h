// Routines: coroutines that run over many frames.
//
//   Routine Kettle::Boil() {
//     steam->Play();
//     co_await Seconds(boilTime);
//     Whistle();
//   }
//
// A coroutine runs immediately up to its first co_await. Started with Component::Start, it ends when the
// component is disabled or destroyed; merely called, it runs until it returns. Stopping a coroutine also
// stops the one that it awaits. Two pitfalls:
// - Never write a coroutine as a lambda with captures: they are destroyed before it ends.
// - Never create an object that owns memory inside a co_await expression, such as a lambda with captures or a
//   { … } record: g++ 12 destroys it twice. Store it in a named variable first.
#pragma once

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <utility>

#include "engine/object/ref.h"
#include "engine/time/scheduler.h"

namespace quill {

class Component;

enum class WaitKind { None, NextFrame, EndOfFrame, PhysicsStep, GameTime, RealTime, Condition, Task };

// What a coroutine waits for.
struct Wait {
  WaitKind kind = WaitKind::None;
  double until = 0;
  std::function<bool()> condition;
};

// The state of a coroutine: what it waits for, and which other coroutine awaits it.
class Promise : public RefTarget {
 public:
  Promise() = default;
  // The compiler passes the coroutine's arguments. For a member function of a component, the first is *this,
  // whose memory must outlive the coroutine.
  template <class Self, class... Rest>
  explicit Promise(Self& self, Rest&...) {
    if constexpr (std::derived_from<Self, Component>) PinMemoryOf(&self);
  }
  ~Promise() override;

  std::suspend_never initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept {
    done = true;
    return {};
  }
  void unhandled_exception() { error = std::current_exception(); }

  void Suspend(Wait next);
  void Stop();
  bool Done() const { return done; }
  bool Stopped() const { return stopped; }

 private:
  template <class T>
  friend class Task;
  friend class ScheduledTask;

  void PinMemoryOf(Component* component);
  bool IsDue(Phase phase) const;
  void Resume();
  void Release();  // removes one owner; the last one destroys the coroutine
  void LogError() const;

  std::coroutine_handle<> handle;
  Wait wait;
  std::int64_t waitStartFrame = 0;
  std::int64_t waitStartRun = 0;  // a Scheduler::RunNumber()
  Ref<Promise> awaitedBy;
  Ref<Promise> awaits;
  Component* pinnedComponent = nullptr;
  std::exception_ptr error;
  int owners = 1;  // the Task and, from the first wait on, the scheduler
  bool scheduled = false;
  bool done = false;
  bool stopped = false;
};

template <class T = void>
class [[nodiscard]] Task;

// The promise of a Task that returns a value.
template <class T>
struct ValuePromise : Promise {
  using Promise::Promise;
  Task<T> get_return_object();
  void return_value(T result) { value = std::move(result); }
  std::optional<T> value;
};

struct VoidPromise : Promise {
  using Promise::Promise;
  Task<void> get_return_object();
  void return_void() {}
};

template <class T>
class Task {
 public:
  using promise_type = std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise<T>>;

  explicit Task(promise_type* promise) : promise(promise) {
    promise->handle = std::coroutine_handle<promise_type>::from_promise(*promise);
  }
  Task(Task&& other) noexcept : promise(std::exchange(other.promise, nullptr)), awaited(other.awaited) {}
  Task& operator=(Task&& other) noexcept {
    Drop();
    promise = std::exchange(other.promise, nullptr);
    awaited = other.awaited;
    return *this;
  }
  ~Task() { Drop(); }

  bool Done() const { return !promise || promise->done; }
  Promise* RunningPromise() const { return Done() ? nullptr : promise; }

  bool await_ready() const { return Done(); }
  template <class P>
  void await_suspend(std::coroutine_handle<P> waiting) {
    awaited = true;
    Promise& outer = waiting.promise();
    promise->awaitedBy = &outer;
    outer.awaits = promise;
    waiting.promise().Suspend({WaitKind::Task});
  }
  T await_resume() {
    if (promise->error) std::rethrow_exception(std::exchange(promise->error, nullptr));
    if constexpr (!std::is_void_v<T>) return std::move(*promise->value);
  }

 private:
  void Drop() {
    if (!promise) return;
    if (awaited && !promise->done) promise->Stop();
    if (promise->done && promise->error) promise->LogError();
    std::exchange(promise, nullptr)->Release();
  }

  promise_type* promise;
  bool awaited = false;
};

template <class T>
Task<T> ValuePromise<T>::get_return_object() {
  return Task<T>(this);
}
inline Task<void> VoidPromise::get_return_object() { return Task<void>(this); }

using Routine = Task<void>;

// Refers to a started routine, to stop it or to ask whether it is running.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(Promise* promise) : promise(promise) {}
  bool Running() const { return promise && !promise->Done() && !promise->Stopped(); }
  void Stop() {
    if (promise) promise->Stop();
  }

 private:
  Ref<Promise> promise;
};

// The functions below return a Pause, to be awaited: co_await Seconds(0.5).
struct Pause {
  Wait wait;
  bool await_ready() const { return false; }
  template <class P>
  void await_suspend(std::coroutine_handle<P> waiting) {
    waiting.promise().Suspend(std::move(wait));
  }
  void await_resume() const {}
};

Pause Seconds(double gameSeconds);
Pause RealSeconds(double seconds);
Pause NextFrame();
Pause EndOfFrame();
Pause PhysicsStep();  // resumes after the step's contact hooks

// For ordinary functions that return a Pause. Coroutines call Until().
Pause UntilHolds(std::function<bool()> condition);

// Waits until the condition is true. It is checked once a frame, starting with the next one.
template <class Condition>
Pause Until(Condition condition) {
  // g++ 12 destroys the captures of a lambda inside a co_await expression twice.
  static_assert(
      std::is_trivially_destructible_v<Condition> || std::is_same_v<Condition, std::function<bool()>>,
      "give the condition a name first: const std::function<bool()> isOver = …; co_await Until(isOver);");
  return UntilHolds(std::move(condition));
}

}  // namespace quill
