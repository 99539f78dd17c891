// A button at the screen's edge that points to the postman while he is out of view. Tapping it scrolls to
// him.
#pragma once

#include "engine/object/component.h"

namespace quill {

class MapFinder final : public Component {
 public:
  static void Describe(Type<MapFinder>& type);

  void Show(bool on);

  void OnCreate() override;

 private:
  Ref<SceneObject> arrow;
};

}  // namespace quill
