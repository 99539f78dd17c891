#include "game/screens/rewards/chest_menu_controller.h"

#include <algorithm>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/time/clock.h"
#include "engine/time/delays.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "game/base/coroutines_manager.h"
#include "game/play/player/player_clothing.h"
#include "game/profile/progress/level_chests_config.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/rewards_receiver.h"
#include "game/screens/rewards/reward_container.h"
#include "game/screens/rewards/ui_chest.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/scene_menu.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/video_button.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ChestMenuController);

namespace {

constexpr double fadeTime = 0.2;
constexpr double chestDelay = 0.3;
constexpr double dropHeight = 1100, dropTime = 0.4, squashTime = 0.05;
constexpr double shakeEvery = 2, shakeTime = 1;
constexpr double tapTime = 0.6;  // seconds until the next tap counts
constexpr double cardStep = 130;
constexpr double buttonsDelay = 1;
constexpr double closeTime = 0.4;
constexpr double lightTurns = 12;  // degrees per second
constexpr double cardsSink = 240;  // how far the cards move down once the chest is gone

using Events = AnalyticsEventsManager;
using ChestEvents = std::vector<Events::PlainEvent>;  // one event per chest, in order; later chests have none

const ChestEvents levelOpened{Events::LevelCheast1Opened, Events::LevelCheast2Opened,
                              Events::LevelCheast3Opened, Events::LevelCheast4Opened};
const ChestEvents levelDoubled{Events::LevelCheast1Doubled, Events::LevelCheast2Doubled,
                               Events::LevelCheast3Doubled, Events::LevelCheast4Doubled};
const ChestEvents beginnerDoubled{Events::BeginnerChest1Doubled, Events::BeginnerChest2Doubled,
                                  Events::BeginnerChest3Doubled, Events::BeginnerChest4Doubled,
                                  Events::BeginnerChest5Doubled, Events::BeginnerChest6Doubled};

template <class Chest>
void SendChestEvent(const ChestRewards* chest, const std::vector<Chest>& all, const ChestEvents& events) {
  for (std::size_t i = 0; i < std::min(all.size(), events.size()); ++i)
    if (&all[i] == chest) events[i]();
}

void OpenButton(Button& button) {
  button.SetInteractable(true);
  UIEffects::PanelOpenTransition(button.Object(), {.independentUpdate = true});
}

}  // namespace

void ChestMenuController::Describe(Type<ChestMenuController>& type) {
  type.AddFields<&ChestMenuController::chestCanvas, &ChestMenuController::chest, &ChestMenuController::hand,
                 &ChestMenuController::light, &ChestMenuController::openChestBtn,
                 &ChestMenuController::containers, &ChestMenuController::film, &ChestMenuController::x2Btn,
                 &ChestMenuController::closeBtn, &ChestMenuController::okBtn,
                 &ChestMenuController::doubledPopup, &ChestMenuController::claimBtn,
                 &ChestMenuController::leaveBtn, &ChestMenuController::lastChance,
                 &ChestMenuController::congratulations, &ChestMenuController::newPieces>();
}

void ChestMenuController::OnStart() {
  chestPosition = chest->Object().LocalPosition();
  openChestBtn->clicked.Add(this, &ChestMenuController::OpenChest);
  x2Btn->clicked.Add(this, &ChestMenuController::SendDoublingTapEvents);
  x2Btn->watched.Add(this, &ChestMenuController::Double);
  closeBtn->clicked.Add(this, &ChestMenuController::CloseMenu);
  okBtn->clicked.Add(this, &ChestMenuController::CloseMenu);
  claimBtn->watched.Add(this, &ChestMenuController::Claim);
  leaveBtn->clicked.Add(this, &ChestMenuController::CloseMenu);
  doubledPopup->Closing.Add(this, [this] {
    for (const Ref<RewardContainer>& each : containers) each->DoubleReward();
  });
}

void ChestMenuController::OnFrame() {
  if (!chestCanvas->Object().ActiveSelf()) return;
  light->SetLocalAngle(light->LocalAngle() + lightTurns * Time::RealDelta());
}

void ChestMenuController::Setup(ChestType type, ChestRewards& record, bool mayDouble,
                                std::function<void()> atEnd) {
  currentRewards = &record;
  videoChest.reset();
  allowDouble = mayDouble;
  SendChestEvent(currentRewards, PlayerProgress::Instance()->rewardsManager.levelChests, levelOpened);
  PickRandomLoot(record);
  Show(type, std::move(atEnd));  // before `Give`, since the currency bar would reveal the contents
  PlayerProgress::Instance()->Give(loot);
}

void ChestMenuController::SetupForVideo(const RewardedChestConfig& record, bool isLastChance,
                                        std::function<void()> atEnd) {
  videoChest = record;
  rewards = 0;
  for (const RewardData& each : record.GetRewards()) {
    // Further rewards have no card, but the player gets them as well.
    if (rewards == static_cast<int>(containers.size())) break;
    RewardContainer& card = *containers[rewards];
    const auto item = RewardsReceiver::FindItem(each.ItemName);
    if (item) card.SetupItem(ItemOf(*item));
    if (each.Gold) card.SetupMoney(RewardType::Gold, *each.Gold);
    if (each.Crystals) card.SetupMoney(RewardType::Gems, *each.Crystals);
    rewards += card.HasReward();
  }
  lastChance->SetActive(isLastChance);
  Show(ChestType::wooden, std::move(atEnd));
}

void ChestMenuController::Show(ChestType type, std::function<void()> atEnd) {
  onClose = std::move(atEnd);
  if (SceneMenu* scene = SceneMenu::Current()) menu = scene->HideMenu();
  chestCanvas->Object().SetActive(true);
  chestCanvas->SetAlpha(0);
  chestCanvas->interactable = true;
  Tween::Fade(*chestCanvas, 1, fadeTime).After(fadeTime).InRealTime();
  MoneyUIManager::ShowButtons(false, false);
  chest->Close(type);
  film->SetActive(videoChest.has_value());
  Delays::Invoke(
      *this, chestDelay, [this] { ShowChest(); }, true);
}

// --- Contents

RewardContainer* ChestMenuController::FindFreeContainer() const {
  const auto found =
      std::ranges::find_if(containers, [](const Ref<RewardContainer>& each) { return !each->HasReward(); });
  return found == containers.end() ? nullptr : found->Get();
}

void ChestMenuController::PickRandomLoot(ChestRewards& record) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  const int gold = record.GetRandomGold(), gems = record.GetRandomGems();
  loot = {.gold = gold, .gems = gems, .equips = true};
  if (gold > 0) FindFreeContainer()->SetupMoney(RewardType::Gold, gold);
  if (gems > 0) FindFreeContainer()->SetupMoney(RewardType::Gems, gems);
  PickRandomAmmo(record);

  AddItemToLoot(progress.armorsManager.Find(&GameItem::id, record.armorId));
  // Body armor comes with the hood that belongs to it. The record keeps the hood from now on.
  Armor* hood = progress.armorsManager.Find(&GameItem::name, "Necromancer Helmet");
  if (!loot.items.empty() && hood && !PlayerProgress::Owns(hood)) record.helmetId = hood->id;
  AddItemToLoot(progress.armorsManager.Find(&GameItem::id, record.helmetId));
  AddItemToLoot(progress.weaponsManager.Find(&GameItem::id, record.weaponId));

  rewards = static_cast<int>(
      std::ranges::count_if(containers, [](const Ref<RewardContainer>& each) { return each->HasReward(); }));
}

// Adds spare shots to the loot, each time for a different weapon.
void ChestMenuController::PickRandomAmmo(const ChestRewards& record) {
  std::vector<Weapon*> weapons = PlayerProgress::Instance()->WeaponsForSpareShots();
  for (int i = 0; i < record.ammoRewards && !weapons.empty(); ++i) {
    Weapon* weapon = RandomValue(weapons, Random::cosmetic);
    std::erase(weapons, weapon);
    loot.shots.push_back({weapon, record.GetRandomAmmo()});
    FindFreeContainer()->SetupAmmo(loot.shots.back());
  }
}

// An item that the player already owns is replaced with its price in gold.
template <class Item>
void ChestMenuController::AddItemToLoot(Item* item) {
  RewardContainer* container = FindFreeContainer();
  if (!item || !container) return;
  if (PlayerProgress::Owns(item)) {
    loot.gold += item->price;
    container->SetupMoney(RewardType::Gold, item->price);
  } else {
    loot.items.push_back(item);
    container->SetupItem(*item);
  }
}

// --- Opening

void ChestMenuController::ShowChest() {
  SoundManager::PlayOnce("Chest_Falling"_sound);
  SceneObject& falling = chest->Object();
  falling.SetLocalPosition(chestPosition + Vec2{0, dropHeight});
  falling.SetLocalScale({1, 1.05});
  falling.SetActive(true);
  Sequence(&falling)
      .Append(Tween::MoveLocal(falling, chestPosition, dropTime).With(Ease::InQuad))
      .Append(Tween::Scale(falling, {1, 0.95}, squashTime))
      .Append(Tween::Scale(falling, {1, 1}, squashTime))
      .Call([this] {
        Shake();
        light->SetActive(true);
        if (videoChest) OpenButton(*leaveBtn);  // the player may leave without seeing the rewards
        if (rewardOpened > 0) return;           // already opened while it was falling
        next = Start(&ChestMenuController::ShakeChest);
        if (videoChest) chest->ShowCount(rewards);
      })
      .InRealTime();
}

void ChestMenuController::Shake() {
  constexpr double time = 0.5;
  if (const Camera* camera = Camera::Main()) {
    Tween::ShakePosition(camera->Object(), time, {.strength = {0.2, 0.2}}).InRealTime();
    Tween::ShakeAngle(camera->Object(), time, {.strength = {0.2, 0.2}}).InRealTime();
  }
  Tween::ShakePosition(chest->Object(), time, {.strength = {10, 10}}).InRealTime();
  Tween::ShakeAngle(chest->Object(), time, {.strength = {3, 3}}).InRealTime();
}

// Shakes the chest until it is opened. After the second time, a hand shows the player what to do.
Routine ChestMenuController::ShakeChest() {
  for (int times = 1;; ++times) {
    co_await RealSeconds(shakeEvery);
    SoundManager::PlayOnce("Shake_Chest"_sound);
    chest->Rattle();
    shakes = {Tween::ShakeAngle(chest->Object(), shakeTime, {.strength = {10, 10}}).InRealTime(),
              Tween::ShakeScale(chest->Object(), shakeTime, {.strength = {0.1, 0.1}}).InRealTime()};
    if (times != 2) continue;
    hand->Object().SetActive(true);
    hand->SetAlpha(0);
    Tween::Fade(*hand, 1, fadeTime).InRealTime();
  }
}

void ChestMenuController::OpenChest() {
  if (rewards <= 0) return;
  CoroutinesManager::ReactivateButton(*openChestBtn, tapTime, true);
  if (rewardOpened == 0) {
    next.Stop();
    for (Tween& each : shakes) each.Kill();
    hand->Object().SetActive(false);
    chest->Open();
  }
  SceneObject& object = chest->Object();
  object.SetLocalScale({1, 1});
  Sequence(&object)
      .Append(Tween::Scale(object, {1, 0.8}, 0.1))
      .Append(Tween::Scale(object, {1, 1}, 0.1))
      .InRealTime();

  for (int i = 0; i < rewardOpened; ++i) containers[i]->Move(cardStep);
  containers[rewardOpened]->Launch(rewardOpened * cardStep);
  ++rewardOpened;
  if (--rewards > 0) return chest->ShowCount(rewards);
  chest->HideCount();
  // Shows the buttons after a delay, so that a last tap on the chest doesn't press them.
  next = Delays::Invoke(
      *this, buttonsDelay, [this] { ShowButtons(); }, true);
}

void ChestMenuController::ShowButtons() {
  if (videoChest) return OpenButton(*claimBtn);
  if (!allowDouble) return OpenButton(*okBtn);
  OpenButton(*x2Btn);
  OpenButton(*closeBtn);
}

// --- Doubling

void ChestMenuController::SendDoublingTapEvents() {
  const RewardsManager& rewardsManager = PlayerProgress::Instance()->rewardsManager;
  SendChestEvent(currentRewards, rewardsManager.levelChests, levelDoubled);
  SendChestEvent(currentRewards, rewardsManager.beginnerChests2, beginnerDoubled);
  if (currentRewards == &rewardsManager.beginnerChests2.back()) Events::BeginnerChest10Doubled();
}

void ChestMenuController::Double() {
  x2Btn->SetInteractable(false);
  UIEffects::PanelCloseTransition(x2Btn->Object(), {.independentUpdate = true});
  const auto swap = [this] { OpenButton(*okBtn); };
  UIEffects::PanelCloseTransition(closeBtn->Object(), {.onComplete = swap, .independentUpdate = true});
  PlayerProgress& player = *PlayerProgress::Instance();
  if (currentRewards == &player.rewardsManager.weeklyChest) Events::DailyRewardDoubled();
  player.Give(loot);
  doubledPopup->OpenPopup();
}

// --- Chests that cost a video

// Gives the rewards and shows their cards again, without the chest.
void ChestMenuController::Claim() {
  RewardsReceiver::Receive(videoChest->GetRewards(), true, LevelChestsConfig::ClaimedSaveKey(*videoChest));
  for (Button* each : std::initializer_list<Button*>{claimBtn.Get(), leaveBtn.Get()}) {
    each->SetInteractable(false);
    UIEffects::PanelCloseTransition(each->Object(), {.independentUpdate = true});
  }
  chest->Object().SetActive(false);
  lastChance->SetActive(false);
  newPieces->SetActive(!videoChest->Items.empty());
  UIEffects::PanelOpenTransition(*congratulations, {.independentUpdate = true});
  for (const Ref<RewardContainer>& each : containers)
    Tween::MoveLocalY(each->Object(), each->Object().LocalPosition().y - cardsSink, fadeTime).InRealTime();
  OpenButton(*okBtn);
}

// --- Closing

std::vector<Ref<Button>> ChestMenuController::Buttons() const {
  return {x2Btn, closeBtn, okBtn, claimBtn, leaveBtn};
}

void ChestMenuController::CloseMenu() {
  PlayerClothing::UpdateAllFigures();  // only now, since the postman's new clothes would reveal the contents
  next.Stop();
  rewards = 0;  // ignores further taps on the chest
  chestCanvas->interactable = false;
  Tween::Fade(*chestCanvas, 0, fadeTime).InRealTime().Then([this] { Reset(); });
  // The menu and the currency bar come back at the moment when `onClose` runs, so that no other popup can
  // open in between.
  const auto goOn = [this, atEnd = std::exchange(onClose, nullptr)] {
    menu.Release();
    MoneyUIManager::ShowButtons(true, false);
    if (atEnd) atEnd();
  };
  Delays::Invoke(*this, closeTime, goOn, true);
}

void ChestMenuController::Reset() {
  for (const Ref<RewardContainer>& each : containers) each->ResetContainer();
  for (const Ref<Button>& each : Buttons()) each->Object().SetActive(false);
  for (const Ref<SceneObject>& each : {light, lastChance, congratulations}) each->SetActive(false);
  hand->Object().SetActive(false);
  rewardOpened = 0;
  chest->Object().SetActive(false);
  chestCanvas->Object().SetActive(false);
}

}  // namespace quill
