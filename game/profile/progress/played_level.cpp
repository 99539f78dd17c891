#include "game/profile/progress/played_level.h"

#include "engine/assets/assets.h"
#include "engine/data/number.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/tower_loan.h"

namespace quill {

namespace {

constexpr std::string_view towerPrefix = "Tower_";
// Level numbers of trials and of levels that aren't on a map. They are high enough to skip the tutorials.
constexpr int trialsNumber = 2, yardsNumber = 10;

std::string FileNameOf(const std::string& name) { return "Level_" + name; }

// The remote configuration can replace a level. Returns the replacement's name, or an empty text.
std::string NameOfLevelReplacing(int number) {
  const auto& list = RemoteData::Levels;
  if (!list || number < 1 || number > std::ssize(list->Levels)) return "";
  const std::string& name = list->Levels[number - 1].LevelName;
  return Assets::Has(FileNameOf(name)) ? name : "";
}

}  // namespace

PlayedLevel PlayedLevel::Trial(const AnyItem& item) {
  return {.kind = Kind::Trial, .number = trialsNumber, .tried = item, .name = ItemOf(item).trialLevel};
}

PlayedLevel PlayedLevel::FromName(const std::string& name) {
  if (name.starts_with(towerPrefix))
    return {.kind = Kind::Tower, .number = ReadWholeNumber(name.substr(towerPrefix.size())).value_or(0)};
  const auto number = ReadWholeNumber(name);
  return number ? PlayedLevel{.number = *number} : PlayedLevel{.number = yardsNumber, .name = name};
}

int PlayedLevel::Season() const {
  const bool isOnIsland = IsIsland() && number >= 1 && number <= LevelSeries::islands.length;
  return isOnIsland ? (number - 1) / levelsInSeason + 1 : 1;
}

// The pet pigeon adds rockets, except in the tower.
int PlayedLevel::ShotsFor(const Weapon& weapon) const {
  if (IsTower()) return TowerLoan::Bullets(number);
  const PlayerProgress* progress = PlayerProgress::Instance();
  return weapon.ShotsWith(progress ? progress->GetPet() : nullptr);
}

std::string PlayedLevel::Name() const {
  if (IsTrial() || !name.empty()) return name;
  if (IsTower()) return std::string(towerPrefix) + std::to_string(number);
  const std::string listed = NameOfLevelReplacing(number);
  return listed.empty() ? std::to_string(number) : listed;
}

std::string PlayedLevel::FileName() const { return FileNameOf(Name()); }
bool PlayedLevel::Exists() const { return Assets::Has(FileName()); }

}  // namespace quill
