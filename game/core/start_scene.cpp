#include "game/core/start_scene.h"

#include "game/core/scenes_loader.h"

namespace quill {

COMPONENT(StartScene);

Routine StartScene::WhatAboutGdpr() {
  ScenesLoader::LoadSceneAsync(ScenesLoader::Init_Scene_Index, true);
  co_return;
}

}  // namespace quill
