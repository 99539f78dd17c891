#include "tools/check/rigs.h"

#include <sstream>

#include "engine/anim/figure_file.h"
#include "engine/assets/folders.h"
#include "engine/data/log.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

namespace {

using Words = std::set<std::string, std::less<>>;

const Words keysOfClips{"time", "loop", "travel", "mirror", "base", "events"};
const Words keysOfParts{"in",   "at",   "share", "art",   "order", "piece", "step", "reach",
                        "sole", "hold", "tip",   "swing", "solid", "mass",  "turn"};
const Words keysOfLayers{"add", "start", "go", "states"};
const Words keysOfStates{"play", "blend", "by", "speed", "fade", "keep", "go"};

const Json& In(const Json& text, const char* key) {
  static const Json nothing = Json::object();
  const auto found = text.find(key);
  return found == text.end() || !found->is_object() ? nothing : *found;
}

// Whatever anybody may be called, moved by or shown as.
struct Known {
  Words methods, parts, pictures{"none", "-", "..."};
};

class RigCheck {
 public:
  RigCheck(const std::filesystem::path& file, const Json& text, const Known& known)
      : file(std::filesystem::relative(file, AssetsFolder().parent_path()).string()), known(known) {
    for (const auto& [name, part] : In(text, "parts").items()) {
      Expect(keysOfParts, part, name);
      if (part.is_object() && part.contains("art") && part["art"].is_string())
        ExpectPicture(part["art"], name);
    }
    for (const auto& [name, clip] : In(text, "clips").items()) CheckClip(name, clip);
    for (const auto& [name, layer] : In(In(text, "animator"), "layers").items()) {
      Expect(keysOfLayers, layer, name);
      for (const auto& [state, each] : In(layer, "states").items()) Expect(keysOfStates, each, state);
    }
  }

 private:
  void CheckClip(const std::string& name, const Json& clip) {
    for (const auto& [key, value] : clip.items()) {
      if (keysOfClips.contains(key)) continue;
      if (!known.parts.contains(key.substr(0, key.find('.')))) Tell(name, "no rig has the part", key);
      if (!key.ends_with(".art") || !value.is_string()) continue;
      std::istringstream keys(value.get<std::string>());
      for (std::string each; keys >> each;) ExpectPicture(each.substr(each.find(':') + 1), name);
    }
    for (const auto& [time, methods] : In(clip, "events").items())
      for (const Json& each : methods.is_string() ? Json::array({methods}) : methods) {
        const auto call = each.get<std::string>();
        if (!known.methods.contains(call.substr(0, call.find(' '))))
          Tell(name, "nobody has the method", call);
      }
  }

  void Expect(const Words& keys, const Json& record, const std::string& place) {
    for (const auto& [key, value] : record.items())
      if (!keys.contains(key)) Tell(place, "unknown key", key);
  }
  void ExpectPicture(const std::string& name, const std::string& place) {
    if (!known.pictures.contains(name)) Tell(place, "no sheet has the picture", name);
  }
  void Tell(const std::string& place, const char* what, const std::string& name) {
    Log::Error("{}: {}: {} \"{}\"", file, place, what, name);
  }

  std::string file;
  const Known& known;
};

// Figures name their rig and the whole sheet that they are drawn from, and so do their bones.
void CheckFigures(const std::string& file, const Json& text, const FilesByName& rigs, const Words& sheets) {
  for (const auto& [key, value] : text.items()) {
    if (value.is_structured()) CheckFigures(file, value, rigs, sheets);
    if (!value.is_string() || value == "") continue;
    const auto name = value.get<std::string>();
    if (key == "rig" && !rigs.contains(name)) Log::Error("{}.json: there is no rig \"{}\"", file, name);
    if ((key == "art" || key == "skeleton") && !sheets.contains(name))
      Log::Error("{}.json: {}: there is no sheet \"{}\"", file, key, name);
  }
}

}  // namespace

bool AreFiguresWhole(const Words& sprites) {
  const FilesByName rigs = ListAssets({"rigs"});
  for (const auto& [name, file] : rigs)
    if (!name.starts_with("rig-")) FigureFile::Load(name);  // those are builds that others complete
  Words sheets;
  for (const std::string& sprite : sprites) sheets.insert(sprite.substr(0, sprite.rfind('/')));
  for (const auto& [name, file] : ListAssets({"templates", "levels"}))
    if (const auto text = ReadJsonFile(file)) CheckFigures(name, *text, rigs, sheets);
  return Log::ErrorCount() == 0;
}

void CheckRigs(const std::vector<const Template*>& templates, const Words& sprites) {
  Known known;
  for (const std::string& sprite : sprites) known.pictures.insert(sprite.substr(sprite.rfind('/') + 1));
  for (const Template* each : templates)
    for (const Component* component : each->Prototype().GetAllInChildren<Component>(true))
      for (const MethodInfo& method : component->TypeOfThis().methods) known.methods.insert(method.name);

  std::vector<std::pair<std::filesystem::path, Json>> rigs;
  for (const auto& [name, file] : ListAssets({"rigs"}))
    if (auto text = ReadJsonFile(file)) rigs.emplace_back(file, std::move(*text));
  for (const auto& [file, text] : rigs)
    for (const auto& [part, value] : In(text, "parts").items()) known.parts.insert(part);
  for (const auto& [file, text] : rigs) RigCheck(file, text, known);
}

}  // namespace quill
