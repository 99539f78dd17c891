#include "engine/data/csv.h"

#include <fstream>

#include "engine/data/log.h"

namespace quill {

namespace {

// Reads one row. Quoted cells may contain commas and line breaks. Returns false at the end of the file.
bool ReadRow(std::istream& stream, std::vector<std::string>& cells) {
  cells.clear();
  if (stream.peek() == std::char_traits<char>::eof()) return false;
  std::string cell;
  bool quoted = false;
  for (int each = stream.get(); each != std::char_traits<char>::eof(); each = stream.get()) {
    if (each == '"') {
      if (quoted && stream.peek() == '"')
        cell += static_cast<char>(stream.get());
      else
        quoted = !quoted;
    } else if (quoted || (each != ',' && each != '\n' && each != '\r')) {
      cell += static_cast<char>(each);
    } else if (each == ',') {
      cells.push_back(std::exchange(cell, {}));
    } else if (each == '\n') {
      break;
    }
  }
  cells.push_back(std::move(cell));
  return true;
}

Json ValueOf(const std::string& cell) {
  if (cell.find_first_not_of("0123456789.-") == std::string::npos || cell == "true" || cell == "false") {
    const Json value = Json::parse(cell, nullptr, false);
    if (!value.is_discarded()) return value;
  }
  return cell;
}

}  // namespace

std::vector<Json> ReadCsvFile(const std::filesystem::path& path) {
  std::ifstream stream(path, std::ios::binary);
  if (!stream) {
    Log::Error("{}: cannot be opened", path.string());
    return {};
  }
  std::vector<std::string> names, cells;
  ReadRow(stream, names);
  std::vector<Json> rows;
  while (ReadRow(stream, cells)) {
    if (cells.size() == 1 && cells[0].empty()) continue;
    if (cells.size() != names.size())
      Log::Error("{}: row {} has {} cells instead of {}", path.string(), rows.size() + 2, cells.size(),
                 names.size());
    Json row = Json::object();
    for (std::size_t i = 0; i < std::min(names.size(), cells.size()); ++i) {
      if (cells[i].empty() || names[i].starts_with('#')) continue;
      const auto point = names[i].find('.');
      Json& place = point == std::string::npos ? row[names[i]]
                                               : row[names[i].substr(0, point)][names[i].substr(point + 1)];
      place = ValueOf(cells[i]);
    }
    rows.push_back(std::move(row));
  }
  return rows;
}

}  // namespace quill
