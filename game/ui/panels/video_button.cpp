#include "game/ui/panels/video_button.h"

#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/services/ads/ads_manager.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(VideoButton);

void VideoButton::OnCreate() { clicked.Add(this, &VideoButton::PlayVideo); }

// The button turns gray but still takes taps, so that the player is told why there is no video.
void VideoButton::OnFrame() {
  Button::OnFrame();
  const AdsManager* ads = AdsManager::Instance();
  if (image) image->grey = !ads || !ads->IsRewardedVideoReady();
}

// Blocks input until the video is over: a player who left the screen while it loads would get no reward.
void VideoButton::PlayVideo() {
  AdsManager::Instance()->ShowRewardedVideoWithCallback(
      [self = Ref(this), inputBlock = UIManager::BlockInput()](bool wasWatched) mutable {
        inputBlock.Release();
        if (self) (wasWatched ? self->watched : self->stoppedEarly).Raise();
      });
}

}  // namespace quill
