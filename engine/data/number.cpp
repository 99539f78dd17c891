#include "engine/data/number.h"

#include <cstdlib>
#include <string>

namespace quill {

std::optional<double> ReadNumber(std::string_view text) {
  // strtod would also accept leading spaces, hexadecimal numbers, "inf" and "nan".
  if (text.empty() || text.find_first_not_of("+-.0123456789eE") != std::string_view::npos)
    return std::nullopt;
  const std::string copy(text);
  char* end = nullptr;
  const double number = std::strtod(copy.c_str(), &end);
  return end == copy.c_str() + copy.size() ? std::optional(number) : std::nullopt;
}

}  // namespace quill
