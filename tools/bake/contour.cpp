#include "tools/bake/contour.h"

#include <algorithm>
#include <cmath>

namespace quill::bake {

namespace {

struct Tone {
  float r, g, b;
};

constexpr Tone ink{43, 27, 54};
constexpr float inkReach = 46;      // maximum color distance that still counts as ink
constexpr double lineWidth = 0.13;  // in units; wider ink is a filled area, not a contour
// A softened line has the color of the area beside it, mixed with this share of ink: on the outer contour,
// and on lines inside the picture.
constexpr float outside = 0.26f, inside = 0.5f;

float Distance(const Tone& a, const Tone& b) { return std::hypot(a.r - b.r, a.g - b.g, a.b - b.b); }

Tone Mix(const Tone& a, const Tone& b, float part) {
  return {std::lerp(a.r, b.r, part), std::lerp(a.g, b.g, part), std::lerp(a.b, b.b, part)};
}

class Softener {
 public:
  Softener(Picture& picture, float inner)
      : picture(picture), inner(inner), reach(static_cast<int>(std::ceil(lineWidth * picture.density))) {}

  void Run() {
    const std::vector<std::uint32_t> drawn = picture.pixels;
    Spread(toRim, [&](std::size_t i) { return drawn[i] >> 24 < 128; });
    // Antialiasing mixes ink into the pixels beside a line, so they are recolored together with the line.
    std::vector<bool> isTouched(drawn.size());
    for (int y = 0; y < picture.height; ++y)
      for (int x = 0; x < picture.width; ++x)
        if (IsInk(drawn[At(x, y)]))
          for (int down = -1; down <= 1; ++down)
            for (int right = -1; right <= 1; ++right)
              if (IsWithin(x + right, y + down)) isTouched[At(x + right, y + down)] = true;
    Spread(toFill, [&](std::size_t i) { return drawn[i] >> 24 >= 250 && !isTouched[i]; });

    for (std::size_t i = 0; i < drawn.size(); ++i) {
      if (!isTouched[i] || drawn[i] >> 24 == 0 || toFill[i] < 0) continue;
      const Tone here = ToneOf(drawn[i]), fill = ToneOf(drawn[toFill[i]]);
      const float whole = Distance(fill, ink);
      if (whole < 1) continue;
      const float share = std::min(1.f, Distance(here, fill) / whole);
      Put(i, drawn[i] >> 24, Mix(fill, ink, share * (toRim[i] >= 0 || IsAtBorder(i) ? outside : inner)));
    }
  }

 private:
  std::size_t At(int x, int y) const { return static_cast<std::size_t>(y) * picture.width + x; }
  bool IsWithin(int x, int y) const { return x >= 0 && y >= 0 && x < picture.width && y < picture.height; }
  bool IsAtBorder(std::size_t i) const {
    const int x = static_cast<int>(i) % picture.width, y = static_cast<int>(i) / picture.width;
    return std::min({x, y, picture.width - 1 - x, picture.height - 1 - y}) < reach;
  }

  static Tone ToneOf(std::uint32_t pixel) {
    const float part = std::max(1.f, static_cast<float>(pixel >> 24)) / 255;
    return {(pixel & 255) / part, (pixel >> 8 & 255) / part, (pixel >> 16 & 255) / part};
  }
  static bool IsInk(std::uint32_t pixel) {
    return pixel >> 24 > 100 && Distance(ToneOf(pixel), ink) < inkReach;
  }

  void Put(std::size_t i, std::uint32_t alpha, const Tone& tone) {
    const auto channel = [&](float value) {
      return static_cast<std::uint32_t>(std::clamp(value, 0.f, 255.f) * static_cast<float>(alpha) / 255 +
                                        0.5f);
    };
    picture.pixels[i] = alpha << 24 | channel(tone.b) << 16 | channel(tone.g) << 8 | channel(tone.r);
  }

  // For each pixel, finds the nearest pixel for which `isSource` returns true, or -1 if none is at most
  // `reach` pixels away.
  template <class Test>
  void Spread(std::vector<int>& nearest, Test isSource) const {
    nearest.assign(picture.pixels.size(), -1);
    std::vector<std::size_t> edge, next;
    for (std::size_t i = 0; i < nearest.size(); ++i)
      if (isSource(i)) nearest[i] = static_cast<int>(i), edge.push_back(i);
    for (int step = 0; step < reach; ++step, std::swap(edge, next), next.clear())
      for (const std::size_t i : edge) {
        const int x = static_cast<int>(i) % picture.width, y = static_cast<int>(i) / picture.width;
        for (const auto& [right, down] :
             {std::pair(1, 0), {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}})
          if (IsWithin(x + right, y + down) && nearest[At(x + right, y + down)] < 0) {
            nearest[At(x + right, y + down)] = nearest[i];
            next.push_back(At(x + right, y + down));
          }
      }
  }

  Picture& picture;
  float inner;
  int reach;
  std::vector<int> toRim, toFill;
};

}  // namespace

void SoftenContour(Picture& picture, bool isSign) { Softener(picture, isSign ? 1 : inside).Run(); }

}  // namespace quill::bake
