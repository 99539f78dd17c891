// Shows helmet and armor on the postman. An armor set has a sprite for each of the figure's 20 pieces, drawn
// to fit the limb below; pieces that a set lacks stay uncovered.
#pragma once

#include "engine/object/component.h"
#include "game/profile/catalogue/game_item.h"

namespace quill {

class Figure;
struct Sprite;

namespace ArmorPositionManager {

inline constexpr int pieces = 20;  // 0 is the head (helmet), the others belong to the body armor

const Sprite* GetPiece(const std::string& set, int piece);  // null if the set has no sprite for it

void ShowHelmet(const Figure& figure, const Armor* helmet);  // null removes it
void ShowArmor(const Figure& figure, const Armor* armor);

}  // namespace ArmorPositionManager

class PlayerClothing final : public Component {
 public:
  // Updates all of the postman's figures, on the map and in its windows, to the current equipment.
  static void UpdateAllFigures();

  // Both show the item, and its health bonus replaces that of the equipped one; null removes the item.
  void SetHelmet(const Armor* helmet);
  void SetArmor(const Armor* armor);
  void ResetArmors();  // back to the equipped items, after others were tried on

  void OnStart() override;

 private:
  void WearEquippedItems();
  void ReplaceHealth(const Armor* worn, const Armor* next) const;  // both may be null

  const Armor* playerHelmet = nullptr;
  const Armor* playerArmor = nullptr;
};

}  // namespace quill
