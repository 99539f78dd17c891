#include "game/profile/progress/played.h"

#include "engine/assets/assets.h"
#include "engine/data/number.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/ladder.h"
#include "game/profile/progress/tower_loan.h"

namespace quill {

namespace {

constexpr std::string_view towerPrefix = "Tower_";
// Level numbers of trials and of levels that aren't on a map. They are high enough to skip the tutorials.
constexpr int trialsNumber = 2, yardsNumber = 10;

std::string AddressOf(const std::string& name) { return "Level_" + name; }

// The remote configuration can replace a level. Returns the replacement's name, or an empty text.
std::string ListedName(int number) {
  const auto& list = RemoteData::Levels;
  if (!list || number < 1 || number > std::ssize(list->Levels)) return "";
  const std::string& name = list->Levels[number - 1].LevelName;
  return Assets::Has(AddressOf(name)) ? name : "";
}

}  // namespace

Played Played::Trial(const AnyItem& item) {
  return {.kind = Kind::Trial, .number = trialsNumber, .tried = item, .name = ItemOf(item).trialLevel};
}

Played Played::Named(const std::string& name) {
  if (name.starts_with(towerPrefix))
    return {.kind = Kind::Tower, .number = ReadWholeNumber(name.substr(towerPrefix.size())).value_or(0)};
  const auto number = ReadWholeNumber(name);
  return number ? Played{.number = *number} : Played{.number = yardsNumber, .name = name};
}

int Played::Season() const {
  const bool isOnIsland = IsIsland() && number >= 1 && number <= Ladder::islands.length;
  return isOnIsland ? (number - 1) / levelsInSeason + 1 : 1;
}

// The pigeon adds rockets, except in the tower.
int Played::ShotsFor(const Weapon& weapon) const {
  if (IsTower()) return TowerLoan::Bullets(number);
  const PlayerProgress* progress = PlayerProgress::Instance();
  return weapon.ShotsWith(progress ? progress->GetPet() : nullptr);
}

std::string Played::Name() const {
  if (IsTrial() || !name.empty()) return name;
  if (IsTower()) return std::string(towerPrefix) + std::to_string(number);
  const std::string listed = ListedName(number);
  return listed.empty() ? std::to_string(number) : listed;
}

std::string Played::Address() const { return AddressOf(Name()); }
bool Played::Exists() const { return Assets::Has(Address()); }

}  // namespace quill
