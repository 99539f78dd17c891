#include "engine/anim/figure.h"
#include "engine/assets/folders.h"

#include <gtest/gtest.h>

#include "engine/anim/animator.h"
#include "engine/anim/loose_tip.h"
#include "engine/anim/state_behaviour.h"
#include "engine/anim/state_machine.h"
#include "engine/frame.h"
#include "engine/object/fields.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/layers.h"
#include "engine/render/camera.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"

namespace quill {

// A component on the parent of a figure. The figure's clips call its methods.
class Hero : public Component {
 public:
  static void Describe(Type<Hero>& type) { type.AddMethods<&Hero::CanShoot, &Hero::StopPlayer>(); }
  void CanShoot() { story += "c"; }
  void StopPlayer() {
    story += "s";
    GetInChildren<Animator>()->SetFloat("Aim", 1);
  }
  std::string story;
};
COMPONENT(Hero);

class Listener : public StateBehaviour {
 public:
  static void Describe(Type<Listener>& type) { type.InheritFrom<StateBehaviour>(); }
  void OnStateEnter(Animator& animator) override { story += "+" + std::string(animator.StateName()); }
  void OnStateExit(Animator&) override { story += "-"; }
  void OnGroupEnter(Animator&) override { story += "("; }
  void OnGroupExit(Animator&) override { story += ")"; }
  std::string story;
};
COMPONENT(Listener);

class FigureTest : public testing::Test {
 protected:
  void SetUp() override {
    Time::Reset();
    World::Reset();
    StateMachine::pick = [](int) { return 0; };
    Layers::SetCollisionTable(
        *ReadJsonFile(AssetsFolder() / "data/layers.json"));  // limbs don't touch each other
  }
  void TearDown() override {
    World::Reset();
    Layers::Reset();
  }
  static void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds / 0.02); ++i) RunFrame(0.02);
  }
  static SceneObject& Make(const char* text) {
    const Template made("test", Json::parse(text), [](std::string_view) { return nullptr; });
    EXPECT_EQ(made.ErrorCount(), 0);
    return Instantiate(made);
  }
  static SceneObject& MakeHero() {
    return Make(R"({ "fields": { "Hero": {} }, "children": { "Look": {
      "fields": { "Animator": {}, "Figure": { "rig": "player", "dressed": true, "limbLayer": 21 }, "Listener": { "state": "Enter" } },
      "children": { "gun": { "children": { "Muzzle": { "at": [1, 0] } } }, "forearmN": { "layer": 18 } } } } })");
  }
};

TEST_F(FigureTest, TemplateGetsPartsOfItsRigAndKeepsItsOwn) {
  SceneObject& hero = MakeHero();
  const Figure& figure = *hero.GetInChildren<Figure>();
  EXPECT_NE(hero.Find("Look/gun/Muzzle"), nullptr);
  EXPECT_EQ(figure.Part("chest")->Layer(), 21);
  EXPECT_EQ(figure.Part("forearmN")->Layer(), 18);
  EXPECT_EQ(figure.Part("nose"), nullptr);
  EXPECT_EQ(figure.Limbs().size(), 13u);
  for (int piece = 0; piece < 20; ++piece) EXPECT_NE(figure.Piece(piece), nullptr) << piece;
  // The clip's first pose applies immediately: a character that enters starts outside the view.
  EXPECT_NEAR(figure.Part("root")->Position().x, -15, 1e-9);
}

TEST_F(FigureTest, DerivedTemplateInheritsLimbChangesFromItsBase) {
  const auto nothing = [](std::string_view) { return nullptr; };
  Template base("base", Json::parse(R"({ "fields": { "Figure": { "rig": "archer", "limbLayer": 8 } },
    "children": { "forearmN": { "layer": 18 }, "head": { "at": [7, 7] }, "tail": null } })"),
                nothing);
  const Template other("other",
                       Json::parse(R"({ "base": "base", "fields": { "Figure": { "limbLayer": 11 } } })"),
                       [&](std::string_view) { return &base; });
  const SceneObject& figure = other.Prototype();
  EXPECT_EQ(figure.Find("chest")->Layer(), 11);
  EXPECT_EQ(figure.Find("forearmN")->Layer(), 18);
  EXPECT_EQ(figure.Find("head")->LocalPosition(), Vec2(7, 7));
  EXPECT_EQ(figure.Find("tail"), nullptr);
}

TEST_F(FigureTest, PartsOnACanvasAreImagesInCanvasUnits) {
  SceneObject& heart =
      Make(R"({ "fields": { "Figure": { "rig": "Duck", "onCanvas": true }, "Animator": {} } })");
  const SceneObject& head = *heart.Get<Figure>()->Part("head");
  EXPECT_NEAR(head.LocalPosition().y, 106, 5);
  EXPECT_NE(head.Get<UiFrame>(), nullptr);
  EXPECT_NE(heart.Find("item")->Get<Image>(), nullptr);
  EXPECT_FALSE(heart.Find("item")->Get<Image>()->Enabled());
}

TEST_F(FigureTest, ClipsMoveTheFigureAndCallMethods) {
  SceneObject& hero = MakeHero();
  Animator& animator = *hero.GetInChildren<Animator>();
  const Hero& caller = *hero.Get<Hero>();
  Listener& listener = *hero.GetInChildren<Listener>();
  animator.SetInteger("entryState", 0);
  Run(1);
  EXPECT_TRUE(animator.IsInState("Entry"));
  EXPECT_EQ(animator.StateName(), "Enter.Entry");
  EXPECT_NEAR(animator.NormalizedTime() * animator.ClipLength(), 0.98, 0.03);
  EXPECT_EQ(caller.story, "");
  Run(1.5);
  EXPECT_EQ(caller.story, "sc");
  EXPECT_EQ(animator.GetFloat("Aim"), 1);
  EXPECT_EQ(listener.story, "()");

  animator.Play("Base Layer.Enter.Entry", 0.9);  // events before that position are skipped
  Run(0.5);
  EXPECT_EQ(caller.story, "scc");

  const Vec2 head = animator.Object().Find("head")->Position();
  ScopedHold pause = Time::Stop();
  Run(0.3);
  EXPECT_EQ(animator.Object().Find("head")->Position(), head);
  pause.Release();
  animator.SetEnabled(false);
  Run(0.3);
  EXPECT_EQ(animator.Object().Find("head")->Position(), head);
}

// Figures on a canvas are always animated, because their positions aren't world positions. So are figures
// that are moved by their clip, which may bring them into view.
TEST_F(FigureTest, FigureFarOutsideTheViewIsNotAnimated) {
  SceneObject::Create("Camera").Add<Camera>();
  struct Case {
    Vec2 place;
    bool isOnCanvas, walks, moves;  // `walks`: the clip moves the whole figure
  };
  for (const auto& [place, isOnCanvas, walks, moves] : {Case{{0, 0}, false, false, true},
                                                        {{500, 300}, false, false, false},
                                                        {{500, 300}, true, false, true},
                                                        {{500, 300}, false, true, true}}) {
    SceneObject& hero = MakeHero();
    hero.GetInChildren<Animator>()->rootMotion = walks;
    SceneObject& above = SceneObject::Create("Above");
    if (isOnCanvas) above.Add<Canvas>();
    hero.SetParent(&above);
    hero.SetPosition(place);
    const SceneObject& head = *hero.Find("Look/head");
    const Vec2 before = head.LocalPosition();
    Run(0.5);
    EXPECT_EQ(head.LocalPosition() != before, moves) << place.x << ' ' << isOnCanvas << ' ' << walks;
  }
}

// Physics moves the body in steps, while a fast screen draws interpolated positions in between.
TEST_F(FigureTest, ScarfOfAFlyingFigureDoesNotJitter) {
  SceneObject& hero = MakeHero();
  Body& body = hero.Add<Body>();
  body.SetGravityScale(0);
  body.SetVelocity({0, 10});
  const SceneObject& scarf = *hero.Find("Look/tail");
  double angle = 0, turn = 0, jerk = 0;
  for (int picture = 0; picture < 120; ++picture) {
    RunFrame(1.0 / 120);
    const double before = std::exchange(turn, SignedAngle(scarf.LocalAngle() - angle));
    angle = scarf.LocalAngle();
    if (picture > 60) jerk = std::max(jerk, std::abs(turn - before));
  }
  EXPECT_LT(jerk, 0.5);
}

TEST_F(FigureTest, LimbsOfARagdollFallFromTheirCurrentPose) {
  for (const double side : {1.0, -1.0}) {
    SceneObject& hero = MakeHero();
    hero.SetLocalScale({side, 1});
    hero.GetInChildren<Animator>()->SetInteger("entryState", 2);
    Run(0.4);
    Figure& figure = *hero.GetInChildren<Figure>();
    SceneObject& shin = *figure.Part("shinN");
    const Vec2 place = shin.Position();
    const double angle = shin.Angle();
    SceneObject& hat = *figure.Part("helmet");
    hat.SetParent(nullptr);
    figure.BecomeRagdoll({3 * side, 0});
    EXPECT_FALSE(hat.Parent()) << "a helmet that was lost before must not be attached again";
    EXPECT_LT(Distance(shin.Position(), place), 1e-9);
    EXPECT_TRUE(figure.Part("face")->IsSelfOrDescendantOf(*figure.Part("head")));
    LooseTip& scarf = *figure.Part("tail")->Get<LooseTip>();
    Run(0.02);
    EXPECT_LT(Distance(shin.Position(), place), 0.3);
    EXPECT_LT(std::abs(SignedAngle(shin.Angle() - angle)), 20);
    Run(0.5);
    EXPECT_LT(shin.Position().y, place.y - 0.5);
    EXPECT_LT(Distance(shin.Position(), figure.Part("thighN")->Position()), 1.2);
    EXPECT_NEAR(figure.Part("chest")->Get<Body>()->Velocity().x, 3 * side, 2.5);

    const Rig& rig = FigureFile::Load("player")->rig;
    const RigPart::Solid& knee = *rig.parts[rig.FindPart("shinN")].solid;
    for (const double spin : {900, -900}) {
      shin.Get<Body>()->SetAngularVelocity(spin);
      Run(0.2);
      const double bend = SignedAngle(shin.LocalAngle() - figure.Part("thighN")->LocalAngle());
      EXPECT_GT(bend, knee.minAngle - 15) << side;
      EXPECT_LT(bend, knee.maxAngle + 15) << side;
    }

    // When the hero lies on his back, the scarf lies flat below him.
    Body& chest = *figure.Part("chest")->Get<Body>();
    chest.SetKind(BodyType::Static);
    chest.Object().SetAngle(90 * side);
    Run(1);
    EXPECT_NEAR(scarf.Object().World().Direction(scarf.tip.Normalized()).y, 0, 0.01);
    hero.DestroyNow();
  }
}

}  // namespace quill
