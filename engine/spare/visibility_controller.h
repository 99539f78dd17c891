// Draws a picture or a text only while its frame is on the screen.
#pragma once

#include "engine/object/component.h"
#include "engine/ui/graphic.h"

namespace quill {

class Camera;

// How many of a frame's corners a camera films; 1 where the frame only crosses the picture. Frames on a
// screen canvas need no camera.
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
