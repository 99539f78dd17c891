// A button at the map's edge that shows where the postman is while he is out of sight, and leads to him.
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
