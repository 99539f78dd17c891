#include "game/play/view/camera_controller.h"
#include "game/base/open_scene.h"

#include "engine/render/screen.h"
#include "game/profile/progress/played_level.h"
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
    camera->EnterLevel(0, 20);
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

TEST_F(CameraControllerTest, StageIsEquallyWideOnEveryScreen) {
  EXPECT_EQ(Size(), 20);
  EXPECT_EQ(CameraController::Instance(), camera);
  camera->EnterLevel(-6, 20);
  EXPECT_EQ(camera->Object().Position().x, -6);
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

TEST_F(CameraControllerTest, TowerRoomFitsBetweenTheButtons) {
  constexpr double floor = -10, ceiling = 14, half = 36;
  PlayedLevel::Begin(PlayedLevel::FromName("Tower_1"));
  for (const Vec2 screen : {Vec2{2400, 1000}, {2400, 1080}, {2400, 1200}, {1600, 1200}}) {
    SCOPED_TRACE(screen.y);
    Screen::SetSize(screen);
    Play(0.1);
    const Rect view = camera->Get<Camera>()->View();
    EXPECT_GT((view.max.y - ceiling) / view.Size().y, 0.13);
    EXPECT_GT((floor - view.min.y) / view.Size().y, 0.14);
    EXPECT_GE(view.max.x, half - 1e-9);
  }
  EXPECT_NEAR(camera->Get<Camera>()->View().max.x, half, 1e-9)
      << "a tablet must show the room as large as before";
}

TEST_F(CameraControllerTest, ShakeDoesNotChangeTheTargetOfAMove) {
  camera->MoveCamera(84, 22, {});
  Play(1.9);
  camera->ShakeCamera();
  Play(1);
  EXPECT_NEAR(Distance(camera->Object().Position(), {84, 0}), 0, 1e-6);
}

TEST_F(CameraControllerTest, SeveralShakesAreNoStrongerThanTheStrongest) {
  double farthest = 0;
  for (int frame = 0; frame < 60; ++frame) {
    if (frame % 4 == 0 && frame < 30) CameraController::ShakeCamera(frame == 12 ? 5 : 3);
    Play(1.0 / 60);
    farthest = std::max(farthest, camera->Object().Position().Length());
  }
  EXPECT_LT(farthest, 5.001);
  EXPECT_GT(farthest, 2);
  EXPECT_NEAR(camera->Object().Position().Length(), 0, 1e-6);
}

TEST_F(CameraControllerTest, HighShotStaysInView) {
  const auto follow = [](double highest) -> SceneObject& {
    SceneObject& shot = SceneObject::Create("Shot");
    CameraController::FollowProjectile(highest, shot);
    return shot;
  };
  SceneObject& shot = follow(25);
  Play(1);
  EXPECT_EQ(Size(), 20);  // the shot has not risen yet
  shot.SetPosition({0, 24});
  Play(1.5);
  EXPECT_NEAR(Size(), 26, 0.05);
  EXPECT_NEAR(LowerEdge(), -20, 1e-9);

  SceneObject& higher = follow(50);
  higher.SetPosition({0, 24});
  Play(1.5);
  EXPECT_NEAR(Size(), 30, 0.05);  // the maximum size
  higher.Destroy();
  Play(3);
  EXPECT_EQ(Size(), 26);  // the first shot still flies
  shot.SetPosition({0, 19});
  Play(3);
  EXPECT_EQ(Size(), 20);
  EXPECT_NEAR(camera->Object().Position().y, 0, 1e-9);

  for (const double highest : {18, 20, 22}) {
    SceneObject& steep = follow(highest);
    steep.SetPosition({0, highest});
    Play(2);
    const Rect view = camera->Get<Camera>()->View();
    EXPECT_GT((view.max.y - highest) / view.Size().y, 0.09) << "the shot must not fly behind the stage bar";
    steep.Destroy();
    Play(3);
  }

  PlayedLevel::Begin({.kind = PlayedLevel::Kind::Tower, .number = 1});
  follow(25).SetPosition({0, 24});
  Play(1);
  EXPECT_EQ(Size(), 20);
}

TEST_F(CameraControllerTest, SkillZoomWaitsForTheMoveToTheNextStage) {
  std::string story;
  camera->MoveCamera(84, 20, {});
  CameraController::ZoomOutForSkill(1, [&] { story += "first "; });
  CameraController::ZoomOutForSkill(3, [&] { story += "second "; });
  Play(2.5);
  EXPECT_EQ(story, "");
  Play(1);
  EXPECT_EQ(story, "first second ");
  Play(1.5);
  EXPECT_NEAR(Size(), 30, 0.05);  // the view stays zoomed out until the longer request ends
  EXPECT_NEAR(LowerEdge(), -20, 1e-9);
  Play(5);
  EXPECT_EQ(Size(), 20);
  EXPECT_FALSE(camera->IsZoomedOut());
}

TEST_F(CameraControllerTest, CameraDoesNotFollowAShotWhileItShowsAnotherPlace) {
  SceneObject& shot = SceneObject::Create("Shot");
  shot.SetPosition({0, 24});
  CameraController::FollowProjectile(25, shot);
  Play(1.5);
  CameraController::ZoomPosition({10, -5}, 7, 4);
  Play(3);
  EXPECT_EQ(Size(), 7);
  EXPECT_NEAR(Distance(camera->Object().Position(), {10, -5}), 0, 1e-9);
  shot.Destroy();
  Play(3);
  EXPECT_EQ(Size(), 20);
  EXPECT_NEAR(Distance(camera->Object().Position(), {}), 0, 1e-9);
}

}  // namespace quill
