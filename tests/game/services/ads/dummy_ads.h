// Installs dummy ads that are always available and end immediately.
#pragma once

#include "game/services/ads/ads_manager.h"
#include "game/services/ads/dummy_ad_providers.h"

namespace quill {

inline void ShowDummyAds() {
  AdsManager::GetProviders() = {
      std::make_unique<DummyFullScreenAdProvider>(true), std::make_unique<DummyFullScreenAdProvider>(),
      std::make_unique<DummyFullScreenAdProvider>(), std::make_unique<DummyViewAdProvider>(false),
      std::make_unique<DummyViewAdProvider>(false)};
  SceneObject::Create("Ads").Add<AdsManager>().Init();
}

}  // namespace quill
