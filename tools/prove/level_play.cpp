#include "tools/prove/level_play.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/object/world.h"
#include "game/devtools/script_variables.h"
#include "game/play/course/collectible.h"
#include "game/play/devices/traps/fuse.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/enemy_shield.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/shots/projectile.h"
#include "game/profile/progress/played_level.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

namespace {

bool Holds(std::string_view name, std::string_view wanted) {
  return MatchesScriptCondition(FindScriptVariable(name)->read(), wanted);
}
int Number(std::string_view name) { return FindScriptVariable(name)->read().get<int>(); }

}  // namespace

std::string_view Name(Ending ending) {
  constexpr std::array names{"crashed", "won", "pulls used up", "no rockets left", "died", "stuck"};
  return names[static_cast<std::size_t>(ending)];
}

std::string DescribePosition(Vec2 at) {
  const Stage& stage = *LevelProgression::Instance()->GetCurrentStage();
  return fmt::format("[{:.1f}, {:.1f}]", at.x - stage.cameraXPosition, at.y);
}

std::optional<Pull> LevelPlay::RecordedPull(const Stage& stage, int shot) {
  if (shot >= static_cast<int>(stage.wonBy.size())) return std::nullopt;
  return stage.wonBy[shot];
}

bool LevelPlay::Enter(const std::string& level) {
  game.RequestLevel(level);
  return game.Until(20, [&] {
    return PlayedLevel::Current().Name() == level && Holds("aiming", "yes") && !ScenesLoader::IsLoading();
  });
}

StageState LevelPlay::CurrentState() {
  auto strength = static_cast<int>(World::FindAll<EnemyShield>().size());
  for (const Wounds* each : World::FindAll<Wounds>()) strength += each->Health();
  StageState now{Number("enemies"), strength, Number("health")};
  const std::vector<Collectible*> prizes = World::FindAll<Collectible>(true);
  // Some prizes may have been destroyed with earlier stages.
  const std::size_t gone = 3 - std::min<std::size_t>(prizes.size(), 3);
  for (std::size_t i = 0; i < prizes.size(); ++i) now.stars |= prizes[i]->IsPickedUp() ? 1u << (gone + i) : 0;
  return now;
}

StageState LevelPlay::WaitForOutcome(double longest) {
  constexpr double shortest = 5, calm = 3;
  int enemies = Number("enemies");
  double passed = 0, sinceChange = 0;
  game.Until(longest, [&] {
    const int before = std::exchange(enemies, Number("enemies"));
    passed += Driver::frameSeconds;
    const bool isCalm =
        before == enemies && std::ranges::none_of(World::FindAll<Fuse>(), &Fuse::WillSetOffCharge);
    sinceChange = isCalm ? sinceChange + Driver::frameSeconds : 0;
    const bool fliesOn =
        PlayedLevel::Current().IsTower() && World::Find<Projectile>();  // the bullet may still hit keys
    return (enemies == 0 && !fliesOn) || (passed > shortest && sinceChange > calm);
  });
  return CurrentState();
}

bool LevelPlay::WaitUntilReady() {
  return game.Until(15, [] { return Holds("aiming", "yes"); });
}

std::optional<Ending> LevelPlay::MoveToNextStage() {
  constexpr double patience = 15;  // seconds; a rescued character says thank you before the button appears
  const LevelProgression& level = *LevelProgression::Instance();
  const int next = level.stageIndex + 1;
  std::string reason;
  if (next == static_cast<int>(level._stages.size())) {
    game.Click("EndLevelBtn", reason, patience);
    const bool isWon = game.Until(8, [] { return Holds("result", "won"); });
    return isWon ? Ending::Won : Ending::Stuck;
  }
  game.Click("NextStageBtn", reason, patience);
  if (!game.Until(6, [&] { return level.stageIndex == next; })) return Ending::Stuck;
  game.RunFor(3);
  if (!WaitUntilReady()) return Ending::Stuck;
  return std::nullopt;
}

bool LevelPlay::SkipStage() {
  const LevelProgression& level = *LevelProgression::Instance();
  const bool isCleared = game.Until(patience, [&] {
    for (const Ref<Enemy>& each : level.GetAliveEnemies())
      if (auto* enemy = dynamic_cast<EnemyController*>(each.Get())) enemy->Die({});
    return level.AreCurrentStageEnemiesDead();
  });
  return isCleared && !MoveToNextStage();
}

Ending LevelPlay::Play(const Chooser& choose, double longestPause) {
  constexpr double lastHope = 10;  // seconds in which a wall may still collapse
  for (int shot = 0;;) {
    const std::optional<Pull> pull = choose(*LevelProgression::Instance()->GetCurrentStage(), shot++);
    if (pull) game.Shoot(*pull);
    const StageState now = WaitForOutcome(pull ? longestPause : lastHope);
    if (now.health <= 0) return Ending::Died;
    if (now.enemies == 0) {
      if (const auto ending = MoveToNextStage()) return *ending;
      shot = 0;
    } else if (!pull) {
      return Ending::NoPull;
    } else if (Number("ammo") == 0) {
      return Ending::NoRockets;
    } else if (!WaitUntilReady()) {
      return Ending::Stuck;
    }
  }
}

}  // namespace quill
