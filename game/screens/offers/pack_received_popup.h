// Says that a pack is the player's, wherever he bought it. A try-out has its own, and its shop brings
// another.
#pragma once

#include "game/profile/catalogue/purchase_type.h"
#include "game/ui/panels/common_popups.h"

namespace quill {

class PackPicture;

class PackReceivedPopup final : public OkPopup, public One<PackReceivedPopup> {
 public:
  static void Describe(Type<PackReceivedPopup>& type);
  void OnStart() override;

 private:
  void Show(PurchaseType bought);

  Ref<PackPicture> pack;
  Ref<Label> text;
};

}  // namespace quill
