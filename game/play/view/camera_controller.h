// Drives the game's camera: from stage to stage, after high shots, out for skills, and shaking for heavy
// blows. A stage of size 18 is 72 units wide on every screen.
#pragma once

#include <functional>

#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"

namespace quill {

class CameraController final : public Component, public One<CameraController> {
 public:
  static void Describe(Type<CameraController>& type);

  // --- Told by the level that runs
  void EnterLevel(double stageSize);          // the first stage's, 0 for the usual one
  std::function<bool()> canFollowProjectile;  // nothing: always

  // To another stage, in two seconds; game time.
  void MoveCamera(double xPosition, double stageSize, std::function<void()> onComplete);
  // Widens the view for a shot whose path peaks at that height, and narrows it when the shot has come down.
  void FollowProjectile(double highestY, SceneObject* projectile);
  // Waits for a stage move or another skill to end.
  void ZoomOutForSkill(double delay, double distance, std::function<void()> onStart,
                       std::function<void()> onComplete);
  void ZoomPosition(Vec2 position, double size, double time, double delay);
  void ShowStage();                                                    // after a close-up
  static void ShakeCamera(double strength = 3, double seconds = 0.2);  // if there is one
  void SetSize(double size);                                           // half the height of the view

  bool IsCameraMoving() const { return isCameraMoving; }
  bool IsZoomedOut() const { return isZoomedOut; }
  double CurrentStageCameraSize() const { return cameraSize; }
  double GetCameraSize(double highestY) const;  // that a shot of that height asks for

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  Camera& Lens() const { return *Get<Camera>(); }
  double OrthographicSize(double stageSize) const;
  void UpdateSizeParameters();
  void MoveTo(Vec2 newPlace);
  Tween Glide(Vec2 to, double seconds);
  void SetView(double size, double y);
  void SetS3CloudsSize(double size);
  Routine Follow(double highestY, Ref<SceneObject> projectile);
  Routine ResetCameraSize(Ref<SceneObject> projectile);
  Routine WidenForSkill(double delay, double distance, std::function<void()> onStart,
                        std::function<void()> onComplete);
  void ReturnFromSkill(double delay, double lowerEdge, bool stageHadEnded);

  Ref<SceneObject> transitionParticle;  // shown between stages
  Ref<SceneObject> s3_clouds;           // season 3's, a child of the camera

  Ref<SceneObject> currentProjectile;
  Vec2 place;             // where it stands, but for its shaking
  double cameraSize = 0;  // of the stage
  double aspect = 0;      // of the screen that it is meant for
  RoutineHandle followRoutine;
  Tween projectileTween;
  bool isSizeSet = false;
  bool isZoomedOut = false;
  bool isCameraMoving = false;
};

}  // namespace quill
