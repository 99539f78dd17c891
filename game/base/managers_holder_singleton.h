// Keeps the services that live as long as the game, and starts them one per physics step, in the scene's
// order.
#pragma once

#include <vector>

#include "engine/object/one.h"

namespace quill {

class Manager;

class ManagersHolderSingleton final : public Component, public One<ManagersHolderSingleton> {
 public:
  // Each has had its start, however that went.
  static bool IsLoadComplete();

  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  std::vector<Ref<Manager>> waiting;
};

}  // namespace quill
