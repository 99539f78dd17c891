// A label that code uses to tell kinds of objects apart. Templates can only use tags that
// are declared in code:
//
//   inline const Tag Lamp{"Lamp"};  // allows "tag": "Lamp" in templates
//   if (other.tag == Lamp) …
#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

namespace quill {

class Tag {
 public:
  Tag() = default;  // "Untagged"
  explicit Tag(std::string_view name);

  static std::optional<Tag> Find(std::string_view name);
  const std::string& Name() const;

  bool operator==(const Tag&) const = default;
  bool IsOneOf(std::initializer_list<Tag> tags) const;

 private:
  int number = 0;
};

}  // namespace quill
