// The light of an explosion on its surroundings. Covers much of the screen, which is expensive on phones: of
// several explosions at once, only the first one shows its light.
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
  bool Outshines(const BlastLight& other) const;

  double start = 0;
};

}  // namespace quill
