#include "tools/prove/prover.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>

#include "engine/data/random.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "game/base/physics2d.h"
#include "game/devtools/forks.h"
#include "game/play/course/level_loader.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_loadout.h"
#include "game/profile/progress/played_level.h"
#include "tools/prove/level_file.h"
#include "tools/prove/study.h"

namespace quill {

namespace {

constexpr std::size_t rounds = 32;

std::optional<Pull> RandomFullPull(const Stage&, int) { return Pull{Random::cosmetic.Range(5.0, 50.0), 100}; }

// Returns a pull whose arc reaches one of the remaining enemies. Players see that arc as a dotted path.
Pull PullTowardAnEnemy(int attempt) {
  constexpr Vec2 muzzle{2, 1}, chest{0, 1};
  const std::vector<Ref<Enemy>> enemies = LevelProgression::Instance()->GetAliveEnemies();
  const Vec2 from = PlayerDynamicHolder::Player()->Object().Position() + muzzle;
  const Vec2 to = enemies[attempt % enemies.size()]->Object().Position() + chest;
  const Weapon& weapon = *PlayerDynamicHolder::Player()->loadout->ActiveWeapon();
  const double fullSpeed = LevelLoader::Instance()->defaultAimData.Max;
  const Vec2 gravity = Physics::gravity * weapon.gravityScale;
  Vec2 velocity;
  double percent = 70;
  while (!Physics2D::TryGetVelocity(from, to, fullSpeed * percent / 100, gravity, true, velocity) &&
         percent < 100)
    percent += 10;
  return {velocity.Angle(), percent};
}

// Starts with the pulls from the level's file. If enemies remain after them, alternates between aiming at one
// of these enemies and repeating a pull from the file. All pulls have a random error, with standard
// deviations of 5 degrees and 6 percent.
std::optional<Pull> PullWithAimError(const Stage& stage, int shot) {
  if (stage.wonBy.empty()) return std::nullopt;
  const auto error = [] {  // approximately a standard normal distribution
    double sum = 0;
    for (int i = 0; i < 12; ++i) sum += Random::cosmetic.Value();
    return sum - 6;
  };
  const int known = static_cast<int>(stage.wonBy.size()), more = shot - known;
  const bool isTower = PlayedLevel::Current().IsTower();
  const bool aimsAnew =
      !isTower && more >= 0 && more % 2 == 0 && !LevelProgression::Instance()->AreCurrentStageEnemiesDead();
  const Pull good =
      aimsAnew ? PullTowardAnEnemy(more / 2) : stage.wonBy[(more < 0 ? shot : more / 2) % known];
  // In the tower, players aim more precisely, because the dotted path shows where the shot bounces.
  const double degrees = isTower ? 0.5 : 5;
  return Pull{good.x + degrees * error(), std::min(good.y * (1 + 0.06 * error()), 100.0)};
}

const Prover::PlayStyle patient{LevelPlay::RecordedPull, LevelPlay::patience, false},
    child{RandomFullPull, 3.5, true}, adult{PullWithAimError, 3.5, true};

// Adds the shots of the other launchers that a player can afford by this level without spending real money.
void GiveExtraShots() {
  constexpr std::array<std::pair<int, int>, 4> owned{
      {{4, 4}, {11, 7}, {26, 9}, {201, 10}}};  // first level, number of shots
  if (PlayedLevel::Current().IsTower()) return;
  int spare = 0;
  for (const auto& [level, shots] : owned)
    if (PlayedLevel::Current().number >= level) spare = shots;
  PlayerDynamicHolder::Player()->loadout->Ammo[0] += spare;
}

// Two games took the same course if these checksums of all bodies' positions and angles are equal.
double PositionsChecksum() {
  double sum = 0;
  for (const Body* each : World::FindAll<Body>())
    sum += each->Object().Position().Length() + std::abs(each->Object().Angle());
  return sum;
}

}  // namespace

Levels Prover::Check(const Levels& levels) {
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
  fmt::print("{} of {} levels are won with all seeds\n", levels.size() - broken.size(), levels.size());
  return broken;
}

bool Prover::CheckCosmetics(const Levels& levels) {
  constexpr std::size_t times = 3;
  const auto courses = InForks<double>(levels.size() * times, gamesAtOnce, [&](std::size_t i) {
    Random::Seed(1);
    Random::cosmetic = Random::Stream(i % times + 1);
    LevelPlay play(game);
    double course = 0;
    const auto note = [&course](const Stage& stage, int shot) {
      course += PositionsChecksum();
      return LevelPlay::RecordedPull(stage, shot);
    };
    if (play.Enter(levels[i / times])) play.Play(note, LevelPlay::patience);
    return course + PositionsChecksum();
  });
  bool isFine = true;
  for (std::size_t i = 0; i < levels.size(); ++i) {
    const std::span each(courses.begin() + i * times, times);
    if (each[0] > 0 && std::ranges::count(each, each[0]) == times) continue;
    isFine = false;
    fmt::print("level {}: cosmetic effects change how it plays out\n", levels[i]);
  }
  return isFine;
}

bool Prover::StoreWinningPulls(const Levels& levels) {
  bool areWon = true;
  for (const std::string& level : levels) {
    const PullsByStage pullsByStage = FindWinningPulls(game, level, static_cast<int>(seeds), gamesAtOnce);
    areWon &= !pullsByStage.empty() && WritePulls(level, pullsByStage);
  }
  return areWon;
}

void Prover::PrintWinsOfPlayers(const Levels& levels) {
  const auto children = PlayAll(levels, rounds, child);
  const auto adults = PlayAll(levels, rounds, adult);
  fmt::print("wins in {} games each; in brackets the defeats per stage, and how many of them were deaths\n",
             rounds);
  for (std::size_t i = 0; i < levels.size(); ++i)
    fmt::print("level {:3}: the child wins {}, the adult {}\n", levels[i],
               Summary({children.begin() + i * rounds, rounds}),
               Summary({adults.begin() + i * rounds, rounds}));
}

std::string Prover::Summary(std::span<const Game> games) {
  std::vector<int> losses;
  for (const Game& each : games) {
    losses.resize(std::max(losses.size(), each.stage + 1));
    losses[each.stage] += !each.IsWon();
  }
  const auto died = std::ranges::count(games, Ending::Died, &Game::ending);
  return fmt::format("{:2} ({}; {})", std::ranges::count_if(games, &Game::IsWon), fmt::join(losses, " "),
                     died);
}

std::vector<Prover::Game> Prover::PlayAll(const Levels& levels, std::size_t times, const PlayStyle& manner) {
  return InForks<Game>(levels.size() * times, gamesAtOnce, [&](std::size_t i) -> Game {
    Random::Seed(i % times + 1);
    LevelPlay play(game);
    const std::string& level = levels[i / times];
    if (!play.Enter(level)) return {Ending::Stuck};
    if (manner.hasExtraShots) GiveExtraShots();
    const Ending ending = play.Play(manner.choose, manner.longestPause);
    return {ending, static_cast<std::size_t>(LevelProgression::Instance()->stageIndex)};
  });
}

}  // namespace quill
