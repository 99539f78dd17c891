// A button that pays for watching a video. It is grey until one is ready.
#pragma once

#include "engine/ui/button.h"

namespace quill {

class VideoButton final : public Button {
 public:
  // One of them for each video that was shown, and none once the button is gone.
  Event<> watched, brokenOff;

  void OnCreate() override;
  void OnFrame() override;

 private:
  void PlayVideo();
};

}  // namespace quill
