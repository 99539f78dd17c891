// Films the flat world: what it sees fills the screen or a texture.
#pragma once

#include <memory>

#include "engine/data/affine.h"
#include "engine/data/color.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/render/lighting.h"
#include "engine/render/texture.h"

namespace quill {

class Camera final : public Component {
 public:
  static void Describe(Type<Camera>& type);

  double size = 18;       // half the height of the view, in units
  int order = 0;          // cameras with higher orders draw later, over the others
  unsigned layers = ~0u;  // bit n: draws objects of layer n
  Color background{0, 0, 0, 1};
  std::shared_ptr<Texture> target;  // instead of the screen
  Lighting lighting;

  // The living one tagged "MainCamera", else the first living one; nothing where there is none.
  static Camera* Main();
  static const std::vector<Camera*>& All();  // that live now

  double Aspect() const;                        // width by height
  Rect View() const { return View(Aspect()); }  // what it sees of the world
  Rect View(double aspect) const;
  Vec2 ToScreen(Vec2 world) const;
  Vec2 ToWorld(Vec2 screen) const;

  Affine ToView(double aspect) const;  // the view reaches from -1 to 1 both ways

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace quill
