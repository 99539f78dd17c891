// The gift button in the shop. It leads to the next gift for a video. If the remote settings turn the
// sequence of gifts off, a video pays gold instead.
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

  Ref<SceneObject> adsBtn;  // pays gold for a video
  Ref<Button> newAdsBtn;
  Ref<Label> title;  // the offer, or the remaining cooldown
};

}  // namespace quill
