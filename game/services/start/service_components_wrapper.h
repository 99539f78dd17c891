// Fetches the remote configuration once per run and notifies the `ServiceComponent`s below it. The game
// doesn't wait for it. If there is no answer within 15 seconds, the components are notified of a failure.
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
  void FetchRemoteConfig();
  void FetchComplete();
  void ReportFetchToComponents(bool success);

  std::vector<Ref<ServiceComponent>> components;
  RoutineHandle timeout;
};

}  // namespace quill
