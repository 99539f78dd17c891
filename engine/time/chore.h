// Background work, done in small pieces: on a thread of its own or, on platforms without threads, between
// frames. A piece must be short and must not access data that the game may modify concurrently.
#pragma once

#include <functional>
#include <memory>
#include <optional>

namespace quill {

class Chore {
 public:
  // Does one piece of work. Returns the seconds until the next piece, or nullopt when all is done.
  using Piece = std::function<std::optional<double>()>;

  Chore() = default;
  explicit Chore(Piece piece);

  // Runs work that can't be canceled. With `wait`, returns only when it is done.
  static void Once(std::function<void()> work, bool wait = false);

 private:
  class Runner;
  std::shared_ptr<Runner> runner;  // destroying it waits for the current piece and starts no other
};

}  // namespace quill
