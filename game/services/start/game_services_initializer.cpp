#include "game/services/start/game_services_initializer.h"

#include "engine/device/game_services.h"
#include "engine/object/fields.h"

namespace quill {

COMPONENT(GameServicesInitializer);

void GameServicesInitializer::Describe(Type<GameServicesInitializer>& type) {
  type.AddFields<&GameServicesInitializer::environment>();
}

void GameServicesInitializer::OnStart() {
  GameServices::Start(environment, [](const std::optional<std::string>& error) {
    if (error) Log::Error("{}", *error);
  });
}

}  // namespace quill
