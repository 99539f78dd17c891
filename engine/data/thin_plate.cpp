#include "engine/data/thin_plate.h"

#include <cmath>
#include <utility>

namespace quill {

namespace {

double Kernel(Vec2 offset) {
  const double square = offset.LengthSquared();
  return square > 0 ? square * std::log(square) : 0;
}

}  // namespace

ThinPlate::ThinPlate(std::span<const Vec2> all) : points(all.begin(), all.end()) {
  const std::size_t count = points.size(), size = count + 3;
  std::vector<double> left(size * size), right(size * size);
  for (std::size_t row = 0; row < count; ++row) {
    for (std::size_t i = 0; i < count; ++i) left[row * size + i] = Kernel(points[row] - points[i]);
    const double flat[]{1, points[row].x, points[row].y};
    for (std::size_t i = 0; i < 3; ++i)
      left[row * size + count + i] = left[(count + i) * size + row] = flat[i];
  }
  for (std::size_t i = 0; i < size; ++i) right[i * size + i] = 1;

  for (std::size_t column = 0; column < size; ++column) {
    std::size_t best = column;
    for (std::size_t row = column; row < size; ++row)
      if (std::abs(left[row * size + column]) > std::abs(left[best * size + column])) best = row;
    for (std::size_t i = 0; i < size; ++i) {
      std::swap(left[best * size + i], left[column * size + i]);
      std::swap(right[best * size + i], right[column * size + i]);
    }
    const double scale = 1 / left[column * size + column];
    for (std::size_t i = 0; i < size; ++i) {
      left[column * size + i] *= scale;
      right[column * size + i] *= scale;
    }
    for (std::size_t row = 0; row < size; ++row) {
      const double part = row == column ? 0 : left[row * size + column];
      if (part == 0) continue;
      for (std::size_t i = 0; i < size; ++i) {
        left[row * size + i] -= part * left[column * size + i];
        right[row * size + i] -= part * right[column * size + i];
      }
    }
  }
  inverse = std::move(right);
}

std::vector<double> ThinPlate::WeightsAt(Vec2 position) const {
  const std::size_t count = points.size(), size = count + 3;
  std::vector<double> near;
  for (const Vec2 each : points) near.push_back(Kernel(position - each));
  near.insert(near.end(), {1, position.x, position.y});
  std::vector<double> pulls(count);
  for (std::size_t i = 0; i < count; ++i)
    for (std::size_t k = 0; k < size; ++k) pulls[i] += inverse[i * size + k] * near[k];
  return pulls;
}

}  // namespace quill
