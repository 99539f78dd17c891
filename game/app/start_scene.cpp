#include "game/app/start_scene.h"

#include "engine/time/clock.h"
#include "game/services/start/consent.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(StartScene);

namespace {

constexpr double longestSilence = 10;

}  // namespace

// A service that never answers must not keep the player out; a question that was put may take its time.
Routine StartScene::WhatAboutGdpr() {
  const double latest = Time::RealNow() + longestSilence;
  co_await Until([latest] {
    const bool isSilent = !GDPRGoogleNative::IsAsking() && Time::RealNow() >= latest;
    return GDPRGoogleNative::IsSettled() || isSilent;
  });
  ScenesLoader::LoadSceneAsync(Scene::InitScene, true);
}

}  // namespace quill
