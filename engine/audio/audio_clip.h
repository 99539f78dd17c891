// A sound file of the bake. Found once and kept; short ones are decoded into memory, music is streamed.
#pragma once

#include <filesystem>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace quill {

class AudioClip {
 public:
  // "ButtonClick-2", or "ButtonClick" for the first take. An unknown or unreadable one gives nothing, after
  // one line in the log.
  static const AudioClip* Find(std::string_view name);
  // Decodes clips in the background, so that no first shot has to wait for its sound.
  static void Prepare(std::vector<const AudioClip*> clips);
  static void ForgetAll();  // nothing may play

  const std::string& Name() const { return name; }
  double Seconds() const { return seconds; }

 private:
  friend class Voice;

  AudioClip(std::string name, std::filesystem::path file) : name(std::move(name)), file(std::move(file)) {}
  bool ReadLength();
  bool IsLong() const { return seconds > 20; }
  unsigned Buffer() const;  // decodes on first use, from any thread

  std::string name;
  std::filesystem::path file;
  double seconds = 0;
  mutable std::once_flag decoding;
  mutable unsigned buffer = 0;
};

}  // namespace quill
