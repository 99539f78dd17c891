// Mana regenerates over time. The save stores when the current point started to regenerate, so that mana also
// regenerates while the game is closed.

#include "engine/time/clock.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/subscriptions_manager.h"

namespace quill {

namespace {

constexpr Storage::Saved<std::int64_t> lastManaTime{"LastManaTime"}, minimizedTime{"MinimizedTime"};

// Whole seconds since a stored time, or 0 if it is missing or in the future because the clock was set back.
std::int64_t SecondsSince(std::int64_t then) {
  const std::int64_t now = Time::LocalTicks();
  return then <= 0 || then >= now ? 0 : (now - then) / Time::ticksPerSecond;
}

void SaveRegenerationStart(int secondsAgo = 0) {
  lastManaTime = Time::LocalTicks() - secondsAgo * Time::ticksPerSecond;
}

}  // namespace

int PlayerProgress::Time_To_Gain_Mana_In_Seconds() const {
  return SubscriptionsManager::IsVIP() ? manaRechargeTime / 2 : manaRechargeTime;
}

void PlayerProgress::SetMaxMana(int mana) {
  if (mana > 0) maxMana = mana;
}

void PlayerProgress::SetCurrentMana(std::int64_t mana) {
  if (IsManaFull() && mana < maxMana) {
    timeCounter = 0;
    SaveRegenerationStart();
  }
  currentMana = static_cast<int>(std::clamp<std::int64_t>(mana, 0, maxMana));
  manaChanged.Raise(currentMana);
}

void PlayerProgress::InitializeMana() {
  SetMaxMana(initialMaxMana);
  for (const Armor* worn : {EquippedArmor(), EquippedHelmet()})
    if (worn) SetMaxMana(maxMana + worn->manaBonus);
  if (const Pet* pet = GetPet()) SetMaxMana(maxMana + pet->manaBonus);

  if (!lastManaTime.Exists()) {
    SetCurrentMana(maxMana);
    SaveRegenerationStart();
    return;
  }
  currentMana = std::min<int>(currentMana, maxMana);  // the maximum depends on the equipment
  if (IsManaFull()) return SaveRegenerationStart();   // regeneration starts when mana is spent
  timeCounter = 0;
  AddRegeneratedMana(SecondsSince(lastManaTime));
}

void PlayerProgress::RegenerateMana() {
  if (IsManaFull()) return;
  timeCounter += Time::Delta();
  if (timeCounter <= Time_To_Gain_Mana_In_Seconds()) return;
  SetCurrentMana(currentMana + 1);
  timeCounter = 0;
  SaveRegenerationStart();
}

// Adds the points that regenerated in the given time. The remaining seconds count toward the next point.
void PlayerProgress::AddRegeneratedMana(std::int64_t elapsedSeconds) {
  const int secondsPerPoint = Time_To_Gain_Mana_In_Seconds();
  const std::int64_t total = elapsedSeconds + static_cast<std::int64_t>(timeCounter);
  SetCurrentMana(currentMana + total / secondsPerPoint);
  timeCounter = IsManaFull() ? 0 : static_cast<float>(total % secondsPerPoint);
  SaveRegenerationStart(static_cast<int>(timeCounter));
}

void PlayerProgress::OnPause(bool paused) {
  if (paused) {
    isMinimized = true;
    minimizedTime = Time::LocalTicks();
    return;
  }
  if (!std::exchange(isMinimized, false) || IsManaFull()) return;
  const std::int64_t elapsed = SecondsSince(minimizedTime);
  if (timeCounter + elapsed < Time_To_Gain_Mana_In_Seconds())
    timeCounter += elapsed;
  else
    AddRegeneratedMana(elapsed);
}

}  // namespace quill
