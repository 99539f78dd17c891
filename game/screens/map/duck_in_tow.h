// Waddles after the postman on the map, as fast as short legs allow. Her place hangs on him.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/component.h"

namespace quill {

class Animator;

class DuckInTow final : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Animator> anim;
  Vec2 place{-1e6, 0};  // on the land
};

}  // namespace quill
