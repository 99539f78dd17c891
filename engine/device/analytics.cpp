#include "engine/device/analytics.h"

#include <mutex>

#include "engine/data/log.h"

namespace quill::Analytics {

namespace {

std::mutex lock;
std::vector<Record> records;
bool collecting = true;

std::string TextOf(const Parameter& parameter) {
  return std::visit([&](const auto& value) { return fmt::format(" {}={}", parameter.name, value); },
                    parameter.value);
}

}  // namespace

void Send(std::string name, std::vector<Parameter> parameters) {
  const std::lock_guard guard(lock);
  if (!collecting) return;
  std::string line = "Event " + name;
  for (const Parameter& each : parameters) line += TextOf(each);
  quill::Log::Info("{}", line);
  records.push_back({std::move(name), std::move(parameters)});
}

void SetCollecting(bool on) {
  const std::lock_guard guard(lock);
  collecting = on;
}

std::vector<Record> Records() {
  const std::lock_guard guard(lock);
  return records;
}

void Reset() {
  const std::lock_guard guard(lock);
  records.clear();
  collecting = true;
}

}  // namespace quill::Analytics
