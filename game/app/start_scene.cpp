#include "game/app/start_scene.h"

#include "engine/time/clock.h"
#include "game/services/start/consent.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(StartScene);

namespace {

constexpr double answerTimeout = 10;

}  // namespace

// Gives up after 10 seconds if the consent service doesn't answer. An open dialog has no time limit.
Routine StartScene::WhatAboutGdpr() {
  const double latest = Time::RealNow() + answerTimeout;
  co_await Until([latest] {
    const bool hasTimedOut = !GDPRGoogleNative::IsAsking() && Time::RealNow() >= latest;
    return GDPRGoogleNative::IsConsentSettled() || hasTimedOut;
  });
  ScenesLoader::LoadSceneAsync(Scene::InitScene, true);
}

}  // namespace quill
