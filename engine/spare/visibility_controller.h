// Disables the image or label on its object while that is off the screen.
#pragma once

#include "engine/object/component.h"
#include "engine/ui/graphic.h"

namespace quill {

class Camera;

// Returns how many of the frame's corners the camera sees, or 1 if it sees only another part of the frame.
// Frames on a screen canvas need no camera.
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
