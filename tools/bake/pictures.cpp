// Renders the sprites of all art sheets into atlas pages. art/pages.txt assigns each sprite's page and
// resolution.
#include <fnmatch.h>

#include <algorithm>
#include <map>

#include "tools/bake/atlas.h"
#include "tools/bake/bake_context.h"
#include "tools/bake/contour.h"
#include "tools/bake/sheet.h"

namespace quill::bake {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace {

// Increase this when the same sheets should produce different pages; it invalidates the cache.
constexpr int pictureVersion = 14;

// Sprites that share pages.
struct PageGroup {
  struct Part {
    fs::path sheet;
    std::vector<std::string> ids;
    double density;
    bool isScenery;  // scenery gets a softer contour
  };
  std::string name;
  std::vector<Part> parts;
  std::string hash;
};

class Pictures : BakeContext {
 public:
  explicit Pictures(const BakeContext& context) : BakeContext(context) {}

  std::string Bake() const {
    std::vector<PageGroup> groups = Groups();
    std::vector<PageGroup*> missing;
    for (PageGroup& group : groups)
      if (!fs::exists(cache.EntryPath("pages", group.hash))) missing.push_back(&group);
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
    DeleteAllExcept(output / "pages", files);
    WriteAtlas(atlas);
    return std::to_string(atlas["sprites"].size()) + " sprites on " + std::to_string(files.size()) +
           " pages, " + std::to_string(sheets) + " sheets drawn";
  }

 private:
  // Groups the sprites by the pages that pages.txt assigns to them.
  std::vector<PageGroup> Groups() const {
    const auto table = Table(assets / "art/pages.txt");
    const std::set<std::string> scenery = Scenery();
    std::map<std::string, PageGroup> groups;
    for (const fs::path& sheet : FindFiles(assets / "art", ".svg")) {
      const std::string name = SheetName(sheet);
      for (const std::string& id : SpritesOf(sheet)) {
        const auto row = std::ranges::find_if(table, [&](const auto& each) {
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

  // Reads the full names of all scenery sprites from scenery.txt.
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
    RunInParallel(draw);
    RunInParallel(write);
    return static_cast<int>(draw.size());
  }

  // Writes one sprite per line, so that people can read and diff the index.
  void WriteAtlas(const Json& atlas) const {
    std::string text = "{\"pages\":" + atlas["pages"].dump() + ",\n\"sprites\":{";
    const char* separator = "\n";
    for (const auto& [name, sprite] : atlas["sprites"].items()) {
      text += separator + Json(name).dump() + ":" + sprite.dump();
      separator = ",\n";
    }
    WriteFile(output / "atlas.json", text + "}}\n");
  }
};

}  // namespace

std::string BakePictures(const BakeContext& context) { return Pictures(context).Bake(); }

}  // namespace quill::bake
