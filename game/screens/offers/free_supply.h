// A tile of the gem shop: the first supply of a day is free, each further one costs a video and the wait
// after it.
#pragma once

#include "engine/ui/label.h"
#include "game/ui/panels/video_button.h"

namespace quill {

class FreeSupply final : public Component {
 public:
  static void Describe(Type<FreeSupply>& type);
  static bool IsFree();
  void SwitchSupply();  // to the next one

  void OnStart() override;
  void OnFrame() override;

 private:
  void Refresh();
  void Take(std::function<void()> whenDoubled);

  Ref<Image> image;
  Ref<Label> quantity;  // or the time that is left
  Ref<Button> freeBtn;
  Ref<VideoButton> videoBtn;
};

}  // namespace quill
