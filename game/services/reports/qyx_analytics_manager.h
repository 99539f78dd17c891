// Reports installations and purchase revenue to the publisher's own server, if the player allows it.
#pragma once

#include <string>

#include "engine/object/singleton.h"
#include "engine/time/routine.h"

namespace quill {

class QYXAnalyticsManager final : public Component, public Singleton<QYXAnalyticsManager> {
 public:
  static void Describe(Type<QYXAnalyticsManager>& type);

  // Nothing is sent to an empty address.
  std::string urlProject;        // address of the server's scripts; the script's name is appended
  std::string geolocationUrl;    // address of the service that finds the player's country
  std::string exchangeRatesUrl;  // address of the exchange rates; the currency is appended

  static std::string GetUserID();  // permanent for this device

  static void PaidEventAfterPurchase(double price, const std::string& currency);

  void OnStart() override { Start(&QYXAnalyticsManager::Launch); }

 private:
  Routine Launch();
  void CreateUserRow(const std::string& advertisingId, const std::string& country, bool isCollecting) const;
  void ReportPurchase(double dollars);
  Routine UpdateDataBase();

  bool isConsentSettled = false;  // consent was given, refused or not required
  double unreportedDollars = 0;
  RoutineHandle reporting;
};

}  // namespace quill
