#include "game/play/player/trajectory_display.h"

#include <array>
#include <cmath>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/render/line_renderer.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/base/cheats.h"
#include "game/play/player/shooting_manager.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(TrajectoryDisplay);

namespace {

// Dots are placed on every n-th point of the simulated path.
constexpr int samplesPerDot = 3;
constexpr int samplesPerPastDot = 10;
constexpr int pastDots = 80;
constexpr int wholePath = 84;  // dots, for 5 seconds of flight
constexpr double march = 3;    // dots per second that the path moves towards the crosshair
constexpr int towerPath = 24;  // dots; enough to show how the shot bounces off the first wall
constexpr int maxSamples = pastDots * samplesPerPastDot;
constexpr double lastDotSize = 0.4;  // relative to the first dot
constexpr double hitDistance = 4;
constexpr float tooShortAlpha = 0.45f;
constexpr Color hitColor{0.42f, 0.95f, 0.3f, 1}, missColor{1, 0.3f, 0.2f, 1};

}  // namespace

void TrajectoryDisplay::Describe(Type<TrajectoryDisplay>& type) {
  type.AddFields<&TrajectoryDisplay::dragToShoot, &TrajectoryDisplay::cancelCircle,
                 &TrajectoryDisplay::pullEnd, &TrajectoryDisplay::trajectoryParent,
                 &TrajectoryDisplay::previousTrajectory, &TrajectoryDisplay::trajectoryPoint,
                 &TrajectoryDisplay::pastTrajectoryPoint, &TrajectoryDisplay::aimAssistPoint,
                 &TrajectoryDisplay::aimAssistCrosshair, &TrajectoryDisplay::circleSprite,
                 &TrajectoryDisplay::xSprite, &TrajectoryDisplay::pointsAmount>();
}

std::vector<Ref<SpriteRenderer>> TrajectoryDisplay::MakeDots(const TemplateName& dot, SceneObject& parent,
                                                             int amount) {
  std::vector<Ref<SpriteRenderer>> dots;
  for (int i = 0; i < amount; ++i)
    if (const SceneObject* made = Assets::Instantiate(dot, {.parent = &parent}))
      dots.push_back(made->Get<SpriteRenderer>());
  return dots;
}

void TrajectoryDisplay::SetUp(int trajectoryPointsAmount, bool shouldDisplayLastShot) {
  displayLastShot = shouldDisplayLastShot;
  defaultDotCount = trajectoryPointsAmount;
  if (PlayedLevel::Current().IsTower()) {
    trajectoryPointsAmount = towerPath;
    displayLastShot = false;
  }
  if (showsWholePath || Cheats::wholePath) trajectoryPointsAmount = wholePath;
  if (static_cast<int>(trajectoryPoints.size()) == trajectoryPointsAmount) return;
  for (const auto& dot : trajectoryPoints)
    if (dot) dot->Object().Destroy();
  const TemplateName& point = showsWholePath ? aimAssistPoint : trajectoryPoint;
  trajectoryPoints = MakeDots(point, *trajectoryParent, trajectoryPointsAmount);
  if (!trajectoryPoints.empty()) dotSprite = trajectoryPoints[0]->sprite;
  if (showsWholePath) return;
  for (std::size_t i = 0; i < trajectoryPoints.size(); ++i) {
    const double scale = Lerp(1.0, lastDotSize, static_cast<double>(i) / trajectoryPointsAmount);
    SceneObject& dot = trajectoryPoints[i]->Object();
    dot.SetLocalScale(dot.LocalScale() * scale);
  }
}

void TrajectoryDisplay::ShowWholePath(bool on) {
  showsWholePath = on;
  SetUp(defaultDotCount, displayLastShot);
}

// --- Drag

void TrajectoryDisplay::ShowPullLine(Vec2 from, Vec2 to, double strength, bool isFarEnough) {
  constexpr double thinnest = 0.26, thickest = 0.7;
  const double scale = Object().LocalScale().x;
  const Color color = Color().WithAlpha(isFarEnough ? 1 : tooShortAlpha);
  dragToShoot->SetColor(color);
  cancelCircle->Get<SpriteRenderer>()->color = color;
  dragToShoot->points = {from, to};
  dragToShoot->startWidth = thinnest * scale;
  dragToShoot->endWidth = Lerp(thinnest, thickest, strength) * scale;
  dragToShoot->Object().SetActive(true);
  cancelCircle->SetActive(true);
  cancelCircle->SetPosition(from);
  pullEnd->SetActive(true);
  pullEnd->SetPosition(to);
}

void TrajectoryDisplay::HidePullLine() {
  for (SceneObject* each : {&dragToShoot->Object(), cancelCircle.Get(), pullEnd.Get()})
    each->SetActive(false);
}

// --- Path of the next shot

void TrajectoryDisplay::ShowPath(const ShotPath& path, bool aimsAtTarget) {
  std::array<Vec2, maxSamples> buffer;
  const int steps = showsWholePath ? wholePath * samplesPerDot : pointsAmount;
  const std::span<Vec2> asked(buffer.data(), std::min(steps, maxSamples));
  const auto draw = PlayedLevel::Current().IsTower() ? ShootingManager::DrawRicochetTrajectory
                                                     : ShootingManager::DrawTrajectory;
  const std::span<Vec2> samples = asked.first(draw(asked, path));
  const bool hits = aimsAtTarget && ShootingManager::IsTutorialTargetHit(samples, targets, hitDistance);
  straysFromRequiredPath = isTeaching && !hits;
  trajectoryParent->SetActive(true);
  aimAssistCrosshair->SetActive(showsWholePath && !samples.empty());
  if (!samples.empty()) aimAssistCrosshair->SetPosition(samples.back());
  const double first = showsWholePath ? std::fmod(Time::Now() * march, 1) * samplesPerDot : 1;
  for (std::size_t i = 0; i < trajectoryPoints.size(); ++i) {
    SpriteRenderer& dot = *trajectoryPoints[i];
    const double place = first + static_cast<double>(i) * samplesPerDot;
    const auto sample = static_cast<std::size_t>(place);
    const bool isMark = (hits || straysFromRequiredPath) && i == trajectoryPoints.size() / 6;
    dot.sprite = !isMark ? dotSprite : hits ? circleSprite : xSprite;
    dot.color = hits ? hitColor : straysFromRequiredPath ? missColor : Color();
    dot.Object().SetActive(sample < samples.size());
    if (sample >= samples.size()) continue;
    const Vec2 next = samples[std::min(sample + 1, samples.size() - 1)];
    dot.Object().SetPosition(Lerp(samples[sample], next, place - static_cast<double>(sample)));
  }
}

void TrajectoryDisplay::RequireAimThrough(std::vector<Vec2> pathPoints) {
  targets = std::move(pathPoints);
  isTeaching = true;
}

void TrajectoryDisplay::HidePath() { trajectoryParent->SetActive(false); }

// --- Path of the last shot

void TrajectoryDisplay::HideLastPath() {
  for (const auto& dot : previousTrajectoryPoints) dot->Object().SetActive(false);
}

void TrajectoryDisplay::ShowLastPath(const ShotPath& path, SceneObject& projectile) {
  if (!displayLastShot && !Cheats::showLastTrajectory) return;
  // This cheat keeps the dots of all earlier shots visible.
  if (Cheats::showLastTrajectory) previousTrajectoryPoints.clear();
  if (previousTrajectoryPoints.empty())
    previousTrajectoryPoints = MakeDots(pastTrajectoryPoint, *previousTrajectory, pastDots);
  HideLastPath();
  std::array<Vec2, maxSamples> samples;
  const int count = ShootingManager::DrawTrajectory(samples, path);
  int dots = 0;
  for (int sample = 1; sample < count; sample += samplesPerPastDot)
    previousTrajectoryPoints[dots++]->Object().SetPosition(samples[sample]);
  showPastTrajectory.Stop();
  showPastTrajectory = Start(&TrajectoryDisplay::ShowPreviousTrajectory, Ref(projectile), dots);
}

// Each sample is one physics step of the projectile, so the dots appear right behind it.
Routine TrajectoryDisplay::ShowPreviousTrajectory(Ref<SceneObject> projectile, int dots) {
  co_await Seconds(2 * Time::physicsStep);
  for (int i = 0; i < dots && projectile && projectile->ActiveInHierarchy(); ++i) {
    previousTrajectoryPoints[i]->Object().SetActive(true);
    co_await Seconds(samplesPerPastDot * Time::physicsStep);
  }
}

}  // namespace quill
