// Reads numbers from text. Returns no value unless the whole text is a number.
#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace quill {

// Reads a decimal number, with or without a fraction. Not every platform's std::from_chars can do that.
std::optional<double> ReadNumber(std::string_view text);

template <class Integer = int>
std::optional<Integer> ReadWholeNumber(std::string_view text) {
  Integer number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace quill
