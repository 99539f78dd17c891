// One record of a level, written as people write its object.
#pragma once

#include <string_view>

#include "engine/data/json.h"
#include "engine/data/vec2.h"

namespace quill::RecordText {

// What records lists become, by the list's name, in the order in which a stage is filled.
const Json& Kinds();

// Empty where there is none.
const Json& Member(const Json& object, std::string_view name);
// The only list of a collection, whatever it is called.
const Json& RecordsOf(const Json& collection);

Json Placed(std::string_view base, const Json& transform);
Json Object(const Json& kind, const Json& record);

// Where `local` of the object lies in the world.
Vec2 PointOf(const Json& object, Vec2 local);
Vec2 ToVec2(const Json& numbers);  // of which there may be three; none is zero

}  // namespace quill::RecordText
