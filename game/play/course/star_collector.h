// Attracts the stars that it touches, faster and faster, and collects them when they arrive.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class StarCollectible;

class StarCollector final : public Component {
 public:
  static void Describe(Type<StarCollector>& type);

  double attractForce = 20;
  double minAttractForce = 1.1;  // units per physics step

  void OnCreate() override;
  void OnTrigger(const Trigger& touch) override;
  void OnPhysicsStep() override;

 private:
  struct Pulled {
    Ref<StarCollectible> star;
    double step = 0;  // units per physics step; never decreases
  };
  std::vector<Pulled> stars;
};

}  // namespace quill
