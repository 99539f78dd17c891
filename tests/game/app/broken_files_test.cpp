// Missing, truncated and invalid files are logged once each, and the game keeps running.
#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

#include "engine/anim/figure_file.h"
#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/assets/scenes.h"
#include "engine/audio/audio_clip.h"
#include "engine/frame.h"
#include "engine/physics/layers.h"
#include "engine/render/sprite.h"
#include "engine/render/sprite_pixels.h"
#include "engine/text/text_layout.h"
#include "game/profile/catalogue/data_assets.h"
#include "game/screens/map/island_plan.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/sound/audio_event.h"
#include "tests/engine/test_folder.h"

namespace quill {
namespace {

constexpr const char* atlas =
    R"({"pages": [{"file": "page.zst", "width": 4, "height": 4}], "sprites": {"a/b": {"page": 0,
        "at": [0, 0], "size": [4, 4], "pivot": [2, 2], "density": 48}}})";

void Scene() {
  Scenes::Load("Broken");
  RunFrame(0);
  RunFrame(0);
}
void Template() { Assets::Instantiate("Broken"_template); }
void Rig() { FigureFile::Load("Broken"); }
void Picture() { AlphaOf(*Sprites::Find("a/b")); }
void Clip() { AudioClip::Find("Broken"); }
void Sound() { AudioEvent::Load("Broken"); }
void Letters() { LayOutText("Broken", {}, 100); }
void Texts() { Localizations::ProcessTranslationLoad(LanguageCode::en_US); }
void Island() { IslandPlan::Of("Broken"); }
void Table() { ReadTable<LevelReward>("level_rewards"); }

struct Case {
  const char* file;
  std::optional<std::string> text;  // empty: the file is missing
  void (*use)();
  const char* line;
  int lines = 1;
};

const std::vector<Case> cases = {
    {"scenes/Broken.json", {}, Scene, "scenes/Broken.json: cannot be opened"},
    {"scenes/Broken.json", "{\"children\": {\n  \"a\":", Scene, "scenes/Broken.json: .* line 2"},
    {"scenes/Broken.json", "[1, 2]", Scene, "Broken: : a template must be a JSON object"},
    {"templates/Other.json", "{}", Template, "no template \"Broken\""},
    {"templates/deep/Broken.json", "", Template, "deep/Broken.json: "},
    {"templates/Broken.json", R"({"base": 5})", Template, "Broken: Broken: base: there is no template 5"},
    {"templates/Broken.json", R"({"children": 5})", Template, "Broken: .*unknown key"},
    {"templates/Broken.json", R"({"layer": 1000})", Template, "Broken: layer: there is no layer 1000"},
    {"templates/Broken.json", R"({"at": [1e300, 0]})", Template, "Broken: at: too far away"},
    {"levels/Broken.json", "{\"tag\": \"\xff\"}", Template, "levels/Broken.json: "},
    {"rigs/Broken.json", {}, Rig, "rigs/Broken.json: cannot be opened"},
    {"rigs/Broken.json", "{\"parts\":", Rig, "rigs/Broken.json: "},
    {"rigs/Broken.json", R"({"base": "Broken"})", Rig, "rigs/Broken: is its own base"},
    {"rigs/Broken.json", R"({"clips": {"a": {"base": "b"}, "b": {"base": "a"}}})", Rig, "is its own base"},
    {"rigs/Broken.json", R"({"clips": {"a": {"time": 0}}})", Rig, "a clip needs a time above 0"},
    {"rigs/Broken.json", R"({"parts": {"a": {"at": [0, 0], "step": ["a"]}}})", Rig, "rigs/Broken: "},
    {"rigs/Broken.json", "[]", Rig, "a rig must be a JSON object"},
    {"rigs/Broken.json", R"({"animator": {"layers": {"a": {"states": {}}}}})", Rig, "a layer without states"},
    {"baked/atlas.json", "{\"pages\"", Picture, "atlas.json: "},
    {"baked/atlas.json", R"({"pages": [], "sprites": {"a/b": {"page": 0}}})", Picture, "atlas.json: "},
    {"baked/atlas.json",
     R"({"pages": [{"file": "page.zst", "width": 4, "height": 4}], "sprites": {"a/b": {"page": 0,
        "at": [0, 0], "size": [4, 1e9], "pivot": [2, 2], "density": 48}}})",
     Picture, "a/b is outside its page"},
    {"baked/atlas.json", atlas, Picture, "page.zst cannot be read"},
    {"baked/sounds/Broken.ogg", {}, Clip, "Broken-1.ogg cannot be read"},
    {"baked/sounds/Broken.ogg", "OggS\0\2", Clip, "Broken.ogg cannot be read"},
    {"baked/sounds/Broken.json", {}, Sound, "Broken.json: cannot be opened"},
    {"baked/sounds/Broken.json", R"({"clips": 5})", Sound, "Broken.json: "},
    {"baked/fonts/fonts.json", R"({"Latin": ["Broken.ttf"]})", Letters, "There is no font"},
    {"baked/fonts/Broken.ttf", "text", Letters, "There is no font", 2},
    {"texts/Localization_en_US.xml", {}, Texts, "Localization_en_US.xml: File was not found", 2},
    {"texts/Localization_en_US.xml", "<a><b ID=\"1\">", Texts, "Localization_en_US.xml: ", 2},
    {"texts/Localization_en_US.xml", "{}", Texts, "Localization_en_US.xml: ", 2},
    {"data/islands/Broken.json", {}, Island, "islands/Broken.json: cannot be opened"},
    {"data/islands/Broken.json", R"({"art": 7})", Island, "islands/Broken: "},
    {"data/economy/level_rewards.csv", {}, Table, "level_rewards.csv: cannot be opened"},
    {"data/economy/level_rewards.csv", "GoldReward\n5\n6g\n", Table,
     "level_rewards.csv: row 2.GoldReward: .*must be number"},
    {"data/economy/level_rewards.csv", "a,b\n1\n", Table, "level_rewards.csv: row 2 has 1 cells instead of 2",
     2},
};

// Uses the file, then exits with the number of errors that were logged.
[[noreturn]] void UseFile(const Case& each) {
  auto folder = std::make_unique<const TestFolder>();
  if (each.text) {
    std::filesystem::create_directories((*folder / each.file).parent_path());
    std::ofstream(*folder / each.file, std::ios::binary) << *each.text;
  }
  SetAssetsFolder(*folder);
  SetBakedFolder(*folder / "baked");
  const int before = Log::ErrorCount();
  each.use();
  folder.reset();
  _exit(Log::ErrorCount() - before);
}

// Each case runs in a process of its own, in which nothing has been loaded before.
TEST(BrokenFilesDeathTest, AreLoggedOnceAndHarmless) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  for (const Case& each : cases)
    EXPECT_EXIT(UseFile(each), testing::ExitedWithCode(each.lines), each.line)
        << each.file << ": " << each.text.value_or("missing");
}

}  // namespace
}  // namespace quill
