#include "engine/spare/extensions.h"

#include "engine/text/unicode.h"

namespace quill {

std::string ReplaceFirst(std::string source, std::string_view oldValue, std::string_view newValue) {
  const auto at = source.find(oldValue);
  return at == std::string::npos ? source : source.replace(at, oldValue.size(), newValue);
}

std::string ReplaceLast(std::string source, std::string_view oldValue, std::string_view newValue) {
  const auto at = source.rfind(oldValue);
  return at == std::string::npos ? source : source.replace(at, oldValue.size(), newValue);
}

std::string Truncate(std::string value, std::size_t maxLength, std::string_view truncationSuffix) {
  const std::u32string letters = ToCharacters(value);
  return letters.size() <= maxLength ? value : ToUtf8(letters.substr(0, maxLength)).append(truncationSuffix);
}

bool PointInTriangle2D(Vec2 p, Vec2 t0, Vec2 t1, Vec2 t2) {
  const double sides[] = {Cross(t1 - t0, p - t0), Cross(t2 - t1, p - t1), Cross(t0 - t2, p - t2)};
  const bool leftOfOne =
      std::any_of(std::begin(sides), std::end(sides), [](double side) { return side > 0; });
  const bool rightOfOne =
      std::any_of(std::begin(sides), std::end(sides), [](double side) { return side < 0; });
  return !leftOfOne || !rightOfOne;
}

}  // namespace quill
