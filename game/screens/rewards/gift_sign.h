// The gift button in the shop. It offers the next gift for watching a video. If the remote settings turn the
// sequence of gifts off, the player gets gold instead.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class GiftSign final : public Component {
 public:
  static void Describe(Type<GiftSign>& type);
  void OnStart() override;
  void OnFrame() override;

 private:
  void Offer();

  Ref<SceneObject> adsBtn;  // pays gold for watching a video
  Ref<Button> newAdsBtn;
  Ref<Label> title;  // the offer, or the remaining cooldown
};

}  // namespace quill
