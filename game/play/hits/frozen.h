// Keeps a body static while at least one Hold exists.
#pragma once

#include <vector>

#include "engine/object/hold.h"
#include "engine/physics/body.h"

namespace quill {

class Frozen final : public Component {
 public:
  [[nodiscard]] static Hold Freeze(Body& body);
  // Freezes all bodies around the postman, including his own and the one he stands on.
  [[nodiscard]] static std::vector<Hold> Around(Vec2 centre, double radius);

  void OnCreate() override;

 private:
  void Switch(bool on);

  Held held;
  BodyType before{};
};

}  // namespace quill
