#include "game/play/enemies/damaged_look.h"

#include "engine/object/scene_object.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

namespace {

constexpr std::string_view looks[] = {"-damaged", "-broken"};

}  // namespace

std::vector<const Sprite*> DamagedLooks(const Sprite& whole) {
  std::vector<const Sprite*> found;
  for (const std::string_view look : looks)
    if (const std::string name = whole.name + std::string(look); Sprites::Exists(name))
      found.push_back(Sprites::Find(name));
  return found;
}

void ShowDamage(const SceneObject& part, std::string_view look) {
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
