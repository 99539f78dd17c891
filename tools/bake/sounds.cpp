// Renders sound recipes and music. A sound's hash covers everything that it is made from, so that it is
// rendered again after any change.
#include <map>
#include <nlohmann/json.hpp>
#include <sndfile.hh>

#include "tools/bake/bake_context.h"

namespace quill::bake {

namespace fs = std::filesystem;

namespace {

class Sounds : BakeContext {
 public:
  explicit Sounds(const BakeContext& context) : BakeContext(context) {
    for (const fs::path& recipe : FindFiles(assets / "sounds", ".txt"))
      if (recipe.stem() != "loudness") recipes[recipe.stem()] = recipe;
  }

  std::string Bake() const {
    std::map<std::string, std::string> hashes;  // by the sound's name
    const std::string desk = ReadFile(tools / "sounds.sh") + ReadFile(assets / "sounds/loudness.txt");
    for (const auto& [name, file] : recipes) hashes[name] = Hash(desk + Recipe(name, 0));
    for (const auto& row : Table(assets / "music/tracks.txt")) {
      std::string text = desk;
      for (const std::string& word : row) text += word + " ";
      for (std::size_t i = 3; i < row.size(); i += 2) text += ReadFile(assets / "music" / (row[i] + ".abc"));
      hashes[row[0]] = Hash(text);
    }

    std::string missing;
    int count = 0, done = 0;
    for (const auto& [name, hash] : hashes)
      if (!fs::exists(cache.EntryPath("sound", hash))) missing += " " + name, ++count;
    const fs::path fresh = output / "sounds.new";
    ShowCount("sounds", done, count);
    if (count)
      Run(Quoted(tools / "sounds.sh") + " " + Quoted(assets) + " " + Quoted(fresh) + missing,
          [&](const std::string& name) {
            cache.Get("sound", hashes.at(name),
                      [&](const fs::path& draft) { TakeSound(fresh, name, draft); });
            ShowCount("sounds", ++done, count);
          });

    std::set<std::string> files;
    fs::create_directories(output / "sounds");
    for (const auto& [name, hash] : hashes) {
      const fs::path folder = cache.Get("sound", hash, [&, name = name](const fs::path&) {
        throw std::runtime_error(name + " was not rendered; bake again");
      });
      for (const auto& entry : fs::directory_iterator(folder)) {
        files.insert(entry.path().filename());
        Place(entry.path(), output / "sounds" / entry.path().filename());
      }
    }
    fs::remove_all(fresh);
    NoteLengths(files);
    DeleteAllExcept(output / "sounds", files);
    return std::to_string(hashes.size()) + " sounds, " + std::to_string(count) + " rendered";
  }

 private:
  // Writes the sounds' lengths to a file, so that the game needn't open each sound for them.
  void NoteLengths(const std::set<std::string>& files) const {
    nlohmann::ordered_json lengths = nlohmann::ordered_json::object();
    for (const std::string& file : files) {
      const SndfileHandle sound((output / "sounds" / file).string());
      if (sound.frames() > 0) lengths[fs::path(file).stem()] = 1.0 * sound.frames() / sound.samplerate();
    }
    WriteFile(output / "sounds.json", lengths.dump());
  }

  static void TakeSound(const fs::path& from, const std::string& name, const fs::path& to) {
    for (const auto& entry : fs::directory_iterator(from)) {
      const std::string stem = entry.path().stem();
      if (stem == name || stem.substr(0, stem.rfind('-')) == name)
        Place(entry.path(), to / entry.path().filename());
    }
  }

  // Returns a recipe's text followed by the texts of all recipes that it builds on ("like").
  std::string Recipe(const std::string& name, int depth) const {
    const auto found = recipes.find(name);
    if (found == recipes.end()) throw std::runtime_error("there is no recipe called " + name);
    const fs::path& file = found->second;
    std::string text = ReadFile(file);
    if (depth > 20) throw std::runtime_error(file.string() + ": is like itself");
    for (const auto& row : Table(file))
      if (row[0] == "like" && row.size() > 1) text += Recipe(row[1], depth + 1);
    return text;
  }

  std::map<std::string, fs::path> recipes;  // by name
};

}  // namespace

std::string BakeSounds(const BakeContext& context) { return Sounds(context).Bake(); }

}  // namespace quill::bake
