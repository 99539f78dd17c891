// Loads every text file under assets/ as the game does, and reports names that don't resolve (fields,
// methods, children, templates, sprites, sounds, texts), each with file and line.
#include <iostream>
#include <set>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/ui/frame.h"
#include "engine/ui/graphic.h"
#include "game/play/level/enemy.h"
#include "game/profile/progress/level_series.h"
#include "tools/check/names.h"
#include "tools/check/pictures.h"
#include "tools/check/report.h"
#include "tools/check/rigs.h"
#include "tools/check/tables.h"
#include "tools/check/texts.h"

namespace quill {

namespace {

namespace fs = std::filesystem;

std::string FileAndLineOf(const ReadContext& context, std::string_view message) {
  const fs::path file = FileOf(context.file);
  if (file.extension() != ".csv") return FindErrorLocation(file, context.place, message);
  return fmt::format("assets/{}:{}", context.file,
                     1 + std::stoi(context.place.substr(context.place.find(' '))));
}

// Assets::TemplateNames() doesn't list scenes, although they are templates, too.
std::vector<std::unique_ptr<Template>> ReadScenes() {
  std::vector<std::unique_ptr<Template>> scenes;
  for (const fs::path& file : FilesIn(AssetsFolder() / "scenes", ".json"))
    if (const auto text = ReadJsonFile(file))
      scenes.push_back(
          std::make_unique<Template>(fs::relative(file, AssetsFolder()), *text, &Assets::Template));
  return scenes;
}

// Many templates share a figure, so each problem is reported only for the first of them.
void CheckAnimations(const std::vector<const Template*>& templates) {
  std::set<std::string> told;
  for (const Template* each : templates)
    for (const std::string& missing : FindAnimationErrors(each->Prototype()))
      if (told.insert(missing).second) ReportError(FileOf(*each), "", missing);
}

std::set<std::string> FindBaseTemplates(const std::vector<const Template*>& templates) {
  std::set<std::string> bases;
  for (const Template* each : templates)
    for (const TemplateName& base : Assets::BasesIn(ReadJsonFile(FileOf(*each)).value_or(Json::object())))
      bases.insert(base);
  return bases;
}

// Only templates that others are based on may have a figure without a rig.
void CheckFiguresHaveRigs(const std::vector<const Template*>& templates, const std::set<std::string>& bases) {
  for (const Template* each : templates)
    for (const Figure* figure : each->Prototype().GetAllInChildren<Figure>(true))
      if (figure->rig.empty() && !bases.contains(each->Name()))
        ReportError(FileOf(*each), figure->Object().name + ": Figure", "has no rig");
}

// A template that is based on another kind of enemy inherits that enemy's component. The object would then
// act as two enemies at once.
void CheckEnemies(const std::vector<const Template*>& templates) {
  for (const Template* each : templates)
    for (const Enemy* enemy : each->Prototype().GetAllInChildren<Enemy>(true))
      if (const auto all = enemy->Object().GetAll<Enemy>(); all.size() > 1 && all[0] == enemy)
        ReportError(FileOf(*each), enemy->Object().name,
                    fmt::format("has two enemy components, {} and {}; remove one with null",
                                all[0]->TypeOfThis().name, all[1]->TypeOfThis().name));
}

// The game can start a level beyond the last one, but no map leads there, and it looks like the first island.
void CheckLevelsAreOnMaps(const std::vector<const Template*>& templates) {
  constexpr std::string_view prefix = "Level_";
  for (const Template* each : templates) {
    if (!each->Name().starts_with(prefix)) continue;
    const PlayedLevel level = PlayedLevel::FromName(each->Name().substr(prefix.size()));
    if (const int last = LevelSeries::Of(level).length; level.number > last)
      ReportError(FileOf(*each), "", fmt::format("is on no map, because the last level is {}", last));
  }
}

// A graphic without a UiFrame usually comes from a typo: the template was meant to change a child of its
// base, whose name differs.
void CheckUiFrames(const std::vector<const Template*>& templates) {
  for (const Template* each : templates)
    for (const Graphic* graphic : each->Prototype().GetAllInChildren<Graphic>(true))
      if (!graphic->Get<UiFrame>())
        ReportError(
            FileOf(*each), graphic->Object().name,
            fmt::format("has a {} but no UiFrame; is its name misspelled?", graphic->TypeOfThis().name));
}

// Whether the baked files are newer than all their sources.
bool AreBakedFilesCurrent() {
  const auto baked = fs::last_write_time(BakedFolder() / "done");
  for (const char* folder : {"art", "sounds", "music", "fonts"})
    for (const auto& entry : fs::recursive_directory_iterator(AssetsFolder() / folder))
      if (entry.last_write_time() > baked) return false;
  return true;
}

}  // namespace

}  // namespace quill

int main() {
  using namespace quill;
  if (!std::filesystem::exists(BakedFolder() / "done")) {
    std::cerr << "Pictures and sounds have not been baked yet. Run: ninja -C build check_assets\n";
    return 1;
  }
  if (!std::filesystem::exists(AssetsFolder().parent_path() / "game")) {
    std::cerr << "The folders engine and game must be next to assets, because code refers to assets too\n";
    return 1;
  }
  if (!AreBakedFilesCurrent())
    std::cout
        << "Some pictures or sounds have changed since the last bake. Run: ninja -C build check_assets\n";
  if (!CheckFigureFiles()) return 1;
  onNameRead = CheckName;
  ReadContext::locate = FileAndLineOf;
  const auto scenes = ReadScenes();
  std::vector<const Template*> all;
  for (const auto& each : scenes) all.push_back(each.get());
  for (const std::string& address : Assets::TemplateNames())
    if (const Template* each = Assets::Template(address)) all.push_back(each);
  CheckAnimations(all);
  const std::set<std::string> bases = FindBaseTemplates(all);
  CheckFiguresHaveRigs(all, bases);
  CheckNamesInCode();
  CheckTexts(all, bases);
  CheckTablesAndSettings(all);
  CheckPictureLists(all, KnownSprites());
  CheckEnemies(all);
  CheckLevelsAreOnMaps(all);
  CheckUiFrames(all);
  CheckRigs(all, KnownSprites());
  std::cout << fmt::format("checked {} templates, levels and scenes: {} problems\n", all.size(),
                           Log::ErrorCount());
  return Log::ErrorCount() > 0;
}
