// What aiming draws into the level: the pull line under the finger, the dotted path of the shot, and the last
// shot's path, which stays until the next. It belongs to the level, not to the figure that may die.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/render/sprite.h"
#include "game/base/layer.h"

namespace quill {

class LineRenderer;
class SpriteRenderer;

// A shot that is being aimed.
struct ShotPath {
  Vec2 start;
  Vec2 velocity;
  double gravityScale = 0;
  double radius = 0;                    // of the projectile
  int layer = Layer::playerProjectile;  // on which it flies
  bool isBeam = false;                  // which nothing bends
  bool isHeavy = false;                 // as a skill's bomb is
  double fuse = 0;                      // seconds, after which it bursts in the air; 0: it has none
};

class TrajectoryDisplay final : public Component {
 public:
  static void Describe(Type<TrajectoryDisplay>& type);

  void SetUp(int trajectoryPointsAmount, bool displayLastShot);
  void ShowWholePath(bool on);  // to where it ends, which a crosshair marks
  bool ShowsWholePath() const { return showsWholePath; }

  // It swells with the shot's strength, 0 to 1, and is pale until one would fire.
  void ShowPullLine(Vec2 from, Vec2 to, double strength, bool isFarEnough);
  void HidePullLine();

  // Aiming at a lesson's targets, the path turns green when it will pass them.
  void ShowPath(const ShotPath& path, bool aimsAtTarget);
  // A first shot with a new weapon: whatever goes astray is red, and not fired.
  void Teach(std::vector<Vec2> road);
  void EndTeaching() { isStrict = isAstray = false; }
  bool IsTeaching() const { return isStrict; }
  bool IsAstray() const { return isAstray; }
  void HidePath();

  // Lays the path of a shot that was just fired; its dots appear behind the projectile.
  void KeepLastPath(const ShotPath& path, SceneObject& projectile);

 private:
  Routine ShowPreviousTrajectory(Ref<SceneObject> projectile, int dots);
  void HidePreviousTrajectory();
  std::vector<Ref<SpriteRenderer>> MakeDots(const TemplateName& dot, SceneObject& parent, int amount);

  Ref<LineRenderer> dragToShoot;
  Ref<SceneObject> cancelCircle;  // where the finger came down
  Ref<SceneObject> pullEnd;       // where it is now
  Ref<SceneObject> trajectoryParent, previousTrajectory;
  Ref<SceneObject> aimAssistCrosshair;
  TemplateName trajectoryPoint, pastTrajectoryPoint, aimAssistPoint;
  const Sprite *circleSprite = nullptr, *xSprite = nullptr;  // mark a path that will hit, or that won't
  int pointsAmount = 100;                                    // steps that a path is followed

  std::vector<Vec2> targets{{13, 6}, {-4.7, 3.6}};  // of the first lesson
  bool isStrict = false, isAstray = false;

  std::vector<Ref<SpriteRenderer>> trajectoryPoints, previousTrajectoryPoints;
  const Sprite* dotSprite = nullptr;
  RoutineHandle showPastTrajectory;
  bool displayLastShot = false;
  int usualDots = 0;
  bool showsWholePath = false;
};

}  // namespace quill
