#include "game/play/view/crowd.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/render/sorting_group.h"
#include "engine/time/clock.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(Crowd);

namespace {

// Enemies overlap if their chests are this close. A giant's chest is too high to overlap with a soldier's.
constexpr Vec2 reach{3.6, 2};
constexpr Color rim{1, 0.97f, 0.88f, 0.9f}, noRim = rim.WithAlpha(0);
constexpr Color shade{0.82f, 0.76f, 0.88f, 1}, deepShade{0.7f, 0.62f, 0.78f, 1};
constexpr double changeTime = 0.15;  // seconds

struct Member {
  const Enemy* who;
  SortingGroup* figure;
  Vec2 chest;
};

// Among enemies with the same sort order, later ones are drawn in front.
std::vector<Member> EnemiesOfCurrentStage() {
  std::vector<Member> all;
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* stage = level ? level->GetCurrentStage() : nullptr;
  if (!stage) return all;
  for (const Ref<Enemy>& each : stage->stageEnemies)
    if (SortingGroup* figure = each ? each->GetInChildren<SortingGroup>() : nullptr)
      all.push_back({each.Get(), figure, each->Middle()});
  return all;
}

bool AreOverlapping(const Member& a, const Member& b) {
  const Vec2 offset = a.chest - b.chest;
  return &a != &b && !a.who->isDead && !b.who->isDead && a.figure->order == b.figure->order &&
         std::abs(offset.x) < reach.x && std::abs(offset.y) < reach.y;
}

}  // namespace

void Crowd::OnLateFrame() {
  const double part = std::min(1.0, Time::Delta() / changeTime);
  const std::vector<Member> all = EnemiesOfCurrentStage();
  for (const Member& each : all) {
    const auto isBeside = [&](const Member& other) { return AreOverlapping(each, other); };
    const auto before = std::count_if(all.begin() + (&each - all.data()), all.end(), isBeside);
    const Color shadeNow = before == 0 ? Color{} : before == 1 ? shade : deepShade;
    each.figure->shade = Lerp(each.figure->shade, shadeNow, part);
    each.figure->rim = Lerp(each.figure->rim, std::ranges::any_of(all, isBeside) ? rim : noRim, part);
  }
}

}  // namespace quill
