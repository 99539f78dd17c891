#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/device/game_services.h"
#include "engine/ui/button.h"
#include "game/screens/settings/cloud_popups.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "tests/game/game_test.h"

namespace quill {

class AccountTest : public GameTest {
 protected:
  ~AccountTest() override {
    Reset();
    Device::Open(Json::object(), {});
  }
  static void Start(const char* signIn) {
    Reset();
    Device::Open({{"account", {{"signIn", signIn}}}}, {});
    PlayCloudDataManager::Init();
    Play(0.1);
  }
  static void Reset() {
    PlayCloudDataManager::Reset();
    GameServices::Reset();
  }
  static SceneObject& Show(const TemplateName& panel) {
    return *Assets::Instantiate(panel, {.parent = Assets::Instantiate("ScreenCanvas"_template)});
  }
};

TEST_F(AccountTest, PlayerCanSignInAgainAfterTheAccountWasLost) {
  Start("works");
  Start("fails");
  const SceneObject& popup = Show("DisconnectionPopup"_template);
  const auto reconnect = [&popup] {
    popup.Find("Panel/reconnectBtn")->Get<Button>()->Click();
    Play(1);
  };
  Play(2);
  EXPECT_TRUE(popup.Get<DisconnectionPopup>()->isOpen);
  reconnect();
  EXPECT_TRUE(popup.Get<DisconnectionPopup>()->isOpen);
  Device::ReplaceSettings("account", {{"signIn", "works"}});
  reconnect();
  EXPECT_FALSE(popup.Get<DisconnectionPopup>()->isOpen);
  EXPECT_TRUE(PlayCloudDataManager::IsAuthenticated());
}

TEST_F(AccountTest, PlayerCanDeclineWhileTheAccountIsSlowToAnswer) {
  Start("fails");
  const SceneObject& popup = Show("DisconnectionPopup"_template);
  Play(0.1);
  popup.Get<DisconnectionPopup>()->OpenPopup();
  Play(1);
  Device::ReplaceSettings("account", {{"signIn", "works"}, {"after", 2}});
  popup.Find("Panel/reconnectBtn")->Get<Button>()->Click();
  popup.Find("Panel/cancelBtn")->Get<Button>()->Click();
  Play(1);
  EXPECT_FALSE(popup.Get<DisconnectionPopup>()->isOpen);
  Play(2);
  EXPECT_FALSE(PlayCloudDataManager::IsAuthenticated()) << "the late answer must not sign the player in";
}

TEST_F(AccountTest, PlayerCanLeaveTheAccountPageIfTheCloudNeverAnswers) {
  Start("works");
  SceneObject& page = Show("CloudPanel"_template);
  page.SetActive(true);
  Play(0.1);
  Device::ReplaceSettings("account", {{"signIn", "works"}, {"after", 1000}});
  page.Find("saveBtn")->Get<Button>()->Click();
  Play(12);
  EXPECT_TRUE(page.Find("closeBtn")->Get<Button>()->IsInteractable());
}

}  // namespace quill
