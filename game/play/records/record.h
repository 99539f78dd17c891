// One record of a level, and the object that it becomes.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json.h"
#include "engine/data/vec2.h"
#include "game/profile/progress/played.h"

namespace quill {
class Component;
class SceneObject;
}  // namespace quill

namespace quill::Records {

// A section of assets/data/level_records.json.
const Json& Rules(std::string_view section);

// What fills the stages of a level, in this order: each season has its own.
std::vector<std::string> ListsOf(const Played& level);
// The records of a collection, whatever it calls them.
const Json& In(const Json& collection);

std::string TemplateOf(const Json& kind, const Json& record);
// Still switched off, so that its components begin with the record's values.
SceneObject* Make(const Json& kind, const Json& record, SceneObject& parent);

// Once all objects of its stage stand: what it hangs on, is welded to, or turns at. Records know others only
// by kind and place.
void Tie(SceneObject& object, const Json& record);
// A bubble, and the bottles that feed it.
void MakeShield(const Json& record, SceneObject& parent);

// A field of one of the object's components, the nearest that has it, or a part of such a field.
struct Field {
  Component* component;
  std::string name, part;
};
std::optional<Field> FindField(const SceneObject& object, const std::string& name);
bool Set(const SceneObject& object, const std::string& name, const Json& value);  // false where none has it
bool HasMeaningOfItsOwn(std::string_view field);                                  // in records

const Json& Member(const Json& object, std::string_view name);  // null where there is none
Vec2 ToVec2(const Json& place);                                 // of three numbers; null is zero

}  // namespace quill::Records
