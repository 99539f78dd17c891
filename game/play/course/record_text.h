// One record of a level, and the text that people write for the same object: each can be made from the other.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/json.h"

namespace quill::RecordText {

// What records become, by the name of the list in which they stand.
const Json& Kinds();
// The lists that fill a stage of the level being played, in this order: each season has its own.
std::vector<std::string> ListsOfLevel();

// The template that a record's choice stands for: a number, or the name itself.
std::string TemplateOf(const Json& kind, const Json& choice);

// The only list of a collection, whatever it is called.
const Json& RecordsOf(const Json& collection);

// The object stands in the world, as records do.
Json Object(const Json& kind, const Json& record);
// Nothing when the object is of another kind, or its text tells more than a record can.
std::optional<Json> Record(const Json& kind, const Json& object);

}  // namespace quill::RecordText
