#include "game/ui/panels/video_button.h"

#include <memory>

#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/base/coroutines_manager.h"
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

// It takes a moment to open. Whoever could leave until then would see it for nothing; whoever waits in vain
// gets his screen back.
void VideoButton::PlayVideo() {
  constexpr double longestWait = 10;
  const auto veil = std::make_shared<Hold>(UIManager::Veil());
  CoroutinesManager::InvokeRealTime(
      [waiting = std::weak_ptr(veil)] {
        if (const auto held = waiting.lock()) held->Release();
      },
      longestWait);
  AdsManager::Instance()->ShowRewardedVideoWithCallback([self = Ref(this), veil](bool toItsEnd) {
    veil->Release();
    if (self) (toItsEnd ? self->watched : self->brokenOff).Raise();
  });
}

}  // namespace quill
