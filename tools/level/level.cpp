// Converts a level's file to other formats; see `usage`.
#include <filesystem>
#include <iostream>
#include <optional>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/data/number.h"
#include "engine/physics/collider.h"
#include "engine/render/screen.h"
#include "engine/render/texture.h"
#include "game/app/session.h"
#include "game/base/debug_drawable.h"
#include "game/devtools/debug_overlay.h"
#include "game/devtools/driver.h"
#include "game/devtools/level_plan.h"
#include "game/devtools/level_recorder.h"
#include "game/devtools/object_scripts.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/shooting_manager.h"

namespace quill {

namespace {

constexpr const char* usage = R"(Shows a level's layout, or converts it.

  level plan 12             prints its stages on a grid
  level picture 12 FOLDER   draws the grid over screenshots: 12-1.png, 12-2.png
  level records 12          prints the level as lists of objects ("records") for other tools; the game reads both

plan and picture can preview a change: ROW COLUMN UP RIGHT DEGREES moves and turns the object at that square.

  level plan 12 -2 13 0 4 90
)";

struct Change {
  Coordinates square, by;
  int degrees = 0;
};

std::optional<Change> ReadChange(const std::vector<std::string>& words) {
  std::vector<int> numbers;
  for (const std::string& each : words)
    if (const std::optional<int> number = ReadWholeNumber(each)) numbers.push_back(*number);
  if (numbers.size() != words.size() || numbers.size() < 4 || numbers.size() > 5) return std::nullopt;
  return Change{{numbers[0], numbers[1]}, {numbers[2], numbers[3]}, numbers.size() > 4 ? numbers[4] : 0};
}

void PrintStages(const std::string& address, const std::optional<Change>& change) {
  for (const Stage& stage : Assets::Template(address)->Prototype().Get<LevelProgression>()->_stages) {
    LevelPlan plan(stage);
    if (change) plan.Move(change->square, change->by, change->degrees);
    std::cout << plan.Text() << '\n';
  }
}

class PaperOverStage final : public Component, public DebugDrawable {
 public:
  void DrawDebug(Pencil& pencil) const override { plan->Draw(pencil); }
  const LevelPlan* plan = nullptr;
};

// Rotates the object around its center, as LevelPlan does.
void MoveObject(SceneObject& object, const Change& change) {
  const auto* shape = object.Get<Collider>();
  const auto middle = [&] { return object.ToWorld(shape ? shape->Offset() : Vec2{}); };
  const Vec2 before = middle();
  object.SetAngle(object.Angle() + change.degrees);
  auto& script = object.Add<ObjectScripts>();
  script.DeltaPosition =
      before - middle() + Vec2{static_cast<double>(change.by.Item2), static_cast<double>(change.by.Item1)};
  script.ResetPosition();
}

void TakePicture(Driver& game, const Stage& stage, const std::optional<Change>& change,
                 const std::string& file) {
  LevelPlan plan(stage);
  if (SceneObject* moved = change ? plan.Move(change->square, change->by, change->degrees) : nullptr)
    MoveObject(*moved, *change);
  SceneObject& paper = SceneObject::Create("Paper");
  paper.Add<PaperOverStage>().plan = &plan;
  game.Frame();
  Screen::Capture().SavePng(file);
  paper.DestroyNow();
}

bool TakePictures(const std::string& name, const std::filesystem::path& folder,
                  const std::optional<Change>& change) {
  constexpr double patience = 30;
  if (!Screen::Open({.width = 2400, .height = 1080, .hidden = true})) return false;
  std::filesystem::create_directories(folder);
  const std::filesystem::path data = Driver::MakeTemporaryDataFolder();
  Driver game;
  game.Open(data, 1);
  game.RequestLevel(name);
  DebugOverlay::Show(true);
  const auto isReady = [] { return PlayerDynamicHolder::Player() && ShootingManager::CanShoot(); };
  for (int stage = 0; game.Until(patience, isReady); ++stage) {
    LevelProgression& level = *LevelProgression::Instance();
    TakePicture(game, level._stages[stage], change, folder / fmt::format("{}-{}.png", name, stage + 1));
    const int next = stage + 1;
    if (next == static_cast<int>(level._stages.size())) break;
    level.PassStage(next);
    level.currentStage = next + 1;  // enemies that died on the way may have reset it
    game.Frame();
  }
  Session::Close();
  std::filesystem::remove_all(data);
  return true;
}

}  // namespace

}  // namespace quill

int main(int count, char** words) {
  using namespace quill;
  std::vector<std::string> rest(words + 1, words + count);
  const auto next = [&rest] {
    const std::string word = rest.empty() ? "" : rest.front();
    if (!rest.empty()) rest.erase(rest.begin());
    return word;
  };
  const std::string command = next(), name = next(), address = "Level_" + name;
  const std::string folder = command == "picture" ? next() : "";
  const std::optional<Change> change = ReadChange(rest);
  const bool isKnown = command == "plan" || command == "records" || (command == "picture" && !folder.empty());
  if (!isKnown || !Assets::Has(address) || (!rest.empty() && !change)) {
    std::cout << usage;
    return 2;
  }
  if (command == "plan") {
    PlayedLevel::Begin(PlayedLevel::FromName(name));  // the shape of hills depends on the level's number
    PrintStages(address, change);
  }
  if (command == "picture") return TakePictures(name, folder, change) ? 0 : 1;
  if (command == "records")
    if (const auto level = ReadJsonFile(ListAssets({"levels"}).at(address)))
      std::cout << ConvertToLevelRecords(PlayedLevel::FromName(name), *level).dump(2) << '\n';
}
