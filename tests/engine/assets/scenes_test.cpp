#include "engine/assets/scenes.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/spare/object_pooler.h"
#include "engine/time/clock.h"
#include "tests/engine/test_folder.h"

namespace quill {

const Tag stone{"Stone"};

class ScenesTest : public testing::Test {
 protected:
  void SetUp() override {
    before = AssetsFolder();
    std::filesystem::create_directory(folder / "scenes");
    std::filesystem::create_directories(folder / "templates/deep");
    Write("scenes/First.json", R"({"children": {"a": {"base": "Stone"}, "b": {}}})");
    Write("scenes/Second.json", R"({"children": {"c": {}}})");
    Write("templates/deep/Stone.json", R"({"tag": "Stone", /* heavy */ "base": "Stone"})");
    Write("templates/Pebble.json", R"({"children": {"core": {"base": "Stone"}}, "base": "Stone"})");
    Write("templates/Shell.json", "{}");
    Write("scenes/Beach.json", R"({"children": {"pools": {"fields": {"ObjectPooler": {"itemsToPool": [
        {"objectToPool": "Shell", "amountToPool": 3}, {"objectToPool": "Pebble", "shouldExpand": false}]}}}}})");
    SetAssetsFolder(folder);
    Reset();
  }
  void TearDown() override {
    Reset();
    SetAssetsFolder(before);
  }
  void Write(const std::string& file, const std::string& text) { std::ofstream(folder / file) << text; }
  static void Reset() {
    World::Reset();
    Scenes::Reset();
    Assets::Reset();
  }

  const TestFolder folder;
  std::filesystem::path before;
};

TEST_F(ScenesTest, SceneReplacesAllButPersistentObjects) {
  Scenes::Load("First");
  RunFrame(0);
  EXPECT_EQ(World::FindObject("a")->tag, stone);
  World::KeepAcrossScenes(*World::FindObject("b"));

  const Ref<SceneLoad> load = Scenes::Load("Second", false);
  RunFrame(0);
  EXPECT_TRUE(load->Ready());
  EXPECT_TRUE(World::FindObject("a"));
  load->mayOpen = true;
  RunFrame(0);
  EXPECT_FALSE(load);
  EXPECT_FALSE(World::FindObject("a"));
  EXPECT_TRUE(World::FindObject("b"));
  EXPECT_TRUE(World::FindObject("c"));

  Scenes::Load("First");
  RunFrame(0);
  EXPECT_TRUE(World::FindObject("a"));
  EXPECT_EQ(World::Roots().size(), 2u) << "the scene must not create its persistent object a second time";
}

TEST_F(ScenesTest, SceneIsPreloadedBeforeItMayOpen) {
  Scenes::Load("First", false, {"Pebble"_template});
  for (int i = 0; i < 10; ++i) RunFrame(0);
  Scenes::PreloadWithScene("Shell"_template);
  for (int i = 0; i < 10; ++i) RunFrame(0);
  std::filesystem::remove_all(folder / "templates");
  Scenes::Load("First");
  RunFrame(0);
  EXPECT_EQ(World::FindObject("a")->tag, stone);
  EXPECT_EQ(Assets::Instantiate("Pebble"_template)->tag, stone);
  EXPECT_TRUE(Assets::Instantiate("Shell"_template));
}

TEST_F(ScenesTest, LoadingAMissingSceneKeepsTheCurrentOneOpen) {
  Scenes::Load("First");
  RunFrame(0);
  const Ref<SceneLoad> load = Scenes::Load("Nowhere");
  RunFrame(0);
  EXPECT_FALSE(load);
  EXPECT_EQ(Scenes::Current(), "First");
}

TEST_F(ScenesTest, PhysicsIsTheSameWhateverSceneWasOpenBefore) {
  Write("scenes/Pile.json", R"({"children": {
      "floor": {"at": [0, -1], "fields": {"BoxCollider": {"size": [20, 2]}}},
      "low": {"at": [0, 0.5], "fields": {"Body": {}, "BoxCollider": {}}},
      "middle": {"at": [0.4, 1.7], "fields": {"Body": {}, "BoxCollider": {}}},
      "high": {"at": [-0.3, 3], "fields": {"Body": {}, "BoxCollider": {}}}}})");
  const auto fall = [] {
    Scenes::Load("Pile");
    for (int i = 0; i < 75; ++i) RunFrame(Time::physicsStep);
    std::vector<Vec2> places;
    for (const char* each : {"low", "middle", "high"}) places.push_back(World::FindObject(each)->Position());
    return places;
  };
  const std::vector<Vec2> first = fall();
  EXPECT_LT(first[2].y, 2.9);
  EXPECT_EQ(fall(), first);
}

TEST_F(ScenesTest, PoolReusesObjectsAndGrowsIfAllowed) {
  Scenes::Load("Beach");
  RunFrame(0);
  ObjectPooler& pooler = *ObjectPooler::Instance();
  SceneObject* const first = pooler.GetPooledObject(0, true);
  first->SetActive(false);
  SceneObject* const second = pooler.GetPooledObject(0, true);
  EXPECT_NE(second, first);
  SceneObject* const third = pooler.GetPooledObject(0, true);
  EXPECT_NE(third, second);
  EXPECT_EQ(pooler.GetPooledObject(0, true), first);
  EXPECT_EQ(pooler.Object().Children().size(), 5u);
  EXPECT_EQ(pooler.GetPooledObject(0, true)->name, "Shell(Clone)");  // the pool has grown by a fourth object
  EXPECT_TRUE(pooler.GetPooledObject(1, true));
  EXPECT_TRUE(pooler.GetPooledObject(1, true));
  EXPECT_FALSE(pooler.GetPooledObject(1, true));
  EXPECT_EQ(pooler.Object().Children().size(), 6u);

  Scenes::Load("Second");
  RunFrame(0);
  ASSERT_EQ(ObjectPooler::Instance(), &pooler);
  for (const SceneObject* each : pooler.Object().Children()) EXPECT_FALSE(each->ActiveSelf());
}

}  // namespace quill
