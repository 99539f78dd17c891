// Plays the real game from a text script, with its own clock and without a window: the tests' finger and eye.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "game/devtools/driver.h"

namespace quill {

class PlayScript {
 public:
  explicit PlayScript(std::filesystem::path file) : file(std::move(file)) {}

  // The process's exit code. To start the game a second time takes a fresh process: `again` then tells what
  // to `resume` there.
  int Run(const std::vector<std::string>& resume, std::vector<std::string>& again);

  static std::string Help();

 private:
  struct Line {
    std::size_t number;
    std::vector<std::string> words;
  };
  struct Command {
    std::string_view name;
    std::string_view form;
    std::string_view meaning;
    std::size_t fewest, most;  // words after the name
    void (PlayScript::*run)(const std::vector<std::string>& words);
  };
  // What goes on when the game is closed and started again.
  struct Course {
    std::size_t line = 0;  // the start line to go on with
    std::filesystem::path dataFolder;
    std::string size;
    std::int64_t localTicks = 0;
    bool looksOdd = false;  // a picture differed; the others are still looked at
  };
  static const std::vector<Command>& Commands();
  static const Command* Find(std::string_view name);

  std::vector<Line> Read() const;
  int Play(std::vector<std::string>& again);

  void Start(const std::vector<std::string>& words);
  void Size(const std::vector<std::string>& words);
  void Until(const std::vector<std::string>& words);
  void Press(const std::vector<std::string>& words);
  void Pull(const std::vector<std::string>& words);
  void Release(const std::vector<std::string>& words);
  void Drag(const std::vector<std::string>& words);
  void Aim(const std::vector<std::string>& words);
  void Equip(const std::vector<std::string>& words);
  void Click(const std::vector<std::string>& words);
  void Spawn(const std::vector<std::string>& words);
  void Sketch(const std::vector<std::string>& words);
  void Wait(const std::vector<std::string>& words);
  void Expect(const std::vector<std::string>& words);
  void ReadText(const std::vector<std::string>& words);
  void Shot(const std::vector<std::string>& words);
  void ComparePicture(const std::vector<std::string>& words);
  void State(const std::vector<std::string>& words);

  // What a start line asks for.
  struct Beginning {
    bool goesOn = false;    // with the save that is there
    bool hasCloud = false;  // with what the player's account has kept
    std::string save;       // else from this one, or anew
    int seed = 1;
    std::string level;  // number or name; nothing: where the game begins
  };
  Beginning ReadBeginning(const std::vector<std::string>& words) const;
  void PrepareDataFolder(const Beginning& beginning);
  void OpenScreen() const;

  std::filesystem::path file;
  Course run;
  bool started = false;
  Driver game;
};

}  // namespace quill
