// A tile of the gem shop: the first supply of a day is free, each further one costs a video.
#pragma once

#include "engine/ui/label.h"
#include "game/ui/panels/video_button.h"

namespace quill {

class FreeSupply final : public Component {
 public:
  static void Describe(Type<FreeSupply>& type);
  void OnStart() override;

 private:
  void Refresh();
  void Take();

  Ref<Image> image;
  Ref<Label> quantity;
  Ref<Button> freeBtn;
  Ref<VideoButton> videoBtn;
};

}  // namespace quill
