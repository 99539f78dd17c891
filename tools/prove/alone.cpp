#include "tools/prove/alone.h"

#include <fmt/format.h>

#include <algorithm>
#include <deque>
#include <set>

#include "engine/anim/animator.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/render/camera.h"
#include "game/base/layer.h"
#include "game/play/course/collectible.h"
#include "game/play/devices/power/turret_controller.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/enemy_dynamic_holder.h"
#include "game/play/enemies/lob.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/played_level.h"
#include "tools/prove/level_play.h"

namespace quill {

namespace {

constexpr double watched = 60;     // seconds that each stage is watched
constexpr double listenDelay = 1;  // seconds; enemies ignore alerts when their stage has just begun
constexpr double arrival = 15;     // seconds until enemies that come from afar are in view
constexpr double maxAway = 10;     // seconds out of view in total
constexpr double maxInRock = 2;    // seconds; an enemy that emerges from the sea bed is in rock for one
constexpr double maxOnTheSpot = 8, spot = 1;
constexpr double dive = 6;    // distance to the postman: an enemy that explodes this close has attacked him
constexpr double step = 1.2;  // units that an enemy or a barrel may be above its support
constexpr int maxMisses = 9;  // in the easiest levels, an enemy misses five times on purpose

// Whether an enemy at this position is in a cellar, or around a corner of a tower room. It is no fault if
// such an enemy never hits the postman, because his shots can't reach it directly either.
bool IsInCover(Vec2 at) {
  constexpr double highestCellar = 12;
  constexpr double arc = 1;  // minimum height of an arrow's path above a straight line
  constexpr Physics::Filter rock{.layers = Layer::allGround, .triggers = false};
  if (Physics::Line(at, at + Vec2{0, highestCellar}, rock)) return true;
  const Vec2 offset = PlayerDynamicHolder::Instance()->Object().Position() + Lob::chest - at;
  Physics::Hit corner[1];
  return PlayedLevel::Current().IsTower() &&
         !Physics::CastCircleAll(at, arc, offset.Normalized(), offset.Length(), corner, rock).empty();
}

// Whether nothing below supports the soldier. He doesn't fall as long as the physics engine lets his body
// sleep. Soldiers inside a bubble shield hang in the air on purpose and don't count.
bool HangsInAir(const EnemyController& enemy) {
  if (!enemy.Get<EnemyDynamicHolder>() || enemy.Get<Body>()->Kind() != BodyType::Dynamic) return false;
  const Rect stand = enemy.Get<Collider>()->Bounds();
  Collider* below[1];
  return Physics::InBox({stand.Center().x, stand.min.y}, {stand.Size().x, 2 * step}, 0, below,
                        {.layers = Layers::TouchedBy(Layer::holder), .triggers = false})
      .empty();
}

// Whether nothing below supports the barrel. Objects beside it don't count.
bool HangsInAir(const ExplosiveBarrel& barrel) {
  const Rect stand = barrel.Get<Collider>()->Bounds();
  Collider* below[9];
  return std::ranges::all_of(
      Physics::InBox({stand.Center().x, stand.min.y}, {stand.Size().x / 2, 2 * step}, 0, below,
                     {.triggers = false}),
      [&](const Collider* each) { return each->Object().IsSelfOrDescendantOf(barrel.Object()); });
}

// Records what one enemy does.
class Witness {
 public:
  explicit Witness(EnemyController& enemy)
      : enemy(enemy),
        name(fmt::format("{} at {}", enemy.TypeOfThis().name, DescribePosition(enemy.Object().Position()))),
        isInCover(IsInCover(enemy.Middle())),
        hangsInAir(HangsInAir(enemy)) {
    enemy.enemyDied.Add([this] { SeeDeath(); });
  }

  bool Is(const Component* other) const {
    return other && enemy == dynamic_cast<const EnemyController*>(other);
  }
  void SeeThrow() { ++throws; }
  void SeeHit() { ++hits; }

  void Look(double time) {
    now = time;
    if (!enemy || enemy->isDead) return;
    at = enemy->Middle();
    if (time > arrival && !Camera::Main()->View().Contains(at)) away += Driver::frameSeconds;
    if (Physics::FirstAtPoint(at, {.layers = Layer::allGround, .triggers = false}))
      inRock += Driver::frameSeconds;
    if (!Marches() || Distance(at, marchesAt) > spot) {
      marchesAt = at;
      marchesSince = time;
    }
    onTheSpot = std::max(onTheSpot, time - marchesSince);
  }

  void Tell(std::vector<std::string>& findings) const {
    const auto tell = [&](const std::string& what) { findings.push_back(name + " " + what); };
    if (hangsInAir) tell("hangs in the air");
    if (!death.empty()) tell(death);
    if (away > maxAway) tell(fmt::format("is off screen ({:.0f} s)", away));
    if (inRock > maxInRock) tell(fmt::format("is stuck in rock ({:.1f} s)", inRock));
    if (onTheSpot > maxOnTheSpot) tell(fmt::format("walks without moving ({})", DescribePosition(marchesAt)));
    if (throws > maxMisses && hits == 0 && !isInCover)
      tell(fmt::format("never hits (throws {} times)", throws));
  }

 private:
  void SeeDeath() {
    const bool hasDived = Distance(at, PlayerDynamicHolder::Player()->Object().Position()) < dive;
    if (!hasDived) death = fmt::format("dies (after {:.0f} s at {})", now, DescribePosition(at));
  }

  bool Marches() const {
    const auto* anim = enemy->GetInChildren<Animator>();
    return anim && (anim->PoseName().starts_with("run") || anim->PoseName().starts_with("walk"));
  }

  Ref<EnemyController> enemy;
  std::string name, death;
  bool isInCover, hangsInAir;
  Vec2 at, marchesAt;
  double now = 0, away = 0, inRock = 0, marchesSince = 0, onTheSpot = 0;
  int throws = 0, hits = 0;
};

// Wakes all enemies, as any shot does.
void WakeEnemies() {
  LevelEvents::shotFired.Raise(nullptr, nullptr);
  AlertEnemies();
}

}  // namespace

std::vector<std::string> FindIdleProblems(Driver& game) {
  const LevelProgression& level = *LevelProgression::Instance();
  if (level.GetCurrentStage()->aloneAsMeant) return {};
  std::deque<Witness> witnesses;
  for (const Ref<Enemy>& each : level.GetAliveEnemies())
    if (auto* enemy = dynamic_cast<EnemyController*>(each.Get())) witnesses.emplace_back(*enemy);
  const auto about = [&](const Component* enemy, void (Witness::*see)()) {
    for (Witness& each : witnesses)
      if (each.Is(enemy)) (each.*see)();
  };
  std::vector<Ref<TurretController>> turrets;
  for (TurretController* each : level.InCurrentStage<TurretController>()) turrets.emplace_back(*each);
  std::set<const Component*> hitters;
  LevelEvents::hpChanged.Add([&](Component* enemy) {
    about(enemy, &Witness::SeeHit);
    hitters.insert(enemy);
  });
  std::vector<std::string> findings;
  for (const ExplosiveBarrel* each : level.InCurrentStage<ExplosiveBarrel>())
    if (HangsInAir(*each))
      findings.push_back(
          fmt::format("Barrel at {} hangs in the air", DescribePosition(each->Object().Position())));
  const char* const prize = PlayedLevel::Current().IsTower() ? "key" : "star";
  double time = 0;
  LevelEvents::collected.Add([&](Vec2 at) {
    findings.push_back(
        fmt::format("{} at {} is collected (after {:.0f} s)", prize, DescribePosition(at), time));
  });

  PlayerDynamicHolder::Player()->healthPoints = 1'000'000;
  game.RunFor(listenDelay);
  WakeEnemies();
  std::set<Ref<EnemyShot>> known;
  for (; time < watched && !level.stageEnded; time += Driver::frameSeconds) {
    game.Frame();
    for (Witness& each : witnesses) each.Look(time);
    for (EnemyShot* shot : World::FindAll<EnemyShot>())
      if (known.insert(*shot).second) about(shot->owner.Get(), &Witness::SeeThrow);
  }
  for (const Witness& each : witnesses) each.Tell(findings);
  for (const Ref<TurretController>& each : turrets)
    if (each && each->HasPower() && !hitters.contains(each.Get()))
      findings.push_back(
          fmt::format("TurretController at {} never hits", DescribePosition(each->Object().Position())));
  return findings;
}

}  // namespace quill
