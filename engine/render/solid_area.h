// An area that can't be seen through, whatever happens to what lies before it. What is drawn earlier needs no
// pixels there, and much of a landscape lies behind the ground.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Camera;

class SolidArea : public Component {
 public:
  static void Describe(Type<SolidArea>& type);

  Rect area;      // in the object's units
  int order = 0;  // in the scene, of whatever fills it

  // The most that they hide of what is drawn after an order, and until which one; nothing where that is
  // little. Without a camera the view is the screen.
  struct Hidden {
    Rect area;
    int order;
  };
  static std::optional<Hidden> LargestIn(const Rect& view, const Camera* camera, int after);

  virtual bool IsSolid() const { return true; }
  virtual bool OnScreen() const { return false; }  // above all that cameras film
  virtual Rect InWorld() const;

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace quill
