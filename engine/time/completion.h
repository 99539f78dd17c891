// A future for coroutines on the main thread: co_await waits until Complete() or Fail() is called. Copies
// share one result. Only the first call counts.
#pragma once

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/time/routine.h"

namespace quill {

template <class T = bool>
class Completion {
 public:
  void Complete(T value) {
    if (!HasEnded()) state->value = std::move(value);
  }
  // Throws this message as an exception wherever the result is awaited.
  void Fail(std::string why) {
    if (!HasEnded()) state->error = std::move(why);
  }
  bool HasEnded() const { return state->value || state->error; }
  bool HasFailed() const { return state->error.has_value(); }

  // Waits for the end but ignores the result and any failure: co_await result.End().
  class Ending {
   public:
    explicit Ending(Completion completion) : completion(std::move(completion)) {}
    bool await_ready() const { return completion.await_ready(); }
    template <class P>
    void await_suspend(std::coroutine_handle<P> waiting) {
      completion.await_suspend(waiting);
    }
    void await_resume() const {}

   private:
    Completion completion;
  };
  Ending End() const { return Ending(*this); }

  bool await_ready() const { return HasEnded(); }
  template <class P>
  void await_suspend(std::coroutine_handle<P> waiting) const {
    waiting.promise().Suspend(
        {WaitKind::Condition, 0, [state = state] { return state->value || state->error; }});
  }
  T await_resume() const {
    if (state->error) throw std::runtime_error(*state->error);
    return *state->value;
  }

 private:
  struct State {
    std::optional<T> value;
    std::optional<std::string> error;
  };
  std::shared_ptr<State> state = std::make_shared<State>();
};

}  // namespace quill
