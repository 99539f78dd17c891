#include "game/screens/settings/social_page.h"

#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/start/strings.h"

namespace quill {

COMPONENT(SocialPage);

namespace {

// Indexed by SocialMediaType; the last one is the game's page in the store.
constexpr std::array links{Strings::Facebook_Link,  Strings::TikTok_Link,  Strings::Youtube_Link,
                           Strings::Instagram_Link, Strings::Discord_Link, Strings::AndroidRateUsLink};

std::string VisitedKey(SocialMediaType page) { return fmt::format("{}Open", ToString(page)); }

// False in countries where ratings must not be rewarded.
bool MayRewardRatings() {
  constexpr std::array<std::string_view, 5> excluded{"SG", "IE", "US", "TW", "IN"};
  return std::ranges::find(excluded, Device::GetFacts().region) == excluded.end();
}

}  // namespace

void SocialPage::Describe(Type<SocialPage>& type) {
  type.AddFields<&SocialPage::page>();
  type.AddChildReferences<&SocialPage::rewardBox, &SocialPage::goldImage, &SocialPage::gemsImage,
                          &SocialPage::amount>();
  type.AddOptionalChildReferences<&SocialPage::visited>();
}

bool SocialPage::IsVisited(SocialMediaType page) { return Storage::GetBool(VisitedKey(page)); }

void SocialPage::OnStart() {
  if (!PlayerProgress::Instance()) return;  // build/look renders the scene without player data
  Get<Button>()->clicked.Add(this, &SocialPage::Visit);
  Show();
}

const SocialMediaReward& SocialPage::Reward() const {
  return PlayerProgress::Instance()->rewardsManager.socialMediaRewards.at(static_cast<std::size_t>(page));
}

void SocialPage::Show() {
  const bool isGold = Reward().rewardType == RewardType::Gold;
  rewardBox->SetActive(Reward().reward > 0 && !IsVisited(page) &&
                       (page != SocialMediaType::GooglePlay || MayRewardRatings()));
  goldImage->SetActive(isGold);
  gemsImage->SetActive(!isGold);
  amount->SetText(fmt::format("+{}", Reward().reward));
  if (visited) visited->SetActive(IsVisited(page));
}

void SocialPage::Visit() {
  if (rewardBox->ActiveSelf()) {
    const bool isGold = Reward().rewardType == RewardType::Gold;
    PlayerProgress::Instance()->Give(
        {.gold = isGold ? Reward().reward : 0, .gems = isGold ? 0 : Reward().reward}, VisitedKey(page));
    Show();
  }
  Device::OpenLink(links.at(static_cast<std::size_t>(page)));
}

}  // namespace quill
