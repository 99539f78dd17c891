// Runs the real game without a window, frame by frame, and simulates the player's finger. Used by play
// scripts and by tools/prove.
#pragma once

#include <cmath>
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

class Driver {
 public:
  static constexpr double frameSeconds = 1.0 / 60;
  static constexpr std::int64_t defaultLocalTime = 639'032'400'000'000'000;  // January 5, 2026, 20:00

  static std::filesystem::path MakeTemporaryDataFolder();

  // The seed determines all random numbers of the game.
  void Open(const std::filesystem::path& dataFolder, std::uint64_t seed,
            std::int64_t localTime = defaultLocalTime);
  bool IsGameReady() const;  // the first scene after loading is open
  // Enters the level as soon as the game is ready. Accepts a number or the name of a level without a number.
  void RequestLevel(std::string level) { levelToOpen = std::move(level); }

  void Frame();
  void RunFor(double seconds);
  // Runs the game until the condition is true. Returns false if that takes longer than `seconds`.
  template <class Condition>
  bool Until(double seconds, Condition holds) {
    for (long left = std::lround(seconds / frameSeconds); !holds(); --left) {
      if (left <= 0) return false;
      Frame();
    }
    return true;
  }

  // --- The finger. Positions are in pixels from the top left.
  void Press(Vec2 at);
  void Pull(Vec2 to, double seconds);
  void LiftFinger();
  // A complete shot. `pull` is the angle in degrees and the force in percent, as in a level's `wonBy`.
  void Shoot(Vec2 pull);
  struct Drag {
    Vec2 from, to;
  };
  static Drag DragFor(Vec2 pull);  // the finger's start and end position for a pull
  // Presses the button whose object has this name, once it stops moving. If it can't be pressed within
  // `timeout` seconds, returns false and sets `failure` to the reason.
  bool Click(const std::string& name, std::string& failure, double timeout = 5);

  const std::vector<float>& FrameTimes() const { return frameTimes; }  // in milliseconds

 private:
  void OpenRequestedLevel();

  Vec2 finger;  // current or last position
  std::string levelToOpen;
  std::vector<float> frameTimes;
};

}  // namespace quill
