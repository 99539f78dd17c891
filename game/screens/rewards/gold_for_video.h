// Makes the VideoButton on or below its object pay gold. After each video the next one lets wait for two
// minutes.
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
  void Pay();
  void Offer();

  bool isInGemShop = false;  // else on the shop's sign or in a level's pause
  Ref<Label> amount;         // or the time that is left
  Ref<VideoButton> button;
};

}  // namespace quill
