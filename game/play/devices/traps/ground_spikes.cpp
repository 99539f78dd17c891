#include "game/play/devices/traps/ground_spikes.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(GroundSpikes);
COMPONENT(GroundSpike);

// --- The row

void GroundSpikes::Describe(Type<GroundSpikes>& type) {
  type.InheritFrom<StrikingTrap>();
  type.AddFields<&GroundSpikes::spikesCount, &GroundSpikes::distance, &GroundSpikes::standByTime,
                 &GroundSpikes::cascadeDelay>();
  type.AddChildReferences<&GroundSpikes::parent, &GroundSpikes::baseSr, &GroundSpikes::screw>();
}

void GroundSpikes::OnCreate() {
  constexpr double rim = 1.4;  // how much wider the box is than the row of spikes
  const double width = (spikesCount - 1) * distance;
  for (int i = 0; i < spikesCount; ++i)
    if (SceneObject* spike = Assets::Instantiate("Spike"_template, {.parent = parent.Get()}))
      spike->SetLocalPosition({i * distance - width / 2, 0});
  baseSr->size.x = width + rim;
  LayOutScrews();
}

// Places a screw at either end of the spikes' box, and one or two more in between if the box is long. Behind
// each screw, a stake holds the box. The stakes aren't children of the row, so the ground covers them.
void GroundSpikes::LayOutScrews() {
  constexpr int longRow = 5;
  std::vector<double> places{0.0};
  if (spikesCount > 1) places = {-1.0, 1.0};
  if (spikesCount >= longRow)
    places = spikesCount % 2 ? std::vector{-1.0, 0.0, 1.0} : std::vector{-1.0, -0.5, 0.5, 1.0};
  const double half = (spikesCount - 1) * distance / 2;
  for (std::size_t i = 0; i < places.size(); ++i) {
    SceneObject& each = i == 0 ? *screw : Instantiate(*screw, {.parent = screw->Parent()});
    each.SetLocalPosition({places[i] * half, screw->LocalPosition().y});
    Assets::Instantiate("Stake"_template, {.position = each.Position(), .parent = Object().Parent()});
  }
}

void GroundSpikes::ActivateDevice() {
  if (!HasPower()) return;
  ForgetVictims();
  SoundManager::PlayOnceAt(Object().Position(), "GroundSpikesSound"_sound);
  double delay = 0;
  for (GroundSpike* each : parent->GetAllInChildren<GroundSpike>()) {
    each->ActivateDevice(delay);
    delay += cascadeDelay;
  }
}

// --- A spike

void GroundSpike::Describe(Type<GroundSpike>& type) {
  type.AddFields<&GroundSpike::pushDistance>();
  type.AddChildReferences<&GroundSpike::head>();
}

void GroundSpike::ActivateDevice(double delay) {
  if (std::exchange(isCurrentlyActive, true)) return;
  collidedObjects.clear();
  const auto& row = *GetInParents<GroundSpikes>();
  const Vec2 rest = head->LocalPosition(), top = rest + Vec2{0, pushDistance};
  Sequence(this)
      .Wait(delay)
      .Append(Tween::MoveLocal(*head, top, row.crushingTime))
      .Wait(row.standByTime)
      .Append(Tween::MoveLocal(*head, rest, row.recoveringTime))
      .Call([this] { isCurrentlyActive = false; });
}

// Objects only break when the spike touches them for the second time.
void GroundSpike::OnContact(const Contact& contact) {
  if (!isCurrentlyActive || !contact.other) return;
  const SceneObject& other = *contact.other;
  const bool again = std::ranges::find(collidedObjects, &other) != collidedObjects.end();
  if (!again) collidedObjects.push_back(&other);
  if (StrikingTrap::IsCharacter(other))
    GetInParents<GroundSpikes>()->Hurt(other, other.Position());
  else if (again)
    StrikingTrap::Crush(other);
}

}  // namespace quill
