#include "game/play/player/skills/boost_skill.h"

#include <algorithm>

#include "game/play/hits/frozen.h"
#include "game/play/level/level_events.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/shots/projectile.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BoostSkill);

namespace {

constexpr double reach = 4.8;
constexpr float defaultDuration = 5;  // seconds

float Duration() {
  const auto& skills = PlayerProgress::Instance()->skillsManager.Items;
  const auto boost = std::ranges::find(skills, SkillType::Boost, &Skill::skillType);
  return boost == skills.end() ? defaultDuration : boost->effectDuration;
}

}  // namespace

void BoostSkill::OnStart() {
  holds = Frozen::FreezeAround(Object().Position(), reach);
  holds.push_back(Projectile::isBoosted.Acquire());
  if (PlayerController* player = PlayerDynamicHolder::Player()) holds.push_back(player->GOD_MODE.Acquire());
  SoundManager::PlayOnce("ImmortalFuryActivation"_sound);
  Invoke(&BoostSkill::Disable, Duration());
  LevelEvents::stagePassed.Add(this, &BoostSkill::Disable);
}

}  // namespace quill
