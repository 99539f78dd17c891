// A sound file. Clips are cached; short ones are decoded when first played, long ones are streamed.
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
  // Takes a name such as "ButtonClick-2", or "ButtonClick" for the first of several variants. Returns null
  // for a missing or unreadable file, which is logged once.
  static const AudioClip* Find(std::string_view name);
  // Frees the decoded samples of all clips that aren't playing. Playing a clip decodes it again.
  static void FreeIdleSamples();
  static void FreeAllClips();  // call only when nothing is playing

  const std::string& Name() const { return name; }
  double Seconds() const { return seconds; }
  // False on the web until the file has been downloaded.
  bool IsAvailable() const { return isFileFound = isFileFound || std::filesystem::exists(file); }

 private:
  friend class Voice;

  struct Samples {
    int channels = 1, rate = 0;
    std::vector<float> values;
  };

  AudioClip(std::string name, std::filesystem::path file) : name(std::move(name)), file(std::move(file)) {}
  bool ReadLength();
  static Samples Decode(const std::filesystem::path& file);
  // Long clips are streamed. Even a slow phone decodes shorter ones within a frame.
  bool IsLong() const { return seconds > 2; }
  // The OpenAL buffer with the decoded samples. The first call starts decoding on a worker thread; until that
  // has finished, the result is 0.
  unsigned BufferIfDecoded() const;

  std::string name;
  std::filesystem::path file;
  double seconds = 0;
  mutable bool isFileFound = false;
  mutable std::optional<Completion<Samples>> decoding;
  mutable unsigned buffer = 0;
};

}  // namespace quill
