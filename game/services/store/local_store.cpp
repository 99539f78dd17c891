#include "game/services/store/local_store.h"

#include "engine/device/preferences.h"
#include "engine/time/clock.h"

namespace quill {

namespace {

constexpr const char* receipts = "LocalStoreReceipts";
constexpr double payingTime = 0.8;

void Save(const Json& orders) {
  Preferences::SetString(receipts, orders.dump());
  Preferences::Flush();
}

}  // namespace

void LocalStore::Open(std::function<void(bool opened)> answered) {
  orders = Json::parse(Preferences::GetString(receipts).value_or("[]"), nullptr, false);
  if (!orders.is_array()) orders = Json::array();
  answered(true);
  for (Json& order : orders) HandOver(order);
  Save(orders);
}

void LocalStore::Buy(const std::string& product) { static_cast<void>(Pay(product)); }

Routine LocalStore::Pay(std::string product) {
  co_await RealSeconds(payingTime);
  Json& order = orders.emplace_back(
      Json{{"id", std::to_string(Time::LocalTicks())}, {"product", std::move(product)}, {"closed", false}});
  Save(orders);
  HandOver(order);
  Save(orders);
}

void LocalStore::HandOver(Json& order) {
  const bool isClosed = order.value("closed", false);
  const bool answer = handOver({order.value("id", ""), order.value("product", ""), isClosed});
  order["closed"] = isClosed || answer;
}

}  // namespace quill
