// Functions that read a figure's file. assets/rigs/README.md describes the format. They throw on errors.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/json.h"

namespace quill {

class FigureFile;

// The text of assets/rigs/**/NAME.json, merged with that of its base or rig. Returns nothing when one of them
// can't be read, which is logged.
std::optional<Json> ReadFigureText(const std::string& name);

void ReadClips(const Json& clips, FigureFile& file);
void ReadAnimator(const Json& animator, FigureFile& file);  // call it after ReadClips

// --- Helpers for ReadClips and ReadAnimator
[[noreturn]] void FailReading(const std::string& message);
std::vector<std::string> WordsOf(const std::string& text);
const Json& ObjectOrEmpty(const Json& text, const char* key);  // an empty record when there is none

}  // namespace quill
