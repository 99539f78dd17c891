// Reads the text files under assets/ and reports mistakes in them by file and line.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/template.h"

namespace quill {

std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder, std::string_view ending);
std::string TextOf(const std::filesystem::path& file);
std::filesystem::path FileOf(const std::string& address);  // the file of a template
inline std::filesystem::path FileOf(const Template& read) { return FileOf(read.Name()); }

// Returns the file and line of an error, such as "assets/rigs/play/archer.json:12". That is the line with the
// last quoted word of the message. If the file doesn't contain this word, searches for the words of `place`
// ("Bow: BowString.muzzle") one after another, and returns the line of the last one.
std::string FindErrorLocation(const std::filesystem::path& file, std::string_view place,
                              std::string_view message);

// Whether the file contains the last quoted word of the message.
bool ContainsQuotedWord(const std::filesystem::path& file, std::string_view message);

// Logs an error. `file` is absolute or relative to assets/. Repeated errors are logged once.
void ReportError(const std::filesystem::path& file, std::string_view place, std::string_view message);

}  // namespace quill
