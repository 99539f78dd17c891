// One field of a level's records, and the place in an object's text that says the same. Most are fields of a
// component under their own name; level_records.json tells of the others.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json.h"
#include "engine/data/vec2.h"

namespace quill {

class SceneObject;

class RecordField {
 public:
  // `prototype` is what the object is without its own text.
  RecordField(const SceneObject& prototype, const std::string& name);

  void Write(const Json& value, Json& object) const;
  Json Read(const Json& object) const;  // nothing where the text leaves it to the template

 private:
  Json ToText(const Json& value, const Json& object) const;
  Json ToRecord(const Json& text, const Json& object) const;

  const Json& rule;
  std::string as;
  bool isList = false;                     // with a place for each entry
  std::vector<Json::json_pointer> places;  // none where nobody knows the field
};

// A section of level_records.json.
const Json& RecordRules(std::string_view section);

// Records tell places in the world, children are written from their parent.
Json Placed(std::string_view base, const Json& transform);
Json TransformOf(const Json& object);
void MoveInto(const Json& parent, Json& child);
void MoveOutOf(const Json& parent, Json& child);
Vec2 PointOf(const Json& object, Vec2 local);  // in the world

const Json& Member(const Json& object, std::string_view name);  // empty where there is none
Vec2 ToVec2(const Json& numbers);                               // of which there may be three; none is zero

}  // namespace quill
