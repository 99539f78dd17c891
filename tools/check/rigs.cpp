#include "tools/check/rigs.h"

#include <sstream>

#include "engine/anim/figure_file.h"
#include "engine/anim/figure_reader.h"
#include "engine/assets/folders.h"
#include "engine/data/log.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "tools/check/report.h"

namespace quill {

namespace {

using Words = std::set<std::string, std::less<>>;

const Words keysOfClips{"time", "loop", "travel", "mirror", "base", "events"};
const Words keysOfParts{"in",   "at",   "share", "art",   "order", "piece", "step", "reach",
                        "sole", "hold", "tip",   "swing", "solid", "mass",  "turn"};
const Words keysOfLayers{"add", "start", "go", "states"};
const Words keysOfStates{"play", "blend", "by", "speed", "fade", "keep", "go"};

const Json& ObjectAt(const Json& text, const char* key) {
  static const Json nothing = Json::object();
  const auto found = text.find(key);
  return found == text.end() || !found->is_object() ? nothing : *found;
}

// Every method, pose, part and picture that exists anywhere.
struct Known {
  Words methods, poses, parts, pictures{"none", "-", "..."};
};

class RigCheck {
 public:
  RigCheck(const std::filesystem::path& file, const Json& text, const Known& known)
      : file(file), known(known) {
    for (const auto& [name, part] : ObjectAt(text, "parts").items()) {
      Expect(keysOfParts, part, name);
      if (part.is_object() && part.contains("art") && part["art"].is_string())
        ExpectPicture(part["art"], name);
    }
    for (const auto& [name, clip] : ObjectAt(text, "clips").items()) CheckClip(name, clip);
    const Json& animator = ObjectAt(text, "animator");
    for (const auto& [name, value] : ObjectAt(animator, "params").items())
      if (value.is_string() && value != "trigger") ExpectPose(value, name);
    for (const auto& [name, layer] : ObjectAt(animator, "layers").items()) {
      Expect(keysOfLayers, layer, name);
      CheckRules(ObjectAt(layer, "go"), name);
      for (const auto& [state, each] : ObjectAt(layer, "states").items()) {
        Expect(keysOfStates, each, state);
        CheckRules(ObjectAt(each, "go"), state);
      }
    }
  }

 private:
  void CheckClip(const std::string& name, const Json& clip) {
    for (const auto& [key, value] : clip.items()) {
      if (keysOfClips.contains(key)) continue;
      if (!known.parts.contains(key.substr(0, key.find('.'))))
        Complain(name, "no rig has a part called", key);
      if (!key.ends_with(".art") || !value.is_string()) continue;
      std::istringstream keys(value.get<std::string>());
      for (std::string each; keys >> each;) ExpectPicture(each.substr(each.find(':') + 1), name);
    }
    for (const auto& [time, methods] : ObjectAt(clip, "events").items())
      for (const Json& each : methods.is_string() ? Json::array({methods}) : methods) {
        const auto call = each.get<std::string>();
        if (!known.methods.contains(call.substr(0, call.find(' '))))
          Complain(name, "no component has a method called", call);
      }
  }

  // The rule "state=walk,run1 !hurt" names the poses "walk" and "run1".
  void CheckRules(const Json& rules, const std::string& place) {
    for (const auto& [when, state] : rules.items())
      for (const std::string& word : WordsOf(when)) {
        std::istringstream poses(word.substr(std::min(word.find('='), word.size() - 1) + 1));
        for (std::string pose; std::getline(poses, pose, ',');) ExpectPose(pose, place);
      }
  }

  // `SetPose("run")` in code selects any of "run1" and "run2". Plain numbers aren't poses.
  void ExpectPose(const std::string& pose, const std::string& place) {
    const std::string kind = pose.substr(0, pose.find_last_not_of("0123456789") + 1);
    if (!kind.empty() && !known.poses.contains(kind) && !known.poses.contains(pose))
      Complain(place, "no code uses the pose", pose);
  }

  void Expect(const Words& keys, const Json& record, const std::string& place) {
    for (const auto& [key, value] : record.items())
      if (!keys.contains(key)) Complain(place, "unknown key", key);
  }
  void ExpectPicture(const std::string& name, const std::string& place) {
    if (!known.pictures.contains(name)) Complain(place, "no sheet has a sprite called", name);
  }
  void Complain(const std::string& place, const char* what, const std::string& name) {
    ReportError(file, place, fmt::format("{} \"{}\"", what, name));
  }

  std::filesystem::path file;
  const Known& known;
};

// Returns the file that contains the mistake: the figure's own, or one that it is based on.
std::filesystem::path FileWithMistake(const std::string& message, const std::string& name) {
  if (ContainsQuotedWord(RigFile(name), message)) return RigFile(name);
  const Json text = ReadJsonFile(RigFile(name)).value_or(Json::object());
  if (text.contains("base")) return FileWithMistake(message, text["base"]);
  return text.contains("rig") ? FileWithMistake(message, "rig-" + text["rig"].get<std::string>())
                              : RigFile(name);
}

}  // namespace

bool CheckFigureFiles() {
  for (const auto& [name, file] : ListAssets({"rigs"})) {
    if (name.starts_with("rig-")) continue;  // incomplete by design: figures complete them
    try {
      if (const auto text = ReadFigureText(name)) FigureFile(name, *text);
    } catch (const std::exception& error) {
      ReportError(FileWithMistake(error.what(), name), "", error.what());
    }
  }
  return Log::ErrorCount() == 0;
}

void CheckRigs(const std::vector<const Template*>& templates, const Words& sprites) {
  Known known;
  for (const std::string& sprite : sprites) known.pictures.insert(sprite.substr(sprite.rfind('/') + 1));
  for (const Template* each : templates)
    for (const Component* component : each->Prototype().GetAllInChildren<Component>(true)) {
      for (const MethodInfo& method : component->TypeOfThis().methods) known.methods.insert(method.name);
      for (const PoseInfo& pose : component->TypeOfThis().poses) known.poses.insert(pose.name);
    }

  std::vector<std::pair<std::filesystem::path, Json>> rigs;
  for (const auto& [name, file] : ListAssets({"rigs"}))
    if (auto text = ReadJsonFile(file)) rigs.emplace_back(file, std::move(*text));
  for (const auto& [file, text] : rigs)
    for (const auto& [part, value] : ObjectAt(text, "parts").items()) known.parts.insert(part);
  for (const auto& [file, text] : rigs) RigCheck(file, text, known);
}

}  // namespace quill
