// Plays levels to test, study and measure them; see `usage`.
#include <fmt/format.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <iostream>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/audio/audio_clip.h"
#include "engine/render/screen.h"
#include "game/app/session.h"
#include "game/profile/progress/level_series.h"
#include "tools/prove/aims.h"
#include "tools/prove/alone.h"
#include "tools/prove/inspection.h"
#include "tools/prove/prover.h"
#include "tools/prove/sight.h"
#include "tools/prove/study.h"
#include "tools/prove/weapons.h"

namespace quill {

namespace {

constexpr const char* usage =
    R"(Checks that levels can be won. Each level's file stores winning pulls (angle and strength of a shot).

  prove               replays the stored pulls of all levels, and searches new ones for those that fail
  prove 4 11-20       searches new pulls for these levels and writes them into their files
  prove --check       only replays the pulls
  prove --looks       names levels that cosmetic effects (Random::cosmetic) change
  prove --measure     how precisely the pulls must be aimed, and how many of all possible aims clear a stage
  prove --players     how often a simulated child and a simulated adult win
  prove --aims        how many stages the same pull clears, per island or for the given levels

More checks:

  prove --show DIR 51 saves screenshots; 51-2b.png is stage 2 before its second shot
  prove --alone       plays a minute without shooting and names what goes wrong: enemies that float, die, leave
                      the stage, get stuck or never hit, stars that are collected
  prove --views       names what can't be seen when a stage begins: off screen, or hidden by the display
  prove --speed       the levels that load slowest, and those with the slowest frames
  prove --memory 1 51 the memory that pictures use in these levels, one after another
  prove --weapons     compares all weapons on the same targets; takes several minutes

Levels are numbers, ranges or names, such as 12, 11-20 or Tower_3. Without any, all levels are checked.

  --seeds N           replays with N random seeds instead of 10
  --at-once N         runs N copies of the game in parallel instead of 4
  --size 2400x1200    the size of the screen
)";

constexpr std::string_view plainCommands[]{"--aims",   "--alone",   "--check", "--looks", "--measure",
                                           "--memory", "--players", "--speed", "--views", "--weapons"};

struct Options {
  std::string_view command;
  Levels levels;
  std::size_t gamesAtOnce = 4, seeds = 10;
  Vec2 size{2400, 1200};
  std::filesystem::path pictures;
};

Levels AllLevels() {
  Levels levels;
  for (const auto kind : {PlayedLevel::Kind::Island, PlayedLevel::Kind::Tower})
    for (int number = 1; number <= LevelSeries::islands.length; ++number)
      if (const PlayedLevel level{.kind = kind, .number = number}; level.Exists())
        levels.push_back(level.Name());
  return levels;
}

// Accepts "4", "11-20", "Tower_1-10" and names.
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

bool ReadOptions(std::span<char* const> words, Options& options) {
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string_view word = words[i];
    const bool isLast = i + 1 == words.size();
    if (std::ranges::count(plainCommands, word)) {
      options.command = word;
    } else if ((word == "--at-once" || word == "--seeds") && !isLast) {
      (word == "--seeds" ? options.seeds : options.gamesAtOnce) = std::max(1, std::atoi(words[++i]));
    } else if (word == "--show" && !isLast) {
      options.command = word;
      options.pictures = words[++i];
    } else if (word == "--size" && !isLast) {
      std::sscanf(words[++i], "%lfx%lf", &options.size.x, &options.size.y);
    } else if (!AddLevels(word, options.levels)) {
      return false;
    }
  }
  return true;
}

void PrepareWindow(const Options& options) {
  Vec2 size = options.size;
  const bool isHidden = options.command == "--show";
  if (options.command == "--memory") {
    // A `hidden` screen never unloads pictures, so a normal window is opened with SDL's offscreen driver. It
    // is small to save time.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    size = {400, 200};
  }
  if (isHidden || options.command == "--memory")
    Screen::Open({.width = static_cast<int>(size.x), .height = static_cast<int>(size.y), .hidden = isHidden});
  Screen::SetSize(size);
}

// Without this, every fork of the game would open the sound files again.
void PreloadAllSounds() {
  for (const auto& file : std::filesystem::directory_iterator(BakedFolder() / "sounds")) {
    const std::string take = file.path().stem();
    if (file.path().extension() != ".ogg") continue;
    AudioClip::Find(take);
    if (take.ends_with("-1")) AudioClip::Find(std::string_view(take).substr(0, take.size() - 2));
  }
}

Levels LevelsOf(const Options& options) { return options.levels.empty() ? AllLevels() : options.levels; }

// Reads the levels while errors are still logged. Without this, a level with an unknown component, for
// example, would look like one that can't be won.
void PreloadLevels(const Options& options) {
  for (const std::string& each : LevelsOf(options)) Assets::Template("Level_" + each);
}

// Returns false if the command finds levels with faults.
bool Run(Driver& game, const Options& options) {
  const std::string_view command = options.command;
  const Levels levels = LevelsOf(options);
  Prover prover(game, options.seeds, options.gamesAtOnce);
  if (command == "--check") return prover.Check(levels).empty();
  if (command == "--looks") return prover.CheckCosmetics(levels);
  if (command == "--views") return InspectStages(game, levels, 1, options.gamesAtOnce, FindHiddenTargets);
  if (command == "--alone")
    return InspectStages(game, levels, options.seeds, options.gamesAtOnce, FindIdleProblems);
  if (command.empty())
    return prover.StoreWinningPulls(options.levels.empty() ? prover.Check(levels) : levels);
  if (command == "--aims") PrintWinsByPull(game, levels, options.gamesAtOnce, !options.levels.empty());
  if (command == "--players") prover.PrintWinsOfPlayers(levels);
  if (command == "--measure") PrintDifficulty(game, levels, options.gamesAtOnce);
  if (command == "--memory") PrintMemory(game, levels);
  if (command == "--speed") MeasureAndPrintSpeed(game, levels, options.gamesAtOnce);
  if (command == "--weapons") CompareWeapons(game, options.gamesAtOnce);
  if (command == "--show") TakePictures(game, levels, options.pictures);
  return true;
}

}  // namespace

}  // namespace quill

int main(int count, char** words) {
  using namespace quill;
  Options options;
  if (!ReadOptions({words + 1, words + count}, options)) {
    std::cout << usage;
    return 2;
  }
  if (!std::filesystem::exists(BakedFolder() / "done")) {
    std::cerr << "Pictures and sounds have not been baked yet. Run: ninja -C build baked\n";
    return 1;
  }
  spdlog::set_level(spdlog::level::err);
  PreloadLevels(options);
  const std::filesystem::path folder = Driver::MakeTemporaryDataFolder();
  std::freopen("/dev/null", "w", stderr);  // hides the log of the hundreds of games
  PrepareWindow(options);
  Driver game;
  game.Open(folder, 1);
  game.Until(30, [&] { return game.IsGameReady(); });
  PreloadAllSounds();
  const bool isFine = Run(game, options);
  Session::Close();
  std::filesystem::remove_all(folder);
  return isFine ? 0 : 1;
}
