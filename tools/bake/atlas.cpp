#include "tools/bake/atlas.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

#include "engine/render/page_file.h"
#include "tools/bake/cache.h"

namespace quill::bake {

namespace {

constexpr int largestPage = 4096;
constexpr int border = 2;  // pixels around each sprite that repeat its edge: neighbours would shine through
constexpr int column = 4;  // the packer's grid

// Fills a page from above: each sprite goes where it ends highest.
class Page {
 public:
  explicit Page(int width) : width(width), filled(width / column) {}

  bool Place(int spriteWidth, int spriteHeight, int& x, int& y) {
    const int columns = (spriteWidth + column - 1) / column;
    int best = largestPage + 1 - spriteHeight, at = -1;
    for (int i = 0; i + columns <= static_cast<int>(filled.size()); ++i) {
      const int top = *std::max_element(filled.begin() + i, filled.begin() + i + columns);
      if (top >= best) continue;
      best = top;
      at = i;
    }
    if (at < 0) return false;
    x = at * column;
    y = best;
    std::fill_n(filled.begin() + at, columns, best + spriteHeight);
    height = std::max(height, best + spriteHeight);
    return true;
  }

  void Draw(const Picture& picture, int left, int top) {
    pixels.resize(static_cast<std::size_t>(width) * height);
    for (int y = -border; y < picture.height + border; ++y)
      for (int x = -border; x < picture.width + border; ++x)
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
  int page, x, y;
};

struct Layout {
  std::vector<Page> pages;
  std::vector<Spot> spots;

  double Area() const {
    double area = 0;
    for (const Page& page : pages) area += static_cast<double>(page.width) * page.height;
    return area;
  }
};

Layout Arrange(const std::vector<Picture>& pictures, int width) {
  std::vector<std::size_t> order(pictures.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(),
                   [&](auto a, auto b) { return pictures[a].height > pictures[b].height; });
  Layout layout{{}, std::vector<Spot>(pictures.size())};
  for (const std::size_t i : order) {
    const int spriteWidth = pictures[i].width + 2 * border, spriteHeight = pictures[i].height + 2 * border;
    Spot& spot = layout.spots[i];
    for (spot.page = 0;; ++spot.page) {
      if (spot.page == static_cast<int>(layout.pages.size())) layout.pages.emplace_back(width);
      if (layout.pages[spot.page].Place(spriteWidth, spriteHeight, spot.x, spot.y)) break;
    }
  }
  return layout;
}

// The fewest pages, and among those the smallest.
Layout BestLayout(const std::vector<Picture>& pictures) {
  int widest = 0;
  for (const Picture& each : pictures) {
    widest = std::max(widest, each.width + 2 * border);
    if (std::max(each.width, each.height) + 2 * border > largestPage)
      throw std::runtime_error(each.name + ": larger than a page");
  }
  std::optional<Layout> best;
  constexpr int step = 128;
  for (int width = (widest + step - 1) / step * step; width <= largestPage; width += step) {
    Layout layout = Arrange(pictures, width);
    if (!best || layout.pages.size() < best->pages.size() ||
        (layout.pages.size() == best->pages.size() && layout.Area() < best->Area()))
      best = std::move(layout);
  }
  return std::move(*best);
}

double Short(double value) { return std::round(value * 100) / 100; }

}  // namespace

nlohmann::ordered_json WritePages(const std::filesystem::path& folder, const std::string& name,
                                  const std::vector<Picture>& pictures) {
  auto [pages, spots] = BestLayout(pictures);
  auto index = nlohmann::ordered_json::object();
  for (std::size_t i = 0; i < pictures.size(); ++i) {
    const Picture& picture = pictures[i];
    const Spot& spot = spots[i];
    pages[spot.page].Draw(picture, spot.x + border, spot.y + border);
    auto& entry = index["sprites"][picture.name];
    entry = {{"page", spot.page},
             {"at", {spot.x + border, spot.y + border}},
             {"size", {picture.width, picture.height}},
             {"pivot", picture.pivot},
             {"density", picture.density}};
    if (picture.slice)
      for (const double each : *picture.slice) entry["slice"].push_back(Short(each));
    if (picture.fill)
      for (const double each : *picture.fill) entry["fill"].push_back(Short(each));
  }
  for (std::size_t i = 0; i < pages.size(); ++i) {
    const Page& page = pages[i];
    const std::string file = name + "-" + std::to_string(i) + ".zst";
    WriteFile(folder / file, PageFile::Pack(reinterpret_cast<const std::uint8_t*>(page.pixels.data()),
                                            page.width, page.height));
    index["pages"].push_back({{"file", file}, {"width", page.width}, {"height", page.height}});
  }
  return index;
}

}  // namespace quill::bake
