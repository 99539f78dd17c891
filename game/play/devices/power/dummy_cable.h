// What is left of a broken cable: hangs from the end that still holds, swings, and fades away.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/physics/strand.h"

namespace quill {

class DummyCable final : public Component {
 public:
  static void Describe(Type<DummyCable>&) {}

  void Setup(const Polyline& laid);  // held at its first point

  void OnPhysicsStep() override;

 private:
  void Disappear();

  std::optional<Strand> strand;
};

}  // namespace quill
