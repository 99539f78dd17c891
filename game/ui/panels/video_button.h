// A button that plays a rewarded video. It is gray until a video is ready.
#pragma once

#include "engine/ui/button.h"

namespace quill {

class VideoButton final : public Button {
 public:
  // One of the two is raised after each video, unless the button has been destroyed: `watched` if the player
  // saw it to the end.
  Event<> watched, stoppedEarly;

  void OnCreate() override;
  void OnFrame() override;

 private:
  void PlayVideo();
};

}  // namespace quill
