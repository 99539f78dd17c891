#include "game/level_ui/endgame_ui_player.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/persistence/player_progress.h"
#include "game/player/player_clothing.h"
#include "game/player/player_dynamic_holder.h"
#include "game/player/player_weapon.h"
#include "game/player/shooting_manager.h"

namespace quill {

COMPONENT(EndgameUIPlayer);

namespace {

using State = PlayerController::State;
constexpr double fade = 0.3;                              // between two poses
constexpr double longVictory = 3.4, shortVictory = 1.65;  // seconds

}  // namespace

void EndgameUIPlayer::Describe(Type<EndgameUIPlayer>& type) {
  type.Field("weaponHolder", &EndgameUIPlayer::weaponHolder);
}

void EndgameUIPlayer::OnCreate() {
  anim = Get<Animator>();
  const PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;
  ArmorPositionManager::ShowHelmet(*Get<Figure>(), progress->EquippedHelmet());
  ArmorPositionManager::ShowArmor(*Get<Figure>(), progress->EquippedArmor());
}

void EndgameUIPlayer::SetWeapon() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  Weapon* held = player ? player->activeWeapon : nullptr;
  if (!held || held == weapon) return;
  weapon = held;
  if (SceneObject* old = weaponHolder->Child(0)) old->DestroyNow();
  if (SceneObject* made = Assets::Instantiate(ToString(weapon->weaponType), {.parent = weaponHolder.Get()}))
    made->Get<PlayerWeapon>()->Setup(*weapon);
}

void EndgameUIPlayer::ShowState(int pose) {
  const int manner = ShootingManager::IsMinigunTypeWeapon(weapon) ? static_cast<int>(State::minigunIdle) : 0;
  anim->SetInteger("state", pose + manner);
}

void EndgameUIPlayer::SetPlayerIdle() {
  SetWeapon();
  anim->SetBool("IsAfterVictory", true);
  ShowState(0);
  anim->Play("Base Layer.Glad Idle");
  anim->Advance(fade);  // he stands there at once
}

void EndgameUIPlayer::SetPlayerVictory() {
  SetWeapon();
  const bool dances = Random::Range(0, 2) == 0;
  ShowState(static_cast<int>(dances ? State::victory1 : State::victory2));
  Invoke(&EndgameUIPlayer::ResetVictory, dances ? longVictory : shortVictory);
}

}  // namespace quill
