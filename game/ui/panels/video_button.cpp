#include "game/ui/panels/video_button.h"

#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/services/ads/ads_manager.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(VideoButton);

void VideoButton::OnCreate() { clicked.Add(this, &VideoButton::PlayVideo); }

// Grey, but not dead: who taps it then is told why.
void VideoButton::OnFrame() {
  Button::OnFrame();
  const AdsManager* ads = AdsManager::Instance();
  if (image) image->grey = !ads || !ads->IsRewardedVideoReady();
}

// It takes a moment to open. Whoever could leave until then would see it for nothing.
void VideoButton::PlayVideo() {
  AdsManager::Instance()->ShowRewardedVideoWithCallback(
      [self = Ref(this), veil = UIManager::Veil()](bool toItsEnd) mutable {
        veil.Release();
        if (self) (toItsEnd ? self->watched : self->brokenOff).Raise();
      });
}

}  // namespace quill
