// Asks once per run for the remote values and tells the components below it how that ended. Nothing waits for
// it: an answer that never comes counts as a failure after some seconds.
#pragma once

#include <vector>

#include "game/base/manager.h"
#include "game/services/start/service_component.h"

namespace quill {

class ServiceComponentsWrapper final : public Manager {
 public:
  static bool IsServiceAvailable();

 protected:
  void InitManager() override;

 private:
  Routine TimeoutRoutine();
  void FetchData();
  void FetchComplete();
  void Deliver(bool success);

  std::vector<Ref<ServiceComponent>> components;
  RoutineHandle timeout;
};

}  // namespace quill
