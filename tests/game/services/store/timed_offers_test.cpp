#include "game/services/store/timed_offers.h"

#include "engine/time/clock.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_chests_config.h"
#include "game/profile/progress/player_progress.h"
#include "tests/game/game_test.h"

namespace quill {

class TimedOffersTest : public GameTest {
 protected:
  TimedOffersTest() {
    Add<PlayerProgress>().Init();
    Pass(0);
  }
  void Pass(double hours) {
    now += static_cast<std::int64_t>(hours * 3600 * Time::ticksPerSecond);
    Time::SetLocalTicks(now);
  }
  std::int64_t now = 739'000LL * 24 * 3600 * Time::ticksPerSecond;
};

TEST_F(TimedOffersTest, PackFoundInAChestIsOnOfferForADay) {
  EXPECT_EQ(TimedOffers::OpenChest(16), PurchaseType::NotDefined);
  ASSERT_TRUE(IsChestOfferedAfter(17));
  EXPECT_EQ(TimedOffers::OpenChest(17), PurchaseType::strike_pack_1);
  EXPECT_EQ(Storage::GetString("pack-offer-Strike Pack-activated-iap-id"), "581");
  Pass(23.9);
  EXPECT_EQ(TimedOffers::Running(), std::vector{PurchaseType::strike_pack_1});
  Pass(0.2);
  EXPECT_TRUE(TimedOffers::Running().empty());
  // After the first purchase, chests hold more expensive packs. These count as the same offers, and the offer
  // after level 17 has been found already.
  PlayerProgress::HasBoughtAnything = true;
  EXPECT_EQ(TimedOffers::OpenChest(17), PurchaseType::NotDefined);
  EXPECT_EQ(TimedOffers::OpenChest(29), PurchaseType::crystal_chest_2);
}

TEST_F(TimedOffersTest, FourNewestPacksAreOnOfferUntilTheyAreBought) {
  using enum PurchaseType;
  for (const int level : {75, 17, 29, 37, 53}) {
    TimedOffers::OpenChest(level);
    Pass(0.1);
  }
  EXPECT_EQ(TimedOffers::Running(), (std::vector{strike_pack_1, crystal_chest_1, blast_pack_1, hero_pack_1}));
  PlayerProgress::SetBought(blast_pack_1);
  EXPECT_EQ(TimedOffers::Running(),
            (std::vector{blast_trooper_1, strike_pack_1, crystal_chest_1, hero_pack_1}));
}

TEST_F(TimedOffersTest, RemoteConfigurationDecidesAfterWhichLevelAPackIsOffered) {
  RemoteData::IapChestsConfig = {{"any label", {.Level = 21, .PackName = "Hero Pack"}},
                                 {"Blast Pack", {.Level = 22}},
                                 {"Strike Pack", {.Level = 23, .PackName = "unknown"}},
                                 {"Force Pack", {.Level = 4}},
                                 {"Impulse Pack", {.Level = 22}}};
  EXPECT_EQ(TimedOffers::OpenChest(21), PurchaseType::hero_pack_1);
  EXPECT_EQ(TimedOffers::OpenChest(22), PurchaseType::blast_pack_1);
  for (const int level : {17, 22, 23, 53})
    EXPECT_EQ(TimedOffers::OpenChest(level), PurchaseType::NotDefined) << "after level " << level;
  LevelChestsConfig::SetOpened(4);
  EXPECT_FALSE(IsChestOfferedAfter(4)) << "a pack must not take the place of an opened gift chest";
  RemoteData::IapChestsConfig.reset();
}

}  // namespace quill
