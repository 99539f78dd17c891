// Sends events to the analytics service. Each event is a static member that is called like a function:
//
//   AnalyticsEventsManager::PausePressed();
//
// Events are queued until the service has started.
#pragma once

#include "engine/device/analytics.h"
#include "game/profile/catalogue/purchase_type.h"
#include "game/services/start/service_component.h"

namespace quill {

class AnalyticsEventsManager final : public ServiceComponent {
 public:
  static void SendEvent(std::string name, std::vector<Analytics::Parameter> parameters = {});
  static void CustomEventOneTime(const char* key);  // sends the event once per save

  struct PlainEvent {
    const char* name;
    void operator()() const { SendEvent(name); }
  };
  struct TutorialEvent {  // sent only during the first level
    const char* name;
    void operator()() const;
  };
  struct OneTimeEvent {
    const char* name;
    void operator()() const { CustomEventOneTime(name); }
  };

  // Turns data collection off in countries that don't allow it, whatever the player has chosen.
  static void SetAllowedByCountry(bool mayCollect);

  static void LevelStart(int level);
  static void LevelCompleted(int level);
  static void StageStart(int level, int stage);
  static void StageEnd(int level, int stage);
  static void OpenPacks(PurchaseType pack);
  static void SendAdsStatisticsEvent();  // number of ads watched so far; sent once per save
  // Adds to the total ad revenue of this device, in dollars, which is kept in the preferences.
  static void ReportAdRevenue(double revenue);

  static constexpr OneTimeEvent IntroStarted{"intro_start"}, IntroSkipped{"intro_skip"},
      TutorialStarted{"analytics_tutorial_start"}, TutorialCompleted{"analytics_tutorial_complete"},
      Level5Completed{"level_5_complete"}, Level10Completed{"level_10_complete"},
      Level20Completed{"level_20_complete"}, Level30Completed{"level_30_complete"},
      Level40Completed{"level_40_complete"}, Level50Completed{"level_50_complete"},
      Level100Completed{"level_100_complete"}, Level150Completed{"level_150_complete"},
      Level200Completed{"level_200_complete"}, level_250_complete{"level_250_complete"},
      level_300_complete{"level_300_complete"}, DailyRewardMenuOpened{"dr_open"},
      ShowShopkeeperOnMap{"shop_tutor_step_1"}, ShowShopkeeperInShop{"shop_tutor_step_2"},
      SecondWeaponBought{"shop_tutor_step_3"}, EnterPrincessTower{"tower_enter"},
      TowerLevel5Completed{"tower_level_5_complete"}, TowerLevel10Completed{"tower_level_10_complete"},
      TowerLevel20Completed{"tower_level_20_complete"}, TowerLevel30Completed{"tower_level_30_complete"},
      TowerLevel40Completed{"tower_level_40_complete"}, TowerLevel50Completed{"tower_level_50_complete"};

  // Sign-in to the game services
  static constexpr PlainEvent GPGSLoginStart{"gpgs_start_login"}, GPGSLoginFail{"gpgs_start_login_fail"},
      GPGSLoginSuccess{"gpgs_start_login_success"};
  // First achievement
  static constexpr PlainEvent Achievement1Start{"achievement_1_start"},
      Achievement1Fail{"achievement_1_fail"}, Achievement1Success{"achievement_1_success"};
  // Tutorial level
  static constexpr TutorialEvent TutorialShootFirstTime{"tutorial_shoots_1_time"},
      TutorialShootSecondTime{"tutorial_shoots_2_time"}, TutorialShootThirdTime{"tutorial_shoots_3_time"},
      TutorialPlayerDied{"tutorial_player_died"}, TutorialVictoryPanel{"tutorial_show_level_complete"},
      TutorialDoubleReward1{"tutorial_double_reward_taped_1"}, TutorialNoThanks{"tutorial_no_thx_taped"},
      TutorialDoubleReward2{"tutorial_double_reward_taped_2"}, TutorialContinue{"tutorial_continue_taped"},
      TutorialRestart{"tutorial_restart_taped"}, TutorialMoreCoins{"tutorial_more_coins_taped"},
      TutorialMoreCrystals{"tutorial_more_gems_taped"};
  // Frame rate, rounded down to tens
  static constexpr PlainEvent TutorialFPS0{"fps_0"}, TutorialFPS10{"fps_10"}, TutorialFPS20{"fps_20"},
      TutorialFPS30{"fps_30"}, TutorialFPS40{"fps_40"}, TutorialFPS50{"fps_50"}, TutorialFPS60{"fps_60"};
  // End-of-level rewards
  static constexpr PlainEvent DoubleReward1{"double_reward_1"}, DoubleReward2{"double_reward_2"},
      MoreCoins{"more_gold_for_ads"}, MoreCrystals{"more_gems_for_ads"};
  // Beginner chests
  static constexpr PlainEvent BeginnerChestsOpened{"chest_with_ads_open"},
      BeginnerChest1Opened{"chest_with_ads_1"}, BeginnerChest1Doubled{"chest_with_ads_1_double"},
      BeginnerChest2Opened{"chest_with_ads_2"}, BeginnerChest2Doubled{"chest_with_ads_2_double"},
      BeginnerChest3Opened{"chest_with_ads_3"}, BeginnerChest3Doubled{"chest_with_ads_3_double"},
      BeginnerChest4Opened{"chest_with_ads_4"}, BeginnerChest4Doubled{"chest_with_ads_4_double"},
      BeginnerChest5Opened{"chest_with_ads_5"}, BeginnerChest5Doubled{"chest_with_ads_5_double"},
      BeginnerChests2Opened{"chest_2_with_ads_open"}, BeginnerChest6Opened{"chest_with_ads_6"},
      BeginnerChest6Doubled{"chest_with_ads_6_double"}, BeginnerChest10Opened{"chest_with_ads_10"},
      BeginnerChest10Doubled{"chest_with_ads_10_double"};
  // Map chests
  static constexpr PlainEvent LevelCheast1Opened{"map_chest_1_open"},
      LevelCheast1Doubled{"map_chest_1_ads_watch"}, LevelCheast2Opened{"map_chest_2_open"},
      LevelCheast2Doubled{"map_chest_2_ads_watch"}, LevelCheast3Opened{"map_chest_3_open"},
      LevelCheast3Doubled{"map_chest_3_ads_watch"}, LevelCheast4Opened{"map_chest_4_open"},
      LevelCheast4Doubled{"map_chest_4_ads_watch"};
  // Daily rewards
  static constexpr PlainEvent DailyRewardReceived{"dr_1_reward"}, DailyRewardInstaDoubled{"dr_1_reward_ads"},
      DailyRewardDoubled{"dr_1_reward_double"}, NextDayRewardReceived{"dr_next_day_reward"},
      Day3DailyRewardReceived{"dr_3_reward_received"}, Day5DailyRewardReceived{"dr_5_reward_received"},
      Day7DailyRewardReceived{"dr_7_reward_received"};
  // Free rewards in the gem shop
  static constexpr PlainEvent FreeGoldTapped{"free_gold_taped"}, FreeGoldDoubled{"free_gold_double"},
      Supplies1Tapped{"supplies_1_taped"}, Supplies1Doubled{"supplies_1_doubled"};
  // Buttons for rewarded videos
  static constexpr PlainEvent AdsButtonMainMenu{"ads_reward_main_scene"}, AdsButtonLevelMap{"ads_reward_map"},
      AdsButtonWorldMap{"ads_reward_seasons"}, AdsButtonShop{"ads_reward_shop"};
  // Trials of weapons and skills
  static constexpr PlainEvent FreeTryWeapon{"try_it_tap"}, AdsTryWeapon{"try_it_tap_ads"},
      OpenWeaponPacks{"try_it_packs"}, FreeTrySkill{"try_it_tap_skills"},
      AdsTrySkill{"try_it_tap_ads_skills"}, OpenSkillPacks{"try_it_packs_skills"};
  // Requests for a rating
  static constexpr PlainEvent RateUsLevel5{"rate_us_lvl_5"}, RateUsLevel5Tapped{"rate_us_lvl_5_tap"},
      RateUsLevel10{"rate_us_lvl_10"}, RateUsLevel10Tapped{"rate_us_lvl_10_tap"}, RateUsInfo{"rate_us_info"},
      RateUsSettings{"rate_us_settings"};
  // During a level
  static constexpr PlainEvent PausePressed{"pause_tap"}, BulletsForGems1{"bullets_for_gems_1"},
      BulletsForGems2{"bullets_for_gems_2"}, BulletsForAds{"bullets_for_ads"},
      ManaForGems1{"mana_for_gems_1"}, ManaForGems2{"mana_for_gems_2"}, ManaForAds{"mana_for_ads"},
      RevivePanelShown{"revive_panel_shown"}, ReviveAdsYes{"revive_ads_yes"}, ReviveNo{"revive_no"};
  // "Follow us" panels
  static constexpr PlainEvent SubscribeOpen{"subscribe_panel"}, AboutUsOpen{"about_us_panel"},
      CongratulationsOpen{"congratulations_panel"}, SubscribeClicked{"subscribe_bt_tap_subscribe"},
      AboutUsClicked{"subscribe_bt_tap_about_us"}, CongratulationsClicked{"subscribe_bt_tap_congratulations"};
  // Where the subscription offer was opened
  static constexpr PlainEvent OpenVIPInitial{"vip_open_first_start"},
      OpenVIPDemonstration{"vip_open_second_start"}, OpenVIPMainMenu{"vip_open_ms"},
      OpenVIPCrystalShop{"vip_open_c_shop"}, OpenVIPSettings{"vip_open_settings"};

  void OnCreate() override;
  void FetchCompleteHandle(bool success) override;

  static void Reset();  // resets everything, as if the game had just started
};

}  // namespace quill
