#include "game/play/effects/blast_light.h"

#include <algorithm>
#include <vector>

#include "engine/time/clock.h"

namespace quill {

COMPONENT(BlastLight);

namespace {

std::vector<const BlastLight*> shining;

}  // namespace

void BlastLight::OnStart() {
  start = Time::Now();
  if (std::ranges::any_of(shining, [&](const BlastLight* each) { return each->Outshines(*this); }))
    return Object().SetActive(false);
  shining.push_back(this);
}

void BlastLight::OnDisable() { std::erase(shining, this); }

bool BlastLight::Outshines(const BlastLight& other) const {
  constexpr double atOnce = 0.3, reach = 12;
  return other.start - start < atOnce && Distance(Object().Position(), other.Object().Position()) < reach &&
         Size() >= other.Size();
}

}  // namespace quill
