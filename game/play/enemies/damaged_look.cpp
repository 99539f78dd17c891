#include "game/play/enemies/damaged_look.h"

#include "engine/object/scene_object.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

void ShowDamage(const SceneObject& part, std::string_view look) {
  constexpr std::string_view looks[] = {"-damaged", "-broken"};
  for (SpriteRenderer* picture : part.GetAllInChildren<SpriteRenderer>()) {
    if (!picture->sprite) continue;
    std::string name = picture->sprite->name;
    for (const std::string_view worn : looks)
      if (name.ends_with(worn)) name.erase(name.size() - worn.size());
    name += look;
    if (Sprites::Exists(name)) picture->sprite = Sprites::Find(name);
  }
}

}  // namespace quill
