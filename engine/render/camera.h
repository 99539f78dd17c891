// An orthographic camera. It renders to the screen, or to a texture.
#pragma once

#include <memory>

#include "engine/data/affine.h"
#include "engine/data/color.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/render/lighting.h"

namespace quill {

class Texture;

class Camera final : public Component {
 public:
  static void Describe(Type<Camera>& type);

  double size = 18;       // half the height of the view, in world units
  int order = 0;          // cameras with higher orders are drawn later, over the others
  unsigned layers = ~0u;  // bit n: draws objects on layer n
  Color background{0, 0, 0, 1};
  std::shared_ptr<Texture> target;  // when set, renders there instead of to the screen
  Lighting lighting;

  // The enabled camera tagged "MainCamera", else the first enabled one; null when there is none.
  static Camera* Main();
  static const std::vector<Camera*>& All();  // the enabled ones

  double Aspect() const;                        // width divided by height
  Rect View() const { return View(Aspect()); }  // the visible part of the world
  Rect View(double aspect) const;
  Vec2 ToScreen(Vec2 world) const;
  Vec2 ToWorld(Vec2 screen) const;

  Affine ToView(double aspect) const;  // from the world to view coordinates, -1 to 1 on both axes

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace quill
