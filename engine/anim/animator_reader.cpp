#include <algorithm>

#include "engine/anim/figure_file.h"
#include "engine/anim/figure_reader.h"

namespace quill {

namespace {

class AnimatorReader {
 public:
  explicit AnimatorReader(FigureFile& file) : file(file) {}

  void Read(const Json& text) {
    for (const auto& [name, value] : ObjectOrEmpty(text, "params").items()) {
      const ParameterKind kind = value == "trigger"          ? ParameterKind::Trigger
                                 : value.is_string()         ? ParameterKind::Word
                                 : value.is_boolean()        ? ParameterKind::Bool
                                 : value.is_number_integer() ? ParameterKind::Integer
                                                             : ParameterKind::Float;
      const double initial = value.is_boolean()  ? value.get<bool>()
                             : value.is_number() ? value.get<double>()
                                                 : 0;
      file.parameters.push_back({name, kind, initial, {}});
      if (kind == ParameterKind::Word) file.parameters.back().words = {value};
    }
    for (const auto& [name, value] : text.at("layers").items()) {
      AnimatorLayer& layer = file.layers.emplace_back();
      layer.name = name;
      try {
        ReadLayer(layer, value);
      } catch (const std::exception& error) {
        FailReading("layer \"" + name + "\": " + error.what());
      }
    }
  }

 private:
  void ReadLayer(AnimatorLayer& layer, const Json& text) {
    layer.adds = text.value("add", false);
    for (const auto& [name, value] : text.at("states").items()) layer.states.emplace_back().name = name;
    if (layer.states.empty()) FailReading("a layer without states");
    for (AnimatorState& state : layer.states) ReadState(state, text["states"][state.name], layer);
    layer.rules = ReadRules(ObjectOrEmpty(text, "go"), layer);
    if (text.contains("start")) layer.start = StateOf(layer, text["start"].get<std::string>());
  }

  void ReadState(AnimatorState& state, const Json& text, const AnimatorLayer& layer) {
    if (text.contains("play")) {
      const Json& play = text["play"];
      if (play.is_object()) {
        for (const auto& [at, clip] : play.items())
          state.blend.push_back({std::stod(at), &ClipOf(clip.get<std::string>())});
        std::ranges::sort(state.blend, [](const auto& a, const auto& b) { return a.at < b.at; });
        state.blendParameter = ParameterOf(text.at("blend").get<std::string>());
      } else {
        for (const Json& clip : play.is_string() ? Json::array({play}) : play)
          state.clips.push_back(&ClipOf(clip.get<std::string>()));
      }
    }
    if (text.contains("by")) state.playheadParameter = ParameterOf(text["by"].get<std::string>());
    if (text.contains("speed")) {
      if (text["speed"].is_string())
        state.speedParameter = ParameterOf(text["speed"].get<std::string>());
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
        read.values.push_back(ValueOf(file.parameters[read.parameter], word.substr(from, comma - from)));
        from = comma + 1;
      }
    }
    return condition;
  }

  static double ValueOf(Parameter& parameter, const std::string& text) {
    if (parameter.kind != ParameterKind::Word) return std::stod(text);
    auto& words = parameter.words;
    const auto index = std::ranges::find(words, text) - words.begin();
    if (index == std::ssize(words)) words.push_back(text);
    return static_cast<double>(index);
  }

  int ParameterOf(const std::string& name) const {
    const int found = file.FindParameter(name);
    if (found < 0) FailReading("no parameter \"" + name + "\"");
    return found;
  }

  static int StateOf(const AnimatorLayer& layer, const std::string& name) {
    const int found = layer.FindState(name);
    if (found < 0) FailReading("no state \"" + name + "\"");
    return found;
  }

  const Clip& ClipOf(const std::string& name) const {
    const Clip* found = file.FindClip(name);
    if (!found) FailReading("no clip \"" + name + "\"");
    return *found;
  }

  FigureFile& file;
};

}  // namespace

void ReadAnimator(const Json& animator, FigureFile& file) { AnimatorReader(file).Read(animator); }

}  // namespace quill
