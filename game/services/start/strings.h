// Fixed links and texts. Before the game is published, the addresses must be replaced with real ones.
#pragma once

#include <array>

namespace quill::Strings {

inline constexpr const char* PrivacyPolicyLink = "https://quillfire.example/privacy";
inline constexpr const char* TermsOfUse = "https://quillfire.example/terms";
inline constexpr const char* FacebookPrivacyLink = "https://social.example/privacy";
inline constexpr const char* OurGamesLink = "https://store.example/maker";
inline constexpr const char* AndroidRateUsLink = "https://store.example/quillfire";
inline constexpr const char* Subscription_Link =
    "https://store.example/subscriptions?sku=members&package=quillfire";

inline constexpr const char* Brackenfold_2_Link = "https://store.example/brackenfold-2";
inline constexpr const char* The_Hollowmere_Pirates_Link = "https://store.example/hollowmere-pirates";
inline constexpr const char* The_Hollowmere_2_Link = "https://store.example/hollowmere-2";
inline constexpr const char* The_Tallowmark_Link = "https://store.example/tallowmark";
inline constexpr const char* The_Wrenhaven_Link = "https://store.example/wrenhaven";
inline constexpr const char* The_Cobblewick_Link = "https://store.example/cobblewick";
inline constexpr const char* The_Fernsway_Link = "https://store.example/fernsway";

// Games advertised on the map by `QyxGameAd`, and their titles in the same order.
inline constexpr std::array QyxGames{The_Fernsway_Link,     Brackenfold_2_Link,  The_Hollowmere_Pirates_Link,
                                     The_Hollowmere_2_Link, The_Tallowmark_Link, The_Wrenhaven_Link};
inline constexpr std::array QyxGameAdTexts{"The Fernsway",     "Brackenfold 2",  "The Dunmarsh",
                                           "The Hollowmere 2", "The Tallowmark", "The Wrenhaven"};

// Games listed in the settings by `SettingsController`. Their titles are on the buttons in Settings.json, in
// the same order.
inline constexpr std::array SettingsGames{The_Fernsway_Link,           Brackenfold_2_Link,
                                          The_Hollowmere_Pirates_Link, The_Hollowmere_2_Link,
                                          The_Cobblewick_Link,         The_Wrenhaven_Link};

inline constexpr const char* Facebook_Link = "https://social.example/quillfire";
inline constexpr const char* TikTok_Link = "https://clips.example/quillfire";
inline constexpr const char* Youtube_Link = "https://videos.example/quillfire";
inline constexpr const char* Instagram_Link = "https://pictures.example/quillfire";
inline constexpr const char* Discord_Link = "https://chat.example/quillfire";

inline constexpr const char* DailyRewardNotificationTitle = "Daily Reward is ready";
inline constexpr const char* DailyRewardNotificationMessage = "Tap to get your reward!";
inline constexpr const char* ReturnRewardNotificationTitle = "Reward is ready";
inline constexpr const char* ReturnRewardNotificationMessage = "Tap to get your reward!";
inline constexpr const char* XMLPath = "Assets/CustomNotifications/XML/come_back_layout.xml";
inline constexpr const char* IconPath = "Assets/CustomNotifications/Sprites/Icons/gems_icon.png";

inline constexpr const char* Season_4_AssetPack = "Season_4_Pack";
inline constexpr const char* Season_5_AssetPack = "Season_5_Pack";

}  // namespace quill::Strings
