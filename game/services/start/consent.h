// What the player allows: the services' switches, and the law's question at the first start.
#pragma once

#include <memory>

#include "engine/device/consent.h"
#include "engine/object/one.h"

namespace quill {

// The switches live in the device's preferences, not in the save: they belong to the device.
namespace Status_Scene {

struct Switch {
  const char* key;
  bool IsAllowed() const;  // until the player says no
  bool IsAnswered() const;
  void Set(bool allowed) const;
};

inline constexpr Switch Analytics{"visiblToggleAnalytics"};
inline constexpr Switch GPGS{"visiblToggleGPGS"};  // signing in by itself at the start
inline constexpr Switch Ads{"visiblToggleMainAds"};
inline constexpr Switch PartnerAds{"visiblTogglePartnerAds"};

}  // namespace Status_Scene

// Asks the consent service as soon as the game starts, and shows its form where it must. Lives on.
class GDPRGoogleNative final : public Component, public One<GDPRGoogleNative> {
 public:
  // The answer is there, none is needed, or there won't be one.
  static bool IsSettled();
  static bool IsAsking();  // the form is open, and there is no answer yet

  void ShowGDPR();  // the form once more, if there is one
  bool ConsentFormError() const { return errorShowWindowGdpr; }

  void OnCreate() override;

 private:
  using Error = std::optional<std::string>;
  void OnConsentInfoUpdated(const Error& error);
  void LoadConsentForm();
  void OnLoadConsentForm(std::shared_ptr<ConsentForm> form, const Error& error);
  void OnShowForm(const Error& error);
  void Show();
  bool Fails(const Error& error);

  std::shared_ptr<ConsentForm> consentForm;
  bool errorShowWindowGdpr = false;
};

}  // namespace quill
