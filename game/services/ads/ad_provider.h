// What the game knows of an ad: whether it is there, and how to show it. The ads of the network stand behind
// these interfaces, and so do the dummies of the tests.
#pragma once

#include "engine/object/event.h"
#include "engine/time/completion.h"

namespace quill {

class IAdProvider {
 public:
  virtual ~IAdProvider() = default;
  virtual bool CanShowAd() const = 0;  // cheap: buttons ask in every frame
  // May be called at any time. Ends when an ad is there, which may be never.
  virtual Completion<> LoadAd() = 0;

  Event<> AdLoaded;
};

// Rewarded videos, interstitials, ads at the game's start.
class IFullScreenAdProvider : public IAdProvider {
 public:
  struct Reward {
    std::string Type;
    double Amount = 0;
  };

  // Ends when the ad is gone: false if it let wait so long that it was called off. Fails when there was none,
  // or when a rewarded one was not watched to its end.
  virtual Completion<> ShowAd() = 0;
  virtual bool AdOpened() const { return false; }

  Event<> Opening, Opened, Closed;
  Event<const Reward&> Rewarded;  // before the show ends
};

// Banners and rectangles beside the game.
class IViewAdProvider : public IAdProvider {
 public:
  virtual void Show() = 0;  // nothing before an ad is there
  virtual void Hide() = 0;
};

}  // namespace quill
