// Enumerations whose member names are available to the program, for text files and saves.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace quill {

struct EnumName {
  int value;
  std::string name;
};

// Splits "A, B = 4, C" into its members.
std::vector<EnumName> ParseEnumNames(std::string_view members);
std::string MemberList(const std::vector<EnumName>& names);  // "A, B, C"

template <class E>
concept NamedEnum = requires(E e) {
  NamesOf(e);
};

template <NamedEnum E>
std::string_view ToString(E e) {
  const auto& names = NamesOf(e);
  const int value = static_cast<int>(e);
  if (value >= 0 && value < static_cast<int>(names.size()) && names[value].value == value)
    return names[value].name;
  for (const EnumName& each : names)
    if (each.value == value) return each.name;
  return "";
}

template <NamedEnum E>
std::optional<E> FromString(std::string_view name) {
  for (const EnumName& each : NamesOf(E{}))
    if (each.name == name) return static_cast<E>(each.value);
  return std::nullopt;
}

}  // namespace quill

#define NAMED_ENUM(Name, ...)                                        \
  enum class Name { __VA_ARGS__ };                                   \
  inline const std::vector<::quill::EnumName>& NamesOf(Name) {       \
    static const auto names = ::quill::ParseEnumNames(#__VA_ARGS__); \
    return names;                                                    \
  }
