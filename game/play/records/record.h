// Functions that create an object of a level from its record, which is one entry in the lists of
// `LevelRecords`.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json.h"
#include "engine/data/vec2.h"
#include "game/profile/progress/played_level.h"

namespace quill {
class Component;
class SceneObject;
}  // namespace quill

namespace quill::Records {

// A section of assets/data/level_records.json.
const Json& Rules(std::string_view section);

// The names of the lists that fill the stages of a level, in the order in which they are read. They depend on
// the season.
std::vector<std::string> NamesOfRecordLists(const PlayedLevel& level);
// The list of records inside a collection, which is an object with a single member of any name.
const Json& RecordsIn(const Json& collection);

std::string TemplateOf(const Json& kind, const Json& record);
// Creates the object of a record. It stays inactive, so that its components start with the record's values.
SceneObject* CreateObject(const Json& kind, const Json& record, SceneObject& parent);

// Uses ropes, welds and hinges. Call this when all objects of the stage exist, because records identify them
// only by kind and position.
void ConnectToOtherObjects(SceneObject& object, const Json& record);
// Creates an enemy shield and its generators.
void MakeShield(const Json& record, SceneObject& parent);

// A field of a component, or a part of such a field.
struct Field {
  Component* component;
  std::string name, part;
};
// Searches the components of an object and its children, parents first.
std::optional<Field> FindField(const SceneObject& object, const std::string& name);
// Sets a field of a component in the object's tree. Returns false if no component has the field.
bool Set(const SceneObject& object, const std::string& name, const Json& value);
// True if records use this field name in a way of their own, not as the component's field of that name.
bool HasSpecialMeaning(std::string_view field);

const Json& Member(const Json& object, std::string_view name);  // null if there is none
Vec2 ToVec2(const Json& position);                              // from two or more numbers; null gives zero

}  // namespace quill::Records
