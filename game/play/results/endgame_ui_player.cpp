#include "game/play/results/endgame_ui_player.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/frame.h"
#include "game/play/player/player_clothing.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/weapons/player_weapon.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(EndgameUIPlayer);

namespace {

constexpr double fade = 0.3;  // seconds between two poses
constexpr double gap = 2.5;   // units between the postman and the panel
constexpr double back = 1.5;  // units of space to the postman's left, for his hair; more for a long weapon

}  // namespace

void EndgameUIPlayer::Describe(Type<EndgameUIPlayer>& type) {
  type.AddFields<&EndgameUIPlayer::weaponHolder>();
}

void EndgameUIPlayer::OnCreate() {
  anim = Get<Animator>();
  fullScale = Object().LocalScale();
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;
  progress->itemsChanged.Add(this, &EndgameUIPlayer::ShowEquippedArmor);  // packs can be bought on the panel
  progress->weaponEquiped.Add(this, [this](Weapon* given, int) { bought = given; });
  ShowEquippedArmor();
}

// Hides the level's own postman, so that he isn't seen twice.
void EndgameUIPlayer::OnEnable() {
  if (const PlayerController* player = PlayerDynamicHolder::Player())
    for (SpriteRenderer* each : player->Object().GetAllInChildren<SpriteRenderer>()) each->SetEnabled(false);
  SetPlayerIdle();
}

void EndgameUIPlayer::ShowEquippedArmor() {
  const PlayerProgress& progress = *PlayerProgress::Instance();
  ArmorPositionManager::ShowHelmet(*Get<Figure>(), progress.EquippedHelmet());
  ArmorPositionManager::ShowArmor(*Get<Figure>(), progress.EquippedArmor());
}

void EndgameUIPlayer::SetWeapon() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  Weapon* held = bought ? bought : player ? player->loadout->ActiveWeapon() : nullptr;
  if (!held || held == weapon) return;
  weapon = held;
  if (SceneObject* old = weaponHolder->Child(0)) old->DestroyNow();
  if (SceneObject* made = Assets::Instantiate(weapon->weaponType, {.parent = weaponHolder.Get()}))
    made->Get<PlayerWeapon>()->Setup(*weapon);
}

void EndgameUIPlayer::ShowPose(State pose) {
  anim->SetInteger("state", PlayerController::PoseNumber(weapon, pose));
}

void EndgameUIPlayer::SetPlayerIdle() {
  SetWeapon();
  anim->SetBool("IsAfterVictory", true);
  ShowPose(State::idle);
  anim->Play("Base Layer.Glad Idle");
  anim->Advance(fade);  // skips the transition
  FitBesidePanel();
}

// Moves the postman away from the panel if it would hide his weapon, and shrinks him if he would leave the
// screen.
void EndgameUIPlayer::FitBesidePanel() {
  Object().SetLocalScale(fullScale);
  double reach = gap, behind = back;
  for (const SpriteRenderer* each : weaponHolder->GetAllInChildren<SpriteRenderer>()) {
    const Rect box = each->Bounds();
    reach = std::max(reach, Object().ToLocal(box.max).x);
    behind = std::max(behind, -Object().ToLocal(box.min).x);
  }
  UiFrame& stand = *GetInParents<UiFrame>();
  const double unit = Object().WorldScale().x;
  const double edge = stand.ParentFrame()->WorldCorners()[0].x;
  const double width = (Object().Position().x - edge) / unit + distanceAside + gap;
  const double size = std::min(1.0, width / (behind + reach));
  const double before = std::exchange(distanceAside, size * reach - gap);
  stand.Object().SetPosition(stand.Object().Position() + Vec2{(before - distanceAside) * unit, 0});
  Object().SetLocalScale(fullScale * size);
}

void EndgameUIPlayer::SetPlayerVictory() {
  if (!Object().ActiveInHierarchy()) return;  // hidden, because an ad has left no space
  SetWeapon();
  const State pose = Random::cosmetic.Range(0, 2) == 0 ? State::victory1 : State::victory2;
  ShowPose(pose);
  Invoke(&EndgameUIPlayer::ResetVictory, PlayerController::VictoryTime(pose));
}

}  // namespace quill
