// The real game without a window, frame by frame, and a finger that plays it: play scripts and the prover of
// levels stand on it.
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
  static constexpr std::int64_t firstEvening = 639'032'400'000'000'000;  // 5 January 2026, 20:00

  static std::filesystem::path MakeDataFolder();

  // Every chance of the game follows from the seed.
  void Open(const std::filesystem::path& dataFolder, std::uint64_t seed,
            std::int64_t localTicks = firstEvening);
  bool IsUp() const;  // the first real scene stands
  // As soon as the game is up. By number, or the name of one that the game doesn't count.
  void EnterLevel(std::string level) { wantedLevel = std::move(level); }

  void Frame();
  void Frames(double seconds);
  // Plays on until it holds. False if it does not, however long that took.
  template <class Condition>
  bool Until(double seconds, Condition holds) {
    for (long left = std::lround(seconds / frameSeconds); !holds(); --left) {
      if (left <= 0) return false;
      Frame();
    }
    return true;
  }

  // --- The finger. Pixels from the top left.
  void Press(Vec2 at);
  void Pull(Vec2 to, double seconds);
  void Release();
  // The whole pull, in degrees and percent as a level's `wonBy` tells it.
  void Shoot(Vec2 pull);
  struct Way {
    Vec2 from, to;
  };
  static Way WayOf(Vec2 pull);  // the finger's
  // Presses a button, by its object's name, once it rests. Tells why it can't.
  bool Click(const std::string& name, std::string& reason, double patience = 5);

  const std::vector<float>& FrameTimes() const { return frameTimes; }  // in milliseconds

 private:
  void OpenWantedLevel();

  Vec2 finger;  // where it is, or was last
  std::string wantedLevel;
  std::vector<float> frameTimes;
};

}  // namespace quill
