#include "game/screens/shop/items/item_details.h"

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/play/player/player_clothing.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

namespace {

template <class T>
T* FindInChildren(const SceneObject& parent, std::string_view name) {
  for (T* each : parent.GetAllInChildren<T>(true))
    if (each->Object().name == name) return each;
  return nullptr;
}

// Writes a number on its plate, and hides the plate if the number is 0.
void ShowNumber(const SceneObject& parent, std::string_view name, std::string_view sign, int number) {
  Label* text = FindInChildren<Label>(parent, name);
  if (!text) return;
  text->SetText(fmt::format("{}{}", sign, number));
  text->Object().Parent()->SetActive(number > 0);
}

struct Details {
  const SceneObject& parent;

  void operator()(const Weapon* weapon) const {
    Image* shot = FindInChildren<Image>(parent, "projectileImage");
    if (!shot) return;
    shot->sprite = Sprites::Find(weapon->projectileImageRef);
    shot->Object().SetLocalScale({weapon->projectileIconScale, weapon->projectileIconScale});
  }
  void operator()(const Skill* skill) const {
    ShowNumber(parent, "manaCostText", "", skill->ManaCostWith(PlayerProgress::Instance()->GetPet()));
  }
  void operator()(const auto* worn) const {
    ShowNumber(parent, "healthBonusValue", "+", worn->healthBonus);
    ShowNumber(parent, "manaBonusValue", "+", worn->manaBonus);
  }
};

}  // namespace

void ShowItemDetails(const SceneObject& parent, const AnyItem& item) { std::visit(Details{parent}, item); }

void TryOn(const AnyItem& item) {
  PlayerController& postman = *PlayerDynamicHolder::Player();
  if (Weapon* const* weapon = std::get_if<Weapon*>(&item)) postman.loadout->Present(*weapon);
  if (Armor* const* armor = std::get_if<Armor*>(&item)) {
    PlayerClothing& clothing = *postman.Get<PlayerClothing>();
    (*armor)->armorType == ArmorType::Helmet ? clothing.SetHelmet(*armor) : clothing.SetArmor(*armor);
  }
}

void PlayEquipSound(const AnyItem& item) {
  std::visit(
      [](const auto* worn) {
        if constexpr (requires { worn->equipSound; }) SoundManager::PlayOnce(worn->equipSound);
      },
      item);
}

Tween ShakeInRefusal(SceneObject& place) {
  SoundManager::PlayOnce("Inventory_Error"_sound);
  Tween::ShakeAngle(place, 0.2, {.strength = {15, 15}});
  return Tween::ShakePosition(place, 0.4, {.strength = {15, 15}});
}

bool IsBasicWeapon(const AnyItem& item) {
  Weapon* const* weapon = std::get_if<Weapon*>(&item);
  return weapon && (*weapon)->id == 0;
}

}  // namespace quill
