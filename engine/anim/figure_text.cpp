// Reads the text of a figure's file and merges it with its base.
#include <algorithm>
#include <stdexcept>

#include "engine/anim/figure_reader.h"
#include "engine/assets/folders.h"

namespace quill {

void FailReading(const std::string& message) { throw std::runtime_error(message); }

std::vector<std::string> WordsOf(const std::string& text) {
  std::vector<std::string> words;
  std::size_t from = 0;
  while ((from = text.find_first_not_of(' ', from)) != std::string::npos) {
    const auto end = std::min(text.find(' ', from), text.size());
    words.push_back(text.substr(from, end - from));
    from = end;
  }
  return words;
}

const Json& ObjectOrEmpty(const Json& text, const char* key) {
  static const Json nothing = Json::object();
  const auto found = text.find(key);
  return found == text.end() ? nothing : *found;
}

namespace {

constexpr int maxBases = 20;

// Merges a file's parts into those of its base. null removes a part, or one of its fields.
Json MergedParts(Json under, const Json& over) {
  for (const auto& [name, part] : over.items()) {
    if (part.is_null()) {
      under.erase(name);
      continue;
    }
    Json& merged = under[name];
    if (merged.is_null()) merged = Json::object();
    for (const auto& [key, value] : part.items()) {
      if (value.is_null())
        merged.erase(key);
      else
        merged[key] = value;
    }
  }
  return under;
}

Json Merged(Json under, const Json& over) {
  Json merged = Json::object();
  merged["parts"] = MergedParts(ObjectOrEmpty(under, "parts"), ObjectOrEmpty(over, "parts"));
  merged["clips"] = ObjectOrEmpty(under, "clips");
  for (const auto& [name, clip] : ObjectOrEmpty(over, "clips").items()) {
    if (clip.is_null())
      merged["clips"].erase(name);
    else
      merged["clips"][name] = clip;
  }
  const Json& source = over.contains("animator") ? over : under;
  if (source.contains("animator")) merged["animator"] = source["animator"];
  return merged;
}

std::optional<Json> ReadWithBases(const std::string& name, int depth) {
  if (depth > maxBases) FailReading("is its own base");
  auto text = ReadJsonFile(RigFile(name));
  if (!text) return std::nullopt;
  if (!text->is_object()) FailReading("a rig must be a JSON object");
  std::string base;
  if (text->contains("base"))
    base = text->at("base").get<std::string>();
  else if (text->contains("rig"))
    base = "rig-" + text->at("rig").get<std::string>();
  else
    return Merged(Json::object(), *text);
  const auto under = ReadWithBases(base, depth + 1);
  return under ? std::optional(Merged(*under, *text)) : std::nullopt;
}

}  // namespace

std::optional<Json> ReadFigureText(const std::string& name) { return ReadWithBases(name, 0); }

}  // namespace quill
