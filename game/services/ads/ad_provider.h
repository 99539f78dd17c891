// Interfaces for loading and showing ads. They are implemented for the ad network and by dummies for tests.
#pragma once

#include "engine/object/event.h"
#include "engine/time/completion.h"

namespace quill {

class IAdProvider {
 public:
  virtual ~IAdProvider() = default;
  virtual bool CanShowAd() const = 0;  // called by buttons every frame, so it must be fast
  // Can be called at any time. Completes when an ad is available, which may never happen.
  virtual Completion<> LoadAd() = 0;

  Event<> AdLoaded;
};

// Rewarded videos, interstitials and app-open ads.
class IFullScreenAdProvider : public IAdProvider {
 public:
  struct Reward {
    std::string Type;
    double Amount = 0;
  };

  // Completes when the ad is closed. The result is false if the ad was canceled because it didn't open in
  // time. Fails if no ad was available, or if a rewarded video was closed early.
  virtual Completion<> ShowAd() = 0;
  virtual bool AdOpened() const { return false; }

  Event<> Opening, Opened, Closed;
  Event<const Reward&> Rewarded;  // raised before `ShowAd` completes
};

// Banners and rectangles next to the game.
class IViewAdProvider : public IAdProvider {
 public:
  virtual void Show() = 0;  // does nothing until an ad is loaded
  virtual void Hide() = 0;
};

}  // namespace quill
