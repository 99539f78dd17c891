#include "engine/object/fields.h"

namespace quill {

void ReadContext::Fail(std::string_view message) {
  ++errorCount;
  Log::Error("{}: {}: {}", locate ? locate(*this, message) : file, place, message);
}

std::optional<int> ReadContext::ReadEnum(const Json& value, const std::vector<EnumName>& members) {
  for (const EnumName& each : members)
    if (value.is_string() ? each.name == value.get_ref<const std::string&>()
                          : value.is_number() && each.value == value.get<int>())
      return each.value;
  Fail(value.dump() + " is none of " + MemberList(members));
  return std::nullopt;
}

void ReadContext::ReadReference(const Json& path, std::function<bool(SceneObject* found)> set) {
  Defer([path = path.get<std::string>(), set = std::move(set)](ReadContext& later) {
    if (!set(later.Resolve(path))) later.Fail("\"" + path + "\" does not resolve");
  });
}

template <>
void FieldTraits<bool>::Read(const Json& value, bool& field, ReadContext&) {
  field = value.get<bool>();
}

template <>
void FieldTraits<int>::Read(const Json& value, int& field, ReadContext&) {
  field = value.get<int>();
}

template <>
void FieldTraits<double>::Read(const Json& value, double& field, ReadContext&) {
  field = value.get<double>();
}

template <>
void FieldTraits<std::string>::Read(const Json& value, std::string& field, ReadContext&) {
  field = value.get<std::string>();
}

template <>
void FieldTraits<Vec2>::Read(const Json& value, Vec2& field, ReadContext&) {
  field = value.is_array() ? Vec2{value.at(0).get<double>(), value.at(1).get<double>()}
                           : Vec2{value.get<double>(), value.get<double>()};
}

template <>
void FieldTraits<Rect>::Read(const Json& value, Rect& field, ReadContext&) {
  field = {{value.at(0).get<double>(), value.at(1).get<double>()},
           {value.at(2).get<double>(), value.at(3).get<double>()}};
}

template <>
void FieldTraits<Color>::Read(const Json& value, Color& field, ReadContext&) {
  field = Color::FromHex(value.get_ref<const std::string&>());
}

template <>
void FieldTraits<Tag>::Read(const Json& value, Tag& field, ReadContext& context) {
  const auto found = Tag::Find(value.get_ref<const std::string&>());
  if (!found) return context.Fail("no code uses the tag " + value.dump());
  field = *found;
}

}  // namespace quill
