// What an object counts as, for whoever meets it. A tag exists because code asks for it:
//
//   inline const Tag Lamp{"Lamp"};  // and templates may say "tag": "Lamp"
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
