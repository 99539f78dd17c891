#include "engine/data/names.h"

#include <charconv>

namespace quill {

namespace {

std::string_view Trim(std::string_view text) {
  const auto first = text.find_first_not_of(" \t\n");
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\n") - first + 1);
}

}  // namespace

std::vector<EnumName> ParseEnumNames(std::string_view members) {
  std::vector<EnumName> names;
  int value = 0;
  while (!members.empty()) {
    const auto comma = members.find(',');
    const std::string_view member = Trim(members.substr(0, comma));
    members = comma == std::string_view::npos ? std::string_view{} : members.substr(comma + 1);
    if (member.empty()) continue;
    const auto equals = member.find('=');
    if (equals != std::string_view::npos) {
      const std::string_view number = Trim(member.substr(equals + 1));
      std::from_chars(number.data(), number.data() + number.size(), value);
    }
    names.push_back({value++, std::string(Trim(member.substr(0, equals)))});
  }
  return names;
}

std::string MemberList(const std::vector<EnumName>& names) {
  std::string list;
  for (const EnumName& each : names) list += (list.empty() ? "" : ", ") + each.name;
  return list;
}

}  // namespace quill
