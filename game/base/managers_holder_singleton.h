// Keeps the services that live as long as the game, and starts them one per physics step, in the scene's
// order.
#pragma once

#include <vector>

#include "engine/object/singleton.h"

namespace quill {

class Manager;

class ManagersHolderSingleton final : public Singleton<ManagersHolderSingleton> {
 public:
  // All that are still alive have started.
  static bool IsLoadComplete();

  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  Manager* NextToStart() const;

  std::vector<Ref<Manager>> managers;
  bool isLoadComplete = false;
};

}  // namespace quill
