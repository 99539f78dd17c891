// The shop's sign. It leads to the next gift for a video, or pays gold for one where the makers do without
// the row of gifts.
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

  Ref<SceneObject> adsBtn;  // the gold
  Ref<Button> newAdsBtn;
  Ref<Label> title;  // or the time that is left
};

}  // namespace quill
