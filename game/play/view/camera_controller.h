// The camera of the game. It shows a stage, moves to the next one, zooms in on events and shakes with
// explosions. Steep shots and skills can request a taller view: the tallest request wins, and the ground
// stays in place. The view's width is the same on every screen: four times `Stage::cameraSize`.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"

namespace quill {

class CameraController final : public Component, public Singleton<CameraController> {
 public:
  static void Describe(Type<CameraController>& type);

  // --- Stages
  void EnterLevel(double xPosition, double stageSize);  // shows the first stage; size 0 means 18
  void MoveCamera(double xPosition, double stageSize, std::function<void()> onComplete);  // takes two seconds
  static bool IsCameraMoving();
  static double CurrentStageCameraSize();  // half the view's height at rest; 0 without a camera

  // Zooms in on a position for some seconds, or until the next stage.
  static void ZoomPosition(Vec2 position, double size, double seconds);

  // --- A taller view. Without a camera, callbacks are called at once.
  // Zooms out to keep a shot visible while it flies above the usual view.
  static void FollowProjectile(double highestY, SceneObject& projectile);
  // Zooms out, then calls `strike` and stays zoomed out for some seconds.
  static void ZoomOutForSkill(double seconds, std::function<void()> strike);
  static bool IsZoomedOut() { return Instance() && Instance()->widening > 0; }

  static void ShakeCamera(double strength = 3, double seconds = 0.2);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  struct View {
    Vec2 middle;
    double size = 0;  // half the view's height
  };
  // Requests a view of at least this half height for as long as the pointer exists.
  using HeightRequest = std::shared_ptr<const double>;

  Camera& GetCamera() const { return *Get<Camera>(); }
  double OrthographicSize(double stageSize) const;
  void AdaptViewToNewAspect();
  void ShowRoom();                 // shows a room of the tower
  Tween MoveView(double seconds);  // to the close-up, or to the stage if there is none
  void EndCloseUp();
  void Show();

  [[nodiscard]] HeightRequest RequestViewHalfHeight(double halfHeight);
  double LargestHeightRequest();
  void WidenTowards(double goal);
  double HalfHeightToShow(double highestY) const;
  Routine Follow(double size, Ref<SceneObject> projectile);
  Routine WidenForSkill(double seconds, std::function<void()> strike);

  Ref<SceneObject> transitionParticle;  // shown between stages
  Ref<SceneObject> s3_clouds;           // season 3's clouds, a child of the camera

  View stage;
  std::optional<View> closeUp;  // shown instead of `stage` while set
  View view;                    // the current view, without `widening`
  Vec2 shown;                   // the camera's position, without shaking
  std::vector<std::weak_ptr<const double>> heightRequests;
  // `widening` is added to half the view's height while a taller view is requested. `wideningSpeed` is its
  // change per second.
  double widening = 0, wideningSpeed = 0;
  double lastShake = 0, lastShakeAt = 0;  // strength and game time of the last strong shake
  double aspect = 0;                      // of the screen for which the views were computed
  bool isCameraMoving = false;
};

}  // namespace quill
