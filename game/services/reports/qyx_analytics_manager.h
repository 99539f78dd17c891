// Tells the maker's own service of installs and of what purchases brought in, if the player allows it.
#pragma once

#include <string>

#include "engine/object/component.h"
#include "engine/time/routine.h"

namespace quill {

class QYXAnalyticsManager final : public Component {
 public:
  static void Describe(Type<QYXAnalyticsManager>& type);

  // Addresses, each ending where a name is to follow. Without them nothing is sent.
  std::string urlProject, geolocation, exchangeRates;

  static QYXAnalyticsManager* Instance();  // once the player has settled what he allows
  static std::string GetUserID();          // of this device, for good

  void PaidEventAfterPurchase(double price, const std::string& currency);

  void OnStart() override { Start(&QYXAnalyticsManager::Launch); }

 private:
  Routine Launch();
  void CreateUserRow(const std::string& advertisingId, const std::string& country, bool isCollecting) const;
  void Report(double dollars);
  Routine UpdateDataBase();

  bool isSettled = false;
  double unreported = 0;
  RoutineHandle reporting;
};

}  // namespace quill
