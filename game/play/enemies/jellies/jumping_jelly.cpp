#include "game/play/enemies/jellies/jumping_jelly.h"

#include "engine/object/fields.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

COMPONENT(JumpingJelly);

void JumpingJelly::Leaps::Describe(Type<Leaps>& type) {
  type.AddFields<&Leaps::initialDelay, &Leaps::delay, &Leaps::jumpForce, &Leaps::forward, &Leaps::back>();
}

void JumpingJelly::Describe(Type<JumpingJelly>& type) {
  type.InheritFrom<JellyEnemy>();
  type.AddChildReferences<&JumpingJelly::trail>();
}

void JumpingJelly::OnAlert() {
  JellyEnemy::OnAlert();
  Appear();
  Start(&JumpingJelly::Hop);
}

Routine JumpingJelly::Hop() {
  constexpr double crouch = 8, crouchTime = 0.2;
  constexpr double far = 10, farFactor = 3, nearForce = 20, backForce = 14;
  trail->SetActive(true);
  co_await Seconds(leaps.initialDelay);
  while (true) {
    while (!PlayerDynamicHolder::Player()) co_await NextFrame();  // null until the postman has respawned
    const Vec2 goal = PlayerDynamicHolder::Player()->Object().Position();
    const bool isAhead = Object().Position().x > goal.x;
    AddForce(spittingSide, {isAhead ? crouch : -crouch, -crouch});
    co_await Seconds(crouchTime);
    const bool isFar = Distance(goal, Object().Position()) > far;
    AddForce(all, isAhead ? leaps.forward * (isFar ? leaps.jumpForce * farFactor : nearForce)
                          : leaps.back * backForce);
    PlaySound("JellyJump"_sound);
    co_await Seconds(leaps.delay);
  }
}

}  // namespace quill
