// The equipment slots around the postman in the older inventory. Changes take effect when the player leaves.
#pragma once

#include <vector>

#include "engine/object/event.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "game/profile/progress/grant.h"

namespace quill {

class ItemHolder;

class InventoryEquipmentUI final : public Component, public Singleton<InventoryEquipmentUI> {
 public:
  static void Describe(Type<InventoryEquipmentUI>& type);

  bool Holds(const AnyItem& item) const;
  void AttemptEquip(const AnyItem& item);
  bool SaveEquipment() const;  // returns false and saves nothing if no weapon is equipped
  Event<> changed;

  void OnCreate() override;

 private:
  Routine ShowUI();
  void ShakeSlotsFor(const AnyItem& item) const;

  std::vector<Ref<ItemHolder>> holders;  // the slots, in the order in which they appear
};

}  // namespace quill
