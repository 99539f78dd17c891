// Reads a figure's file, whose tables assets/rigs/README.md describes. What is wrong with one is thrown.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/json.h"

namespace quill {

class FigureFile;

// The text of assets/rigs/NAME.json, laid over that of its base or rig. Nothing, after a line in the log,
// when one of them cannot be read.
std::optional<Json> ReadFigureText(const std::string& name);

void ReadClips(const Json& clips, FigureFile& file);
void ReadAnimator(const Json& animator, FigureFile& file);  // after the clips that it plays

// --- What both of them need
[[noreturn]] void FailReading(const std::string& message);
std::vector<std::string> WordsOf(const std::string& text);
const Json& RecordIn(const Json& text, const char* key);  // empty where there is none

}  // namespace quill
