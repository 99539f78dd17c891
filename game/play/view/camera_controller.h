// The game's camera. It stands before a stage, goes on to the next one, shows a scene from nearby, and shakes
// under heavy blows. Whoever needs to see more of the sky, a steep shot or a skill, has a wish: the largest
// one counts, and the ground stays where it is. A stage of size 18 is 72 units wide on every screen.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"

namespace quill {

class CameraController final : public Component, public One<CameraController> {
 public:
  static void Describe(Type<CameraController>& type);

  // --- From stage to stage
  void EnterLevel(double xPosition, double stageSize);  // the first stage's; size 0 is the usual one
  void MoveCamera(double xPosition, double stageSize, std::function<void()> onComplete);  // in two seconds
  static bool IsCameraMoving();
  static double CurrentStageCameraSize();  // half the height that is seen at rest; 0 without a camera

  // Shows something from nearby for so many seconds, or until the next stage.
  static void ZoomPosition(Vec2 position, double size, double seconds);

  // --- More of the sky. Where there is no camera, nobody waits for it.
  static void FollowProjectile(double highestY, SceneObject& projectile);     // as long as it is up there
  static void ZoomOutForSkill(double seconds, std::function<void()> strike);  // once all can be seen
  static bool IsZoomedOut() { return Instance() && Instance()->widening > 0; }

  static void ShakeCamera(double strength = 3, double seconds = 0.2);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  struct View {
    Vec2 middle;
    double size = 0;  // half its height
  };
  using Wish = std::shared_ptr<const double>;  // to see so high, as long as somebody keeps it

  Camera& Lens() const { return *Get<Camera>(); }
  double OrthographicSize(double stageSize) const;
  void KeepWidth();
  void ShowRoom();  // of the tower
  Tween Glide(double seconds);
  void ShowStage();
  void Show();

  [[nodiscard]] Wish Widen(double size);
  double LargestWish();
  void Approach(double goal);
  double SizeFor(double highestY) const;
  Routine Follow(double size, Ref<SceneObject> projectile);
  Routine WidenForSkill(double seconds, std::function<void()> strike);

  Ref<SceneObject> transitionParticle;  // shown between stages
  Ref<SceneObject> s3_clouds;           // season 3's, a child of the camera

  View stage;
  std::optional<View> closeUp;  // in the stage's place
  View view;                    // on the way there, not yet widened
  Vec2 shown;                   // where it stands, but for its shaking
  std::vector<std::weak_ptr<const double>> wishes;
  double widening = 0, wideningSpeed = 0;
  double lastBlow = 0, lastBlowAt = 0;  // its strength, and when it shook the view
  double aspect = 0;                    // of the screen that it is meant for
  bool isCameraMoving = false;
};

}  // namespace quill
