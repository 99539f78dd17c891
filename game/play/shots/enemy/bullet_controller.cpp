#include "game/play/shots/enemy/bullet_controller.h"

#include "engine/assets/assets.h"
#include "game/base/tags.h"
#include "game/play/level/postman.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BulletController);

void BulletController::OnFrame() {
  constexpr double lowest = -50, highest = 180;
  if (Object().Position().y < lowest || Object().Position().y > highest) Object().Destroy();
}

void BulletController::OnTrigger(const Trigger& trigger) {
  if (hasHit || !trigger.other) return;
  const Tag tag = trigger.other->tag;
  const bool isPlayer = tag == Tags::Player1;
  if (!isPlayer && tag != Tags::Ground && tag != Tags::Barrel && tag != Tags::EnergyShield) return;
  hasHit = true;
  // Doesn't use Strike, which would wake the enemies.
  if (Postman* player = isPlayer ? Postman::Instance() : nullptr)
    player->ReceiveDamage(1, Object().Position(), owner.Get());
  if (tag != Tags::EnergyShield)
    SoundManager::PlayOnceAt(Object().Position(), isPlayer ? "Player_Impact"_sound : "Ground_Impact"_sound);
  Assets::Instantiate("PepperBurst"_template, {.position = Object().Position()});
  Object().Destroy();
}

}  // namespace quill
