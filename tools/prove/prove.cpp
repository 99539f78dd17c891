// Tells whether and how levels can be won:
//
//   prove             plays every level by the pulls in its file, under ten seeds, and mends those that broke
//   prove --check     only plays them; --seeds N takes fewer or more than ten
//   prove 4 11-20     studies these levels from scratch, and writes the pulls that win them into their files
//   prove --measure   a table: how wide their pulls are, which share of all aims clears a stage
//   prove --players   how often a simulated child and a simulated adult win each level
//
// … and how they do on the way, played by their pulls:
//
//   prove --show DIR 51   puts pictures there: 51-2b.png is stage 2 before its second shot
//   prove --views     names levels in which an enemy or a star can't be seen when its stage begins
//   prove --speed     the levels that load slowest, and those with the slowest frames
//   prove --memory 1 51   what the pictures hold in these levels, one after another
//
//   prove --weapons   compares all weapons on the same targets
//
// Levels are numbers, or names of those that have none; without any, all are taken. --at-once N copies of the
// game run, 4 otherwise; the screen is --size 2400x1200.
#include <fmt/ranges.h>

#include <charconv>
#include <filesystem>
#include <iostream>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/audio/audio_clip.h"
#include "engine/data/random.h"
#include "engine/render/screen.h"
#include "game/app/session.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_loadout.h"
#include "game/profile/progress/level_info.h"
#include "tools/prove/armoury.h"
#include "tools/prove/forks.h"
#include "tools/prove/inspection.h"
#include "tools/prove/level_file.h"
#include "tools/prove/study.h"

namespace quill {

namespace {

constexpr std::size_t rounds = 32;

// Pulls to the end and guesses the angle.
std::optional<Pull> LikeAChild(const Stage&, int) { return Pull{Random::looks.Range(5.0, 50.0), 100}; }

// Knows a good shot, but misses it by 5 degrees and 6 percent.
std::optional<Pull> LikeAnAdult(const Stage& stage, int shot) {
  if (stage.wonBy.empty()) return std::nullopt;
  const auto error = [] {  // near enough to a normal distribution
    double sum = 0;
    for (int i = 0; i < 12; ++i) sum += Random::looks.Value();
    return sum - 6;
  };
  const Pull good = stage.wonBy[shot % stage.wonBy.size()];
  const double degrees = LevelInfo::IsTowerLevel ? 0.5 : 5;  // the tower's dots show where it bounces
  return Pull{good.x + degrees * error(), std::min(good.y * (1 + 0.06 * error()), 100.0)};
}

struct Manner {
  LevelPlay::Chooser choose;
  double longestPause;
  bool hasSpareShots;
};
const Manner patient{LevelPlay::ByTheBook, LevelPlay::patience, false}, child{LikeAChild, 3.5, true},
    adult{LikeAnAdult, 3.5, true};

// More launchers than the first: what a player can afford who never paid.
void LoadSpareShots() {
  constexpr std::array<std::pair<int, int>, 4> owned{
      {{4, 4}, {11, 7}, {26, 9}, {201, 10}}};  // from a level on
  if (LevelInfo::IsTowerLevel) return;
  int spare = 0;
  for (const auto& [level, shots] : owned)
    if (LevelInfo::Level >= level) spare = shots;
  PlayerDynamicHolder::Player()->loadout->Ammo[0] += spare;
}

class Prover {
 public:
  Prover(Driver& game, std::size_t seeds, std::size_t atOnce) : game(game), seeds(seeds), atOnce(atOnce) {}

  // The levels that some seed loses.
  Levels Check(const Levels& levels) {
    Levels broken;
    const auto ends = PlayAll(levels, seeds, patient);
    for (std::size_t i = 0; i < levels.size(); ++i) {
      const std::span each(ends.begin() + i * seeds, seeds);
      if (std::ranges::all_of(each, &Game::IsWon)) continue;
      broken.push_back(levels[i]);
      fmt::print("level {}:", levels[i]);
      for (std::size_t seed = 0; seed < seeds; ++seed)
        if (!each[seed].IsWon()) fmt::print(" seed {} {};", seed + 1, Name(each[seed].ending));
      fmt::print("\n");
    }
    fmt::print("{} of {} levels are won under all seeds\n", levels.size() - broken.size(), levels.size());
    return broken;
  }

  // Whether every level can be won.
  bool Learn(const Levels& levels) {
    bool areWon = true;
    for (const std::string& level : levels) {
      const Book book = StudyLevel(game, level, static_cast<int>(seeds), atOnce);
      areWon &= !book.empty() && WritePulls(level, book);
    }
    return areWon;
  }

  void ShowPlayers(const Levels& levels) {
    const auto children = PlayAll(levels, rounds, child);
    const auto adults = PlayAll(levels, rounds, adult);
    fmt::print("of {} games each; in brackets where the others were lost, stage by stage\n", rounds);
    for (std::size_t i = 0; i < levels.size(); ++i)
      fmt::print("level {:3}: the child wins {}, the adult {}\n", levels[i],
                 Summary({children.begin() + i * rounds, rounds}),
                 Summary({adults.begin() + i * rounds, rounds}));
  }

 private:
  struct Game {
    Ending ending = Ending::Crashed;
    std::size_t stage = 0;
    bool IsWon() const { return ending == Ending::Won; }
  };

  static std::string Summary(std::span<const Game> games) {
    std::vector<int> losses;
    for (const Game& each : games) {
      losses.resize(std::max(losses.size(), each.stage + 1));
      losses[each.stage] += !each.IsWon();
    }
    return fmt::format("{:2} ({})", std::ranges::count_if(games, &Game::IsWon), fmt::join(losses, " "));
  }

  std::vector<Game> PlayAll(const Levels& levels, std::size_t times, const Manner& manner) {
    return InForks<Game>(levels.size() * times, atOnce, [&](std::size_t i) -> Game {
      Random::Seed(i % times + 1);
      LevelPlay play(game);
      const std::string& level = levels[i / times];
      if (!play.Enter(level)) return {Ending::Stuck};
      if (manner.hasSpareShots) LoadSpareShots();
      const Ending ending = play.Play(manner.choose, manner.longestPause);
      return {ending, static_cast<std::size_t>(LevelProgression::Instance()->stageIndex)};
    });
  }

  Driver& game;
  std::size_t seeds, atOnce;
};

Levels AllLevels() {
  Levels levels;
  for (const std::string_view prefix : {std::string_view(), LevelInfo::towerPrefix})
    for (int level = 1; level <= LevelInfo::seasons * LevelInfo::levelsInSeason; ++level)
      if (std::string name = fmt::format("{}{}", prefix, level); Assets::Has("Level_" + name))
        levels.push_back(std::move(name));
  return levels;
}

// "4", "11-20", "Tower_1-10", or a name.
bool AddLevels(std::string_view word, Levels& levels) {
  if (Assets::Has("Level_" + std::string(word))) {
    levels.emplace_back(word);
    return true;
  }
  const std::string_view prefix = word.substr(0, word.find_first_of("0123456789"));
  int from = 0, to = 0;
  const char* const end = word.data() + word.size();
  auto read = std::from_chars(word.data() + prefix.size(), end, from);
  if (read.ec != std::errc() || read.ptr == end || *read.ptr != '-') return false;
  read = std::from_chars(read.ptr + 1, end, to);
  if (read.ec != std::errc() || read.ptr != end) return false;
  for (; from <= to; ++from) levels.push_back(fmt::format("{}{}", prefix, from));
  return true;
}

// Or every copy of the game would open their files anew.
void FindAllSounds() {
  for (const auto& file : std::filesystem::directory_iterator(BakedFolder() / "sounds")) {
    const std::string take = file.path().stem();
    if (file.path().extension() != ".ogg") continue;
    AudioClip::Find(take);
    if (take.ends_with("-1")) AudioClip::Find(std::string_view(take).substr(0, take.size() - 2));
  }
}

}  // namespace

}  // namespace quill

int main(int count, char** words) {
  using namespace quill;
  std::size_t atOnce = 4, seeds = 10;
  std::string_view option;
  Vec2 size{2400, 1200};
  std::filesystem::path pictures;
  Levels levels;
  for (int i = 1; i < count; ++i) {
    const std::string_view word = words[i];
    if (word == "--check" || word == "--players" || word == "--weapons" || word == "--speed" ||
        word == "--views" || word == "--measure" || word == "--memory") {
      option = word;
    } else if ((word == "--at-once" || word == "--seeds") && i + 1 < count) {
      (word == "--seeds" ? seeds : atOnce) = std::max(1, std::atoi(words[++i]));
    } else if (word == "--show" && i + 1 < count) {
      option = word;
      pictures = words[++i];
    } else if (word == "--size" && i + 1 < count) {
      std::sscanf(words[++i], "%lfx%lf", &size.x, &size.y);
    } else if (!AddLevels(word, levels)) {
      std::cerr << "prove [--check|--measure|--memory|--players|--speed|--views|--weapons|--show FOLDER] "
                   "[LEVEL|FROM-TO ...] [--seeds "
                   "N] [--at-once N] "
                   "[--size 2400x1200]\n";
      return 2;
    }
  }
  const bool takesAll = levels.empty();
  if (takesAll) levels = AllLevels();

  const std::filesystem::path folder = Driver::MakeDataFolder();
  std::freopen("/dev/null", "w", stderr);  // the game's own log, hundreds of times
  if (option == "--memory") {  // hidden screens never let go of a picture; small ones are drawn fast
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    size = {400, 200};
  }
  if (option == "--show" || option == "--memory")
    Screen::Open({.width = static_cast<int>(size.x),
                  .height = static_cast<int>(size.y),
                  .hidden = option == "--show"});
  Screen::SetSize(size);
  Driver game;
  game.Open(folder, 1);
  game.Until(30, [&] { return game.IsUp(); });

  FindAllSounds();

  Prover prover(game, seeds, atOnce);
  bool areWon = true;
  if (option == "--players")
    prover.ShowPlayers(levels);
  else if (option == "--measure")
    MeasureLevels(game, levels, atOnce);
  else if (option == "--memory")
    ShowMemory(game, levels);
  else if (option == "--speed")
    ShowSpeed(game, levels, atOnce);
  else if (option == "--views")
    areWon = AreAllInView(game, levels, atOnce);
  else if (option == "--weapons")
    CompareWeapons(game, atOnce);
  else if (option == "--show")
    TakePictures(game, levels, pictures);
  else if (option == "--check")
    areWon = prover.Check(levels).empty();
  else
    areWon = prover.Learn(takesAll ? prover.Check(levels) : levels);
  Session::Close();
  std::filesystem::remove_all(folder);
  return areWon ? 0 : 1;
}
