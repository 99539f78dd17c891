// A body that nothing moves for as long as anybody holds it.
#pragma once

#include <vector>

#include "engine/object/hold.h"
#include "engine/physics/body.h"

namespace quill {

class Frozen final : public Component {
 public:
  [[nodiscard]] static Hold Freeze(Body& body);
  // Whatever stands around the postman: he as well, and what bears him.
  [[nodiscard]] static std::vector<Hold> Around(Vec2 centre, double radius);

  void OnCreate() override;

 private:
  void Switch(bool on);

  Held held;
  BodyType before{};
};

}  // namespace quill
