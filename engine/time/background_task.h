// Background work, done in small steps: on a thread of its own or, on platforms without threads, between
// frames. A step must be short and must not access data that the game may modify concurrently.
#pragma once

#include <functional>
#include <memory>
#include <optional>

namespace quill {

class BackgroundTask {
 public:
  // Does one step of work. Returns the seconds until the next step, or nullopt when all is done.
  using Step = std::function<std::optional<double>()>;

  BackgroundTask() = default;
  explicit BackgroundTask(Step step);

  // Runs work that can't be canceled.
  static void Run(std::function<void()> work, bool waitUntilDone = false);

 private:
  class Runner;
  std::shared_ptr<Runner> runner;  // destroying it waits for the current step and starts no other
};

}  // namespace quill
