#include "tools/bake/atlas.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

#include "engine/render/page_file.h"
#include "tools/bake/cache.h"
#include "tools/bake/outline.h"

namespace quill::bake {

namespace {

constexpr int largestPage = 4096;
constexpr int border = 2;  // pixels that repeat a sprite's edge, so that filtering doesn't blend in neighbors
constexpr int grid = 4;    // aligns sprites, so that no two share a pixel on a page scaled down to a quarter

// The game loads and unloads whole pages. So each large picture gets a page of its own, while small ones
// share a page with their neighbors on the sheet, which are mostly visible together. Even smaller pages would
// save little memory and cost more draw calls.
constexpr int largePicture = 256 * 256;
constexpr int fullPage = 512 * 512;

// The space that a picture takes up on a page, including its border.
int WidthOf(const Picture& picture) { return (picture.width + 2 * border + grid - 1) / grid * grid; }
int HeightOf(const Picture& picture) { return (picture.height + 2 * border + grid - 1) / grid * grid; }
int AreaOf(const Picture& picture) { return WidthOf(picture) * HeightOf(picture); }

// Packs sprites from top to bottom: each goes to the column where its lower edge ends up highest.
class Page {
 public:
  explicit Page(int width) : width(width), filled(width / grid) {}

  bool Place(int spriteWidth, int spriteHeight, int& x, int& y) {
    const int columns = spriteWidth / grid;
    int best = largestPage + 1 - spriteHeight, at = -1;
    for (int i = 0; i + columns <= static_cast<int>(filled.size()); ++i) {
      const int top = *std::max_element(filled.begin() + i, filled.begin() + i + columns);
      if (top >= best) continue;
      best = top;
      at = i;
    }
    if (at < 0) return false;
    x = at * grid;
    y = best;
    std::fill_n(filled.begin() + at, columns, best + spriteHeight);
    height = std::max(height, best + spriteHeight);
    return true;
  }

  void Draw(const Picture& picture, int left, int top) {
    pixels.resize(static_cast<std::size_t>(width) * height);
    for (int y = -border; y < HeightOf(picture) - border; ++y)
      for (int x = -border; x < WidthOf(picture) - border; ++x)
        pixels[static_cast<std::size_t>(top + y) * width + left + x] =
            picture.pixels[static_cast<std::size_t>(std::clamp(y, 0, picture.height - 1)) * picture.width +
                           std::clamp(x, 0, picture.width - 1)];
  }

  int width;
  int height = 0;
  std::vector<std::uint32_t> pixels;

 private:
  std::vector<int> filled;
};

struct Spot {
  int x, y;
};

struct Layout {
  Page page;
  std::vector<Spot> spots;

  int Area() const { return page.width * page.height; }
};

std::vector<std::vector<const Picture*>> DistributeOverPages(const std::vector<Picture>& pictures) {
  std::vector<std::vector<const Picture*>> pages, large;
  int filled = fullPage;
  for (const Picture& each : pictures) {
    if (AreaOf(each) > largePicture) {
      large.push_back({&each});
      continue;
    }
    if (filled + AreaOf(each) > fullPage) {
      pages.emplace_back();
      filled = 0;
    }
    filled += AreaOf(each);
    pages.back().push_back(&each);
  }
  pages.insert(pages.end(), large.begin(), large.end());
  return pages;
}

std::optional<Layout> Arrange(const std::vector<const Picture*>& pictures, int width) {
  std::vector<std::size_t> order(pictures.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, [&](auto a, auto b) { return pictures[a]->height > pictures[b]->height; });
  Layout layout{Page(width), std::vector<Spot>(pictures.size())};
  for (const std::size_t i : order)
    if (!layout.page.Place(WidthOf(*pictures[i]), HeightOf(*pictures[i]), layout.spots[i].x,
                           layout.spots[i].y))
      return std::nullopt;
  return layout;
}

Layout SmallestLayout(const std::vector<const Picture*>& pictures) {
  int widest = 0;
  for (const Picture* each : pictures) {
    widest = std::max(widest, WidthOf(*each));
    if (std::max(WidthOf(*each), HeightOf(*each)) > largestPage)
      throw std::runtime_error(each->name + ": larger than a page");
  }
  std::optional<Layout> best;
  constexpr int step = 32;
  for (int width = widest; width <= largestPage; width += step) {
    auto layout = Arrange(pictures, width);
    if (layout && (!best || layout->Area() < best->Area())) best = std::move(layout);
    if (pictures.size() == 1) break;
  }
  return std::move(*best);
}

double Short(double value) { return std::round(value * 100) / 100; }

}  // namespace

nlohmann::ordered_json WritePages(const std::filesystem::path& folder, const std::string& name,
                                  const std::vector<Picture>& pictures) {
  auto index = nlohmann::ordered_json::object();
  int number = 0;
  for (const std::vector<const Picture*>& shared : DistributeOverPages(pictures)) {
    auto [page, spots] = SmallestLayout(shared);
    for (std::size_t i = 0; i < shared.size(); ++i) {
      const Picture& picture = *shared[i];
      const int x = spots[i].x + border, y = spots[i].y + border;
      page.Draw(picture, x, y);
      auto& entry = index["sprites"][picture.name];
      entry = {{"page", number},
               {"at", {x, y}},
               {"size", {picture.width, picture.height}},
               {"pivot", picture.pivot},
               {"density", picture.density}};
      if (picture.slice)
        for (const double each : *picture.slice) entry["slice"].push_back(Short(each));
      if (picture.fill)
        for (const double each : *picture.fill) entry["fill"].push_back(Short(each));
      if (const auto hole = RadiusOfHoleInRing(picture))
        entry["hole"] = *hole;
      else if (const auto outline = OutlineOf(picture))
        entry[outline->isVertical ? "rows" : "columns"] = outline->edges;
      if (const auto solid = SolidRowsOf(picture)) entry["solid"] = *solid;
    }
    const std::string file = name + "-" + std::to_string(number++) + ".zst";
    WriteFile(folder / file, PageFile::Pack(reinterpret_cast<const std::uint8_t*>(page.pixels.data()),
                                            page.width, page.height));
    index["pages"].push_back({{"file", file}, {"width", page.width}, {"height", page.height}});
  }
  return index;
}

}  // namespace quill::bake
