// The first thing that runs: waits for the player's consent, then goes on to the start-up scene.
#pragma once

#include "engine/object/component.h"

namespace quill {

class StartScene final : public Component {
 public:
  void OnStart() override { Start(&StartScene::WhatAboutGdpr); }

 private:
  Routine WhatAboutGdpr();
};

}  // namespace quill
