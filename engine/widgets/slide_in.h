// Slides its frame into place when it starts. `from` is the initial offset. Resizing the screen
// meanwhile does no harm.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class SlideIn final : public Component {
 public:
  static void Describe(Type<SlideIn>& type);
  void OnStart() override;

 private:
  Vec2 from;
  double delay = 0;
  double seconds = 0.4;
};

}  // namespace quill
