// On a web page, background work runs on the browser's timer, between frames.
#include "engine/time/background_task.h"

#include <emscripten/eventloop.h>

namespace quill {

class BackgroundTask::Runner {
 public:
  explicit Runner(Step step) : step(std::move(step)) { SetTimer(0); }
  ~Runner() { emscripten_clear_timeout(timer); }

 private:
  void SetTimer(double seconds) {
    timer =
        emscripten_set_timeout([](void* self) { static_cast<Runner*>(self)->Run(); }, seconds * 1000, this);
  }

  void Run() {
    if (const auto pause = step()) SetTimer(*pause);
  }

  Step step;
  long timer = 0;
};

BackgroundTask::BackgroundTask(Step step) : runner(std::make_shared<Runner>(std::move(step))) {}

void BackgroundTask::Run(std::function<void()> work, bool waitUntilDone) {
  if (waitUntilDone) return work();
  const auto run = [](void* given) {
    const std::unique_ptr<std::function<void()>> work(static_cast<std::function<void()>*>(given));
    (*work)();
  };
  emscripten_set_timeout(run, 0, new std::function<void()>(std::move(work)));
}

}  // namespace quill
