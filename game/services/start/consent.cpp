#include "game/services/start/consent.h"

#include "engine/device/preferences.h"
#include "engine/object/world.h"
#include "engine/time/main_thread.h"

namespace quill {

COMPONENT(GDPRGoogleNative);

bool Status_Scene::Switch::IsAllowed() const { return Preferences::GetInt(key) == 0; }
bool Status_Scene::Switch::IsAnswered() const { return Preferences::Has(key); }
void Status_Scene::Switch::Set(bool allowed) const { Preferences::SetInt(key, allowed ? 0 : 1); }

bool GDPRGoogleNative::IsConsentSettled() {
  const ConsentStatus status = Consent::Status();
  return Instance() && (status == ConsentStatus::Obtained || status == ConsentStatus::NotRequired ||
                        Instance()->ConsentFormError());
}

bool GDPRGoogleNative::IsAsking() {
  return Instance() && Instance()->consentForm && Consent::Status() == ConsentStatus::Required;
}

void GDPRGoogleNative::OnCreate() {
  World::KeepAcrossScenes(Object());
  Consent::Update([self = Ref(this)](Error error) {
    MainThread::Run([self, error] {
      if (self) self->OnConsentInfoUpdated(error);
    });
  });
}

bool GDPRGoogleNative::HandleError(const Error& error) {
  if (!error) return false;
  Log::Error("{}", *error);
  return errorShowWindowGdpr = true;
}

void GDPRGoogleNative::OnConsentInfoUpdated(const Error& error) {
  if (!HandleError(error) && Consent::IsFormAvailable()) LoadConsentForm();
}

void GDPRGoogleNative::LoadConsentForm() {
  Consent::LoadForm([self = Ref(this)](std::shared_ptr<ConsentForm> form, Error error) {
    MainThread::Run([self, form, error] {
      if (self) self->OnLoadConsentForm(form, error);
    });
  });
}

void GDPRGoogleNative::OnLoadConsentForm(std::shared_ptr<ConsentForm> form, const Error& error) {
  if (HandleError(error)) return;
  consentForm = std::move(form);
  if (Consent::Status() == ConsentStatus::Required) Show();
}

void GDPRGoogleNative::ShowGDPR() {
  if (consentForm) Show();
}

void GDPRGoogleNative::Show() {
  consentForm->Show([self = Ref(this)](Error error) {
    MainThread::Run([self, error] {
      if (self) self->OnShowForm(error);
    });
  });
}

// Loads the next dialog after each one, so that the settings can open it again. While consent is still
// required, it opens as soon as it is loaded.
void GDPRGoogleNative::OnShowForm(const Error& error) {
  if (!HandleError(error)) LoadConsentForm();
}

}  // namespace quill
