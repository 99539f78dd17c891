// Keeps a body static while at least one ScopedHold exists.
#pragma once

#include <vector>

#include "engine/object/ref_counted_flag.h"
#include "engine/physics/body.h"

namespace quill {

class Frozen final : public Component {
 public:
  [[nodiscard]] static ScopedHold Freeze(Body& body);
  // Keeps all bodies within the circle static, including the postman and what he stands on.
  [[nodiscard]] static std::vector<ScopedHold> FreezeAround(Vec2 center, double radius);

  void OnCreate() override;

 private:
  void Switch(bool on);

  RefCountedFlag held;
  BodyType before{};
};

}  // namespace quill
