// Owns the services that live as long as the game. Starts one service per physics step, in the order in which
// the scene lists them.
#pragma once

#include <vector>

#include "engine/object/singleton.h"

namespace quill {

class Manager;

class ManagersHolderSingleton final : public Component, public Singleton<ManagersHolderSingleton> {
 public:
  // True once every service has been started, including those that failed.
  static bool IsLoadComplete();

  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  std::vector<Ref<Manager>> waiting;
};

}  // namespace quill
