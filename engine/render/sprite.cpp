#include "engine/render/sprite.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/assets/folders.h"
#include "engine/assets/names.h"
#include "engine/assets/scenes.h"
#include "engine/data/json.h"
#include "engine/data/log.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/page_file.h"
#include "engine/render/particle_system.h"
#include "engine/render/screen.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/texture.h"
#include "engine/time/worker.h"
#include "engine/ui/image.h"

namespace quill {

namespace {

// Enough for the smallest figures, which are drawn at two fifths of their resolution.
constexpr int pageMipmaps = 2;

struct Atlas {
  std::vector<std::unique_ptr<Texture>> pages;
  std::map<std::string, std::unique_ptr<Sprite>, std::less<>> sprites;
  std::map<std::string, Sprite, std::less<>> asDrawn;  // the originals of reskinned sprites
  std::map<std::string, std::shared_ptr<Texture>, std::less<>> ownTextures;  // made at run time
  std::set<const Texture*> prepared;  // pages to keep for the scene number `preparedFor`
  int preparedFor = 0;
  bool isBaked = false;
};

// A closed triangle strip around the empty middle of a ring. Its outer edge touches all four sides of the
// picture. `hole` is the radius of the middle relative to the picture's width.
std::vector<Vec2> OutlineOfRing(double hole) {
  constexpr int corners = 12;
  constexpr double step = 360.0 / corners;
  const double outer = 0.5 / FromAngle(step / 2).x;
  std::vector<Vec2> outline;
  for (int i = 0; i <= corners; ++i)
    for (const double radius : {hole, outer})
      outline.push_back(Vec2{0.5, 0.5} + FromAngle((i + 0.5) * step) * radius);
  return outline;
}

void ReadOutline(const Json& text, Vec2 size, Sprite& sprite) {
  if (const auto hole = text.find("hole"); hole != text.end()) {
    sprite.outline = OutlineOfRing(hole->get<double>() / size.x);
    return;
  }
  const auto rows = text.find("rows"), columns = text.find("columns");
  const bool runsDown = rows != text.end();
  if (!runsDown && columns == text.end()) return;
  const std::vector<double> edges = runsDown ? *rows : *columns;
  const double last = static_cast<double>(edges.size() / 2 - 1);
  for (std::size_t i = 0; i < edges.size(); ++i) {
    const double along = static_cast<double>(i / 2) / last;
    sprite.outline.push_back(runsDown ? Vec2{edges[i] / size.x, along} : Vec2{along, edges[i] / size.y});
  }
}

std::unique_ptr<Sprite> ReadSprite(const std::string& name, const Json& text, std::size_t firstPage,
                                   const Atlas& atlas) {
  auto sprite = std::make_unique<Sprite>();
  Texture& page = *atlas.pages.at(firstPage + text.at("page").get<std::size_t>());
  const Json &at = text.at("at"), &size = text.at("size"), &pivot = text.at("pivot");
  const double x = at.at(0), y = at.at(1), width = size.at(0), height = size.at(1);
  const double pivotX = pivot.at(0), pivotY = pivot.at(1), density = text.at("density");
  const Rect all{{}, Vec2(page.Width(), page.Height())};
  if (width <= 0 || height <= 0 || !all.Contains({x, y}) || !all.Contains({x + width, y + height}))
    throw std::runtime_error(name + " is outside its page");
  sprite->name = name;
  sprite->texture = &page;
  sprite->density = density;
  const auto across = [&](double pixel) { return static_cast<float>(pixel / page.Width()); };
  const auto down = [&](double pixel) { return static_cast<float>(pixel / page.Height()); };
  sprite->uv = {across(x), down(y), across(x + width), down(y + height)};
  sprite->box = {Vec2{-pivotX, pivotY - height} / density, Vec2{width - pivotX, pivotY} / density};
  if (const auto slice = text.find("slice"); slice != text.end()) {
    sprite->sliceLeft = slice->at(0).get<double>() / density;
    sprite->sliceTop = slice->at(1).get<double>() / density;
    sprite->sliceRight = slice->at(2).get<double>() / density;
    sprite->sliceBottom = slice->at(3).get<double>() / density;
  }
  if (const auto fill = text.find("fill"); fill != text.end()) {
    sprite->fillFrom = fill->at(0).get<double>() / width;
    sprite->fillTo = fill->at(1).get<double>() / width;
  }
  if (const auto solid = text.find("solid"); solid != text.end()) {
    sprite->solidTop = (pivotY - solid->at(0).get<double>()) / density;
    sprite->solidBottom = (pivotY - solid->at(1).get<double>()) / density;
  }
  ReadOutline(text, {width, height}, *sprite);
  return sprite;
}

void ReadPages(const std::filesystem::path& folder, Atlas& atlas) {
  const auto file = folder / "atlas.json";
  if (!std::filesystem::exists(file)) {
    Log::Warning("No pictures: {} does not exist. Run: ninja -C build baked", file.string());
    return;
  }
  const auto text = ReadJsonFile(file);
  if (!text) return;
  const std::size_t firstPage = atlas.pages.size();
  try {
    for (const Json& page : text->at("pages")) {
      atlas.pages.push_back(std::make_unique<Texture>(page.at("width"), page.at("height"),
                                                      folder / page.at("file").get<std::string>()));
      atlas.pages.back()->SetMipmaps(pageMipmaps);
    }
    for (const auto& [name, sprite] : text->at("sprites").items())
      atlas.sprites.try_emplace(name, ReadSprite(name, sprite, firstPage, atlas));
    atlas.isBaked = true;
  } catch (const std::exception& error) {
    Log::Error("{}: {}", file.string(), error.what());
  }
}

Atlas ReadAtlas() {
  Atlas atlas;
  ReadPages(BakedFolder(), atlas);
  return atlas;
}

Atlas& TheAtlas() {
  // Never destroyed, because a worker thread may still be reading one of its pages when the game quits.
  static Atlas& atlas = *new Atlas(ReadAtlas());
  return atlas;
}

// Reads large pages in pieces, because the web version has no threads and does this between frames.
Routine PreparePages(std::set<Texture*> pages) {
  constexpr int pixelsAtOnce = 512 * 512;
  for (Texture* page : pages) {
    const int width = page->Width();
    const int most = std::max(1, pixelsAtOnce / (width * PageFile::stripRows)) * PageFile::stripRows;
    while (page->HasRowsToLoad()) {
      const int y = page->RowsRead(), rows = std::min(most, page->Height() - y);
      const Picture piece = co_await Worker::Run([=] { return page->ReadFile(0, y, width, rows); });
      if (piece.pixels.empty() || !Screen::IsOpen()) break;
      // Meanwhile, the page may have been freed, or loaded completely because it was drawn.
      if (page->RowsRead() == y) page->UploadNextRows(piece);
    }
  }
}

}  // namespace

bool Sprites::Exists(std::string_view name) {
  const auto& all = TheAtlas().sprites;
  const auto found = all.find(name);
  return found != all.end() && found->second->texture;
}

const Sprite* Sprites::Find(std::string_view name) {
  if (name.empty()) return nullptr;
  Atlas& atlas = TheAtlas();
  const auto found = atlas.sprites.find(name);
  if (found != atlas.sprites.end()) return found->second.get();
  if (atlas.isBaked) Log::Error("There is no sprite \"{}\"", name);
  auto& unknown = atlas.sprites[std::string(name)];
  unknown = std::make_unique<Sprite>();
  unknown->name = name;
  unknown->box = {{-0.5, -0.5}, {0.5, 0.5}};
  return unknown.get();
}

const Sprite* Sprites::Set(const std::string& name, std::shared_ptr<Texture> texture, double density) {
  Atlas& atlas = TheAtlas();
  auto& sprite = atlas.sprites[name];
  if (!sprite) sprite = std::make_unique<Sprite>();
  const Vec2 half = Vec2(texture->Width(), texture->Height()) / density / 2;
  *sprite = {.name = name, .texture = texture.get(), .box = {-half, half}, .density = density};
  atlas.ownTextures[name] = std::move(texture);
  return sprite.get();
}

void Sprites::Reskin(std::string_view sheet, std::string_view as) {
  Atlas& atlas = TheAtlas();
  const std::string start = std::string(sheet) + "/";
  for (auto at = atlas.sprites.lower_bound(start); at != atlas.sprites.end() && at->first.starts_with(start);
       ++at) {
    const auto& [name, sprite] = *at;
    const Sprite& drawn = atlas.asDrawn.try_emplace(name, *sprite).first->second;
    const auto namesake = atlas.sprites.find(std::string(as) + name.substr(sheet.size()));
    *sprite = as == sheet || namesake == atlas.sprites.end() ? drawn : *namesake->second;
  }
}

void Sprites::AddPages(const std::filesystem::path& bakedFolder) { ReadPages(bakedFolder, TheAtlas()); }

void Sprites::Preload(const SceneObject& tree) {
  if (!Screen::IsOpen()) return;
  std::set<Texture*> pages;
  const auto add = [&](const Sprite* sprite) {
    if (sprite && sprite->texture) pages.insert(sprite->texture);
  };
  for (const SpriteRenderer* each : tree.GetAllInChildren<SpriteRenderer>(true)) add(each->sprite);
  for (const Image* each : tree.GetAllInChildren<Image>(!tree.ActiveSelf())) add(each->sprite);
  for (const MeshRenderer* each : tree.GetAllInChildren<MeshRenderer>(true))
    for (const MeshRenderer::Part& part : each->Parts()) add(part.sprite);
  for (const ParticleSystem* each : tree.GetAllInChildren<ParticleSystem>(true)) {
    std::ranges::for_each(each->sprites, add);
    std::ranges::for_each(each->frames, add);
  }
  Atlas& atlas = TheAtlas();
  if (std::exchange(atlas.preparedFor, Scenes::OpenedCount()) != Scenes::OpenedCount())
    atlas.prepared.clear();
  std::erase_if(pages,
                [&](const Texture* each) { return atlas.prepared.contains(each) || !each->IsFileHere(); });
  atlas.prepared.insert(pages.begin(), pages.end());
  static_cast<void>(PreparePages(std::move(pages)));
}

void Sprites::FreeIdlePages() {
  Atlas& atlas = TheAtlas();
  if (atlas.preparedFor != Scenes::OpenedCount()) atlas.prepared.clear();
  for (const auto& page : atlas.pages)
    if (!atlas.prepared.contains(page.get())) page->FreeIfIdle();
}

std::size_t Sprites::LoadedBytes() {
  std::size_t bytes = 0;
  for (const auto& page : TheAtlas().pages)
    if (!page->HasRowsToLoad()) bytes += std::size_t{4} * page->Width() * page->Height();
  return bytes;
}

void FieldTraits<const Sprite*>::Read(const Json& value, const Sprite*& field, ReadContext& context) {
  SpriteName name;
  FieldTraits<SpriteName>::Read(value, name, context);
  field = Sprites::Find(name);
}

}  // namespace quill
