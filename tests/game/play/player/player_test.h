// Provides the postman on flat ground, ready to shoot, in an otherwise empty level.
#pragma once

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/data/random.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/physics/layers.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "game/base/open_scene.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/shooting_manager.h"
#include "game/play/weapons/player_weapon.h"
#include "game/profile/progress/player_progress.h"
#include "tests/game/game_test.h"

namespace quill {

class PlayerTest : public GameTest {
 protected:
  static constexpr double frame = 0.02;  // one physics step

  PlayerTest() {
    Layers::SetCollisionTable(*ReadJsonFile(AssetsFolder() / "data/layers.json"));
    Random::Seed(1);
    Screen::SetSize({1920, 1080});
    ScenesLoader::CurrentScene = Scene::Level;
    Add<PlayerProgress>().Init();
  }
  ~PlayerTest() override {
    Layers::Reset();
    Input::Reset();
    ScenesLoader::CurrentScene = Scene::GDPRScene;
  }

  // Opens the level and waits until the postman is ready.
  void Enter() {
    camera = &Add<Camera>();
    Assets::Instantiate("FirstGround"_template);
    Assets::Instantiate("PlayerHolder"_template);
    holder = PlayerDynamicHolder::Instance();
    Run(0.1);
    Player().aim->SetAimData(20, 39.9f, 3.3f, 12, true);
    Run(2.5);
  }

  PlayerController& Player() const { return *holder->ActivePlayer; }

  static void Run(double seconds) {
    for (int i = static_cast<int>(std::lround(seconds / frame)); i > 0; --i) RunFrame(frame);
  }

  // --- Touch input, in world coordinates
  void Touch(void (*feedTouch)(int, Vec2), Vec2 at) const {
    const Vec2 pixel = camera->ToScreen(at);
    feedTouch(0, {pixel.x, Screen::Size().y - pixel.y});
    RunFrame(frame);
  }
  void Press(Vec2 at) const { Touch(Input::FeedDown, at); }
  void Pull(Vec2 to) const { Touch(Input::FeedMove, to); }
  void Release(Vec2 at) const { Touch(Input::FeedUp, at); }
  void Shoot(Vec2 pull) const {
    Press({});
    Pull(-pull);
    Release(-pull);
  }

  Camera* camera = nullptr;
  PlayerDynamicHolder* holder = nullptr;
};

}  // namespace quill
