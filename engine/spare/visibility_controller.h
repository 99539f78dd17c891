// Disables the image or label on its object while that is off the screen.
#pragma once

#include "engine/object/component.h"
#include "engine/ui/graphic.h"

namespace quill {

class Camera;

// The number of a frame's corners that the camera sees; 1 when none of them, but another part of the frame,
// is visible. Frames on a screen canvas need no camera.
int CountCornersVisibleFrom(const UiFrame& frame, const Camera* camera);

class VisibilityController final : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Graphic> graphic;
  Ref<Camera> secondaryCamera;
  bool isInside = false;
};

}  // namespace quill
