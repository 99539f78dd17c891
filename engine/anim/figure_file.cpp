#include "engine/anim/figure_file.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/assets/folders.h"
#include "engine/data/log.h"

namespace quill {

namespace {

constexpr double defaultClipLength = 1;
constexpr double tiny = 1e-9;
constexpr int mostBases = 20;

std::vector<std::string> WordsOf(const std::string& text) {
  std::vector<std::string> words;
  std::size_t from = 0;
  while ((from = text.find_first_not_of(' ', from)) != std::string::npos) {
    const auto end = std::min(text.find(' ', from), text.size());
    words.push_back(text.substr(from, end - from));
    from = end;
  }
  return words;
}

const Json& ObjectIn(const Json& text, const char* key) {
  static const Json nothing = Json::object();
  const auto found = text.find(key);
  return found == text.end() ? nothing : *found;
}

// Lays one file's parts over those of its base. null removes a part, or one of its words.
Json MergedParts(Json under, const Json& over) {
  for (const auto& [name, part] : over.items()) {
    if (part.is_null()) {
      under.erase(name);
      continue;
    }
    Json& merged = under[name];
    if (merged.is_null()) merged = Json::object();
    for (const auto& [key, value] : part.items()) {
      if (value.is_null())
        merged.erase(key);
      else
        merged[key] = value;
    }
  }
  return under;
}

Json Merged(Json under, const Json& over) {
  Json merged = Json::object();
  merged["parts"] = MergedParts(ObjectIn(under, "parts"), ObjectIn(over, "parts"));
  merged["clips"] = ObjectIn(under, "clips");
  for (const auto& [name, clip] : ObjectIn(over, "clips").items()) {
    if (clip.is_null())
      merged["clips"].erase(name);
    else
      merged["clips"][name] = clip;
  }
  const Json& source = over.contains("animator") ? over : under;
  if (source.contains("animator")) merged["animator"] = source["animator"];
  return merged;
}

struct Unreadable {};  // the log tells why

// The file over its base's, over its rig's. Both stand in the same folder.
Json ReadFigure(const std::string& name, int depth = 0) {
  if (depth > mostBases) throw std::runtime_error("is its own base");
  const auto text = ReadJsonFile(AssetsFolder() / "rigs" / (name + ".json"));
  if (!text) throw Unreadable();
  if (!text->is_object()) throw std::runtime_error("a rig is a record");
  const std::string folder = name.substr(0, name.rfind('/') + 1);
  if (text->contains("base"))
    return Merged(ReadFigure(folder + text->at("base").get<std::string>(), depth + 1), *text);
  if (text->contains("rig"))
    return Merged(ReadFigure(folder + "rig-" + text->at("rig").get<std::string>(), depth + 1), *text);
  return Merged(Json::object(), *text);
}

std::map<std::string, std::unique_ptr<FigureFile>>& Files() {
  static std::map<std::string, std::unique_ptr<FigureFile>> files;
  return files;
}

}  // namespace

bool Condition::Holds(const std::vector<double>& parameters) const {
  return std::all_of(words.begin(), words.end(), [&](const Word& word) {
    const double value = parameters[word.parameter];
    bool holds = false;
    switch (word.test) {
      case Test::IsSet:
        holds = value != 0;
        break;
      case Test::Is:
        holds = std::find(word.values.begin(), word.values.end(), value) != word.values.end();
        break;
      case Test::Above:
        holds = value > word.values[0];
        break;
      case Test::Below:
        holds = value < word.values[0];
        break;
    }
    return holds != word.negated;
  });
}

int AnimatorLayer::FindState(std::string_view state) const {
  for (std::size_t i = 0; i < states.size(); ++i)
    if (states[i].name == state) return static_cast<int>(i);
  return -1;
}

// Turns the merged text into numbers.
class FigureReader {
 public:
  explicit FigureReader(FigureFile& file) : file(file) {}

  void Read(const Json& text) {
    // All clips exist before any is read: they name each other.
    for (const auto& [name, clip] : text["clips"].items()) {
      auto& made = file.clips[name] = std::make_unique<Clip>();
      made->name = name;
    }
    for (const auto& [name, clip] : text["clips"].items()) ReadClip(name, text["clips"]);
    if (text.contains("animator")) ReadAnimator(text["animator"]);
  }

 private:
  [[noreturn]] static void Fail(const std::string& message) { throw std::runtime_error(message); }

  Clip& ClipOf(const std::string& name) const {
    const auto found = file.clips.find(name);
    if (found == file.clips.end()) Fail("no clip \"" + name + "\"");
    return *found->second;
  }

  // --- Clips
  void ReadClip(const std::string& name, const Json& all) {
    const auto [known, isNew] = isRead.try_emplace(name, false);
    if (!isNew && !known->second) Fail("clip \"" + name + "\" is its own base");
    if (!isNew) return;
    Clip& clip = ClipOf(name);
    const Json& text = all.at(name);
    try {
      ReadBases(clip, text.value("base", Json::array()), all);
      ReadTimes(clip, text);
      ReadLines(clip, text);
      ReadCalls(clip, ObjectIn(text, "events"));
    } catch (const std::exception& error) {
      Fail("clip \"" + name + "\": " + error.what());
    }
    known->second = true;
  }

  void ReadBases(Clip& clip, const Json& bases, const Json& all) {
    for (const Json& base : bases.is_string() ? Json::array({bases}) : bases) {
      auto& row = clip.beneath.emplace_back();
      const auto text = base.get<std::string>();
      if (text.find(':') == std::string::npos) {
        ReadClip(text, all);
        row.push_back({0, &ClipOf(text), false});
        continue;
      }
      for (std::string word : WordsOf(text)) {
        const bool cuts = word.back() == '|';
        if (cuts) word.pop_back();
        const auto colon = word.find(':');
        const std::string name = word.substr(colon + 1);
        ReadClip(name, all);
        row.push_back({std::stod(word.substr(0, colon)), &ClipOf(name), cuts});
      }
    }
  }

  static void ReadTimes(Clip& clip, const Json& text) {
    const Clip* first = clip.beneath.empty() ? nullptr : clip.beneath[0][0].clip;
    const bool hasTime = text.contains("time");
    clip.length = hasTime ? text["time"].get<double>() : first ? first->length : defaultClipLength;
    if (!(clip.length > 0)) Fail("a clip takes time");
    clip.loops = text.value("loop", false) || (!hasTime && first && first->loops);
    clip.travel = text.value("travel", 0.0);
    for (const auto& row : clip.beneath)
      if (clip.travel == 0 && row.size() == 1) clip.travel = row[0].clip->travel;
  }

  void ReadLines(Clip& clip, const Json& text) {
    static const std::vector<std::string> words{"time", "loop", "travel", "mirror", "base", "events"};
    for (const auto& [key, value] : text.items()) {
      if (std::find(words.begin(), words.end(), key) != words.end()) continue;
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

  void AddLine(Clip& clip, const std::string& key, const Json& text, const Channel& channel, bool halfLater) {
    const auto number = [&](std::string_view value) { return NumberOf(value, channel.property); };
    if (key == "root.x") clip.rootX = static_cast<int>(clip.lines.size());
    try {
      clip.lines.push_back({NumberOfChannel(channel), Track(text, channel.Jumps(), number), halfLater});
    } catch (const std::exception& error) {
      Fail(key + ": " + error.what());
    }
  }

  // A figure may lack parts that its rig's clips move.
  std::optional<Channel> ChannelOf(const std::string& key) const {
    const auto dot = key.find('.');
    const int part = file.rig.Find(key.substr(0, dot));
    if (part < 0) return std::nullopt;
    if (dot == std::string::npos) return Channel{part, Property::Angle};
    const std::string word = key.substr(dot + 1);
    static const std::map<std::string, Property> properties{
        {"x", Property::X},       {"y", Property::Y},     {"size", Property::Size},  {"tall", Property::Tall},
        {"hold", Property::Hold}, {"art", Property::Art}, {"order", Property::Order}};
    const auto found = properties.find(word);
    if (found == properties.end()) Fail("unknown property " + key);
    return Channel{part, found->second};
  }

  int NumberOfChannel(const Channel& channel) {
    auto& channels = file.channels;
    const auto found = std::find(channels.begin(), channels.end(), channel);
    if (found != channels.end()) return static_cast<int>(found - channels.begin());
    channels.push_back(channel);
    return static_cast<int>(channels.size()) - 1;
  }

  double NumberOf(std::string_view value, Property property) {
    if (property != Property::Art) {
      std::size_t used = 0;
      const std::string text(value);
      const double number = std::stod(text, &used);
      if (used != text.size()) Fail("\"" + text + "\" is no number");
      return number;
    }
    auto& arts = file.arts;
    const auto found = std::find(arts.begin(), arts.end(), value);
    if (found != arts.end()) return static_cast<double>(found - arts.begin());
    arts.emplace_back(value);
    return static_cast<double>(arts.size()) - 1;
  }

  static void ReadCalls(Clip& clip, const Json& events) {
    for (const auto& [time, methods] : events.items())
      for (const Json& method : methods.is_string() ? Json::array({methods}) : methods)
        clip.calls.push_back({std::stod(time), method.get<std::string>()});
    for (const auto& row : clip.beneath) {
      for (std::size_t i = 0; i < row.size(); ++i) {
        if (row[i].clip->loops) continue;
        const double end = i + 1 < row.size() ? row[i + 1].start : clip.length;
        for (const ClipCall& call : row[i].clip->calls)
          if (row[i].start + call.time <= end + tiny)
            clip.calls.push_back({row[i].start + call.time, call.method});
      }
    }
    std::stable_sort(clip.calls.begin(), clip.calls.end(),
                     [](const ClipCall& a, const ClipCall& b) { return a.time < b.time; });
  }

  // --- Animator
  void ReadAnimator(const Json& text) {
    for (const auto& [name, value] : ObjectIn(text, "params").items()) {
      const ParameterKind kind = value.is_string()           ? ParameterKind::Trigger
                                 : value.is_boolean()        ? ParameterKind::Bool
                                 : value.is_number_integer() ? ParameterKind::Integer
                                                             : ParameterKind::Float;
      const double initial = value.is_boolean()  ? value.get<bool>()
                             : value.is_number() ? value.get<double>()
                                                 : 0;
      file.parameters.push_back({name, kind, initial});
    }
    for (const auto& [name, value] : text.at("layers").items()) {
      AnimatorLayer& layer = file.layers.emplace_back();
      layer.name = name;
      try {
        ReadLayer(layer, value);
      } catch (const std::exception& error) {
        Fail("layer \"" + name + "\": " + error.what());
      }
    }
  }

  void ReadLayer(AnimatorLayer& layer, const Json& text) {
    layer.adds = text.value("add", false);
    for (const auto& [name, value] : text.at("states").items()) layer.states.emplace_back().name = name;
    if (layer.states.empty()) Fail("a layer without states");
    for (AnimatorState& state : layer.states) ReadState(state, text["states"][state.name], layer);
    layer.rules = ReadRules(ObjectIn(text, "go"), layer);
    if (text.contains("start")) layer.start = StateOf(layer, text["start"].get<std::string>());
  }

  void ReadState(AnimatorState& state, const Json& text, const AnimatorLayer& layer) {
    if (text.contains("play")) {
      const Json& play = text["play"];
      if (play.is_object()) {
        for (const auto& [at, clip] : play.items())
          state.blend.push_back({std::stod(at), &ClipOf(clip.get<std::string>())});
        std::sort(state.blend.begin(), state.blend.end(),
                  [](const auto& a, const auto& b) { return a.at < b.at; });
        state.blendBy = ParameterOf(text.at("blend").get<std::string>());
      } else {
        for (const Json& clip : play.is_string() ? Json::array({play}) : play)
          state.clips.push_back(&ClipOf(clip.get<std::string>()));
      }
    }
    if (text.contains("by")) state.playheadBy = ParameterOf(text["by"].get<std::string>());
    if (text.contains("speed")) {
      if (text["speed"].is_string())
        state.speedBy = ParameterOf(text["speed"].get<std::string>());
      else
        state.speed = text["speed"].get<double>();
    }
    state.fade = text.value("fade", state.fade);
    const std::string keep = text.value("keep", "");
    if (!keep.empty())
      state.keep = keep == "always" ? AnimatorState::Keep::Always : AnimatorState::Keep::ToEnd;
    state.hasRules = text.contains("go");
    if (state.hasRules) state.rules = ReadRules(text["go"], layer);
  }

  std::vector<Rule> ReadRules(const Json& text, const AnimatorLayer& layer) const {
    std::vector<Rule> rules;
    for (const auto& [when, state] : text.items())
      rules.push_back({ReadCondition(when), StateOf(layer, state.get<std::string>())});
    return rules;
  }

  Condition ReadCondition(const std::string& text) const {
    Condition condition;
    for (std::string word : WordsOf(text)) {
      Condition::Word& read = condition.words.emplace_back();
      read.negated = word[0] == '!';
      if (read.negated) word.erase(0, 1);
      const auto sign = word.find_first_of("=<>");
      read.parameter = ParameterOf(word.substr(0, sign));
      read.test = Condition::Test::IsSet;
      if (sign == std::string::npos) continue;
      read.test = word[sign] == '='   ? Condition::Test::Is
                  : word[sign] == '>' ? Condition::Test::Above
                                      : Condition::Test::Below;
      for (std::size_t from = sign + 1; from <= word.size();) {
        const auto comma = std::min(word.find(',', from), word.size());
        read.values.push_back(std::stod(word.substr(from, comma - from)));
        from = comma + 1;
      }
    }
    return condition;
  }

  int ParameterOf(const std::string& name) const {
    const int found = file.FindParameter(name);
    if (found < 0) Fail("no parameter \"" + name + "\"");
    return found;
  }

  static int StateOf(const AnimatorLayer& layer, const std::string& name) {
    const int found = layer.FindState(name);
    if (found < 0) Fail("no state \"" + name + "\"");
    return found;
  }

  FigureFile& file;
  std::map<std::string, bool> isRead;  // false while it is being read
};

FigureFile::FigureFile(std::string name, const Json& text) : name(std::move(name)), rig(text["parts"]) {
  FigureReader(*this).Read(text);
}

const Clip* FigureFile::FindClip(std::string_view clip) const {
  const auto found = clips.find(clip);
  return found == clips.end() ? nullptr : found->second.get();
}

int FigureFile::FindParameter(std::string_view parameter) const {
  for (std::size_t i = 0; i < parameters.size(); ++i)
    if (parameters[i].name == parameter) return static_cast<int>(i);
  return -1;
}

const FigureFile* FigureFile::Load(const std::string& name) {
  const auto [entry, isNew] = Files().try_emplace(name);
  if (isNew) {
    try {
      entry->second = std::make_unique<FigureFile>(name, ReadFigure(name));
    } catch (const Unreadable&) {
    } catch (const std::exception& error) {
      Log::Error("rigs/{}: {}", name, error.what());
    }
  }
  return entry->second.get();
}

void ReadPose(const FigureFile& file, const FigurePose& pose, std::vector<PartPose>& parts) {
  parts.assign(file.rig.parts.size(), {});
  for (std::size_t i = 0; i < pose.size(); ++i) {
    const double value = pose[i];
    if (std::isnan(value)) continue;
    PartPose& part = parts[file.channels[i].part];
    switch (file.channels[i].property) {
      case Property::Angle:
        part.angle = value;
        break;
      case Property::X:
        part.x = value;
        break;
      case Property::Y:
        part.y = value;
        break;
      case Property::Size:
        part.size = value;
        break;
      case Property::Tall:
        part.tall = value;
        break;
      case Property::Hold:
        part.hold = value;
        break;
      case Property::Art:
        part.art = static_cast<int>(value);
        break;
      case Property::Order:
        part.order = static_cast<int>(value);
        break;
    }
  }
}

void FigureFile::Reset() { Files().clear(); }

}  // namespace quill
