// Makes the VideoButton on this object or one of its children pay gold. Each video is followed by a cooldown
// of two minutes.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/label.h"

namespace quill {

class VideoButton;

class GoldForVideo final : public Component {
 public:
  static void Describe(Type<GoldForVideo>& type);
  void OnStart() override;
  void OnFrame() override;

 private:
  void GiveGold();
  void Offer();

  bool isInGemShop = false;  // false in the shop and in a level's pause menu
  Ref<Label> amount;         // the gold, or the remaining cooldown
  Ref<VideoButton> button;
};

}  // namespace quill
