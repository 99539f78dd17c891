// Stands in for a platform's store: everything can be had for nothing, after a moment. It remembers what it
// has sold apart from the game's save, as a real one does.
#pragma once

#include "engine/data/json.h"
#include "engine/time/routine.h"
#include "game/services/store/store_provider.h"

namespace quill {

class LocalStore final : public StoreProvider {
 public:
  void Open(std::function<void(bool opened)> answered) override;
  void Buy(const std::string& product) override;
  std::string PriceOf(const std::string&) const override { return {}; }

 private:
  Routine Pay(std::string product);
  void HandOver(Json& order);

  Json orders;
};

}  // namespace quill
