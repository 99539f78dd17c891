// Starts the device's game services (account, cloud saves, achievements) in the background.
#pragma once

#include <string>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class GameServicesInitializer final : public Component {
 public:
  static void Describe(Type<GameServicesInitializer>& type);
  void OnStart() override;

 private:
  std::string environment = "production";
};

}  // namespace quill
