#include "tools/prove/sight.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "engine/object/world.h"
#include "engine/physics/queries.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/terrain/ground.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "game/base/layer.h"
#include "game/play/course/collectible.h"
#include "game/play/devices/power/device_button.h"
#include "game/play/devices/power/power_generator.h"
#include "game/play/devices/traps/dynamite_controller.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/display/skills_ui.h"
#include "game/play/display/weapon_slot.h"
#include "game/play/display/weapons_ui.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/shield_generator.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "tools/prove/level_play.h"

namespace quill {

namespace {

struct ScreenShape {
  Vec2 size;
  double hole = 0;  // width of a camera cutout at the left edge
};
constexpr std::array shapes{ScreenShape{{1440, 1080}}, ScreenShape{{2400, 1080}, 110},
                            ScreenShape{{2400, 1200}}, ScreenShape{{2520, 1080}}};
constexpr double heartsTime = 1.5;  // seconds until a boss's hearts are shown

struct Target {
  const char* name;
  Vec2 at;
  double middle = 0;  // height of the target's center above `at`, in units
};
constexpr double halfABarrel = 1.6;

template <class T>
void AddTargetsNamed(const char* name, std::vector<Target>& targets, double middle = 0) {
  for (const T* each : World::FindAll<T>()) targets.push_back({name, each->Object().Position(), middle});
}

std::vector<Target> Targets() {
  std::vector<Target> targets;
  const Rect view = Camera::Main()->View();
  for (const Ref<Enemy>& each : LevelProgression::Instance()->GetAliveEnemies()) {
    const auto* enemy = dynamic_cast<const EnemyController*>(each.Get());
    const bool isYetToCome = enemy && enemy->isOutOfScreen && !view.Contains(each->Object().Position());
    if (!isYetToCome) {
      const Vec2 feet = each->Object().Position();
      const double middle = each->CenterOfBody ? each->CenterOfBody->Position().y - feet.y : 0;
      targets.push_back({"enemy", feet, middle});
    }
  }
  AddTargetsNamed<Collectible>("star", targets);
  AddTargetsNamed<ExplosiveBarrel>("barrel", targets, halfABarrel);
  AddTargetsNamed<DynamiteController>("dynamite", targets);
  AddTargetsNamed<DeviceButton>("button", targets);
  AddTargetsNamed<ShieldGenerator>("generator", targets);
  AddTargetsNamed<PowerGenerator>("generator", targets);
  return targets;
}

struct Cover {
  std::string name;
  Rect area;  // in pixels
};

// Returns the area of each image and text of the level's HUD, with the name of the HUD part that it belongs
// to.
std::vector<Cover> HudAreas() {
  std::vector<Cover> covers;
  for (const SceneObject* part : WeaponsUI::Instance()->Object().Parent()->Children())
    for (const Graphic* each : part->GetAllInChildren<Graphic>()) {
      if (!each->Enabled()) continue;
      const Rect frame = each->Frame().LocalRect();
      const auto* image = dynamic_cast<const Image*>(each);
      const Vec2 half = (image ? image->DrawnSize() : frame.Size()) / 2;
      const Canvas& canvas = each->GetInParents<Canvas>()->Root();
      covers.push_back({part->name,
                        {canvas.ToPixels(each->Object().ToWorld(frame.Center() - half)),
                         canvas.ToPixels(each->Object().ToWorld(frame.Center() + half))}});
    }
  return covers;
}

// Shows everything that may appear in the HUD during the stage.
void ShowFullHud(Driver& game) {
  for (const WeaponSlot* each : World::FindAll<WeaponSlot>(true)) each->Object().SetActive(true);
  const PlayedLevel& played = PlayedLevel::Current();
  if (!played.IsTower() && played.number > OpensAfter::skills)
    World::Find<SkillsUI>(true)->Object().SetActive(true);
  if (LevelProgression::Instance()->GetCurrentStage()->isBossStage) {
    int health = 0;
    for (const Wounds* each : World::FindAll<Wounds>(true)) health = std::max(health, each->Health());
    LevelEvents::bossWoke.Raise(health);
  }
  game.RunFor(heartsTime);
}

// Finds caves that look like a fourth weapon button below the other three.
std::vector<std::string> FindCavesThatLookLikeButtons() {
  constexpr double nearest = 12.1;  // left of the camera's center
  constexpr double highest = 7;     // above the view's lower edge
  const Rect view = Camera::Main()->View();
  std::vector<std::string> found;
  for (const Ground* ground : World::FindAll<Ground>())
    for (const Rect& hole : ground->holes) {
      const Vec2 corner = ground->Object().ToWorld(hole.min), top = ground->Object().ToWorld(hole.max);
      const Vec2 ceiling{(corner.x + top.x) / 2, top.y + 0.5};
      if (corner.x < view.Center().x - nearest && top.x > view.min.x && corner.y < view.min.y + highest &&
          Physics::FirstAtPoint(ceiling, {.layers = Layer::allGround, .triggers = false}))
        found.push_back(fmt::format("the room at {} looks like a weapon slot", DescribePosition(corner)));
    }
  return found;
}

}  // namespace

std::vector<std::string> FindHiddenTargets(Driver& game) {
  constexpr double reach = 0.8;  // around the target's center, in units
  ShowFullHud(game);
  std::vector<std::string> all = FindCavesThatLookLikeButtons();
  for (const ScreenShape& shape : shapes) {
    Screen::SetSize(shape.size);
    Screen::SetSafeArea({{shape.hole, 0}, shape.size});
    game.RunFor(3 * Driver::frameSeconds);
    const Camera& camera = *Camera::Main();
    const double pixels = reach * shape.size.y / (2 * camera.size);
    const std::vector<Cover> covers = HudAreas();
    for (const Target& target : Targets()) {
      const Vec2 middle = camera.ToScreen(target.at + Vec2{0, target.middle}), half{pixels, pixels};
      const Rect targetArea{middle - half, middle + half};
      const auto cover =
          std::ranges::find_if(covers, [&](const Cover& each) { return each.area.Overlaps(targetArea); });
      std::string why;
      if (!camera.View().Contains(target.at))
        why = "off screen";
      else if (cover != covers.end())
        why = "under " + cover->name;
      else
        continue;
      std::string line = fmt::format("{} at {} {}", target.name, DescribePosition(target.at), why);
      if (!std::ranges::count(all, line)) all.push_back(std::move(line));
    }
  }
  // Anything that touches a star takes it, even before the first shot.
  const LevelProgression& level = *LevelProgression::Instance();
  if (level.stageIndex == 0 && level.stars > 0)
    all.push_back(fmt::format("{} star(s) already collected", level.stars));
  return all;
}

}  // namespace quill
