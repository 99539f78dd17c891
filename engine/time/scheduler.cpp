#include "engine/time/scheduler.h"

#include <vector>

namespace quill::Scheduler {

namespace {

std::vector<std::unique_ptr<Scheduled>> scheduled;
std::int64_t runNumber = 0;

}  // namespace

void Add(std::unique_ptr<Scheduled> added) { scheduled.push_back(std::move(added)); }

void Run(Phase phase) {
  ++runNumber;
  // Work added during this run starts in the next one.
  const std::size_t count = scheduled.size();
  bool anyOver = false;
  for (std::size_t i = 0; i < count; ++i) {
    if (!scheduled[i]) continue;
    Scheduled* each = scheduled[i].get();
    if (each->Advance(phase)) continue;
    const auto over = std::move(scheduled[i]);  // its destructor may add to the list
    anyOver = true;
  }
  if (anyOver) std::erase(scheduled, nullptr);
}

void Reset() {
  while (!scheduled.empty()) {
    const auto dropped = std::move(scheduled);
    scheduled.clear();
  }
}

std::int64_t RunNumber() { return runNumber; }

int Count() { return static_cast<int>(scheduled.size()); }

}  // namespace quill::Scheduler
