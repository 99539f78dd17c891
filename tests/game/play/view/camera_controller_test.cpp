#include "game/play/view/camera_controller.h"
#include "game/base/open_scene.h"

#include "engine/render/screen.h"
#include "tests/game/game_test.h"

namespace quill {

class CameraControllerTest : public GameTest {
 protected:
  void SetUp() override {
    before = Screen::Size();
    Screen::SetSize({1600, 800});
    ScenesLoader::CurrentScene = Scene::Level;
    SceneObject& object = SceneObject::Create("Camera");
    object.Add<Camera>();
    camera = &object.Add<CameraController>();
    camera->EnterLevel(20);
  }
  void TearDown() override {
    Screen::SetSize(before);
    ScenesLoader::CurrentScene = Scene::GDPRScene;
  }
  double Size() const { return camera->Get<Camera>()->size; }
  double LowerEdge() const { return camera->Object().Position().y - Size(); }

  CameraController* camera = nullptr;
  Vec2 before;
};

TEST_F(CameraControllerTest, AStageIsAsWideOnEveryScreen) {
  EXPECT_EQ(Size(), 20);
  EXPECT_EQ(CameraController::Instance(), camera);
  bool arrived = false;
  camera->MoveCamera(84, 22, [&] { arrived = true; });
  Play(1);
  EXPECT_TRUE(camera->IsCameraMoving());
  Play(1.1);
  EXPECT_TRUE(arrived);
  EXPECT_EQ(Size(), 22);
  EXPECT_NEAR(Distance(camera->Object().Position(), {84, 0}), 0, 1e-6);

  Screen::SetSize({1600, 1200});
  Play(0.1);
  EXPECT_NEAR(Size(), 33, 1e-6);
}

TEST_F(CameraControllerTest, AShakeLeavesNoTraceInAMove) {
  camera->MoveCamera(84, 22, {});
  Play(1.9);
  camera->ShakeCamera();
  Play(1);
  EXPECT_NEAR(Distance(camera->Object().Position(), {84, 0}), 0, 1e-6);
}

TEST_F(CameraControllerTest, AHighShotStaysInSight) {
  EXPECT_EQ(camera->GetCameraSize(19), 20);
  EXPECT_EQ(camera->GetCameraSize(25), 26);
  EXPECT_EQ(camera->GetCameraSize(50), 30);

  SceneObject& shot = SceneObject::Create("Shot");
  camera->FollowProjectile(25, &shot);
  Play(1);
  EXPECT_EQ(Size(), 20);  // it has not risen yet
  shot.SetPosition({0, 24});
  Play(1.1);
  EXPECT_EQ(Size(), 26);
  EXPECT_NEAR(LowerEdge(), -20, 1e-9);
  shot.Destroy();
  Play(2.2);
  EXPECT_EQ(Size(), 20);
  EXPECT_NEAR(camera->Object().Position().y, 0, 1e-9);

  SceneObject& first = SceneObject::Create("Shot");
  SceneObject& second = SceneObject::Create("Shot");
  for (SceneObject* each : {&first, &second}) each->SetPosition({0, 24});
  camera->FollowProjectile(25, &first);
  Play(1.1);
  camera->FollowProjectile(27, &second);
  Play(0.1);
  first.Destroy();  // the view stays with the one that still flies
  Play(3);
  EXPECT_EQ(Size(), 28);
  second.Destroy();
  Play(2.2);

  SceneObject& forbidden = SceneObject::Create("Shot");
  forbidden.SetPosition({0, 24});
  camera->canFollowProjectile = [] { return false; };
  camera->FollowProjectile(25, &forbidden);
  Play(1);
  EXPECT_EQ(Size(), 20);
}

TEST_F(CameraControllerTest, SkillsWaitForTheirTurn) {
  std::string story;
  camera->MoveCamera(84, 20, {});
  camera->ZoomOutForSkill(
      0.5, 8, [&] { story += "first "; }, [&] { story += "out "; });
  camera->ZoomOutForSkill(0.5, 8, [&] { story += "second "; }, {});
  Play(1);
  EXPECT_EQ(story, "");
  Play(2.2);
  EXPECT_EQ(story, "first out ");
  EXPECT_EQ(Size(), 28);
  EXPECT_NEAR(LowerEdge(), -20, 1e-9);
  Play(2);
  EXPECT_EQ(story, "first out second ");
  Play(4);
  EXPECT_EQ(Size(), 20);
  EXPECT_FALSE(camera->IsZoomedOut());
}

}  // namespace quill
