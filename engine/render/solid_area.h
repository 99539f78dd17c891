// An area that is always opaque, such as the ground. Nothing behind it is drawn, which avoids much overdraw.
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

  struct Occluder {
    Rect area;
    int order;  // renderers below this order needn't draw in the area
  };
  // Finds the largest opaque part of the view, among areas with an order above `after`. Returns nothing if
  // that part hides too little to matter. Without a camera, `view` is the screen.
  static std::optional<Occluder> LargestOccluder(const Rect& view, const Camera* camera, int after);

  virtual bool IsOpaque() const { return true; }
  // True for an area that covers all cameras' pictures, such as a popup's panel.
  virtual bool IsInScreenSpace() const { return false; }
  virtual Rect WorldArea() const;

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace quill
