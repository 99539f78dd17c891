#include "game/devtools/play_script.h"

#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/data/number.h"
#include "engine/device/preferences.h"
#include "engine/object/world.h"
#include "engine/render/screen.h"
#include "engine/render/texture.h"
#include "engine/time/clock.h"
#include "engine/ui/label.h"
#include "game/app/session.h"
#include "game/devtools/debug_overlay.h"
#include "game/devtools/developer_tools.h"
#include "game/devtools/reference_picture.h"
#include "game/devtools/script_variables.h"
#include "game/devtools/shooting_range_manager.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_loadout.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

namespace {

struct Failure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

template <class... Args>
[[noreturn]] void Fail(fmt::format_string<Args...> text, Args&&... args) {
  throw Failure(fmt::format(text, std::forward<Args>(args)...));
}

double ParseNumber(const std::string& word) {
  const auto number = ReadNumber(word);
  if (!number) Fail("\"{}\" is not a number", word);
  return *number;
}

double ParseNonNegative(const std::string& word) {
  const double number = ParseNumber(word);
  if (number < 0) Fail("\"{}\" must not be negative", word);
  return number;
}

// Splits a line at spaces. Quotes group words, and # starts a comment.
std::vector<std::string> SplitWords(const std::string& line) {
  std::vector<std::string> words;
  for (std::size_t i = 0; i < line.size();) {
    if (std::isspace(static_cast<unsigned char>(line[i]))) {
      ++i;
    } else if (line[i] == '#') {
      break;
    } else if (line[i] == '"') {
      const std::size_t end = std::min(line.find('"', i + 1), line.size());
      words.push_back(line.substr(i + 1, end - i - 1));
      i = end + 1;
    } else {
      const std::size_t end = std::min(line.find_first_of(" \t\r", i), line.size());
      words.push_back(line.substr(i, end - i));
      i = end;
    }
  }
  return words;
}

void Resize(Vec2 size, double hole) {
  Screen::SetSize(size);
  Screen::SetSafeArea({{hole, 0}, size});
}

std::string JoinWords(const std::vector<std::string>& words, std::size_t from, std::size_t to) {
  std::string text;
  for (std::size_t i = from; i < to; ++i) text += (i > from ? " " : "") + words[i];
  return text;
}

const ScriptVariable& Value(const std::string& name) {
  const ScriptVariable* found = FindScriptVariable(name);
  if (!found) Fail("unknown value \"{}\"; --help lists all values", name);
  return *found;
}

std::string ReadSave(const std::filesystem::path& file, const std::filesystem::path& scriptFolder) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) stream.open(scriptFolder / file, std::ios::binary);
  if (!stream) Fail("{} cannot be read", file.string());
  std::ostringstream text;
  text << stream.rdbuf();
  std::string save = text.str();
  while (!save.empty() && std::isspace(static_cast<unsigned char>(save.back()))) save.pop_back();
  return save;
}

}  // namespace

const std::vector<PlayScript::Command>& PlayScript::Commands() {
  static const std::vector<Command> commands = {
      {"start", "start fresh|again|elsewhere|save FILE [seed N] [level N|NAME|SCENE]",
       "starts the game: with a new save, the current one, only the cloud save (as on another phone), or the "
       "save in FILE",
       1, 6, &PlayScript::Start},
      {"size", "size WIDTH HEIGHT [HOLE]",
       "sets the screen size, and how far a camera hole reaches into it, in pixels", 2, 3, &PlayScript::Size},
      {"until", "until WHAT VALUE SECONDS", "runs the game until WHAT has this value; fails after SECONDS", 3,
       99, &PlayScript::Until},
      {"drag", "drag X Y X Y SECONDS", "presses, moves and lifts the finger; pixels from the top left", 5, 5,
       &PlayScript::Drag},
      {"press", "press X Y", "puts the finger down and keeps it there", 2, 2, &PlayScript::Press},
      {"pull", "pull X Y SECONDS", "moves the pressed finger", 3, 3, &PlayScript::Pull},
      {"release", "release", "lifts the finger", 0, 0, &PlayScript::LiftFinger},
      {"aim", "aim DEGREES PERCENT", "shoots with this angle and force, as in a level's \"wonBy\"", 2, 2,
       &PlayScript::Aim},
      {"click", "click NAME", "presses the button whose object has this name", 1, 99, &PlayScript::Click},
      {"equip", "equip WEAPON", "gives the postman a weapon with full ammunition; WEAPON is its template", 1,
       1, &PlayScript::Equip},
      {"spawn", "spawn NAME", "places any template in front of the postman; only on the test range, level 0",
       1, 99, &PlayScript::Spawn},
      {"sketch", "sketch",
       "turns the debug overlay on or off: ranges, paths and the trajectories of enemies' shots", 0, 0,
       &PlayScript::ToggleDebugOverlay},
      {"wait", "wait SECONDS", "runs the game for SECONDS", 1, 1, &PlayScript::Wait},
      {"expect", "expect WHAT VALUE",
       "fails unless WHAT has this value; VALUE may also be >100, <5, >=1 or <=9", 2, 99,
       &PlayScript::ExpectValue},
      {"read", "read NAME [TEXT]", "fails unless this object is visible and, if given, shows TEXT", 1, 99,
       &PlayScript::ExpectVisible},
      {"shot", "shot FILE.png", "saves a screenshot", 1, 1, &PlayScript::SaveScreenshot},
      {"picture", "picture NAME",
       "compares a screenshot with NAME.png; \"ninja -C build pictures\" updates that file", 1, 1,
       &PlayScript::ComparePicture},
      {"state", "state", "prints all values and the frame times so far as one line of JSON", 0, 0,
       &PlayScript::State},
  };
  return commands;
}

const PlayScript::Command* PlayScript::FindCommand(std::string_view name) {
  for (const Command& each : Commands())
    if (each.name == name) return &each;
  return nullptr;
}

std::string PlayScript::HelpText() {
  std::string text = "drive SCRIPT controls the game with a script, without a window.\n\nCommands:\n";
  for (const Command& each : Commands()) text += fmt::format("  {:<48} {}\n", each.form, each.meaning);
  text += "\nWHAT is one of:\n";
  for (const ScriptVariable& each : AllScriptVariables())
    text += fmt::format("  {:<10} {}\n", each.name, each.meaning);
  return text + "\n# starts a comment. The exit code is 0 if the whole script succeeded.\n";
}

std::vector<PlayScript::Line> PlayScript::ReadLines() const {
  std::ifstream stream(file);
  if (!stream) Fail("the script cannot be read");
  std::vector<Line> lines;
  std::string text;
  for (std::size_t number = 1; std::getline(stream, text); ++number)
    if (auto words = SplitWords(text); !words.empty()) lines.push_back({number, std::move(words)});
  return lines;
}

int PlayScript::Run(const std::vector<std::string>& resume, std::vector<std::string>& again) {
  if (!resume.empty())
    run = {std::stoul(resume.at(0)), resume.at(1), resume.at(2), std::stoll(resume.at(3)),
           resume.at(4) == "odd"};
  const int result = Play(again);
  if (again.empty() && !run.dataFolder.empty()) std::filesystem::remove_all(run.dataFolder);
  return result;
}

int PlayScript::Play(std::vector<std::string>& again) {
  const std::size_t firstLine = run.line;
  std::size_t number = 0;
  try {
    for (const Line& line : ReadLines()) {
      number = line.number;
      if (number < firstLine) continue;
      const Command* command = FindCommand(line.words[0]);
      if (!command) Fail("unknown command \"{}\"; --help lists all commands", line.words[0]);
      const std::vector<std::string> words(line.words.begin() + 1, line.words.end());
      if (words.size() < command->fewest || words.size() > command->most) Fail("usage: {}", command->form);
      if (started && command->name == "start") {
        Session::Close();
        again = {std::to_string(number), run.dataFolder, run.size, std::to_string(Time::LocalTicks()),
                 run.hasWrongPicture ? "odd" : "fine"};
        return 0;
      }
      if (!started && command->name != "start" && command->name != "size")
        Fail("the game has not been started");
      (this->*command->run)(words);
    }
  } catch (const std::exception& error) {
    std::cerr << file.string() << ":" << number << ": " << error.what() << std::endl;
    return 1;
  }
  if (started) Session::Close();
  return run.hasWrongPicture ? 1 : 0;
}

void PlayScript::Start(const std::vector<std::string>& words) {
  const StartOptions options = ReadStartOptions(words);
  PrepareDataFolder(options);
  PrepareWindow();
  game.Open(run.dataFolder, options.seed, run.localTime ? run.localTime : Driver::defaultLocalTime);
  game.RequestLevel(options.level);
  started = true;
}

PlayScript::StartOptions PlayScript::ReadStartOptions(const std::vector<std::string>& words) const {
  const std::string& kind = words[0];
  const bool hasSave = kind == "save";
  if (!hasSave && kind != "fresh" && kind != "again" && kind != "elsewhere")
    Fail("usage: start fresh, start again, start elsewhere or start save FILE");
  if (hasSave && words.size() < 2) Fail("the save file is missing");

  StartOptions options;
  options.keepsSave = kind == "again";
  options.keepsOnlyCloud = kind == "elsewhere";
  if (hasSave) options.save = ReadSave(words[1], file.parent_path());
  for (std::size_t i = hasSave ? 2 : 1; i < words.size(); i += 2) {
    if (i + 1 == words.size()) Fail("the value of \"{}\" is missing", words[i]);
    if (words[i] == "seed")
      options.seed = static_cast<int>(ParseNonNegative(words[i + 1]));
    else if (words[i] == "level")
      options.level = words[i + 1];
    else
      Fail("unknown option \"{}\"", words[i]);
  }
  return options;
}

void PlayScript::PrepareDataFolder(const StartOptions& options) {
  if (run.dataFolder.empty()) run.dataFolder = Driver::MakeTemporaryDataFolder();
  if (options.keepsSave) return;
  for (const auto& each : std::filesystem::directory_iterator(run.dataFolder))
    if (!options.keepsOnlyCloud || each.path().filename() != "cloud") std::filesystem::remove_all(each);
  if (options.save.empty()) return;
  Preferences::Open(run.dataFolder / "preferences.json");
  Preferences::SetString(Storage::SaveDataName, options.save);
  Preferences::Flush();
}

// Pictures require a hidden window, opened before any textures are created. It can't be enlarged later, so it
// gets the largest size that occurs in the script.
void PlayScript::PrepareWindow() const {
  Vec2 first{1920, 1080};
  double hole = 0;
  if (!run.size.empty()) std::istringstream(run.size) >> first.x >> first.y >> hole;
  Vec2 largest = first;
  bool takesPictures = false;
  for (const Line& line : ReadLines()) {
    takesPictures |= line.words[0] == "shot" || line.words[0] == "picture";
    if (line.words[0] != "size" || line.words.size() < 3) continue;
    largest = {std::max(largest.x, ParseNonNegative(line.words[1])),
               std::max(largest.y, ParseNonNegative(line.words[2]))};
  }
  Screen::Options options;
  options.hidden = true;
  options.width = static_cast<int>(largest.x);
  options.height = static_cast<int>(largest.y);
  if (takesPictures && !Screen::Open(options)) Fail("cannot open a hidden window for screenshots");
  Resize(first, hole);
}

void PlayScript::Size(const std::vector<std::string>& words) {
  if (ParseNonNegative(words[0]) < 1 || ParseNonNegative(words[1]) < 1) Fail("invalid screen size");
  const double hole = words.size() > 2 ? ParseNonNegative(words[2]) : 0;
  run.size = JoinWords(words, 0, words.size());
  if (started) Resize({ParseNonNegative(words[0]), ParseNonNegative(words[1])}, hole);
}

void PlayScript::Until(const std::vector<std::string>& words) {
  const ScriptVariable& value = Value(words[0]);
  const std::string wanted = JoinWords(words, 1, words.size() - 1);
  if (!game.Until(ParseNonNegative(words.back()),
                  [&] { return MatchesScriptCondition(value.read(), wanted); }))
    Fail("{} is \"{}\" after {} seconds, not \"{}\"", value.name, FormatScriptValue(value.read()),
         words.back(), wanted);
}

void PlayScript::Press(const std::vector<std::string>& words) {
  game.Press({ParseNonNegative(words[0]), ParseNonNegative(words[1])});
}

void PlayScript::Pull(const std::vector<std::string>& words) {
  game.Pull({ParseNonNegative(words[0]), ParseNonNegative(words[1])}, ParseNonNegative(words[2]));
}

void PlayScript::LiftFinger(const std::vector<std::string>&) { game.LiftFinger(); }

void PlayScript::Drag(const std::vector<std::string>& words) {
  Press({words[0], words[1]});
  Pull({words[2], words[3], words[4]});
  LiftFinger({});
}

void PlayScript::Aim(const std::vector<std::string>& words) {
  if (!PlayerDynamicHolder::Player()) Fail("the postman isn't there yet");
  game.Shoot({ParseNumber(words[0]), ParseNonNegative(words[1])});
}

void PlayScript::Equip(const std::vector<std::string>& words) {
  if (!PlayerDynamicHolder::Player()) Fail("the postman isn't there yet");
  if (!DeveloperTools::GiveWeapon(words[0])) Fail("there is no weapon \"{}\"", words[0]);
}

void PlayScript::Click(const std::vector<std::string>& words) {
  const std::string name = JoinWords(words, 0, words.size());
  std::string reason;
  if (!game.Click(name, reason)) Fail("\"{}\" cannot be clicked: {}", name, reason);
}

void PlayScript::Spawn(const std::vector<std::string>& words) {
  ShootingRangeManager* range = ShootingRangeManager::Instance();
  if (!range) Fail("only possible on the test range: start fresh level 0");
  range->Spawn(JoinWords(words, 0, words.size()));
}

void PlayScript::ToggleDebugOverlay(const std::vector<std::string>&) {
  DebugOverlay::Show(!DebugOverlay::IsShown());
}

void PlayScript::Wait(const std::vector<std::string>& words) { game.RunFor(ParseNonNegative(words[0])); }

void PlayScript::ExpectValue(const std::vector<std::string>& words) {
  const ScriptVariable& value = Value(words[0]);
  const std::string wanted = JoinWords(words, 1, words.size());
  if (!MatchesScriptCondition(value.read(), wanted))
    Fail("{} is \"{}\", not \"{}\"", value.name, FormatScriptValue(value.read()), wanted);
}

void PlayScript::ExpectVisible(const std::vector<std::string>& words) {
  const std::string& path = words[0];
  const std::size_t cut = std::min(path.find('/'), path.size());
  SceneObject* object = World::FindObject(path.substr(0, cut));
  if (object && cut < path.size()) object = object->Find(path.substr(cut + 1));
  if (!object || !object->ActiveInHierarchy()) Fail("{} isn't visible", path);
  if (words.size() == 1) return;
  const Label* label = object->GetInChildren<Label>();
  if (!label || label->Text() != JoinWords(words, 1, words.size()))
    Fail("{} shows \"{}\", not \"{}\"", path, label ? label->Text() : "", JoinWords(words, 1, words.size()));
}

void PlayScript::SaveScreenshot(const std::vector<std::string>& words) {
  const Picture picture = Screen::Capture();
  if (picture.pixels.empty() || !picture.SavePng(words[0])) Fail("{} cannot be written", words[0]);
}

void PlayScript::ComparePicture(const std::vector<std::string>& words) {
  const std::string name = words[0] + ".png";
  const std::filesystem::path kept = file.parent_path() / name;
  const Picture seen = Screen::Capture();
  if (ReferencePicture::Matches(seen, kept, name)) return;
  if (std::getenv("QUILLFIRE_NEW_PICTURES")) {
    if (!ReferencePicture::Save(seen, kept)) Fail("{} cannot be written", kept.string());
    return;
  }
  run.hasWrongPicture = true;
  std::cerr << fmt::format(
      "\"{}\" looks different: {} shows the reference, the current picture and the differences. If the "
      "change is intended, \"ninja -C build pictures\" updates the reference.\n",
      words[0], std::filesystem::absolute(name).string());
}

void PlayScript::State(const std::vector<std::string>&) {
  Json state = ReadScriptVariables();
  std::vector<float> sorted = game.FrameTimes();
  std::ranges::sort(sorted);
  const auto at = [&](double part) {
    const float found = sorted.empty() ? 0 : sorted[static_cast<std::size_t>(part * (sorted.size() - 1))];
    return std::round(found * 1000.0) / 1000;
  };
  state["frames"] = sorted.size();
  state["frameMilliseconds"] = {{"median", at(0.5)}, {"p99", at(0.99)}};
  std::cout << state.dump() << std::endl;
}

}  // namespace quill
