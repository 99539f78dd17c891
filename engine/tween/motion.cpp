// Shakes and paths.
#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>

#include "engine/data/random.h"
#include "engine/tween/run.h"

namespace quill {

namespace {

// The offsets of a shake: from the center through random points on alternating sides of it, and back.
class ShakeCourse {
 public:
  ShakeCourse(const ShakeOptions& shaking, double seconds, Random::Stream chance) {
    const int count = std::max(2, static_cast<int>(shaking.vibrations * seconds));
    double direction = chance.Range(0.0, 360.0);
    stops.push_back({});
    for (int i = 0; i < count - 1; ++i) {
      const double fade = shaking.fadesOut ? 1 - static_cast<double>(i) / count : 1;
      const Vec2 heading = FromAngle(direction);
      stops.push_back({heading.x * shaking.strength.x * fade, heading.y * shaking.strength.y * fade});
      direction += 180 + chance.Range(-shaking.randomness, shaking.randomness);
    }
    stops.push_back({});
  }

  Vec2 At(double share) const {
    const double position = share * static_cast<double>(stops.size() - 1);
    const std::size_t i = std::min(static_cast<std::size_t>(position), stops.size() - 2);
    return Lerp(stops[i], stops[i + 1], Eased(Ease::InOutSine, position - static_cast<double>(i)));
  }

 private:
  std::vector<Vec2> stops;
};

// An RNG seeded with the object's position. Shots can hit a shaking object, such as a tank's exhaust, so the
// shake must not depend on cosmetic effects. The shake must not advance the gameplay RNG either.
Random::Stream StreamSeededBy(Vec2 position) {
  return Random::Stream(std::bit_cast<std::uint64_t>(position.x) ^
                        std::rotl(std::bit_cast<std::uint64_t>(position.y), 32));
}

// Adds the shake to the current value, so that other animations of the object keep working.
Tween Shake(SceneObject& object, double seconds, const ShakeOptions& shaking,
            std::function<void(SceneObject&, Vec2 change)> add) {
  return Tween::Steps(&object, seconds,
                      [&object, shaking, seconds, add = std::move(add), last = Vec2(),
                       course = std::optional<ShakeCourse>()](double share) mutable {
                        if (!course) course.emplace(shaking, seconds, StreamSeededBy(object.Position()));
                        const Vec2 offset = course->At(share);
                        add(object, offset - last);
                        last = offset;
                      })
      .With(Ease::Linear);
}

}  // namespace

// A chain of cubic Bézier curves that can be followed at an even speed.
class TweenCourse {
 public:
  using Piece = std::array<Vec2, 4>;

  explicit TweenCourse(std::vector<Piece> curves) : pieces(std::move(curves)), lengths{0} {
    for (const Piece& piece : pieces) {
      Vec2 before = piece[0];
      for (int i = 1; i <= samples; ++i) {
        const Vec2 next = At(piece, static_cast<double>(i) / samples);
        lengths.push_back(lengths.back() + Distance(before, next));
        before = next;
      }
    }
  }

  // A smooth curve through all points (Catmull-Rom).
  static TweenCourse Through(const std::vector<Vec2>& points) {
    std::vector<Piece> pieces;
    const auto point = [&](std::size_t i) { return points[std::min(i, points.size() - 1)]; };
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
      const Vec2 before = i > 0 ? points[i - 1] : points[0];
      pieces.push_back({points[i], points[i] + (points[i + 1] - before) / 6,
                        points[i + 1] - (point(i + 2) - points[i]) / 6, points[i + 1]});
    }
    return TweenCourse(std::move(pieces));
  }

  double Length() const { return lengths.back(); }

  // Returns the position, and a point slightly ahead for the direction.
  std::pair<Vec2, Vec2> Walk(double share) const {
    const double walked = std::clamp(share, 0.0, 1.0) * Length();
    const auto next = std::upper_bound(lengths.begin() + 1, lengths.end() - 1, walked);
    const double step = *next - *(next - 1);
    const double sample =
        static_cast<double>(next - 1 - lengths.begin()) + (step > 0 ? (walked - *(next - 1)) / step : 0);
    const std::size_t piece = std::min(static_cast<std::size_t>(sample / samples), pieces.size() - 1);
    const double t = sample / samples - static_cast<double>(piece);
    constexpr double little = 1e-3;
    const Vec2 here = At(pieces[piece], t);
    return {here, here + At(pieces[piece], t + little) - At(pieces[piece], t - little)};
  }

 private:
  static constexpr int samples = 24;

  static Vec2 At(const Piece& p, double t) { return quill::Bezier(p[0], p[1], p[2], p[3], t); }

  std::vector<Piece> pieces;
  std::vector<double> lengths;  // distance from the start to each sample
};

Tween Tween::ShakePosition(SceneObject& object, double seconds, const ShakeOptions& shaking) {
  Tween tween = Shake(object, seconds, shaking, [](SceneObject& shaken, Vec2 change) {
    shaken.SetLocalPosition(shaken.LocalPosition() + change);
  });
  tween.run->restores = true;
  return tween;
}

Tween Tween::ShakeAngle(SceneObject& object, double seconds, const ShakeOptions& shaking) {
  Tween tween = Shake(object, seconds, shaking, [](SceneObject& shaken, Vec2 change) {
    shaken.SetLocalAngle(shaken.LocalAngle() + change.x);
  });
  tween.run->restores = true;
  return tween;
}

Tween Tween::ShakeScale(SceneObject& object, double seconds, const ShakeOptions& shaking) {
  Tween tween = Shake(object, seconds, shaking, [](SceneObject& shaken, Vec2 change) {
    shaken.SetLocalScale(shaken.LocalScale() + change);
  });
  tween.run->restores = true;
  return tween;
}

Tween Tween::Punch(SceneObject& object, Vec2 scale, double seconds, int vibrations) {
  Tween tween =
      Steps(&object, seconds, [&object, scale, seconds, vibrations, last = 0.0](double share) mutable {
        const double swings = std::max(1.0, std::floor(vibrations * seconds)) / 2;
        const double now = std::sin(share * swings * 2 * std::numbers::pi) * (1 - share);
        object.SetLocalScale(object.LocalScale() + scale * (now - last));
        last = now;
      });
  tween.run->restores = true;
  return tween.With(Ease::Linear);
}

Tween Tween::Along(SceneObject& object, double seconds, Facing facing, std::function<TweenCourse()> make) {
  // The course is computed when the tween begins, since it starts at the object's position at that time.
  const auto course = std::make_shared<std::optional<TweenCourse>>();
  const auto laid = [course, make = std::move(make)]() -> const TweenCourse& {
    if (!*course) *course = make();
    return **course;
  };
  Tween tween = Steps(&object, seconds, [&object, facing, laid](double share) {
    const auto [position, next] = laid().Walk(share);
    object.SetPosition(position);
    if (facing == Facing::Ahead && next != position) object.SetAngle((next - position).Angle());
  });
  tween.run->distance = [laid] { return laid().Length(); };
  return tween;
}

Tween Tween::Path(SceneObject& object, std::span<const Vec2> points, double seconds, Facing facing) {
  return Along(object, seconds, facing, [&object, points = std::vector<Vec2>(points.begin(), points.end())] {
    std::vector<Vec2> all{object.Position()};
    for (const Vec2 point : points)
      if (point != all.back()) all.push_back(point);
    if (all.size() == 1) all.push_back(all[0]);
    return TweenCourse::Through(all);
  });
}

Tween Tween::Bezier(SceneObject& object, Vec2 handle1, Vec2 handle2, Vec2 to, double seconds) {
  return Along(object, seconds, Facing::Kept, [&object, handle1, handle2, to] {
    return TweenCourse({{object.Position(), handle1, handle2, to}});
  });
}

Tween Tween::HopLocal(SceneObject& object, Vec2 to, double height, int hops, double seconds) {
  return Steps(&object, seconds,
               [&object, to, height, hops, from = std::optional<Vec2>()](double progress) mutable {
                 if (!from) from = object.LocalPosition();
                 const double hop = progress * hops - std::floor(progress * hops);
                 const Vec2 up{0, height * 4 * hop * (1 - hop)};
                 object.SetLocalPosition(progress == 1 ? to : Lerp(*from, to, progress) + up);
               })
      .With(Ease::Linear);
}

}  // namespace quill
