// Light that a blast throws on everything about it. It covers much of the screen, which costs a phone dear:
// where several things blow up at once, the first light shines for all of them.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class BlastLight final : public Component {
 public:
  static void Describe(Type<BlastLight>&) {}

  void OnStart() override;
  void OnDisable() override;

 private:
  double Size() const { return Object().World().xAxis.Length(); }
  bool ShinesFor(const BlastLight& other) const;

  double start = 0;
};

}  // namespace quill
