#include "engine/time/background_task.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace quill {

class BackgroundTask::Runner {
 public:
  explicit Runner(Step step)
      : thread([this, step = std::move(step)](const std::stop_token& stop) { Run(step, stop); }) {}

 private:
  void Run(const Step& step, const std::stop_token& stop) {
    while (!stop.stop_requested()) {
      const auto pause = step();
      if (!pause) return;
      std::unique_lock guard(lock);
      awake.wait_for(guard, stop, std::chrono::duration<double>(*pause), [] { return false; });
    }
  }

  std::mutex lock;
  std::condition_variable_any awake;
  std::jthread thread;  // last member, because the thread uses the others
};

BackgroundTask::BackgroundTask(Step step) : runner(std::make_shared<Runner>(std::move(step))) {}

void BackgroundTask::Run(std::function<void()> work, bool waitUntilDone) {
  std::thread thread(std::move(work));
  waitUntilDone ? thread.join() : thread.detach();
}

}  // namespace quill
