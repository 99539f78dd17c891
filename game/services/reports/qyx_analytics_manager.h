// Tells the maker's own service of installs and of what purchases brought in, if the player allows it.
#pragma once

#include <string>

#include "engine/object/one.h"
#include "engine/time/routine.h"

namespace quill {

class QYXAnalyticsManager final : public Component, public One<QYXAnalyticsManager> {
 public:
  static void Describe(Type<QYXAnalyticsManager>& type);

  // Addresses, each ending where a name is to follow. Without them nothing is sent.
  std::string urlProject, geolocation, exchangeRates;

  static std::string GetUserID();  // of this device, for good

  static void PaidEventAfterPurchase(double price, const std::string& currency);

  void OnStart() override { Start(&QYXAnalyticsManager::Launch); }

 private:
  Routine Launch();
  void CreateUserRow(const std::string& advertisingId, const std::string& country, bool isCollecting) const;
  void Report(double dollars);
  Routine UpdateDataBase();

  bool isSettled = false;  // what the player allows
  double unreported = 0;
  RoutineHandle reporting;
};

}  // namespace quill
