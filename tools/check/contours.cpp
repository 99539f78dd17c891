#include "tools/check/contours.h"

#include <fstream>
#include <set>
#include <sstream>

#include "engine/assets/folders.h"
#include "engine/data/log.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/course/scenery.h"
#include "game/play/structures/varied_look.h"

namespace quill {

namespace {

std::set<std::string> ListedScenery() {
  std::set<std::string> names;
  std::ifstream file(AssetsFolder() / "art/scenery.txt");
  for (std::string line; std::getline(file, line);) {
    std::istringstream words(line.substr(0, line.find('#')));
    std::string sheet;
    words >> sheet;
    for (std::string id; words >> id;) names.insert(sheet + "/" + id);
  }
  return names;
}

}  // namespace

void CheckContours(const std::vector<const Template*>& templates) {
  const std::set<std::string> listed = ListedScenery();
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
      Log::Error("art/scenery.txt: {} only stands about, and is missing", name);
  for (const std::string& name : solid)
    if (listed.contains(name)) Log::Error("art/scenery.txt: {} can be hit, and needs its ink", name);
}

}  // namespace quill
