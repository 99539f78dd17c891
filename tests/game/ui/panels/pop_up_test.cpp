#include "engine/assets/assets.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas_group.h"
#include "game/base/open_scene.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/common_popups.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class PopUpTest : public GameTest {
 protected:
  // Creates one of the game's popups on a canvas.
  template <class T>
  static T& Open(const std::string& address) {
    SceneObject& canvas = *Assets::Instantiate("ScreenCanvas"_template);
    return *Assets::Instantiate(address, {.parent = &canvas})->template Get<T>();
  }
};

TEST_F(PopUpTest, OpensAndClosesWhileTheGameIsPaused) {
  auto& popup = Open<PopupNoMoney>("PopupNoMoney");
  std::string heard;
  popup.Opening.Add(&popup, [&] { heard += "opening "; });
  popup.Closing.Add(&popup, [&] { heard += "closing "; });
  Play(0.1);
  ScopedHold pause = Time::Stop();
  popup.OpenPopup(true, [&] { heard += "open "; });
  EXPECT_EQ(PopUp::Topmost(), &popup);
  EXPECT_TRUE(AdsManager::MrecAdHider());
  Play(1);
  popup.ClosePopup(true, [&] { heard += "closed "; });
  popup.ClosePopup(true, [&] { heard += "twice "; });
  EXPECT_FALSE(AdsManager::MrecAdHider());
  Play(1);
  EXPECT_EQ(heard, "opening open closing closed ");
  EXPECT_FALSE(popup.isOpen || popup.background->ActiveSelf());
  EXPECT_EQ(PopUp::Topmost(), nullptr);
}

TEST_F(PopUpTest, StaysIfItIsReopenedWhileClosing) {
  auto& popup = Open<PopupNoMoney>("PopupNoMoney");
  popup.OpenPopup();
  Play(1);
  popup.ClosePopup();
  Play(0.1);
  popup.OpenPopup();
  Play(1);
  EXPECT_EQ(PopUp::Topmost(), &popup);
  EXPECT_TRUE(popup.overlay->Object().ActiveSelf() && popup.background->ActiveSelf());
  popup.ClosePopup();
  Play(1);
  EXPECT_FALSE(popup.isOpen);
}

TEST_F(PopUpTest, PanelOpensAtItsAuthoredScale) {
  auto& popup = Open<PopUp>("LastLevelWonPopup");
  const Vec2 authored = popup.background->LocalScale();
  ASSERT_NE(authored, Vec2(1, 1));
  popup.OpenPopup();
  Play(1);
  EXPECT_EQ(popup.background->LocalScale(), authored);
}

TEST_F(PopUpTest, AdsMayAppearAgainWhenThePopupsSceneIsDestroyed) {
  auto& popup = Open<PopupNoMoney>("PopupNoMoney");
  popup.OpenPopup();
  popup.Object().Root().Destroy();
  Play(0.1);
  EXPECT_FALSE(AdsManager::MrecAdHider());
  EXPECT_EQ(PopUp::Topmost(), nullptr);
}

TEST_F(PopUpTest, OfflinePopupReopensUntilThereIsAConnection) {
  auto& popup = Open<PopupNoConnection>("PopupNoConnection");
  Play(0.1);
  popup.OpenPopup();
  Play(1);
  popup.Object().Find("Panel/TryAgainBtn")->Get<Button>()->Click();
  Play(1);
  EXPECT_FALSE(popup.isOpen);
  Play(1.1);
  EXPECT_TRUE(popup.isOpen);
}

TEST_F(PopUpTest, SlowStoreDoesNotInterruptAFight) {
  auto& popup = Open<PopupNoConnection>("PopupNoConnection");
  auto& shop = Open<PopupNoMoney>("PopupNoMoney");
  Play(0.1);
  ScenesLoader::CurrentScene = Scene::Level;
  Purchases::Failed.Raise();
  EXPECT_FALSE(popup.isOpen);
  shop.OpenPopup();
  Purchases::Failed.Raise();
  EXPECT_TRUE(popup.isOpen);
  ScenesLoader::CurrentScene = Scene::GDPRScene;
}

TEST_F(PopUpTest, PopupShowsHowMuchTheAdHasAdded) {
  auto& popup = Open<RewardIncreasedPopup>("RewardIncreasedPopup");
  Play(0.1);
  popup.OpenPopup(true, 150, false);
  EXPECT_NE(popup.Object().Find("Panel/ContentText")->Get<Label>()->Text().find("150"), std::string::npos);
}

}  // namespace
}  // namespace quill
