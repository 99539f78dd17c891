#include "engine/tween/ease.h"

#include <cmath>
#include <numbers>

namespace quill {

namespace {

constexpr double overshoot = 1.70158;
constexpr double overshootBothWays = overshoot * 1.525;

double ElasticIn(double u) {
  constexpr double period = 0.3;
  return -std::exp2(10 * (u - 1)) * std::sin((u - 1 - period / 4) * 2 * std::numbers::pi / period);
}

double BounceOut(double u) {
  constexpr double strength = 7.5625;
  const auto hop = [u](double middle, double low) { return strength * (u - middle) * (u - middle) + low; };
  if (u < 1 / 2.75) return hop(0, 0);
  if (u < 2 / 2.75) return hop(1.5 / 2.75, 0.75);
  if (u < 2.5 / 2.75) return hop(2.25 / 2.75, 0.9375);
  return hop(2.625 / 2.75, 0.984375);
}

template <class Function>
double Out(Function in, double u) {
  return 1 - in(1 - u);
}

template <class Function>
double InOut(Function in, double u) {
  return u < 0.5 ? in(2 * u) / 2 : 1 - in(2 - 2 * u) / 2;
}

double SineIn(double u) { return 1 - std::cos(u * std::numbers::pi / 2); }
double QuadIn(double u) { return u * u; }
double CubicIn(double u) { return u * u * u; }
double ExpoIn(double u) { return u > 0 ? std::exp2(10 * (u - 1)) : 0; }
double BackIn(double u) { return u * u * ((overshoot + 1) * u - overshoot); }
double BackInBothWays(double u) { return u * u * ((overshootBothWays + 1) * u - overshootBothWays); }
double BounceIn(double u) { return 1 - BounceOut(1 - u); }

}  // namespace

double Eased(Ease ease, double u) {
  if (u <= 0) return 0;
  if (u >= 1) return 1;
  switch (ease) {
    case Ease::Linear:
      return u;
    case Ease::InSine:
      return SineIn(u);
    case Ease::OutSine:
      return Out(SineIn, u);
    case Ease::InOutSine:
      return (1 - std::cos(u * std::numbers::pi)) / 2;
    case Ease::InQuad:
      return QuadIn(u);
    case Ease::OutQuad:
      return Out(QuadIn, u);
    case Ease::InOutQuad:
      return InOut(QuadIn, u);
    case Ease::InCubic:
      return CubicIn(u);
    case Ease::OutCubic:
      return Out(CubicIn, u);
    case Ease::InOutCubic:
      return InOut(CubicIn, u);
    case Ease::InExpo:
      return ExpoIn(u);
    case Ease::OutExpo:
      return Out(ExpoIn, u);
    case Ease::InOutExpo:
      return InOut(ExpoIn, u);
    case Ease::InBack:
      return BackIn(u);
    case Ease::OutBack:
      return Out(BackIn, u);
    case Ease::InOutBack:
      return InOut(BackInBothWays, u);
    case Ease::InElastic:
      return ElasticIn(u);
    case Ease::OutElastic:
      return Out(ElasticIn, u);
    case Ease::InOutElastic:
      return InOut(ElasticIn, u);
    case Ease::InBounce:
      return BounceIn(u);
    case Ease::OutBounce:
      return BounceOut(u);
    case Ease::InOutBounce:
      return InOut(BounceIn, u);
  }
  return u;
}

}  // namespace quill
