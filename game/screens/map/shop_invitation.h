// Whoever has just been rescued invites the player to his part of the shop: a hand points at its button, and
// who taps elsewhere meets the friend.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"

namespace quill {

class ShopInvitation final : public Component {
 public:
  static void Describe(Type<ShopInvitation>& type);

  bool Begin(Button& shop);  // whether anybody is new there

  void OnCreate() override;

 private:
  void ShowHost();

  Ref<Button> overlay;
  Ref<SceneObject> hand;
  std::vector<Ref<SceneObject>> friends, speeches;  // the keeper, the mage and the princess
};

}  // namespace quill
