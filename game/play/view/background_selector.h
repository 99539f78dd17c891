// Puts up the backdrop of the season, or the tower's.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/one.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

class BackgroundSelector final : public Component, public One<BackgroundSelector> {
 public:
  static void Describe(Type<BackgroundSelector>& type);

  Ref<SpriteRenderer> sr;             // a backdrop that stands in the scene already
  std::vector<TemplateName> seasons;  // and the tower's as the last
  bool backgroundLoaded = false;

  void OnStart() override;

 private:
  std::size_t Choose() const;
};

}  // namespace quill
