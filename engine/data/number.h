// Numbers in texts. Nothing unless the whole text is one.
#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace quill {

// With a fraction; not every platform's std::from_chars reads those.
std::optional<double> ReadNumber(std::string_view text);

template <class Integer = int>
std::optional<Integer> ReadWholeNumber(std::string_view text) {
  Integer number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace quill
