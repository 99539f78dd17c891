#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/device/game_services.h"
#include "engine/ui/button.h"
#include "game/screens/settings/cloud_popups.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "tests/game/game_test.h"

namespace quill {

TEST_F(GameTest, PlayerCanSignInAgainAfterTheAccountWasLost) {
  const auto start = [](const char* signIn) {
    PlayCloudDataManager::Reset();
    GameServices::Reset();
    Device::Open({{"account", {{"signIn", signIn}}}}, {});
    PlayCloudDataManager::Init();
    Play(0.1);
  };
  start("works");
  start("fails");
  SceneObject* canvas = Assets::Instantiate("ScreenCanvas"_template);
  SceneObject* popup = Assets::Instantiate("DisconnectionPopup"_template, {.parent = canvas});
  const auto reconnect = [popup] {
    popup->Find("Panel/reconnectBtn")->Get<Button>()->Click();
    Play(1);
  };
  Play(2);
  EXPECT_TRUE(popup->Get<DisconnectionPopup>()->isOpen);
  reconnect();
  EXPECT_TRUE(popup->Get<DisconnectionPopup>()->isOpen);
  Device::ReplaceSettings("account", {{"signIn", "works"}});
  reconnect();
  EXPECT_FALSE(popup->Get<DisconnectionPopup>()->isOpen);
  EXPECT_TRUE(PlayCloudDataManager::IsAuthenticated());
  PlayCloudDataManager::Reset();
  GameServices::Reset();
  Device::Open(Json::object(), {});
}

}  // namespace quill
