#include "engine/device/device.h"

#include <SDL2/SDL.h>

#include "engine/time/background_task.h"
#include "engine/time/routine.h"

namespace quill::Device {

namespace {

Json services = Json::object();
Facts facts;
std::filesystem::path folder;

template <class T>
void Take(const Json& from, const char* key, T& to) {
  if (from.contains(key)) from.at(key).get_to(to);
}

Facts ReadDeviceFacts(const Json& text) {
  Facts read;
  Take(text, "versionCode", read.versionCode);
  Take(text, "versionName", read.versionName);
  Take(text, "apiLevel", read.apiLevel);
  Take(text, "isTablet", read.isTablet);
  Take(text, "language", read.language);
  Take(text, "language3", read.language3);
  Take(text, "region", read.region);
  Take(text, "timeZone", read.timeZone);
  Take(text, "advertisingId", read.advertisingId);
  Take(text, "installReferrer", read.installReferrer);
  return read;
}

void AnswerOnWorkerThread(const std::function<void()>& answer) {
  std::exception_ptr error;
  const auto give = [&] {
    try {
      answer();
    } catch (...) {
      error = std::current_exception();
    }
  };
  BackgroundTask::Run(give, true);
  if (error) std::rethrow_exception(error);
}

Routine AnswerLater(double seconds, bool onWorkerThread, std::function<void()> answer) {
  if (seconds > 0) co_await RealSeconds(seconds);
  onWorkerThread ? AnswerOnWorkerThread(answer) : answer();
}

}  // namespace

void Open(const Json& settings, const std::filesystem::path& dataFolder) {
  folder = dataFolder;
  services = settings.is_object() ? settings : Json::object();
  try {
    facts = ReadDeviceFacts(SettingsOf("facts"));
  } catch (const Json::exception& error) {
    Log::Error("device.json: facts: {}", error.what());
  }
}

const Facts& GetFacts() { return facts; }
const std::filesystem::path& DataFolder() { return folder; }

const Json& SettingsOf(std::string_view service) {
  static const Json nothing = Json::object();
  const auto found = services.find(service);
  return found != services.end() && found->is_object() ? *found : nothing;
}

void ReplaceSettings(std::string_view service, Json settings) {
  services[std::string(service)] = std::move(settings);
}

bool SimulatesSuccess(std::string_view service, std::string_view action) {
  const Json& settings = SettingsOf(service);
  const auto found = settings.find(action);
  return found == settings.end() || *found == "works" || *found == true;
}

void DeliverAnswer(std::string_view service, std::function<void()> answer) {
  const Json& settings = SettingsOf(service);
  // The routine logs an exception thrown by `answer`, although nobody awaits it.
  static_cast<void>(
      AnswerLater(settings.value("after", 0.0), settings.value("thread", false), std::move(answer)));
}

void OpenLink(std::string_view address) { Log::Info("Opens {}", address); }

void SetKeepAwake(bool on) { on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

}  // namespace quill::Device
