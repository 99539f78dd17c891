// Dresses the postman in helmet and armour. A set has a picture for each of the figure's 20 pieces, drawn so
// that it fits the limb below; pieces that a set leaves out stay bare.
#pragma once

#include "engine/object/component.h"
#include "game/profile/catalogue/game_item.h"

namespace quill {

class Figure;
struct Sprite;

namespace ArmorPositionManager {

inline constexpr int pieces = 20;  // the head's comes first, the others are the body armour's

const Sprite* GetPiece(const std::string& set, int piece);  // nothing where the set has none

void ShowHelmet(const Figure& figure, const Armor* helmet);  // nothing takes it off
void ShowArmor(const Figure& figure, const Armor* armor);

}  // namespace ArmorPositionManager

class PlayerClothing final : public Component {
 public:
  // All his figures, on the map as in its windows, put on what he has equipped since.
  static void PutOnNew();

  // Whatever he puts on in a level makes him stronger; nothing takes it off.
  void SetHelmet(const Armor* helmet);
  void SetArmor(const Armor* armor);
  void ResetArmors();  // off with what he only tried on

  void OnStart() override;

 private:
  void FollowEquipment();
  void AddHealth(const Armor& armor) const;

  const Armor* playerHelmet = nullptr;
  const Armor* playerArmor = nullptr;
};

}  // namespace quill
