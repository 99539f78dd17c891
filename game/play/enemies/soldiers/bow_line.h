// The string of a bow, drawn from its top to the end of the arrow and on to its bottom.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class BowLine final : public Component {
 public:
  static void Describe(Type<BowLine>& type);

  void SetDrawingOrder(int order);
  void LetGo() { mid = nullptr; }  // the string is straight from now on

  void OnLateFrame() override;  // after the animator has moved the hand

 private:
  Ref<SceneObject> top, mid, bottom;
};

}  // namespace quill
