#include "tools/check/pictures.h"

#include <fnmatch.h>

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/assets/folders.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/course/scenery.h"
#include "game/play/structures/varied_look.h"
#include "tools/check/report.h"

namespace quill {

namespace {

using Names = std::set<std::string, std::less<>>;

using Line = std::vector<std::string>;  // the words of a line

std::vector<Line> ReadList(const char* name) {
  std::vector<Line> lines;
  std::ifstream file(AssetsFolder() / "art" / name);
  for (std::string text; std::getline(file, text);) {
    std::istringstream words(text.substr(0, text.find('#')));
    Line line{std::istream_iterator<std::string>(words), {}};
    if (!line.empty()) lines.push_back(std::move(line));
  }
  return lines;
}

// The first line that matches a picture counts. So an unused line is misspelled, or stands below a more
// general one.
void CheckAtlasPageList(const Names& sprites) {
  std::vector<Line> unused = ReadList("pages.txt");
  const std::vector<Line> lines = unused;
  for (const std::string& sprite : sprites) {
    const auto fits = [&](const Line& line) { return fnmatch(line[0].c_str(), sprite.c_str(), 0) == 0; };
    if (const auto found = std::ranges::find_if(lines, fits); found != lines.end())
      std::erase(unused, *found);
  }
  for (const Line& line : unused)
    ReportError("art/pages.txt", "", fmt::format("no sprite matches the line \"{}\"", line[0]));
}

std::set<std::string> ReadSceneryList(const Names& sprites) {
  std::set<std::string> names;
  for (const Line& words : ReadList("scenery.txt"))
    for (std::size_t i = 1; i < words.size(); ++i) {
      const std::string& name = *names.insert(words[0] + "/" + words[i]).first;
      if (!sprites.contains(name))
        ReportError("art/scenery.txt", words[0], fmt::format("there is no picture \"{}\"", words[i]));
    }
  return names;
}

// The bake softens the contours of all sprites that scenery.txt lists. Reports scenery that isn't listed, and
// sprites of physics bodies that are.
void CheckSoftContours(const std::vector<const Template*>& templates, const std::set<std::string>& listed) {
  std::set<std::string> standing, solid;
  for (const Template* each : templates)
    for (const SpriteRenderer* picture : each->Prototype().GetAllInChildren<SpriteRenderer>(true)) {
      if (!picture->sprite) continue;
      if (picture->Get<Scenery>()) standing.insert(picture->sprite->name);
      if (!picture->Get<Body>()) continue;
      solid.insert(picture->sprite->name);
      if (const auto* looks = picture->Get<VariedLook>())
        for (const Sprite* other : looks->sprites) solid.insert(other->name);
    }
  for (const std::string& name : standing)
    if (name.starts_with("objects/") && !listed.contains(name) && !solid.contains(name))
      ReportError("art/scenery.txt", "", name + " can't be hit, so it must be listed");
  for (const std::string& name : solid)
    if (listed.contains(name))
      ReportError("art/scenery.txt", name.substr(0, name.rfind('/')),
                  name + " can be hit, so it must not be listed");
}

}  // namespace

void CheckPictureLists(const std::vector<const Template*>& templates, const Names& sprites) {
  CheckAtlasPageList(sprites);
  CheckSoftContours(templates, ReadSceneryList(sprites));
}

}  // namespace quill
