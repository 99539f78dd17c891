// The application log.
#pragma once

#include <fmt/format.h>

#include <string_view>

namespace quill::Log {

enum class Level { Info, Warning, Error };

void Write(Level level, std::string_view text);

// The number of errors logged so far, for tests and tools/check.
int ErrorCount();

template <class... Args>
void Info(fmt::format_string<Args...> text, Args&&... args) {
  Write(Level::Info, fmt::format(text, std::forward<Args>(args)...));
}

template <class... Args>
void Warning(fmt::format_string<Args...> text, Args&&... args) {
  Write(Level::Warning, fmt::format(text, std::forward<Args>(args)...));
}

template <class... Args>
void Error(fmt::format_string<Args...> text, Args&&... args) {
  Write(Level::Error, fmt::format(text, std::forward<Args>(args)...));
}

}  // namespace quill::Log
