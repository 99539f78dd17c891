// A result that somebody brings later: whoever waits writes co_await result. Copies share one result. It ends
// once; what comes after that changes nothing. Main thread only.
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
  // Whoever waits gets this as an exception.
  void Fail(std::string why) {
    if (!HasEnded()) state->error = std::move(why);
  }
  bool HasEnded() const { return state->value || state->error; }
  bool HasFailed() const { return state->error.has_value(); }

  // For who waits but does not mind how it ends: co_await result.End().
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
