#include "engine/device/consent.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/device/web.h"
#include "game/services/reports/player_origin.h"
#include "game/services/reports/qyx_analytics_manager.h"
#include "game/services/start/consent.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class InstallReportTest : public GameTest {
 protected:
  ~InstallReportTest() override {
    Web::Reset();
    Consent::Reset();
    Preferences::Reset();
    Device::Open(Json::object(), {});
  }

  QYXAnalyticsManager& Launch(const Json& facts) {
    const Json answers{{"stats/QuillfireProjectRow.php", "ok"},
                       {"rate/EUR", R"({"fields":{"rate":{"doubleValue":2}}})"}};
    Device::Open({{"facts", facts}, {"web", {{"answers", answers}}}}, {});
    SceneObject::Create("Consent").Add<GDPRGoogleNative>();
    auto& manager = SceneObject::Create("Reports").Add<QYXAnalyticsManager>();
    manager.urlProject = "stats/";
    manager.exchangeRatesUrl = "rate/";
    Play(6);
    return manager;
  }
  static std::string LastBody() { return Web::SentRequests().empty() ? "" : Web::SentRequests().back().body; }
};

TEST_F(InstallReportTest, InstallIsOnlyReportedWithConsent) {
  Status_Scene::Analytics.Set(false);
  Launch({{"language", "fa"}, {"advertisingId", "ad-7"}});
  EXPECT_TRUE(Web::SentRequests().empty());
  World::Reset();
  Status_Scene::Analytics.Set(true);
  Launch({{"language", "fa"}, {"advertisingId", "ad-7"}, {"installReferrer", "a=1&gclid=xyz&gbraid=2"}});
  EXPECT_EQ(LastBody(),
            "UserID=" + QYXAnalyticsManager::GetUserID() +
                "&RiD=ad-7&Referrer=a%3D1%26gclid%3Dxyz%26gbraid%3D2&LinkReferrer=xyz&UserCountry=IR"
                "&FrbActiv=False");
}

TEST_F(InstallReportTest, PurchasesAreReportedInDollars) {
  auto& manager = Launch({{"language", "fa"}, {"advertisingId", "ad-7"}});
  struct Case {
    double price;
    const char *currency, *money;
  };
  for (const auto& [price, currency, money] :
       std::vector<Case>{{4.99, "USD", "3.493000"}, {10, "EUR", "3.500000"}, {10, "XXX", "0.000000"}}) {
    manager.PaidEventAfterPurchase(price, currency);
    Play(0.3);
    EXPECT_TRUE(LastBody().ends_with(std::string("&TargetColum=Purchases&Money=") + money)) << LastBody();
  }
}

TEST_F(InstallReportTest, PaymentsAddUpUntilTheServerKnowsTheDevice) {
  auto& manager = Launch({{"language", "fa"}});
  Preferences::Delete("DatabaseInitA");
  const std::size_t before = Web::SentRequests().size();
  for (int i = 0; i < 3; ++i) manager.PaidEventAfterPurchase(10, "USD");
  Play(1);
  EXPECT_EQ(Web::SentRequests().size(), before);
  Preferences::SetInt("DatabaseInitA", 1);
  Play(0.3);
  EXPECT_EQ(Web::SentRequests().size(), before + 1);
  EXPECT_TRUE(LastBody().ends_with("Money=21.000000")) << LastBody();
}

TEST(PlayerOrigin, ClickIdIsReadFromTheReferrer) {
  EXPECT_EQ(PlayerOrigin::CutLinkReferrer("x=1&gclid=abc&gbraid=9"), "abc");
  EXPECT_EQ(PlayerOrigin::CutLinkReferrer("gclid=abc&other=9"), "abc&other=9");
  EXPECT_EQ(PlayerOrigin::CutLinkReferrer("utm=1"), "");
}

}  // namespace
}  // namespace quill
