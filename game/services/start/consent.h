// The player's privacy settings, and the consent dialog that some countries require at the first start.
#pragma once

#include <memory>

#include "engine/device/consent.h"
#include "engine/object/singleton.h"

namespace quill {

// Switches for the individual services. They are kept in the device's preferences, not in the save.
namespace Status_Scene {

struct Switch {
  const char* key;
  bool IsAllowed() const;  // true unless the player has declined
  bool IsAnswered() const;
  void Set(bool allowed) const;
};

inline constexpr Switch Analytics{"visiblToggleAnalytics"};
inline constexpr Switch GPGS{"visiblToggleGPGS"};  // automatic sign-in at the start of the game
inline constexpr Switch Ads{"visiblToggleMainAds"};
inline constexpr Switch PartnerAds{"visiblTogglePartnerAds"};

}  // namespace Status_Scene

// Contacts the consent service when the game starts, and shows its dialog if consent is required. Kept across
// scenes.
class GDPRGoogleNative final : public Component, public Singleton<GDPRGoogleNative> {
 public:
  // True once the player has answered, no consent is required, or the service has failed.
  static bool IsConsentSettled();
  static bool IsAsking();  // the dialog is open

  void ShowGDPR();  // shows the dialog again, if there is one
  bool ConsentFormError() const { return errorShowWindowGdpr; }

  void OnCreate() override;

 private:
  using Error = std::optional<std::string>;
  void OnConsentInfoUpdated(const Error& error);
  void LoadConsentForm();
  void OnLoadConsentForm(std::shared_ptr<ConsentForm> form, const Error& error);
  void OnShowForm(const Error& error);
  void Show();
  bool HandleError(const Error& error);

  std::shared_ptr<ConsentForm> consentForm;
  bool errorShowWindowGdpr = false;
};

}  // namespace quill
