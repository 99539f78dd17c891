#include "engine/time/chore.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace quill {

class Chore::Runner {
 public:
  explicit Runner(Piece piece)
      : thread([this, piece = std::move(piece)](const std::stop_token& stop) { Run(piece, stop); }) {}

 private:
  void Run(const Piece& piece, const std::stop_token& stop) {
    while (!stop.stop_requested()) {
      const auto pause = piece();
      if (!pause) return;
      std::unique_lock guard(lock);
      awake.wait_for(guard, stop, std::chrono::duration<double>(*pause), [] { return false; });
    }
  }

  std::mutex lock;
  std::condition_variable_any awake;
  std::jthread thread;  // last member, because the thread uses the others
};

Chore::Chore(Piece piece) : runner(std::make_shared<Runner>(std::move(piece))) {}

void Chore::Once(std::function<void()> work, bool wait) {
  std::thread thread(std::move(work));
  wait ? thread.join() : thread.detach();
}

}  // namespace quill
