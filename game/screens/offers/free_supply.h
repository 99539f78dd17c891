// A tile of the gem shop. The first supply of a day is free; each further one costs a video, followed by a
// cooldown.
#pragma once

#include "engine/ui/label.h"
#include "game/ui/panels/video_button.h"

namespace quill {

class FreeSupply final : public Component {
 public:
  static void Describe(Type<FreeSupply>& type);
  static bool CostsNoVideo();
  void SwitchSupply();  // selects the next supply

  void OnStart() override;
  void OnFrame() override;

 private:
  void UpdateDisplay();
  void Take(std::function<void()> whenDoubled);

  Ref<Image> image;
  Ref<Label> quantity;  // the amount, or the remaining cooldown
  Ref<Button> freeBtn;
  Ref<VideoButton> videoBtn;
};

}  // namespace quill
