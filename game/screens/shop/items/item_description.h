// Describes an item of the shop, and offers a trial or packs that contain it.
#pragma once

#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/panels/video_button.h"

namespace quill {

class ItemDescription final : public PopUp {
 public:
  static void Describe(Type<ItemDescription>& type);
  void Setup(const AnyItem& item);

 private:
  Ref<Label> title, description;
  Ref<Image> itemImage;
  void ShowButtons(const AnyItem& item);
  void OfferTrial(const AnyItem& item);
  void Try(const AnyItem& item);

  Ref<Button> packsBtn;  // sells packs that contain the item
  Ref<Button> tryBtn;    // free the first time, and for owners
  Ref<VideoButton> tryForVideoBtn;
};

}  // namespace quill
