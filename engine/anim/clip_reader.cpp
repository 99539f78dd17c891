#include <algorithm>
#include <cmath>
#include <map>

#include "engine/anim/figure_file.h"
#include "engine/anim/figure_reader.h"

namespace quill {

namespace {

constexpr double defaultClipLength = 1;
constexpr double tiny = 1e-9;

class ClipReader {
 public:
  ClipReader(const Json& texts, FigureFile& file) : texts(texts), file(file) {}

  void Read() {
    // Create all clips before reading any, because they refer to each other.
    for (const auto& [name, text] : texts.items()) {
      auto& made = file.clips[name] = std::make_unique<Clip>();
      made->name = name;
    }
    for (const auto& [name, text] : texts.items()) ReadClip(name);
  }

 private:
  // Reads the base clips first, wherever they are in the file.
  const Clip& ReadClip(const std::string& name) {
    const auto made = file.clips.find(name);
    if (made == file.clips.end()) FailReading("no clip \"" + name + "\"");
    Clip& clip = *made->second;
    const auto [known, isNew] = isRead.try_emplace(name, false);
    if (!isNew && !known->second) FailReading("clip \"" + name + "\" is its own base");
    if (!isNew) return clip;
    const Json& text = texts.at(name);
    try {
      ReadBases(clip, text.value("base", Json::array()));
      ReadTimes(clip, text);
      ReadLines(clip, text);
      ReadCalls(clip, ObjectOrEmpty(text, "events"));
    } catch (const std::exception& error) {
      FailReading("clip \"" + name + "\": " + error.what());
    }
    known->second = true;
    return clip;
  }

  void ReadBases(Clip& clip, const Json& bases) {
    for (const Json& base : bases.is_string() ? Json::array({bases}) : bases) {
      auto& row = clip.bases.emplace_back();
      const auto text = base.get<std::string>();
      if (text.find(':') == std::string::npos) {
        row.push_back({0, &ReadClip(text), false});
        continue;
      }
      for (std::string word : WordsOf(text)) {
        const bool cuts = word.back() == '|';
        if (cuts) word.pop_back();
        const auto colon = word.find(':');
        row.push_back({std::stod(word.substr(0, colon)), &ReadClip(word.substr(colon + 1)), cuts});
      }
    }
  }

  static void ReadTimes(Clip& clip, const Json& text) {
    const Clip* first = clip.bases.empty() ? nullptr : clip.bases[0][0].clip;
    const bool hasTime = text.contains("time");
    clip.length = hasTime ? text["time"].get<double>() : first ? first->length : defaultClipLength;
    if (!(clip.length > 0)) FailReading("a clip needs a time above 0");
    clip.loops = text.value("loop", false) || (!hasTime && first && first->loops);
    clip.travel = text.value("travel", 0.0);
    for (const auto& row : clip.bases)
      if (clip.travel == 0 && row.size() == 1) clip.travel = row[0].clip->travel;
  }

  void ReadLines(Clip& clip, const Json& text) {
    static const std::vector<std::string> words{"time", "loop", "travel", "mirror", "base", "events"};
    for (const auto& [key, value] : text.items()) {
      if (std::ranges::find(words, key) != words.end()) continue;
      if (const auto channel = ChannelOf(key)) AddLine(clip, key, value, *channel, false);
    }
    if (!text.value("mirror", false)) return;
    for (const auto& [key, value] : text.items()) {
      const auto dot = std::min(key.find('.'), key.size());
      if (dot == 0 || key[dot - 1] != 'N') continue;
      std::string far = key;
      far[dot - 1] = 'F';
      if (text.contains(far)) continue;
      if (const auto channel = ChannelOf(far)) AddLine(clip, far, value, *channel, true);
    }
  }

  void AddLine(Clip& clip, const std::string& key, const Json& text, const Channel& channel,
               bool oppositePhase) {
    const auto number = [&](std::string_view value) { return ParseValue(value, channel.property); };
    if (key == "root.x") clip.rootXTrack = static_cast<int>(clip.tracks.size());
    try {
      clip.tracks.push_back(
          {FindOrAddChannel(channel), Track(text, channel.IsDiscrete(), number), oppositePhase});
    } catch (const std::exception& error) {
      FailReading(key + ": " + error.what());
    }
  }

  // Returns nothing for a part that the rig's clips animate but this figure lacks.
  std::optional<Channel> ChannelOf(const std::string& key) const {
    const auto dot = key.find('.');
    const int part = file.rig.FindPart(key.substr(0, dot));
    if (part < 0) return std::nullopt;
    if (dot == std::string::npos) return Channel{part, Property::Angle};
    const std::string word = key.substr(dot + 1);
    static const std::map<std::string, Property> properties{
        {"x", Property::X},       {"y", Property::Y},     {"size", Property::Size},  {"tall", Property::Tall},
        {"hold", Property::Hold}, {"art", Property::Art}, {"order", Property::Order}};
    const auto found = properties.find(word);
    if (found == properties.end()) FailReading("unknown property " + key);
    return Channel{part, found->second};
  }

  int FindOrAddChannel(const Channel& channel) {
    auto& channels = file.channels;
    const auto found = std::ranges::find(channels, channel);
    if (found != channels.end()) return static_cast<int>(found - channels.begin());
    channels.push_back(channel);
    return static_cast<int>(channels.size()) - 1;
  }

  double ParseValue(std::string_view value, Property property) {
    if (property != Property::Art) {
      std::size_t used = 0;
      const std::string text(value);
      const double number = std::stod(text, &used);
      if (used != text.size()) FailReading("\"" + text + "\" is no number");
      return number;
    }
    auto& names = file.spriteNames;
    const auto found = std::ranges::find(names, value);
    if (found != names.end()) return static_cast<double>(found - names.begin());
    names.emplace_back(value);
    return static_cast<double>(names.size()) - 1;
  }

  static void ReadCalls(Clip& clip, const Json& events) {
    for (const auto& [time, methods] : events.items())
      for (const Json& method : methods.is_string() ? Json::array({methods}) : methods)
        clip.calls.push_back({std::stod(time), method.get<std::string>()});
    for (const auto& row : clip.bases) {
      for (std::size_t i = 0; i < row.size(); ++i) {
        if (row[i].clip->loops) continue;
        const double end = i + 1 < row.size() ? row[i + 1].start : clip.length;
        for (const ClipCall& call : row[i].clip->calls)
          if (row[i].start + call.time <= end + tiny)
            clip.calls.push_back({row[i].start + call.time, call.method});
      }
    }
    std::ranges::stable_sort(clip.calls,
                             [](const ClipCall& a, const ClipCall& b) { return a.time < b.time; });
  }

  const Json& texts;
  FigureFile& file;
  std::map<std::string, bool> isRead;  // false while being read, to detect cycles
};

}  // namespace

void ReadClips(const Json& clips, FigureFile& file) { ClipReader(clips, file).Read(); }

}  // namespace quill
