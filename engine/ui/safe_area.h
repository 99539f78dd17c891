// Keeps its stretched frame clear of the screen's edges, camera holes and rounded corners, with equal margins
// on the left and right.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class SafeArea final : public Component {
 public:
  static void Describe(Type<SafeArea>& type);
  double margin = 32;
  void OnCreate() override { OnLateFrame(); }
  void OnLateFrame() override;
};

}  // namespace quill
