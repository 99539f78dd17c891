// Invites the player into the shop after the shopkeeper, the mage or the princess has been rescued. A hand
// points at the shop button. If the player taps elsewhere, the rescued character appears with a speech
// bubble.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"

namespace quill {

class ShopInvitation final : public Component {
 public:
  static void Describe(Type<ShopInvitation>& type);

  bool TryStart(Button& shop);  // returns false if there is nobody to introduce

  void OnCreate() override;

 private:
  void ShowRescuedCharacter();

  Ref<Button> overlay;
  Ref<SceneObject> hand;
  std::vector<Ref<SceneObject>> friends, speeches;  // in the order shopkeeper, mage, princess
};

}  // namespace quill
