#include "engine/object/tag.h"

#include <algorithm>
#include <deque>

namespace quill {

namespace {

// A function-local static, because Tags in other files are constructed before main(), in any order.
std::deque<std::string>& Names() {
  static std::deque<std::string> names{"Untagged"};
  return names;
}

}  // namespace

Tag::Tag(std::string_view name) {
  auto& names = Names();
  number = static_cast<int>(std::ranges::find(names, name) - names.begin());
  if (number == static_cast<int>(names.size())) names.emplace_back(name);
}

std::optional<Tag> Tag::Find(std::string_view name) {
  if (std::ranges::find(Names(), name) == Names().end()) return std::nullopt;
  return Tag(name);
}

const std::string& Tag::Name() const { return Names()[number]; }

bool Tag::IsOneOf(std::initializer_list<Tag> tags) const {
  return std::ranges::find(tags, *this) != tags.end();
}

}  // namespace quill
