#include "engine/data/log.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <atomic>

namespace quill::Log {

namespace {

std::atomic<int> errorCount = 0;

spdlog::logger& Logger() {
  static const auto logger = [] {
    auto made = spdlog::stderr_color_mt("game");
    made->set_pattern("%H:%M:%S.%e %^%L%$ %v");
    return made;
  }();
  return *logger;
}

}  // namespace

void Write(Level level, std::string_view text) {
  switch (level) {
    case Level::Info:
      Logger().info(text);
      break;
    case Level::Warning:
      Logger().warn(text);
      break;
    case Level::Error:
      ++errorCount;
      Logger().error(text);
      break;
  }
}

int ErrorCount() { return errorCount; }

}  // namespace quill::Log
