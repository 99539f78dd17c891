#include "engine/time/main_thread.h"

#include <mutex>
#include <thread>

#include "engine/data/log.h"

namespace quill::MainThread {

namespace {

const std::thread::id mainThread = std::this_thread::get_id();
std::mutex lock;
// Never destroyed, because a network request may still use it while the program ends.
auto& queue = *new std::vector<std::function<void()>>;

std::vector<std::function<void()>> TakeAll() {
  const std::lock_guard guard(lock);
  return std::exchange(queue, {});
}

}  // namespace

void Queue(std::function<void()> call) {
  const std::lock_guard guard(lock);
  queue.push_back(std::move(call));
}

void Run(std::function<void()> call) {
  std::this_thread::get_id() == mainThread ? call() : Queue(std::move(call));
}

// Calls run without holding the lock, because one may wait for a thread that queues another.
void RunQueued() {
  for (const auto& call : TakeAll()) {
    try {
      call();
    } catch (const std::exception& error) {
      Log::Error("A queued call failed: {}", error.what());
    }
  }
}

void Reset() { TakeAll(); }

}  // namespace quill::MainThread
