// Tells the player that a pack is theirs, wherever it was bought. Trial levels contain this popup, and the
// gem shop adds a second one; only the one returned by `Instance()` opens.
#pragma once

#include "game/profile/catalogue/purchase_type.h"
#include "game/ui/panels/common_popups.h"

namespace quill {

class PackPicture;

class PackReceivedPopup final : public OkPopup, public Singleton<PackReceivedPopup> {
 public:
  static void Describe(Type<PackReceivedPopup>& type);
  void OnStart() override;

  // Announces the pack that arrived where no popup could, such as in a fight. Returns false if there is none.
  static bool ShowPostponed();

 private:
  void Show(PurchaseType bought);

  Ref<PackPicture> pack;
  Ref<Label> text;
};

}  // namespace quill
