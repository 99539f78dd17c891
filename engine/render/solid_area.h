// An area that stays opaque for as long as the component is enabled, such as the ground. Whatever is drawn
// behind it is skipped there, which avoids much overdraw.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Camera;

class SolidArea : public Component {
 public:
  static void Describe(Type<SolidArea>& type);

  Rect area;      // in local units
  int order = 0;  // drawing order of the renderer that fills the area

  // Finds the largest opaque part of the view among areas with an order above `after`. Renderers below the
  // returned order needn't draw there. Returns nothing when the gain would be small. Without a camera, `view`
  // is the screen.
  struct Hidden {
    Rect area;
    int order;
  };
  static std::optional<Hidden> LargestIn(const Rect& view, const Camera* camera, int after);

  virtual bool IsSolid() const { return true; }
  virtual bool OnScreen() const { return false; }  // covers all cameras' pictures, such as a popup's panel
  virtual Rect InWorld() const;

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace quill
