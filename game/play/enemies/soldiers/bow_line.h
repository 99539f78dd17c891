// The string of a bow: from its top to where the arrow lies, and on to its bottom.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class BowLine final : public Component {
 public:
  static void Describe(Type<BowLine>& type);

  void SetOrder(int order);
  void LetGo() { mid = nullptr; }  // nobody draws it any more

  void OnLateFrame() override;  // the hand has moved by then

 private:
  Ref<SceneObject> top, mid, bottom;
};

}  // namespace quill
