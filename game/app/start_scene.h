// The first scene: waits for the consent dialog, then loads `InitScene`.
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
