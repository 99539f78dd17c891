#include "game/screens/older/item_holder.h"

#include "engine/object/fields.h"
#include "engine/ui/image.h"
#include "game/play/player/player_clothing.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/screens/shop/items/item_details.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ItemHolder);

namespace {

constexpr double slideTime = 0.8, squeeze = 0.8, squeezeTime = 0.1;

}  // namespace

void ItemHolder::Describe(Type<ItemHolder>& type) {
  type.AddFields<&ItemHolder::place, &ItemHolder::from>();
  type.AddChildReferences<&ItemHolder::held, &ItemHolder::itemImage, &ItemHolder::removeBtn,
                          &ItemHolder::amountEquiped>();
}

void ItemHolder::OnCreate() { removeBtn->clicked.Add(this, &ItemHolder::RemoveItem); }

bool ItemHolder::Takes(const AnyItem& wanted) const {
  return std::ranges::count(PlayerProgress::EquipmentPlacesFor(wanted), place) > 0;
}

void ItemHolder::Put(const std::optional<AnyItem>& newItem) {
  item = newItem;
  held->SetActive(item.has_value());
  if (item) itemImage->sprite = Sprites::Find(ItemOf(*item).imageRef);
  Skill* const* skill = item ? std::get_if<Skill*>(&*item) : nullptr;
  amountEquiped->Object().SetActive(skill);
  if (skill) amountEquiped->SetText(fmt::format("x{}", PlayerProgress::TimesReceived(**skill)));
  changed.Raise();
}

void ItemHolder::RemoveItem() {
  PlayerClothing& clothing = *PlayerDynamicHolder::Player()->Get<PlayerClothing>();
  if (place == EquipmentPlace::Helmet) clothing.SetHelmet(nullptr);
  if (place == EquipmentPlace::Armor) clothing.SetArmor(nullptr);
  Put({});
}

void ItemHolder::SlideIn() {
  Object().SetActive(true);
  const Vec2 rest = Object().LocalPosition();
  Object().SetLocalPosition(rest + from);
  Tween::MoveLocal(Object(), rest, slideTime).With(Ease::OutBack);
  Tween::Scale(Object(), {squeeze, squeeze}, squeezeTime).BackAndForth(2);
}

void ItemHolder::ShakeHolder() {
  if (shake.Playing()) return;
  shake = ShakeInRefusal(Object());
  Tween::Scale(Object(), {squeeze, squeeze}, squeezeTime).BackAndForth(2);
}

}  // namespace quill
