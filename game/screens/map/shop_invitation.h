// Invites the player into the shop after a friend has been rescued. A hand points at the shop button; if the
// player taps elsewhere, the friend appears with a speech bubble.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"

namespace quill {

class ShopInvitation final : public Component {
 public:
  static void Describe(Type<ShopInvitation>& type);

  bool Begin(Button& shop);  // returns false if the shop has no new friend

  void OnCreate() override;

 private:
  void ShowHost();

  Ref<Button> overlay;
  Ref<SceneObject> hand;
  std::vector<Ref<SceneObject>> friends, speeches;  // indexed alike: shopkeeper, mage, princess
};

}  // namespace quill
