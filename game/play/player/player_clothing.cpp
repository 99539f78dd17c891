#include "game/play/player/player_clothing.h"

#include "engine/anim/figure.h"
#include "engine/object/world.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/player/player_controller.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(PlayerClothing);

namespace ArmorPositionManager {

namespace {

constexpr const char* pieceNames[pieces] = {"Head",           "Body",           "Torso",        "Waist",
                                            "L_Arm",          "L_Arm_Shoulder", "L_Arm_Part",   "R_Arm",
                                            "R_Arm_Shoulder", "R_Arm_Part",     "L_Leg",        "L_Leg_2",
                                            "L_Leg_Part",     "L_Leg_Part_2",   "L_Leg_Foot",   "R_Leg",
                                            "R_Leg_2",        "R_Leg_Part",     "R_Leg_Part_2", "R_Leg_Foot"};

void ShowPiece(const Figure& figure, const Armor* armor, int piece) {
  if (SpriteRenderer* picture = figure.Piece(piece))
    picture->sprite = armor ? GetPiece(armor->armorSet, piece) : nullptr;
}

}  // namespace

const Sprite* GetPiece(const std::string& set, int piece) {
  const std::string sheet = "armour/" + set + "/";
  std::string name = pieceNames[piece];
  // An armor set may use one sprite for the left and the right limb.
  if (!Sprites::Exists(sheet + name) && name[0] == 'R') name[0] = 'L';
  return Sprites::Exists(sheet + name) ? Sprites::Find(sheet + name) : nullptr;
}

void ShowHelmet(const Figure& figure, const Armor* helmet) { ShowPiece(figure, helmet, 0); }

void ShowArmor(const Figure& figure, const Armor* armor) {
  for (int piece = 1; piece < pieces; ++piece) ShowPiece(figure, armor, piece);
}

}  // namespace ArmorPositionManager

void PlayerClothing::OnStart() {
  ResetArmors();
  WearEquippedItems();
}

void PlayerClothing::UpdateAllFigures() {
  for (PlayerClothing* each : World::FindAll<PlayerClothing>(true))
    if (each->Created()) each->WearEquippedItems();
}

void PlayerClothing::WearEquippedItems() {
  const PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;
  if (const Armor* helmet = progress->EquippedHelmet(); helmet != playerHelmet) {
    SetHelmet(helmet);
    playerHelmet = helmet;
  }
  if (const Armor* armor = progress->EquippedArmor(); armor != playerArmor) {
    SetArmor(armor);
    playerArmor = armor;
  }
}

void PlayerClothing::ResetArmors() {
  const Ref figure(Get<Figure>());
  ArmorPositionManager::ShowHelmet(*figure, playerHelmet);
  ArmorPositionManager::ShowArmor(*figure, playerArmor);
}

void PlayerClothing::SetHelmet(const Armor* helmet) {
  ArmorPositionManager::ShowHelmet(*Ref(Get<Figure>()), helmet);
  ReplaceHealth(playerHelmet, helmet);
}

void PlayerClothing::SetArmor(const Armor* armor) {
  ArmorPositionManager::ShowArmor(*Ref(Get<Figure>()), armor);
  ReplaceHealth(playerArmor, armor);
}

void PlayerClothing::ReplaceHealth(const Armor* worn, const Armor* next) const {
  const auto bonus = [](const Armor* armor) { return armor ? armor->healthBonus : 0; };
  if (PlayerController* player = Get<PlayerController>()) player->AddArmorHealth(bonus(next) - bonus(worn));
}

}  // namespace quill
