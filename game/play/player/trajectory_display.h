// Draws the aim: a line for the drag, the dotted path of the shot, and the path of the previous shot. Belongs
// to the level, since the postman's figure is replaced after his death.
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

// Input of a path's simulation.
struct ShotPath {
  Vec2 start;
  Vec2 velocity;
  double gravityScale = 0;
  double radius = 0;  // of the projectile
  int layer = Layer::playerProjectile;
  bool isBeam = false;   // a laser, which nothing deflects
  bool isHeavy = false;  // see Flight::isHeavy
  double fuse = 0;       // seconds until it explodes in the air; 0: no fuse
};

class TrajectoryDisplay final : public Component {
 public:
  static void Describe(Type<TrajectoryDisplay>& type);

  void SetUp(int trajectoryPointsAmount, bool displayLastShot);
  void ShowWholePath(bool on);  // for aim assist: the path ends at a crosshair on the point of impact
  bool ShowsWholePath() const { return showsWholePath; }

  // The line widens with `strength` (0 to 1), and is translucent until `isFarEnough`.
  void ShowPullLine(Vec2 from, Vec2 to, double strength, bool isFarEnough);
  void HidePullLine();

  // With `aimsAtTarget`, the path turns green when it passes near all targets.
  void ShowPath(const ShotPath& path, bool aimsAtTarget);
  // Lesson for a new weapon: paths that miss a point of `pathPoints` are red, and can't be fired.
  void RequireAimThrough(std::vector<Vec2> pathPoints);
  void EndTeaching() { isTeaching = straysFromRequiredPath = false; }
  bool IsTeaching() const { return isTeaching; }
  bool StraysFromRequiredPath() const { return straysFromRequiredPath; }
  void HidePath();

  // Shows the path of a shot that was just fired. Its dots appear behind the projectile as it flies.
  void ShowLastPath(const ShotPath& path, SceneObject& projectile);

 private:
  Routine ShowPreviousTrajectory(Ref<SceneObject> projectile, int dots);
  void HideLastPath();
  std::vector<Ref<SpriteRenderer>> MakeDots(const TemplateName& dot, SceneObject& parent, int amount);

  Ref<LineRenderer> dragToShoot;
  Ref<SceneObject> cancelCircle;  // marks the start of the touch
  Ref<SceneObject> pullEnd;       // marks the current position of the touch
  Ref<SceneObject> trajectoryParent, previousTrajectory;
  Ref<SceneObject> aimAssistCrosshair;
  TemplateName trajectoryPoint, pastTrajectoryPoint, aimAssistPoint;
  const Sprite *circleSprite = nullptr, *xSprite = nullptr;  // mark a path that hits or misses the targets
  int pointsAmount = 100;                                    // simulated steps

  std::vector<Vec2> targets{{13, 6}, {-4.7, 3.6}};  // of the first lesson
  bool isTeaching = false, straysFromRequiredPath = false;

  std::vector<Ref<SpriteRenderer>> trajectoryPoints, previousTrajectoryPoints;
  const Sprite* dotSprite = nullptr;
  RoutineHandle showPastTrajectory;
  bool displayLastShot = false;
  int defaultDotCount = 0;
  bool showsWholePath = false;
};

}  // namespace quill
