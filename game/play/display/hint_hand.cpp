#include "game/play/display/hint_hand.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/render/sprite.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"

namespace quill {

COMPONENT(HintHand);

namespace {

constexpr double fade = 0.2, hover = 0.35, hold = 0.5, drag = 0.8;
constexpr Vec2 above{14, -26};  // offset of the hand between two taps
constexpr double dashLength = 36;

}  // namespace

void HintHand::Describe(Type<HintHand>& type) {
  type.AddFields<&HintHand::pull, &HintHand::hand, &HintHand::line, &HintHand::sparks>();
}

void HintHand::OnCreate() {
  rest = hand->Object().LocalPosition();
  raised = hand->sprite;
  pressed = Sprites::Find("ui/hud/hand-down");
  if (pull != Vec2()) CreateDashes();
}

void HintHand::CreateDashes() {
  const int count = static_cast<int>(pull.Length() / dashLength);
  for (int i = 0; i < count; ++i) {
    SceneObject* dash = Assets::Instantiate("PullDash"_template, {.parent = line.Get()});
    if (!dash) return;
    dash->SetLocalPosition(pull * ((i + 0.5) / count));
    dash->SetLocalAngle(pull.Angle());
    dashes.push_back(dash);
  }
}

void HintHand::DrawLine() {
  const double drawn = Distance(hand->Object().LocalPosition(), rest) / pull.Length();
  for (std::size_t i = 0; i < dashes.size(); ++i)
    dashes[i]->SetActive((static_cast<double>(i) + 0.5) / static_cast<double>(dashes.size()) < drawn);
}

void HintHand::OnEnable() {
  Tween::KillAll(hand->Object());
  hand->Object().SetLocalPosition(rest);
  Press(false);
  line->SetActive(false);
  Start(pull == Vec2() ? Tap() : Pull());
}

void HintHand::Press(bool down) {
  hand->sprite = down ? pressed : raised;
  if (sparks) sparks->SetActive(down);
}

Routine HintHand::Tap() {
  for (;;) {
    co_await Tween::MoveLocal(hand->Object(), rest + above, hover).InRealTime();
    co_await Tween::MoveLocal(hand->Object(), rest, fade).With(Ease::InQuad).InRealTime();
    Press(true);
    co_await RealSeconds(fade);
    Press(false);
  }
}

Routine HintHand::Pull() {
  CanvasGroup& all = *hand->Get<CanvasGroup>();  // the hand and what it carries
  for (;;) {
    hand->Object().SetLocalPosition(rest);
    all.SetAlpha(0);
    co_await Tween::Fade(all, 1, fade);
    Press(true);
    DrawLine();
    line->SetActive(true);
    co_await Seconds(fade);
    co_await Tween::MoveLocal(hand->Object(), rest + pull, drag).With(Ease::InOutQuad).EachFrame([this] {
      DrawLine();
    });
    co_await Seconds(hold);
    Press(false);
    line->SetActive(false);
    co_await Seconds(fade);
    co_await Tween::Fade(all, 0, fade);
    co_await Seconds(hover);
  }
}

}  // namespace quill
