#include "game/services/start/service_components_wrapper.h"

#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/device/remote_config.h"
#include "engine/time/main_thread.h"

namespace quill {

namespace {

constexpr double timeoutTime = 15;
constexpr double defaultMaxAge = 12 * 60 * 60;
constexpr const char* fetchedVersion = "RemoteConfigVersion";

bool isServiceAvailable = false;

// How old cached values may be, in seconds. After an update of the game they are always fetched again.
double MaxCacheAge() {
  const int version = Device::GetFacts().versionCode;
  if (Preferences::GetInt(fetchedVersion) == version) return defaultMaxAge;
  Preferences::SetInt(fetchedVersion, version);
  return 0;
}

}  // namespace

COMPONENT(ServiceComponentsWrapper);

bool ServiceComponentsWrapper::IsServiceAvailable() { return isServiceAvailable; }

void ServiceComponentsWrapper::InitManager() {
  for (ServiceComponent* each : Object().GetAllInChildren<ServiceComponent>()) components.push_back(each);
  timeout = Start(&ServiceComponentsWrapper::TimeoutRoutine);
  RemoteConfig::CheckAvailability([self = Ref(this)](bool available) {
    MainThread::Run([self, available] {
      if (self) available ? self->FetchRemoteConfig() : self->ReportFetchToComponents(false);
    });
  });
}

Routine ServiceComponentsWrapper::TimeoutRoutine() {
  co_await Seconds(timeoutTime);
  ReportFetchToComponents(false);
}

void ServiceComponentsWrapper::FetchRemoteConfig() {
  RemoteConfig::Fetch(MaxCacheAge(), [self = Ref(this)] {
    MainThread::Run([self] {
      if (self) self->FetchComplete();
    });
  });
}

// Activates the values before notifying the components, which read them at once.
void ServiceComponentsWrapper::FetchComplete() {
  if (RemoteConfig::Status() != FetchStatus::Success) return ReportFetchToComponents(false);
  RemoteConfig::Activate([self = Ref(this)] {
    MainThread::Run([self] {
      if (self) self->ReportFetchToComponents(true);
    });
  });
}

void ServiceComponentsWrapper::ReportFetchToComponents(bool success) {
  timeout.Stop();
  isServiceAvailable = success;
  for (const Ref<ServiceComponent>& each : components) {
    if (!each) continue;
    try {
      each->FetchCompleteHandle(success);
    } catch (const std::exception& error) {
      Log::Error("{}: {}", each->Object().name, error.what());
    }
  }
}

}  // namespace quill
