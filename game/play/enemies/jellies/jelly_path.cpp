#include "game/play/enemies/jellies/jelly_path.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/play/enemies/jellies/jelly_enemy.h"
#include "game/play/level/level_progression.h"
#include "game/ui/sound/hum.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(JellyPath);

namespace {

constexpr double near = 0.4;  // distance that counts as arrived

}  // namespace

void JellyPath::Describe(Type<JellyPath>& type) {
  type.AddFields<&JellyPath::jelly, &JellyPath::moveSpeed, &JellyPath::startDirection,
                 &JellyPath::startUpsideDown, &JellyPath::moveType, &JellyPath::patrolIndexFrom,
                 &JellyPath::patrolIndexTo>();
  type.AddChildReferences<&JellyPath::JellyMock, &JellyPath::JellyMover>();
}

void JellyPath::Init() {
  for (const Vec2 corner : Get<PolygonCollider>()->Points()) pathPoints.push_back(Object().ToWorld(corner));
  JellyMock->SetActive(false);
  GetStartingPoint();
  SceneObject* made = Assets::Instantiate(
      jelly, {.position = JellyMover->Position(), .angle = Heading(), .parent = Object().Parent()});
  jellyController = made ? made->Get<JellyEnemy>() : nullptr;
  if (!jellyController) return;
  constexpr double slippery = 0.1;  // so that it doesn't get stuck on corners
  for (Collider* each : made->GetAllInChildren<Collider>()) each->SetFriction(slippery);
  jellyController->Bone(0).SetKind(BodyType::Kinematic);
  jellyController->InvertFace(isReverted = startUpsideDown);
  jellyController->alert.Add(this, &JellyPath::StartMoving);
  LevelProgression::Instance()->AddEnemy(*jellyController);
}

void JellyPath::GetStartingPoint() {
  const Vec2 from = JellyMover->Position();
  const auto nearest =
      std::ranges::min_element(pathPoints, {}, [from](Vec2 each) { return Distance(each, from); });
  targetIndex = static_cast<std::size_t>(nearest - pathPoints.begin());
  moveDir = startDirection;
  if (Distance(*nearest, from) < near) targetIndex = NextCorner();
}

std::size_t JellyPath::NextCorner() const {
  return (targetIndex + pathPoints.size() + static_cast<std::size_t>(moveDir)) % pathPoints.size();
}

// The jelly crawls head first.
double JellyPath::Heading() const { return (pathPoints[targetIndex] - JellyMover->Position()).Angle() - 90; }

void JellyPath::StartMoving() {
  isReadyToMove = true;
  JellyMover->Get<Hum>()->SetEnabled(true);
  Start(WalkAnimation());
}

void JellyPath::OnPhysicsStep() {
  if (!isReadyToMove) return;
  if (!jellyController || jellyController->isDead) return Object().Destroy();
  const Vec2 target = pathPoints[targetIndex];
  JellyMover->SetPosition(MoveTowards(JellyMover->Position(), target, moveSpeed * Time::physicsStep));
  if (Distance(JellyMover->Position(), target) < near) GetNextDirection();
  MoveJelly();
}

void JellyPath::GetNextDirection() {
  const int index = static_cast<int>(targetIndex);
  if (moveType == JellyMove::patrol && (index == patrolIndexFrom || index == patrolIndexTo)) {
    moveDir = -moveDir;
    isReverted = !isReverted;
    jellyController->InvertFace(isReverted);
  }
  targetIndex = NextCorner();
  SoundManager::PlayOnceAt(JellyMover->Position(), "JellyMoving"_sound);
}

// Moves only the center of the jelly. The rest of the soft body follows.
void JellyPath::MoveJelly() {
  constexpr double turnTime = 0.1, fastestTurn = 360;
  Body& middle = jellyController->Bone(0);
  middle.SetVelocity((JellyMover->Position() - middle.Object().Position()) / Time::physicsStep);
  const double missing = SignedAngle(Heading() - middle.Object().Angle());
  middle.SetAngularVelocity(std::clamp(missing / turnTime, -fastestTurn, fastestTurn));
}

Routine JellyPath::WalkAnimation() {
  constexpr int jiggles = 3;
  constexpr double pause = 0.1;
  while (true) {
    co_await Seconds(Random::Range(0.3, 0.5));
    const double strength = Random::Range(4.0, 5.0);
    for (int i = 0; i < jiggles; ++i) {
      if (!jellyController) co_return;
      if (isReverted)
        jellyController->AddJiggleForce({3, 4, 5, 6, 7}, strength);
      else
        jellyController->AddJiggleForce({8, 1, 2, 3, 7}, strength);
      co_await Seconds(pause);
    }
  }
}

}  // namespace quill
