// A sound file of the bake. Found once and kept; short ones are unpacked when they are first played, long
// ones are streamed.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/time/completion.h"

namespace quill {

class AudioClip {
 public:
  // "ButtonClick-2", or "ButtonClick" for the first take. An unknown or unreadable one gives nothing, after
  // one line in the log.
  static const AudioClip* Find(std::string_view name);
  // The samples of those that nothing plays leave the memory, until something does.
  static void ForgetIdle();
  static void ForgetAll();  // nothing may play

  const std::string& Name() const { return name; }
  double Seconds() const { return seconds; }
  // A page's sounds come while it is played, and stay.
  bool IsHere() const { return isHere = isHere || std::filesystem::exists(file); }

 private:
  friend class Voice;

  struct Samples {
    int channels = 1, rate = 0;
    std::vector<float> values;
  };

  AudioClip(std::string name, std::filesystem::path file) : name(std::move(name)), file(std::move(file)) {}
  bool ReadLength();
  static Samples Unpack(const std::filesystem::path& file);
  bool IsLong() const { return seconds > 2; }  // a slow phone unpacks as much within a frame
  // 0 while a thread unpacks the samples, which begins with the first question.
  unsigned Buffer() const;

  std::string name;
  std::filesystem::path file;
  double seconds = 0;
  mutable bool isHere = false;
  mutable std::optional<Completion<Samples>> unpacking;
  mutable unsigned buffer = 0;
};

}  // namespace quill
