#include "game/play/player/skills/choose_meteor_location.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ChooseMeteorLocation);

namespace {

constexpr double wideView = 3;  // seconds
constexpr Vec2 sky{-70, 70};    // start position relative to the target

}  // namespace

void ChooseMeteorLocation::Describe(Type<ChooseMeteorLocation>& type) {
  type.InheritFrom<SkillAim>();
  type.AddFields<&ChooseMeteorLocation::meteorite, &ChooseMeteorLocation::smallMeteorite>();
}

void ChooseMeteorLocation::Launch() {
  CameraController::ZoomOutForSkill(wideView, [self = Ref(this)] {
    if (self) self->Start(self->DropMeteors());
  });
}

Routine ChooseMeteorLocation::DropMeteors() {
  constexpr double spread = 25, fallTime = 4;
  const Vec2 from = drops[0].to + sky;
  const Pet* pet = PlayerController::ActivePet();
  const int shower = pet && !smallMeteorite.empty() ? pet->smallMeteors : 0;
  if (SkillActivator* activator = SkillActivator::Instance()) activator->meteoriteActivated.Raise();
  if (shower == 0) Drop(from, meteorite);
  for (int i = 0; i < shower; ++i) {
    co_await Seconds(Random::Range(0.15, 0.55));
    Drop(from + Vec2{Random::Range(-spread, spread), 0}, smallMeteorite);
  }
  co_await Seconds(fallTime);
  EndSkill();
}

void ChooseMeteorLocation::Drop(Vec2 from, const TemplateName& star) const {
  if (Throw(star, from)) SoundManager::PlayPausable("Meteor_Falling"_sound);
}

}  // namespace quill
