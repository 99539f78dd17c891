// Shows the background of the current season, or the tower's.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/singleton.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

class BackgroundSelector final : public Component, public Singleton<BackgroundSelector> {
 public:
  static void Describe(Type<BackgroundSelector>& type);

  Ref<SpriteRenderer> sr;             // a background that is already in the scene; if set, no other is loaded
  std::vector<TemplateName> seasons;  // one per season, then the tower's
  bool backgroundLoaded = false;

  void OnStart() override;

 private:
  std::size_t Choose() const;
};

}  // namespace quill
