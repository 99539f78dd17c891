// Tells what an item does.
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
  void OfferTrial(const AnyItem& item);
  void Try(const AnyItem& item);

  Ref<Button> packsBtn;  // sells it together with more
  Ref<Button> tryBtn;    // once for nothing, or whenever he has it
  Ref<VideoButton> tryForVideoBtn;
};

}  // namespace quill
