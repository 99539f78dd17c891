#include "engine/device/consent.h"

#include "engine/device/device.h"
#include "engine/device/preferences.h"

namespace quill {

namespace {

constexpr const char* answeredKey = "ConsentAnswered";  // exists once the player has answered the form

ConsentStatus status = ConsentStatus::Unknown;
std::function<void(std::function<void()> answered)> showForm;

// An error message if device.json makes the action fail, e.g. "update": "fails".
std::optional<std::string> ErrorOf(std::string_view action) {
  if (Device::SimulatesSuccess("consent", action)) return std::nullopt;
  return fmt::format("consent: {} failed", action);
}

}  // namespace

void ConsentForm::Show(std::function<void(std::optional<std::string> error)> dismissed) {
  if (const auto error = ErrorOf("show")) return dismissed(error);
  const auto answered = [dismissed = std::move(dismissed)] {
    status = ConsentStatus::Obtained;
    Preferences::SetInt(answeredKey, 1);
    dismissed(std::nullopt);
  };
  showForm ? showForm(answered) : answered();
}

namespace Consent {

void Update(Done done) {
  Device::DeliverAnswer("consent", [done = std::move(done)] {
    const auto error = ErrorOf("update");
    const std::string wanted = Device::SettingsOf("consent").value("status", "NotRequired");
    if (!error) status = FromString<ConsentStatus>(wanted).value_or(ConsentStatus::NotRequired);
    if (status == ConsentStatus::Required && Preferences::Has(answeredKey)) status = ConsentStatus::Obtained;
    done(error);
  });
}

ConsentStatus Status() { return status; }
bool IsFormAvailable() { return status == ConsentStatus::Required || status == ConsentStatus::Obtained; }

void LoadForm(std::function<void(std::shared_ptr<ConsentForm>, std::optional<std::string> error)> done) {
  Device::DeliverAnswer("consent", [done = std::move(done)] {
    const auto error = ErrorOf("load");
    done(error ? nullptr : std::make_shared<ConsentForm>(), error);
  });
}

void SetFormScreen(std::function<void(std::function<void()> answered)> show) { showForm = std::move(show); }

void Reset() {
  status = ConsentStatus::Unknown;
  showForm = nullptr;
}

}  // namespace Consent

}  // namespace quill
