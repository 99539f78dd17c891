// Makes the duck waddle after the postman on the map, at her own slow pace. Her object is a child of his.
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
  Vec2 position{-1e6, 0};  // map coordinates
};

}  // namespace quill
