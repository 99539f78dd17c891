// Turns pictures, sounds, music and fonts into what the game loads:  bake ASSETS OUTPUT
#include <SDL2/SDL_surface.h>
#include <fnmatch.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <iostream>
#include <map>
#include <mutex>
#include <set>
#include <sndfile.hh>
#include <sstream>

#include "tools/bake/atlas.h"
#include "tools/bake/cache.h"
#include "tools/bake/contour.h"
#include "tools/bake/sheet.h"

namespace quill::bake {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace {

// Raise it when the same sheets shall give other pages.
constexpr int pictureVersion = 8;

const fs::path tools = BAKE_TOOLS_FOLDER;

// Files below a folder with the given ending, in a fixed order.
std::vector<fs::path> Files(const fs::path& folder, std::string_view ending) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.path().extension() == ending) files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  return files;
}

// Lines of a table without comments, cut into words.
std::vector<std::vector<std::string>> Table(const fs::path& file) {
  std::vector<std::vector<std::string>> rows;
  std::istringstream text(ReadFile(file));
  for (std::string line; std::getline(text, line);) {
    std::istringstream words(line.substr(0, line.find('#')));
    std::vector<std::string> row;
    for (std::string word; words >> word;) row.push_back(word);
    if (!row.empty()) rows.push_back(std::move(row));
  }
  return rows;
}

// Runs a script of ours and hands over each line that it says.
void Run(const std::string& command, const std::function<void(const std::string& line)>& hear = {}) {
  std::FILE* output = popen(command.c_str(), "r");
  if (!output) throw std::runtime_error(command + ": can't be run");
  std::string line;
  for (int each; (each = std::fgetc(output)) != EOF;) {
    if (each != '\n') {
      line += static_cast<char>(each);
      continue;
    }
    if (hear) hear(line);
    line.clear();
  }
  if (pclose(output) != 0) throw std::runtime_error(command.substr(0, command.find(' ')) + " failed");
}

// On the screen, in place of the number before.
void ShowCount(const char* what, int done, int count) {
  if (!isatty(STDOUT_FILENO)) return;
  std::printf(done < count ? "\r%-9s %d of %d" : "\r\033[K", what, done, count);
  std::fflush(stdout);
}

std::string Quoted(const fs::path& path) { return "'" + path.string() + "'"; }

// Takes away what an earlier bake left behind.
void KeepOnly(const fs::path& folder, const std::set<std::string>& names) {
  for (const auto& entry : fs::directory_iterator(folder))
    if (!names.contains(entry.path().filename().string())) fs::remove_all(entry.path());
}

// Sprites that are used together share their pages.
struct PageGroup {
  struct Part {
    fs::path sheet;
    std::vector<std::string> ids;
    double density;
    bool isScenery;  // loses its ink
  };
  std::string name;
  std::vector<Part> parts;
  std::string hash;
};

class Bake {
 public:
  Bake(fs::path assets, fs::path output, Cache cache)
      : assets(std::move(assets)), output(std::move(output)), cache(std::move(cache)) {
    for (const fs::path& recipe : Files(this->assets / "sounds", ".txt"))
      if (recipe.stem() != "loudness") recipes[recipe.stem()] = recipe;
  }

  std::string Pictures() const {
    std::vector<PageGroup> groups = Groups();
    std::vector<PageGroup*> missing;
    for (PageGroup& group : groups)
      if (!fs::exists(cache.At("pages", group.hash))) missing.push_back(&group);
    const int sheets = DrawMissing(missing);

    Json atlas{{"pages", Json::array()}, {"sprites", Json::object()}};
    std::set<std::string> files;
    fs::create_directories(output / "pages");
    for (const PageGroup& group : groups) {
      const fs::path folder = cache.Get("pages", group.hash, [](const fs::path&) {
        throw std::runtime_error("the cache was emptied meanwhile; bake again");
      });
      Json index = Json::parse(ReadFile(folder / "index.json"));
      const int first = static_cast<int>(atlas["pages"].size());
      for (Json& page : index["pages"]) {
        const std::string file = page["file"];
        Place(folder / file, output / "pages" / file);
        files.insert(file);
        page["file"] = "pages/" + file;
        atlas["pages"].push_back(page);
      }
      for (auto& [name, sprite] : index["sprites"].items()) {
        sprite["page"] = sprite["page"].get<int>() + first;
        atlas["sprites"][name] = sprite;
      }
    }
    KeepOnly(output / "pages", files);
    WriteAtlas(atlas);
    return std::to_string(atlas["sprites"].size()) + " sprites on " + std::to_string(files.size()) +
           " pages, " + std::to_string(sheets) + " sheets drawn";
  }

  std::string Sounds() const {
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
      if (!fs::exists(cache.At("sound", hash))) missing += " " + name, ++count;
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
    KeepOnly(output / "sounds", files);
    return std::to_string(hashes.size()) + " sounds, " + std::to_string(count) + " rendered";
  }

  std::string Fonts() const {
    // Fetched once, and cut anew whenever the texts change. tools/setup.sh looks for what was fetched, too.
    const std::string list = ReadFile(assets / "fonts/package-lock.json");
    const fs::path fetched = cache.Get("typefaces", Hash(list), [&](const fs::path& draft) {
      Run(Quoted(tools / "fonts.sh") + " fetch " + Quoted(assets) + " " + Quoted(draft));
    });
    std::string key = ReadFile(tools / "fonts.sh") + list;
    for (const fs::path& text : Files(assets / "texts", ".xml")) key += ReadFile(text);
    const fs::path folder = cache.Get("fonts", Hash(key), [&](const fs::path& draft) {
      Run(Quoted(tools / "fonts.sh") + " cut " + Quoted(assets) + " " + Quoted(fetched) + " " +
          Quoted(draft));
    });
    std::set<std::string> files;
    fs::create_directories(output / "fonts");
    for (const auto& entry : fs::directory_iterator(folder)) {
      files.insert(entry.path().filename());
      Place(entry.path(), output / "fonts" / entry.path().filename());
    }
    files.insert("fonts.json");
    WriteFile(output / "fonts/fonts.json", ReadFile(assets / "fonts/fonts.json"));
    KeepOnly(output / "fonts", files);
    return std::to_string(std::ranges::count_if(files, [](auto& each) { return each.ends_with(".ttf"); })) +
           " fonts";
  }

  // The window wants one before any page can be loaded.
  std::string Icon() const {
    Picture icon = DrawSheet(assets / "icon.svg", {"quillfire"}, 100).front();
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.pixels.data(), icon.width, icon.height, 32,
                                                              4 * icon.width, SDL_PIXELFORMAT_ABGR8888);
    SDL_SaveBMP(surface, (output / "icon.bmp").c_str());
    SDL_FreeSurface(surface);
    return std::to_string(icon.width) + " pixels wide";
  }

 private:
  // So that the game knows how long a sound is without opening it.
  void NoteLengths(std::set<std::string>& files) const {
    Json lengths = Json::object();
    for (const std::string& file : files) {
      const SndfileHandle sound((output / "sounds" / file).string());
      if (sound.frames() > 0) lengths[fs::path(file).stem()] = 1.0 * sound.frames() / sound.samplerate();
    }
    WriteFile(output / "sounds/lengths.json", lengths.dump());
    files.insert("lengths.json");
  }

  static void TakeSound(const fs::path& from, const std::string& name, const fs::path& to) {
    for (const auto& entry : fs::directory_iterator(from)) {
      const std::string stem = entry.path().stem();
      if (stem == name || stem.substr(0, stem.rfind('-')) == name)
        Place(entry.path(), to / entry.path().filename());
    }
  }

  // pages.txt says how fine each sprite is drawn and whom it shares its pages with.
  std::vector<PageGroup> Groups() const {
    const auto table = Table(assets / "art/pages.txt");
    const std::set<std::string> scenery = Scenery();
    std::map<std::string, PageGroup> groups;
    for (const fs::path& sheet : Files(assets / "art", ".svg")) {
      const std::string name = SheetName(sheet);
      for (const std::string& id : SpritesOf(sheet)) {
        const auto row = std::find_if(table.begin(), table.end(), [&](const auto& each) {
          return each.size() == 3 && fnmatch(each[0].c_str(), (name + "/" + id).c_str(), 0) == 0;
        });
        if (row == table.end()) throw std::runtime_error("art/pages.txt has no line for " + name + "/" + id);
        std::string page = (*row)[2] == "own" ? name : (*row)[2];
        std::replace(page.begin(), page.end(), '/', '-');
        PageGroup& group = groups[page];
        const double density = std::stod((*row)[1]);
        const bool isScenery = scenery.contains(name + "/" + id);
        const auto isLike = [&](const PageGroup::Part& part) {
          return part.sheet == sheet && part.density == density && part.isScenery == isScenery;
        };
        if (group.parts.empty() || !isLike(group.parts.back()))
          group.parts.push_back({sheet, {}, density, isScenery});
        group.parts.back().ids.push_back(id);
      }
    }
    std::vector<PageGroup> result;
    for (auto& [name, group] : groups) {
      std::string key = std::to_string(pictureVersion) + name;
      for (const PageGroup::Part& part : group.parts) {
        key += SheetName(part.sheet) + std::to_string(part.density) + ReadFile(part.sheet);
        for (const std::string& id : part.ids) key += (part.isScenery ? " ~" : " ") + id;
      }
      group.name = name;
      group.hash = Hash(key);
      result.push_back(std::move(group));
    }
    return result;
  }

  // scenery.txt names them by their sheets.
  std::set<std::string> Scenery() const {
    std::set<std::string> names;
    for (const auto& row : Table(assets / "art/scenery.txt"))
      for (std::size_t i = 1; i < row.size(); ++i) names.insert(row[0] + "/" + row[i]);
    return names;
  }

  std::string SheetName(const fs::path& sheet) const {
    return fs::relative(sheet, assets / "art").replace_extension().string();
  }

  int DrawMissing(const std::vector<PageGroup*>& groups) const {
    std::map<const PageGroup::Part*, std::vector<Picture>> drawn;
    std::vector<std::function<void()>> draw, write;
    for (const PageGroup* group : groups) {
      for (const PageGroup::Part& part : group->parts)
        draw.push_back([&part, &pictures = drawn[&part], prefix = SheetName(part.sheet) + "/"] {
          pictures = DrawSheet(part.sheet, part.ids, part.density);
          for (Picture& each : pictures) {
            if (part.isScenery) SoftenContour(each, each.name.starts_with("sign"));
            each.name = prefix + each.name;
          }
        });
      write.push_back([&, group] {
        std::vector<Picture> pictures;
        for (const PageGroup::Part& part : group->parts)
          std::move(drawn[&part].begin(), drawn[&part].end(), std::back_inserter(pictures));
        cache.Get("pages", group->hash, [&](const fs::path& folder) {
          WriteFile(folder / "index.json", WritePages(folder, group->name, pictures).dump());
        });
      });
    }
    Parallel(draw);
    Parallel(write);
    return static_cast<int>(draw.size());
  }

  // One sprite a line, so that the index can be read.
  void WriteAtlas(const Json& atlas) const {
    std::string text = "{\"pages\":" + atlas["pages"].dump() + ",\n\"sprites\":{";
    const char* separator = "\n";
    for (const auto& [name, sprite] : atlas["sprites"].items()) {
      text += separator + Json(name).dump() + ":" + sprite.dump();
      separator = ",\n";
    }
    WriteFile(output / "atlas.json", text + "}}\n");
  }

  // A recipe's text with those of all recipes that it is like.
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

  fs::path assets, output;
  Cache cache;
  std::map<std::string, fs::path> recipes;  // of sounds, by name
};

// All checkouts share the player's; where nobody has a home, as on a packager's machine, it lies beside the
// output.
fs::path CacheFolder(const fs::path& output) {
  if (const char* folder = std::getenv("QUILLFIRE_BAKE_CACHE")) return folder;
  const char* home = std::getenv("HOME");
  const fs::path shared = fs::path(home ? home : "") / ".cache/quillfire-bake";
  std::error_code error;
  fs::create_directories(shared, error);
  return home && access(shared.c_str(), W_OK) == 0 ? shared : output.parent_path() / "bake-cache";
}

}  // namespace

}  // namespace quill::bake

int main(int count, char** words) {
  using namespace quill::bake;
  if (count != 3) {
    std::cerr << "usage: bake ASSETS OUTPUT\n";
    return 2;
  }
  try {
    const fs::path output = fs::absolute(words[2]);
    fs::create_directories(output);
    const Cache cache(CacheFolder(output));
    const Bake bake(fs::absolute(words[1]), output, cache);
    const auto step = [&](const char* name, std::string (Bake::*work)() const) {
      const auto start = std::chrono::steady_clock::now();
      const std::string result = (bake.*work)();
      const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
      std::printf("%-9s %s (%.1f s)\n", name, result.c_str(), time.count());
      std::fflush(stdout);
    };
    step("pictures", &Bake::Pictures);
    step("icon", &Bake::Icon);
    step("sounds", &Bake::Sounds);
    step("fonts", &Bake::Fonts);
    cache.Tidy();
  } catch (const std::exception& error) {
    std::cerr << "bake: " << error.what() << "\n";
    return 1;
  }
}
