#include "engine/ui/frame.h"
#include "game/base/open_scene.h"
#include "game/screens/menu/main_menu_controller.h"

#include <set>

#include "engine/anim/animator.h"
#include "engine/assets/scenes.h"
#include "engine/audio/audio_source.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/time/date.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/play/level/level_events.h"
#include "game/play/player/pets/pet_place.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/daily_rewards.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/screens/offers/free_supply.h"
#include "game/screens/offers/item_packs_popup.h"
#include "game/screens/offers/no_ads_popup.h"
#include "game/screens/offers/offers_popup.h"
#include "game/screens/offers/packs_popup.h"
#include "game/screens/offers/subscription_popup.h"
#include "game/screens/rewards/ad_reward_popup.h"
#include "game/screens/rewards/ad_rewards_controller.h"
#include "game/screens/rewards/chest_menu_controller.h"
#include "game/screens/rewards/daily_rewards_popup.h"
#include "game/screens/rewards/gold_for_video.h"
#include "game/screens/rewards/notification_prompt.h"
#include "game/screens/rewards/return_reward_popup.h"
#include "game/screens/settings/languages_controller.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/start/permissions_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/panels/video_button.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/game_test.h"

namespace quill {

class MainMenuTest : public GameTest {
 protected:
  MainMenuTest() { ScenesLoader::CurrentScene = Scene::MainMenu; }
  ~MainMenuTest() override {
    Input::Reset();
    Localizations::ProcessTranslationLoad(LanguageCode::en_US);
  }

  static void Open(int completedLevels) {
    Storage::SetInt("PassedLevels", completedLevels);
    PlayerProgress::hasStartedBefore = true;
    PlayerProgress& progress = Add<PlayerProgress>();
    World::KeepAcrossScenes(progress.Object());
    progress.Init();
    SoundManager& sounds = Add<SoundManager>();
    World::KeepAcrossScenes(sounds.Object());
    sounds.Init();
    Scenes::Load("MainMenu");
    Play(2);
  }
  static SceneObject& Find(const char* name) { return *World::FindObject(name); }
  static void Click(const char* name) {
    Find(name).Get<Button>()->Click();
    Play(1);
  }
};

TEST_F(MainMenuTest, NewPlayerStartsDirectlyInTheFirstLevel) {
  Open(0);
  EXPECT_TRUE(Find("BattleBtn").Find("Hand")->ActiveSelf());
  Click("BattleBtn");
  Play(1);
  EXPECT_TRUE(PlayedLevel::Current().IsTutorialLevel());
  EXPECT_EQ(Storage::GetInt("LastLevel"), 1);
}

TEST_F(MainMenuTest, TappedReminderGivesThePromisedReward) {
  Device::Open({{"notifications", {{"tapped", "ReturnReward"}}}}, {});
  Storage::SetBool("OpenPacksMenus", false);  // the game has just been started
  Open(12);
  const PlayerProgress& progress = *PlayerProgress::Instance();
  ASSERT_TRUE(ReturnRewardPopup::Instance()->isOpen);
  SceneObject& popup = ReturnRewardPopup::Instance()->Object();
  const std::string promised = popup.Find("Panel/goldAmount")->GetInChildren<Label>()->Text();
  EXPECT_FALSE(DailyRewards::hasReceivedReturnReward)
      << "the reward must not count as received before the player gets it";
  Input::FeedKey("AC Back");  // the back key doesn't skip the reward
  Play(0.1);
  popup.Find("Panel/getRewardBtn")->Get<Button>()->Click();
  EXPECT_EQ("+" + MoneyAnimations::ParseLongToMoney(progress.Gold()), promised);
  Play(2);
  EXPECT_FALSE(PopUp::Topmost());  // no offer covers the reward

  Scenes::Load("MainMenu");
  Play(2);
  EXPECT_FALSE(ReturnRewardPopup::Instance()->isOpen);
  for (int day = 1; day <= 2; ++day) {  // in the same run of the game
    Device::Open({{"notifications", {{"tapped", "DailyReward"}}}}, {});
    Scenes::Load("MainMenu");
    Play(2);
    EXPECT_TRUE(DailyRewardsPopup::Instance()->isOpen) << day;
  }
  Device::Open(Json::object(), {});
}

TEST_F(MainMenuTest, ReminderRewardWaitsIfThePlayerLeavesTheMenu) {
  Open(12);
  Device::Open({{"notifications", {{"tapped", "ReturnReward"}}}}, {});
  Scenes::Load("MainMenu");
  Play(0.55);
  Click("ShopBtn");
  EXPECT_FALSE(PopUp::Topmost());
  Scenes::Load("MainMenu");
  Play(2);
  EXPECT_TRUE(ReturnRewardPopup::Instance()->isOpen);
  Device::Open(Json::object(), {});
}

TEST_F(MainMenuTest, OneAnswerSettlesAllQuestionsAboutWhichGameToKeep) {
  Open(12);
  const auto& ask = PlayCloudDataManager::questions.whichGame;
  const Completion<> menu = ask(600), player = ask(600);
  Click("oldSaveBtns1");
  Click("yesBtn");
  ASSERT_TRUE(menu.HasEnded() && player.HasEnded());
  EXPECT_TRUE(menu.await_resume() && player.await_resume());
}

TEST_F(MainMenuTest, NoPackIsOfferedForAnItemThatThePlayerOwns) {
  Open(12);
  const AnyItem item = FindProduct(PurchaseType::SpecialistPack)->Items().at(0);
  ItemPacksPopup::Instance()->OpenFor(item);
  EXPECT_TRUE(ItemPacksPopup::Instance()->isOpen);
  ItemPacksPopup::Instance()->ClosePopup();
  Play(1);
  PlayerProgress::Instance()->Give({.items = {item}});
  ItemPacksPopup::Instance()->OpenFor(item);
  EXPECT_FALSE(ItemPacksPopup::Instance()->isOpen);
}

TEST_F(MainMenuTest, LimitedOffersCloseAfterAPurchase) {
  Open(60);
  const PurchaseType bought = TimedOffers::OpenChest(17);
  TimedOffers::OpenChest(29);  // the popup turns to this pack before the store has answered
  Play(1);
  Purchases::Bought.Raise(PurchaseType::CrystalsFor2);  // a payment that arrives late
  Play(1);
  ASSERT_TRUE(OffersPopup::Instance()->isOpen);
  TimedOffers::SetBought(bought);
  Purchases::Bought.Raise(bought);
  Play(1);
  EXPECT_FALSE(OffersPopup::Instance()->isOpen);
}

TEST_F(MainMenuTest, OnlyAPurchaseOfTheShownPackTurnsThePage) {
  Open(12);
  Purchases::PackRequested.Raise(PurchaseType::CommandoPack);
  const Label& price =
      *PopUp::Topmost()->Object().Find("Panel/contents/page/buyBtn/Face/price")->Get<Label>();
  Purchases::Bought.Raise(PurchaseType::CrystalsFor2);  // a payment that arrives late
  EXPECT_EQ(price.Text(), "$9.99");
  PlayerProgress::SetBought(PurchaseType::CommandoPack);
  Purchases::Bought.Raise(PurchaseType::CommandoPack);
  EXPECT_EQ(price.Text(), "$3.99");
}

TEST_F(MainMenuTest, PageOfASingleItemIsNotReportedAsAPack) {
  Open(12);
  for (const PurchaseType pack : {PurchaseType::GrenadeBazookaCheap, PurchaseType::CommandoPack}) {
    Purchases::PackRequested.Raise(pack);
    EXPECT_TRUE(PopUp::Topmost()) << ToString(pack);
    PopUp::Topmost()->ClosePopup();
    Play(1);
  }
  Add<AnalyticsEventsManager>().FetchCompleteHandle(true);
  EXPECT_EQ(std::ranges::count(Analytics::Records(), "packs_open", &Analytics::Record::name), 1);
}

TEST_F(MainMenuTest, BothEndsOfTheGemShopScrollClearOfACameraHole) {
  const Vec2 screen = Screen::Size();
  const double hole = screen.y * 0.1;
  Open(12);
  Screen::SetSafeArea({{hole, 0}, screen});
  PopupNoMoney::ShopRequested.Raise(false);
  Play(1);
  const UiFrame& strip = *Find("menuContent").Get<UiFrame>();
  ScrollView& view = *strip.GetInParents<ScrollView>();
  view.SetHorizontalPosition(0);
  EXPECT_GE(strip.WorldCorners()[0].x, hole);
  // The list can also be dragged in the empty area beside the camera hole.
  EXPECT_TRUE(Interface::ElementAt({hole / 2, screen.y / 2})->IsSelfOrDescendantOf(view.Object()));
  view.SetHorizontalPosition(1);
  EXPECT_LE(strip.WorldCorners()[2].x, screen.x - hole);
  Screen::SetSafeArea({{0, 0}, screen});
}

TEST_F(MainMenuTest, GiftButtonAppearsWhenAllDailyRewardsAreClaimed) {
  RemoteData::AdsRewardSettings.emplace().NewDesignEnabled = true;
  Storage::SetInt("DailyOpened", DailyRewardsPopup::claimsPerDay);
  Storage::SetString("DailyRewardsTime", Date::Now().ToShortText());
  Storage::SetInt("newAdRewardNum", 7);  // the set "Homemade"
  Open(12);
  EXPECT_FALSE(World::FindObject("DailyBtn"));
  Click("GemsBtn");
  EXPECT_TRUE(Find("dailyReward").Find("btn")->ActiveSelf());
  UIManager::ActivateAdTimers();  // as after a video for gold
  Find("GemShop").Get<PopUp>()->ClosePopup();
  Play(1);
  EXPECT_FALSE(World::FindObject("GiftBtn"))
      << "the gift button must stay hidden while no video is available";
  Time::SetLocalTicks((Date::Now() + std::chrono::minutes(2)).ticks);
  Play(1);
  PlayerProgress& progress = *PlayerProgress::Instance();
  Armor* bought = progress.armorsManager.Find(&GameItem::name, "Homemade Helmet");
  progress.Give({.items = {bought}});
  Click("GiftBtn");
  AdRewardPopup& popup = *AdRewardPopup::Instance();
  EXPECT_TRUE(popup.isOpen);
  popup.Object().GetInChildren<VideoButton>(true)->watched.Raise();
  EXPECT_TRUE(progress.Owns(progress.weaponsManager.Find(&Weapon::weaponType, "RocketLauncher"_template)));
  EXPECT_EQ(progress.Gold(), bought->price);  // the helmet's price, because the player already owns it
  EXPECT_EQ(Storage::GetInt("newAdRewardNum"), 8);
  EXPECT_EQ(AdRewardPopup::GetAdReward(8).RewardType, RewardType::Gems);
  popup.Object().GetInChildren<VideoButton>(true)->watched.Raise();
  EXPECT_TRUE(Find("GemCoins").Find("1")->ActiveSelf()) << "the gems must fly to the counter";
  EXPECT_EQ(AdRewardPopup::GetAdReward(1000).RewardType, RewardType::Gold);
  RemoteData::AdsRewardSettings.reset();
  EXPECT_EQ(AdRewardPopup::GetAdReward(8).Amount, 200);
}

TEST_F(MainMenuTest, BadgesDisappearWithTheirReasons) {
  RemoteData::SubscriptionSettings = {.SubscriptionsEnabled = true};
  Storage::SetString("FreeSupplyTime", Date::Now().ToShortText());
  Open(12);
  const SceneObject &gems = *Find("GemsBtn").Find("Badge"),
                    &membership = *Find("MembershipBtn").Find("Badge");
  EXPECT_TRUE(gems.ActiveSelf() && membership.ActiveSelf());
  Click("DailyBtn");
  Click("getRewardBtn");
  EXPECT_FALSE(gems.ActiveSelf()) << "neither the gem shop nor its calendar has a free gift left";
  AdRewardsController::Instance()->Object().Find("chestCanvas/closeBtn")->Get<Button>()->Click();
  Play(1);
  DailyRewardsPopup::Instance()->ClosePopup();
  Play(1);
  Click("SettingsBtn");
  PopUp::Topmost()->Object().Find("Panel/SettingsContent/Ways/MembershipBtn")->Get<Button>()->Click();
  Play(1);
  SubscriptionPopup::Instance()->ClosePopup();
  EXPECT_FALSE(membership.ActiveSelf()) << "the player has just seen the offer";
  RemoteData::SubscriptionSettings.reset();
}

TEST_F(MainMenuTest, GiftsStartOverAfterTheLastOne) {
  Storage::SetInt("DailyReward", 6);
  Storage::SetInt("AdReward", 6);
  Open(12);
  Click("GemsBtn");
  World::Find<FreeSupply>()->Object().Find("freeBtn")->Get<Button>()->Click();
  EXPECT_EQ(Storage::GetInt("AdReward"), 0);
  DailyRewardsPopup::Instance()->OpenPopup();
  Play(1);
  Click("getRewardBtn");
  EXPECT_EQ(Storage::GetInt("DailyReward"), 0);
}

TEST_F(MainMenuTest, FreeAmmunitionFitsTheWeaponShownOnItsTile) {
  Storage::SetInt("AdReward", 3);
  Open(12);
  PlayerProgress& progress = *PlayerProgress::Instance();
  std::vector<AnyItem> guns;
  for (Weapon& each : progress.weaponsManager.Items)
    if (each.id > 0 && each.id < 9) guns.push_back(&each);
  progress.Give({.items = guns});
  Click("GemsBtn");
  FreeSupply& tile = *World::Find<FreeSupply>();
  const Sprite* shown = tile.Object().Find("image")->Get<Image>()->sprite;
  tile.Object().Find("freeBtn")->Get<Button>()->Click();
  int given = 0;
  for (const Weapon& each : progress.weaponsManager.Items) {
    given += PlayerProgress::SpareShotsFor(each);
    if (PlayerProgress::SpareShotsFor(each) > 0) EXPECT_EQ(Sprites::Find(each.projectileImageRef), shown);
  }
  EXPECT_EQ(given, 3);
}

TEST_F(MainMenuTest, NextDailyRewardAppearsAtMidnight) {
  Storage::SetInt("DailyOpened", DailyRewardsPopup::claimsPerDay);
  Storage::SetString("DailyRewardsTime", Date::Now().ToShortText());
  Open(12);
  DailyRewardsPopup::Instance()->OpenPopup();
  Play(1);
  EXPECT_FALSE(World::FindObject("getRewardBtn"));
  Time::SetLocalTicks((Date::Now() + std::chrono::days(1)).ticks);
  Play(1);
  Click("getRewardBtn");
  EXPECT_EQ(Storage::GetInt("DailyReward"), 1);
}

TEST_F(MainMenuTest, OffersOfANewDayAppearInAnOpenGame) {
  const Date friday = Date::Of(2026, 1, 9) + std::chrono::hours(22);
  Time::SetLocalTicks(friday.ticks);
  Storage::SetInt("DailyOpened", DailyRewardsPopup::claimsPerDay);
  for (const char* each : {"DailyRewardsTime", "FreeSupplyTime", "VipChestTime"})
    Storage::SetString(each, friday.ToShortText());
  Storage::SetBool("activeVIP", true);
  Open(12);
  Click("GemsBtn");
  const auto seen = [] {
    std::string names;
    for (const char* each : {"DailyBtn", "MembersChestBtn", "freeBtn", "weekendSaleObj", "discountObjs"})
      names += World::FindObject(each) ? std::string(each) + " " : "";
    return names;
  };
  EXPECT_EQ(seen(), "");
  Time::SetLocalTicks((friday + std::chrono::hours(10)).ticks);
  Play(0.1);
  EXPECT_EQ(seen(), "DailyBtn MembersChestBtn freeBtn weekendSaleObj discountObjs ");
  FreeSupply& tile = *World::Find<FreeSupply>();
  tile.Object().GetInChildren<VideoButton>(true)->watched.Raise();
  EXPECT_TRUE(tile.CostsNoVideo())
      << "a video that started before midnight must not use up the free supply of the new day";
  World::FindObject("nextDayBtn", true)->Get<VideoButton>()->watched.Raise();
  EXPECT_EQ(DailyRewardsPopup::ClaimsToday(), 0)
      << "a video that started before midnight must not claim a reward of the new day";
}

TEST_F(MainMenuTest, VideosDoubleRewardsAndVideoForGoldHasACooldown) {
  Open(12);
  const PlayerProgress& progress = *PlayerProgress::Instance();
  // Returns what the player gets for watching a video on this screen.
  const auto paid = [&](const SceneObject& screen, std::string_view name) {
    const auto before = progress.Gold() + progress.Gems();
    for (VideoButton* each : screen.GetAllInChildren<VideoButton>(true))
      if (each->Object().name == name) each->watched.Raise();
    return progress.Gold() + progress.Gems() - before;
  };
  const SceneObject& doubling = AdRewardsController::Instance()->Object();
  Click("GemsBtn");
  const auto before = progress.Gold() + progress.Gems();
  World::Find<FreeSupply>()->Object().Find("freeBtn")->Get<Button>()->Click();
  const auto gift = progress.Gold() + progress.Gems() - before;
  EXPECT_GT(gift, 0);
  EXPECT_EQ(paid(doubling, "x2Btn"), gift);

  DailyRewardsPopup::Instance()->OpenPopup();
  EXPECT_EQ(paid(DailyRewardsPopup::Instance()->Object(), "x2Btn"),
            2 * progress.rewardsManager.dailyRewards.at(0).Amount);

  const SceneObject& gold = World::Find<GoldForVideo>()->Object();
  VideoButton& button = *gold.GetInChildren<VideoButton>(true);
  EXPECT_FALSE(UIManager::IsTimerActive());
  EXPECT_EQ(paid(gold, button.Object().name), 200);
  EXPECT_TRUE(UIManager::IsTimerActive());
}

TEST_F(MainMenuTest, APackThatWasBoughtIsNoLongerForSale) {
  using enum PurchaseType;
  Open(12);
  Purchases& purchases = Add<Purchases>();
  Click("PacksBtn");
  const PopUp& packs = *PopUp::Topmost();
  int forSale = 4;
  for (const PurchaseType pack : {SpecialistPack, SiegeMasterPack, AssaultPack, CommandoPack}) {
    const auto buttons = packs.Object().GetAllInChildren<Button>();
    EXPECT_EQ(std::ranges::count(buttons, "PackTab(Clone)", [](Button* each) { return each->Object().name; }),
              forSale--);
    purchases.Buy(pack);
    Play(1);
  }
  EXPECT_FALSE(packs.isOpen);
  EXPECT_FALSE(World::FindObject("PacksBtn"));
  EXPECT_TRUE(World::FindObject("NukePacksBtn"));
  Click("GemsBtn");
  EXPECT_TRUE(World::FindObject("packsScrollBtn"));
  purchases.Buy(ApocalypsePack);
  Play(0.1);
  for (const char* button : {"NukePacksBtn", "packsScrollBtn"})
    EXPECT_FALSE(World::FindObject(button)) << button;
}

TEST_F(MainMenuTest, PricesUpdateWhenTheAppStoreConnectsLate) {
  const Json prices = {{"crystals_for_2", 2.5}, {"no_ads", 3}, {"1_month_subscription", 4}};
  Device::Open({{"store", {{"after", 8}, {"currency", "EUR"}, {"prices", prices}}}}, {});
  Open(12);
  Add<Purchases>();
  const auto shows = [](const char* price) {
    return std::ranges::count(World::FindAll<Label>(), price, [](Label* each) { return each->Text(); });
  };
  Click("GemsBtn");
  SubscriptionPopup::Instance()->OpenPopup();
  NoAdsPopup::Instance()->OpenPopup();
  EXPECT_EQ(shows("$1.99"), 2);  // the prices of gems and of a game without ads
  Play(8);
  for (const char* price : {"2.50 EUR", "3.00 EUR", "4.00 EUR"}) EXPECT_EQ(shows(price), 1) << price;
  Purchases::Store().reset();
  Device::Open(Json::object(), {});
}

// Offers also close when another plan than the displayed one was bought, or an earlier purchase was restored.
TEST_F(MainMenuTest, OffersCloseOnceThePlayerOwnsTheirContents) {
  Open(12);
  Add<Purchases>();
  PopUp &membership = *SubscriptionPopup::Instance(), &noAds = *NoAdsPopup::Instance();
  noAds.OpenPopup();
  membership.OpenPopup();
  Play(1);
  EXPECT_TRUE(membership.isOpen && noAds.isOpen);
  PurchaiseIAP::BuyNoAds();
  SubscriptionsManager::Join();
  Purchases::Bought.Raise(PurchaseType::YearlySubscription);
  EXPECT_LT(PopUp::Topmost()->overlay->Get<Image>()->color.a, 0.9)
      << "the overlay must not be as dark as above another popup";
  Play(1);
  EXPECT_FALSE(membership.isOpen || noAds.isOpen);
}

TEST_F(MainMenuTest, OfflinePopupStaysUntilThePurchaseSucceeds) {
  Device::Open({{"store", {{"start", "fails"}}}}, {});
  Open(12);
  const ScopedHold pause = Time::Stop();  // as in a level's gem shop
  Add<Purchases>().Buy(PurchaseType::NoAds);
  Play(1);
  Click("TryAgainBtn");
  Play(3);
  EXPECT_EQ(PopUp::Topmost(), PopupNoConnection::Instance());
  Device::ReplaceSettings("store", Json::object());
  Click("TryAgainBtn");
  Play(3);
  EXPECT_EQ(PopUp::Topmost(), nullptr);
  Purchases::Store().reset();
  Device::Open(Json::object(), {});
}

TEST_F(MainMenuTest, NukeButtonShowsTheDestructionPackAndThenAllPacks) {
  using enum PurchaseType;
  Open(120);
  std::vector<PurchaseType> shown;
  Purchases::PackRequested.Add(MainMenuController::Instance(),
                               [&](PurchaseType pack) { shown.push_back(pack); });
  for (int i = 0; i < 20; ++i) {
    Click("NukePacksBtn");
    PopUp::Topmost()->ClosePopup();
    Play(0.5);
  }
  EXPECT_EQ(shown.front(), DestructionPack);
  EXPECT_EQ(std::set(shown.begin(), shown.end()),
            (std::set{ApocalypsePack, DestructionPack, PlasmaPack, MagicPack}));
}

TEST_F(MainMenuTest, NukesAreOfferedAtTheStartWhenNoOtherPackIsLeft) {
  using enum PurchaseType;
  Storage::SetBool("2ndStartOfGame", true);
  Open(120);
  const auto offer = [] {
    Storage::SetBool("OpenPacksMenus", false);
    Scenes::Load("MainMenu");
    Play(2);
    return PopUp::Topmost()->Object().name;
  };
  for (int i = 0; i < 10; ++i) EXPECT_EQ(offer(), "PacksMenuPopup");
  for (const PurchaseType pack : {SpecialistPack, SiegeMasterPack, AssaultPack, CommandoPack})
    PlayerProgress::SetBought(pack);
  EXPECT_EQ(offer(), "NukePackPopup");
}

TEST_F(MainMenuTest, NothingIsForSaleBeforeTheFirstVictory) {
  Open(0);
  for (const char* button : {"PacksBtn", "NukePacksBtn", "PetPacksBtn", "OffersBtn"})
    EXPECT_FALSE(World::FindObject(button)) << button;
}

TEST_F(MainMenuTest, PetPlaysByItselfAndWhenTapped) {
  Storage::SetInt("HasPet0", 2);
  Storage::SetInt("EqPet", 0);
  Open(12);
  Animator& pet = *World::Find<PetPlace>()->GetInChildren<Animator>();
  const auto playsWithin = [&pet](double seconds) {
    for (; seconds > 0 && !pet.IsInState("Trick.One") && !pet.IsInState("Trick.Two"); seconds -= 0.1)
      Play(0.1);
    return seconds > 0;
  };
  const auto loudestSound = [] {
    double loudest = 0;
    for (int i = 0; i < 10; ++i) {
      Play(0.1);
      for (const AudioSource* each : World::FindAll<AudioSource>())
        if (each->Object().name == "Sound") loudest = std::max(loudest, each->Volume());
    }
    return loudest;
  };
  EXPECT_TRUE(playsWithin(5));
  const double byItself = loudestSound();
  EXPECT_GT(byItself, 0);
  Play(2.5);
  EXPECT_FALSE(playsWithin(0.1));
  Vec2 there = Camera::Main()->ToScreen(pet.Object().Position() + Vec2{0, 1});
  there.y = Screen::Size().y - there.y;  // touch positions count from the top
  Input::FeedDown(1, there);
  Play(0.1);
  Input::FeedUp(1, there);
  EXPECT_TRUE(playsWithin(0.3));
  EXPECT_GT(loudestSound(), 1.5 * byItself);
}

TEST_F(MainMenuTest, ChestButtonDisappearsWithTheLastChest) {
  Storage::SetInt("BeginnerChest", 4);
  Open(12);
  Click("ChestsBtn");
  Find("claimBtn").Get<VideoButton>()->watched.Raise();
  EXPECT_EQ(Storage::GetInt("BeginnerChest"), 5);
  EXPECT_FALSE(World::FindObject("ChestsBtn"));
}

TEST_F(MainMenuTest, EachGroupOfChestsIsReportedAsOneVisit) {
  RemoteData::BeginnerChestsData = {.ShowChest2 = true};
  Storage::SetInt("BeginnerChest", 3);
  Open(12);
  Click("ChestsBtn");
  for (int i = 0; i < 3; ++i) {
    Play(1);
    Find("claimBtn").Get<VideoButton>()->watched.Raise();
    Play(1);
    ChestMenuController::Instance()->Object().Find("Screen/CloseBtn")->Get<Button>()->clicked.Raise();
  }
  Play(1);
  Add<AnalyticsEventsManager>().FetchCompleteHandle(true);
  const auto reports = [](const char* name) {
    return std::ranges::count(Analytics::Records(), name, &Analytics::Record::name);
  };
  EXPECT_EQ(reports("chest_with_ads_open"), 1);
  EXPECT_EQ(reports("chest_2_with_ads_open"), 1);
  RemoteData::BeginnerChestsData.reset();
}

TEST_F(MainMenuTest, PlayerIsToldOnceThatNoVideoIsAvailable) {
  Open(12);
  AdsManager::NoAdReady.Raise();
  Play(1);
  ASSERT_TRUE(PopUp::Topmost());
  PopUp::Topmost()->ClosePopup();
  Play(1);
  EXPECT_FALSE(PopUp::Topmost());
}

TEST_F(MainMenuTest, GameAsksOnceForNotificationsIfTheDeviceDoesNot) {
  Device::Open({{"facts", {{"apiLevel", 30}}}}, {});
  RemoteData::NotificationSettings.emplace().NotificationsEnabled = true;
  Open(12);
  NotificationPrompt& prompt = *NotificationPrompt::Instance();
  prompt.AskOnce();
  Play(1);
  Click("allowBtn");
  EXPECT_TRUE(PermissionsManager::notificationsEnabled);
  prompt.AskOnce();
  EXPECT_FALSE(World::FindObject("allowBtn"));
  Click("SettingsBtn");
  Find("RemindersBtn").Get<Toggle>()->OnPointerClick({});
  EXPECT_FALSE(PermissionsManager::notificationsEnabled);
  RemoteData::NotificationSettings.reset();
  Device::Open(Json::object(), {});
}

TEST_F(MainMenuTest, RemindersAreOnlyOnWhereTheDeviceAllowsThem) {
  RemoteData::NotificationSettings.emplace().NotificationsEnabled = true;
  Open(12);
  Click("SettingsBtn");
  Toggle& reminders = *Find("RemindersBtn").Get<Toggle>();
  for (const char* answer : {"denied", "denied for good", "granted"}) {
    Device::ReplaceSettings("notifications", {{"permission", answer}});
    reminders.OnPointerClick({});
    EXPECT_EQ(PermissionsManager::notificationsEnabled, std::string_view(answer) == "granted") << answer;
    EXPECT_EQ(reminders.IsOn(), PermissionsManager::notificationsEnabled) << answer;
  }
  RemoteData::NotificationSettings.reset();
  Device::Open(Json::object(), {});
}

TEST_F(MainMenuTest, PostmanFiresInTheMenuButNotBehindAPopup) {
  Open(1);
  int shots = 0;
  LevelEvents::shotFired.Add(MainMenuController::Instance(), [&](Weapon*, Projectile*) { ++shots; });
  const auto fireUpwards = [] {
    const Vec2 postman = Screen::Size() / 2;
    Input::FeedDown(1, postman);
    Play(0.1);
    Input::FeedMove(1, postman + Vec2{0, Screen::Size().y * 0.4});
    Play(0.1);
    Input::FeedUp(1, postman + Vec2{0, Screen::Size().y * 0.4});
    Play(8);  // until the shot has come down on the postman's head
  };
  fireUpwards();
  EXPECT_EQ(shots, 1);
  const PlayerController& player = *PlayerDynamicHolder::Player();
  EXPECT_EQ(player.healthPoints, player.startingHp);

  const ScopedHold popup = MainMenuController::Instance()->HideMenu();
  fireUpwards();
  EXPECT_EQ(shots, 1);
}

TEST_F(MainMenuTest, NothingOpensWhileTheMenuCloses) {
  Open(60);
  Vec2 place;
  std::string reason;
  ASSERT_TRUE(Interface::FindClickPoint("Plus", place, reason)) << reason;
  Click("ShopBtn");
  EXPECT_FALSE(Interface::FindClickPoint("Plus", place, reason));
  EXPECT_FALSE(PopUp::IsNothingOpen()) << "popups must not open while the menu closes";
}

TEST_F(MainMenuTest, SettingsAreSaved) {
  Open(1);
  Click("SettingsBtn");
  EXPECT_FALSE(MainMenuController::Instance()->IsMenuShown());
  EXPECT_TRUE(MoneyUIManager::Instance()->gold->isFrozen);
  for (const char* each : {"MusicBtn", "SoundBtn", "AimAssistBtn", "FpsBtn"}) {
    Toggle& toggle = *Find(each).Get<Toggle>();
    toggle.OnPointerClick({});
  }
  EXPECT_FALSE(SoundManager::Instance()->canPlayMusic);
  EXPECT_FALSE(SoundManager::Instance()->canPlaySoundFX);
  EXPECT_TRUE(Storage::GetBool("IsAimOff"));
  EXPECT_TRUE(Storage::GetBool("FPSCounter"));

  Click("CloseBtn");
  EXPECT_TRUE(MainMenuController::Instance()->IsMenuShown());
  Scenes::Load("MainMenu");
  Play(1);
  Click("SettingsBtn");
  EXPECT_FALSE(Find("MusicBtn").Get<Toggle>()->IsOn());
  EXPECT_TRUE(Find("FpsBtn").Get<Toggle>()->IsOn());
}

TEST_F(MainMenuTest, SoundSwitchClicksOnlyWhenItTurnsSoundsOn) {
  Open(1);
  AudioSource& click = Add<AudioSource>();
  click.clip = "ButtonClick"_sound;
  SoundManager::Instance()->sounds.push_back({.name = click.clip, .source = &click});
  Click("SettingsBtn");
  for (const bool isOn : {false, true}) {
    click.Stop();
    for (PointerHandler* each : Find("SoundBtn").GetAll<PointerHandler>()) each->OnPointerClick({});
    EXPECT_EQ(click.IsPlaying(), isOn);
  }
}

TEST_F(MainMenuTest, RatingFromTheSettingsStopsFurtherQuestions) {
  Open(12);
  Click("SettingsBtn");
  Click("RateUsBtn");
  EXPECT_TRUE(PlayerProgress::RateUsClicked);
}

TEST_F(MainMenuTest, SettingsShowANewMembership) {
  Open(12);
  Click("SettingsBtn");
  EXPECT_FALSE(World::FindObject("MemberBtn"));
  SubscriptionsManager::Join();
  Purchases::Bought.Raise(PurchaseType::MonthlySubscription);
  EXPECT_TRUE(World::FindObject("MemberBtn"));
}

TEST_F(MainMenuTest, ChangeOfLanguageReopensTheLanguageList) {
  Open(1);
  LanguagesController::SetLanguage(LanguageCode::en_US);  // no effect: this is the current language already
  EXPECT_FALSE(Storage::HasKey("LangID"));
  LanguagesController::SetLanguage(LanguageCode::fa_FA);
  EXPECT_EQ(Storage::GetString("LangID"), "fa_FA");
  EXPECT_EQ(Localizations::GetFontName(), "Arabic");
  Scenes::Load("MainMenu");
  Play(1);
  EXPECT_TRUE(Find("PersianBtn").Find("Mark")->ActiveSelf());
  EXPECT_FALSE(MainMenuController::Instance()->IsMenuShown());
  Click("CloseBtn");
  EXPECT_TRUE(Find("LanguageBtn").ActiveInHierarchy());
}

}  // namespace quill
