#include "tools/bake/sheet.h"

#include <librsvg/rsvg.h>

#include <cmath>
#include <cstring>
#include <memory>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace quill::bake {

namespace {

struct Rectangle {
  int left, top, right, bottom;
};

template <std::size_t count>
std::optional<std::array<double, count>> Numbers(const char* text) {
  std::array<double, count> numbers;
  std::istringstream in(text);
  for (double& each : numbers)
    if (!(in >> each)) return std::nullopt;
  return numbers;
}

std::array<double, 2> Translation(const pugi::xml_node& group) {
  const char* text = group.attribute("transform").value();
  std::array<double, 2> move{};
  if (*text && std::sscanf(text, "translate(%lf%*[ ,]%lf)", &move[0], &move[1]) < 1)
    throw std::runtime_error(std::string("the transform of \"") + group.attribute("id").value() +
                             "\" must be translate(x y)");
  return move;
}

class Sheet {
 public:
  Sheet(const std::filesystem::path& file, double density) : scale(density / 100) {
    const auto parsed = document.load_file(file.c_str(), pugi::parse_default | pugi::parse_ws_pcdata);
    if (!parsed) throw std::runtime_error(parsed.description());
    const auto box = Numbers<4>(document.child("svg").attribute("viewBox").value());
    if (!box) throw std::runtime_error("the viewBox is missing");
    left = (*box)[0];
    top = (*box)[1];
    viewport = {0, 0, (*box)[2] * scale, (*box)[3] * scale};

    // librsvg reports positions in the size that the root declares, so it must match the size that we render.
    Root().remove_attribute("width");
    Root().remove_attribute("height");
    Root().append_attribute("width") = viewport.width;
    Root().append_attribute("height") = viewport.height;
    std::ostringstream text;
    document.save(text, "", pugi::format_raw);
    const std::string svg = text.str();
    GError* error = nullptr;
    const std::unique_ptr<GInputStream, decltype(&g_object_unref)> stream(
        g_memory_input_stream_new_from_data(svg.data(), static_cast<gssize>(svg.size()), nullptr),
        g_object_unref);
    handle =
        rsvg_handle_new_from_stream_sync(stream.get(), nullptr, RSVG_HANDLE_FLAG_UNLIMITED, nullptr, &error);
    Check(error);
  }
  ~Sheet() {
    if (handle) g_object_unref(handle);
  }
  Sheet(const Sheet&) = delete;

  pugi::xml_node Root() const { return document.child("svg"); }

  std::optional<Picture> Draw(const pugi::xml_node& group) const {
    const std::string id = std::string("#") + group.attribute("id").value();
    const auto [x, y] = Translation(group);
    const double pivotX = (x - left) * scale, pivotY = (y - top) * scale;

    GError* error = nullptr;
    RsvgRectangle ink{};
    rsvg_handle_get_geometry_for_layer(handle, id.c_str(), &viewport, &ink, nullptr, &error);
    Check(error);
    // Puts the pivot on a whole pixel, so that tiles drawn side by side meet without a seam.
    const int before = static_cast<int>(std::ceil(pivotX - std::max(ink.x, 0.0))) + 1;
    const int above = static_cast<int>(std::ceil(pivotY - std::max(ink.y, 0.0))) + 1;
    const int width =
        before + static_cast<int>(std::ceil(std::min(ink.x + ink.width, viewport.width) - pivotX)) + 1;
    const int height =
        above + static_cast<int>(std::ceil(std::min(ink.y + ink.height, viewport.height) - pivotY)) + 1;
    if (width <= 2 || height <= 2) return std::nullopt;

    const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> cairo(cairo_create(surface.get()),
                                                                   cairo_destroy);
    cairo_translate(cairo.get(), before - pivotX, above - pivotY);
    rsvg_handle_render_layer(handle, cairo.get(), id.c_str(), &viewport, &error);
    Check(error);
    return Trim(surface.get(), before, above);
  }

  double scale;

 private:
  static void Check(GError* error) {
    if (!error) return;
    const std::string message = error->message;
    g_error_free(error);
    throw std::runtime_error(message);
  }

  static std::optional<Picture> Trim(cairo_surface_t* surface, int pivotX, int pivotY) {
    cairo_surface_flush(surface);
    const int width = cairo_image_surface_get_width(surface);
    const int height = cairo_image_surface_get_height(surface);
    const auto row = [&](int y) {
      return reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface) +
                                                    y * cairo_image_surface_get_stride(surface));
    };
    Rectangle seen{width, height, 0, 0};
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x)
        if (row(y)[x] >> 24)
          seen = {std::min(seen.left, x), std::min(seen.top, y), std::max(seen.right, x + 1), y + 1};
    if (seen.left >= seen.right) return std::nullopt;

    Picture picture;
    picture.width = seen.right - seen.left;
    picture.height = seen.bottom - seen.top;
    picture.pivot = {static_cast<double>(pivotX - seen.left), static_cast<double>(pivotY - seen.top)};
    picture.pixels.reserve(static_cast<std::size_t>(picture.width) * picture.height);
    for (int y = seen.top; y < seen.bottom; ++y)
      for (int x = seen.left; x < seen.right; ++x) {
        const std::uint32_t argb = row(y)[x];
        picture.pixels.push_back((argb & 0xff00ff00) | (argb >> 16 & 0xff) | (argb & 0xff) << 16);
      }
    return picture;
  }

  pugi::xml_document document;
  RsvgHandle* handle = nullptr;
  RsvgRectangle viewport{};
  double left, top;
};

}  // namespace

std::vector<std::string> SpritesOf(const std::filesystem::path& file) {
  pugi::xml_document document;
  const auto parsed = document.load_file(file.c_str());
  if (!parsed) throw std::runtime_error(file.string() + ": " + parsed.description());
  std::vector<std::string> ids;
  for (const pugi::xml_node& group : document.child("svg").children("g")) {
    const std::string id = group.attribute("id").value();
    if (!id.empty() && id[0] != '_') ids.push_back(id);
  }
  return ids;
}

std::vector<Picture> DrawSheet(const std::filesystem::path& file, const std::vector<std::string>& ids,
                               double density) {
  std::vector<Picture> pictures;
  try {
    const Sheet sheet(file, density);
    for (const std::string& id : ids) {
      const pugi::xml_node group = sheet.Root().find_child_by_attribute("g", "id", id.c_str());
      auto picture = sheet.Draw(group);
      if (!picture) throw std::runtime_error("nothing can be seen of \"" + id + "\"");
      picture->name = id;
      picture->density = density;
      if (const auto slice = Numbers<4>(group.attribute("data-slice").value())) {
        picture->slice = *slice;
        for (double& each : *picture->slice) each *= sheet.scale;
      }
      if (const auto fill = Numbers<2>(group.attribute("data-fill").value())) {
        picture->fill = *fill;
        for (double& each : *picture->fill) each = each * sheet.scale + picture->pivot[0];
      }
      pictures.push_back(std::move(*picture));
    }
  } catch (const std::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
  return pictures;
}

}  // namespace quill::bake
