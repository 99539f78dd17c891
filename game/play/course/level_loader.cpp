#include "game/play/course/level_loader.h"

#include <algorithm>
#include <set>

#include "engine/assets/assets.h"
#include "engine/data/log.h"
#include "engine/object/world.h"
#include "engine/render/sprite.h"
#include "engine/render/sprite_pixels.h"
#include "engine/time/routine.h"
#include "game/play/enemies/damaged_look.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/level/preload_template.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/structures/explodable.h"
#include "game/play/view/season_look.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(LevelLoader);

namespace {

// Limits for aiming data from the server. Values beyond them would make shooting impossible or cover the view
// with dots.
constexpr float longestPull = 85, fastestPull = 20;
constexpr float highestStart = 0.6f;  // upper limit of `Min`, as a fraction of `Max`
constexpr int maxPoints = 100;

RemoteAimingData ClampAimingData(RemoteAimingData data) {
  data.Max = std::clamp(data.Max, 1.0f, longestPull);
  data.Min = std::clamp(data.Min, 0.0f, highestStart * data.Max);
  data.Speed = std::clamp(data.Speed, 0.1f, fastestPull);
  data.PointsAmount = std::clamp(data.PointsAmount, 0, maxPoints);
  return data;
}

// Preloads the pixels of everything breakable, one sprite per frame. Fragments are cut from them, so the
// first blast would stutter otherwise.
Routine PreloadBreakables() {
  co_await NextFrame();
  std::set<const Sprite*> pictures;
  for (const Explodable* each : World::FindAll<Explodable>(true))
    if (const Sprite* picture = each->Picture()) {
      pictures.insert(picture);
      for (const Sprite* damaged : DamagedLooks(*picture)) pictures.insert(damaged);
    }
  for (const Sprite* each : pictures) {
    AlphaOf(*each);
    co_await NextFrame();
  }
}

// Preloads the templates that are only instantiated during play, such as shots, spawned enemies and effects,
// and all templates that these name.
Routine PreloadTemplates(TemplateName level) {
  std::vector<TemplateName> names = Assets::DependenciesOf(level);
  // Skips the level scene, which names the backgrounds of all islands. The one needed is loaded already.
  std::erase(names, "Level"_template);
  names.insert(names.end(), {"BarrelWreck"_template, "BeetBurst"_template, "CounterSpark"_template,
                             "DustFX"_template, "MachineBurst"_template, "PetDisappearFX"_template,
                             "PostmanHit"_template, "Soul"_template, "StarBurst"_template});
  co_await NextFrame();
  // The ground has its final sprites by now.
  for (const SceneObject* each : World::Roots()) Sprites::Preload(*each);
  if (const PlayerController* player = PlayerDynamicHolder::Player())
    for (const Weapon* each : player->loadout->Weapons)
      if (each) names.insert(names.end(), {each->projectileInPool, each->shotSparkInPool});
  for (std::size_t i = 0; i < names.size(); ++i) {
    co_await NextFrame();
    if (!PreloadTemplate(names[i])) continue;
    for (const TemplateName& each : Assets::DependenciesOf(names[i]))
      if (!std::ranges::count(names, each)) names.push_back(each);
  }
}

}  // namespace

void LevelLoader::OnCreate() {
  const PlayedLevel& played = PlayedLevel::Current();
  ApplySeasonLook(played.Season());
  const SceneObject* level = played.Exists() ? Assets::Instantiate(played.FileName()) : nullptr;
  if (!level || !LevelProgression::Instance()) return Log::Error("There is no level \"{}\"", played.Name());
  Sprites::Preload(*level);  // includes inactive objects, such as the enemies of later stages
  static_cast<void>(PreloadBreakables());
  static_cast<void>(PreloadTemplates(played.FileName()));
  LevelProgression::OnceInitialized(*this, &LevelLoader::LoadAimData);
  LevelEvents::respawnPlayer.Add(this, &LevelLoader::LoadAimData);
}

void LevelLoader::OnDestroy() { ApplySeasonLook(1); }

void LevelLoader::LoadAimData() {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player) return;
  const auto& sent = RemoteData::Aiming;
  const bool isWhole = sent && sent->Max > 0 && sent->Speed > 0;  // missing values read as 0
  const RemoteAimingData aim = ClampAimingData(isWhole ? *sent : defaultAimData);
  player->aim->SetAimData(aim.Min, aim.Max, aim.Speed, aim.PointsAmount, aim.DisplayLast);
}

}  // namespace quill
