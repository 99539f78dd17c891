// An area that can't be seen through, whatever happens to what lies before it. What is drawn earlier needs no
// pixels there, and much of a landscape lies behind the ground.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class SolidArea final : public Component {
 public:
  static void Describe(Type<SolidArea>& type);

  Rect area;      // in the object's units
  int order = 0;  // in the scene, of whatever areas it

  // Of those in a view, the one that hides most; nothing where that is little.
  static const SolidArea* LargestIn(const Rect& view);
  Rect InWorld() const;

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace quill
