// Runs a play script: a text file that controls the real game and checks its state. Used by tests; the game
// runs without a window and with a simulated clock.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "game/devtools/driver.h"

namespace quill {

class PlayScript {
 public:
  explicit PlayScript(std::filesystem::path file) : file(std::move(file)) {}

  // Returns the exit code of the process. Restarting the game takes a new process: if `again` isn't empty,
  // start one and pass `again` to it as `resume`.
  int Run(const std::vector<std::string>& resume, std::vector<std::string>& again);

  static std::string HelpText();

 private:
  struct Line {
    std::size_t number;
    std::vector<std::string> words;
  };
  struct Command {
    std::string_view name;
    std::string_view form;
    std::string_view meaning;
    std::size_t fewest, most;  // minimum and maximum number of arguments
    void (PlayScript::*run)(const std::vector<std::string>& words);
  };
  // The state that is passed on to the next process when the game is restarted.
  struct RunState {
    std::size_t line = 0;  // the `start` line at which to continue
    std::filesystem::path dataFolder;
    std::string size;
    std::int64_t localTime = 0;    // as in `Time::LocalTicks`; 0 means the default
    bool hasWrongPicture = false;  // a picture didn't match; the script continues, to compare the others
  };
  static const std::vector<Command>& Commands();
  static const Command* FindCommand(std::string_view name);

  std::vector<Line> ReadLines() const;
  int Play(std::vector<std::string>& again);

  // One function for each command of a script. `words` are the command's arguments.
  void Start(const std::vector<std::string>& words);
  void Size(const std::vector<std::string>& words);
  void Until(const std::vector<std::string>& words);
  void Press(const std::vector<std::string>& words);
  void Pull(const std::vector<std::string>& words);
  void LiftFinger(const std::vector<std::string>& words);
  void Drag(const std::vector<std::string>& words);
  void Aim(const std::vector<std::string>& words);
  void Equip(const std::vector<std::string>& words);
  void Click(const std::vector<std::string>& words);
  void Spawn(const std::vector<std::string>& words);
  void ToggleDebugOverlay(const std::vector<std::string>& words);
  void Wait(const std::vector<std::string>& words);
  void ExpectValue(const std::vector<std::string>& words);
  void ExpectVisible(const std::vector<std::string>& words);
  void SaveScreenshot(const std::vector<std::string>& words);
  void ComparePicture(const std::vector<std::string>& words);
  void State(const std::vector<std::string>& words);

  // The arguments of a `start` line.
  struct StartOptions {
    bool keepsSave = false;
    bool keepsOnlyCloud = false;
    std::string save;  // text of the save to load; empty: a new game
    int seed = 1;
    std::string level;  // number or name; empty: start with the intro or main menu
  };
  StartOptions ReadStartOptions(const std::vector<std::string>& words) const;
  void PrepareDataFolder(const StartOptions& options);
  void PrepareWindow() const;

  std::filesystem::path file;
  RunState run;
  bool started = false;
  Driver game;
};

}  // namespace quill
