// Work beside the game, done piece by piece: on a thread of its own or, where a platform has none, between
// the frames. So no piece should take long, and none may touch what the game may change meanwhile.
#pragma once

#include <functional>
#include <memory>
#include <optional>

namespace quill {

class Chore {
 public:
  // Does one piece. The next one is due after that many seconds; nothing when all is done.
  using Piece = std::function<std::optional<double>()>;

  Chore() = default;
  explicit Chore(Piece piece);

  // For work that nobody has to stop. With wait, it is done when this returns.
  static void Once(std::function<void()> work, bool wait = false);

 private:
  class Runner;
  std::shared_ptr<Runner> runner;  // its end waits for the piece under way; no other follows
};

}  // namespace quill
