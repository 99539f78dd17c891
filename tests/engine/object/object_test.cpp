#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/object/event.h"
#include "engine/object/fields.h"
#include "engine/object/singleton.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"

namespace quill {

namespace {

std::string story;  // for each callback in order: a letter for its kind, then its object's name
const Tag lamp{"Lamp"};

}  // namespace

class Probe : public Component {
 public:
  static void Describe(Type<Probe>& type) {
    type.AddFields<&Probe::strength, &Probe::partner, &Probe::parts>();
    type.AddMethods<&Probe::Fire>();
  }
  void OnCreate() override { Tell('c'); }
  void OnEnable() override { Tell('e'); }
  void OnStart() override { Tell('s'); }
  void OnPhysicsStep() override { Tell('p'); }
  void OnFrame() override { Tell('f'); }
  void OnDisable() override { Tell('d'); }
  void OnDestroy() override { Tell('x'); }
  void Fire() { Tell('!'); }

  double strength = 1;
  Ref<Probe> partner;
  std::vector<Ref<SceneObject>> parts;

 private:
  void Tell(char what) { story += {what, Object().name[0]}; }
};
COMPONENT(Probe);

class StrongProbe : public Probe {};
COMPONENT(StrongProbe);

class Kettle : public Component {
 public:
  static void Describe(Type<Kettle>& type) {
    type.AddChildReferences<&Kettle::probe, &Kettle::holes>();
    type.AddOptionalChildReferences<&Kettle::lid>();
  }
  Ref<Probe> probe;
  std::vector<Ref<SceneObject>> holes;
  Ref<SceneObject> lid;
};

class TeaKettle final : public Kettle {};
COMPONENT(TeaKettle);

class Candle final : public Component, public Singleton<Candle> {};

class Moth final : public Component {
 public:
  void OnCreate() override { goal = Candle::Instance(); }
  Ref<Candle> goal;
};

class ObjectTest : public testing::Test {
 protected:
  void SetUp() override {
    Time::Reset();
    World::Reset();
    story.clear();
  }
  void TearDown() override { World::Reset(); }

  static Template Make(const char* text) { return Template("Test", Json::parse(text), {}); }
};

TEST_F(ObjectTest, CallbacksRunInOrderFromCreationToDestruction) {
  const Template made =
      Make(R"({"name": "a", "fields": {"Probe": {}}, "children": {"b": {"fields": {"Probe": {}}}}})");
  SceneObject& copy = Instantiate(made);
  EXPECT_EQ(copy.name, "a(Clone)");
  RunFrame(0.02);
  copy.Destroy();
  RunFrame(0);
  EXPECT_EQ(story, "cacbeaebsasbpapbfafbfafbdadbxaxb");
}

TEST_F(ObjectTest, InactiveCopyGetsNoCallbacksUntilActivated) {
  const Template made = Make(R"({"name": "a", "active": false, "fields": {"Probe": {"strength": 5}}})");
  SceneObject& copy = Instantiate(made);
  EXPECT_EQ(story, "");
  copy.SetActive(true);
  EXPECT_EQ(story, "caea");
  EXPECT_EQ(copy.Get<Probe>()->strength, 5);

  SceneObject& later = Instantiate(copy, {.active = false});
  EXPECT_EQ(story, "caea");
  EXPECT_TRUE(copy.ActiveSelf());
  copy.tag = later.tag = lamp;
  EXPECT_EQ(World::FindTagged(lamp), std::vector{&copy});
}

TEST_F(ObjectTest, CopyKeepsTheWorldTransform) {
  SceneObject& original = SceneObject::Create("a", &SceneObject::Create("room"));
  original.SetLocalScale({2, -3});
  original.SetAngle(40);
  original.SetPosition({5, 6});
  original.SetDepth(7);
  const SceneObject& copy = Instantiate(original);
  EXPECT_EQ(copy.World(), original.World());
  EXPECT_EQ(copy.Depth(), 7);
}

TEST_F(ObjectTest, SingletonIsFoundFromItsFirstActivationToItsDestruction) {
  SceneObject& room = SceneObject::Create("Room");
  room.SetActive(false);
  const Moth& moth = room.Add<Moth>();
  const Candle& candle = room.Add<Candle>();
  EXPECT_EQ(Candle::Instance(), nullptr);
  room.SetActive(true);
  EXPECT_EQ(moth.goal, &candle) << "a component that is created earlier must find the singleton, too";
  room.SetActive(false);
  EXPECT_EQ(Candle::Instance(), &candle) << "the singleton must also be found while it is inactive";
  SceneObject::Create("Shed").Add<Candle>();
  EXPECT_EQ(Candle::Instance(), &candle);
  room.DestroyNow();
  EXPECT_EQ(Candle::Instance(), nullptr);
}

TEST_F(ObjectTest, ReferencesPointIntoTheCopyAndAreNullAfterDestruction) {
  const Template made = Make(R"({"fields": {"StrongProbe": {"partner": "b/c", "parts": ["b", "./b/c"]}},
                                 "children": {"b": {"children": {"c": {"fields": {"Probe": {}}}}}}})");
  EXPECT_EQ(made.ErrorCount(), 0);
  SceneObject& copy = Instantiate(Instantiate(made));
  const auto* probe = copy.Get<Probe>();
  EXPECT_EQ(probe->partner.Get(), copy.Find("b/c")->Get<Probe>());
  EXPECT_EQ(probe->parts[0].Get(), copy.Find("b"));
  copy.Find("b")->Destroy();
  RunFrame(0);
  EXPECT_FALSE(probe->partner);
  EXPECT_FALSE(probe->parts[1]);
  EXPECT_THROW(probe->partner->Object(), std::runtime_error);
}

TEST_F(ObjectTest, UnsetMembersBindToChildrenOfTheSameName) {
  const Template made = Make(R"({"fields": {"TeaKettle": {}}, "children": {
      "rim": {"children": {"Probe": {"children": {"b": {"fields": {"Probe": {"strength": 3}}}}},
                           "Holes": {"children": {"1": {}, "2": {}}}}}}})");
  EXPECT_EQ(made.ErrorCount(), 0);
  const SceneObject& copy = Instantiate(made);
  const auto* kettle = copy.Get<Kettle>();
  EXPECT_EQ(kettle->probe->strength, 3);
  EXPECT_EQ(kettle->holes.at(1).Get(), copy.Find("rim/Holes/2"));
  EXPECT_FALSE(kettle->lid);

  const Template named = Make(R"({"fields": {"TeaKettle": {"probe": "x", "holes": ["x"]}},
      "children": {"lid": {}, "x": {"fields": {"Probe": {}}}}})");
  EXPECT_EQ(named.ErrorCount(), 0);
  EXPECT_TRUE(named.Prototype().Get<Kettle>()->lid);
  EXPECT_EQ(Make(R"({"fields": {"TeaKettle": {}}, "children": {"Holes": {}}})").ErrorCount(), 2);
}

TEST_F(ObjectTest, EachWrongNameInATemplateCountsAsAFailure) {
  const Template made = Make(
      R"({"fields": {"Probe": {"strenth": 1, "partner": "nobody"}, "Nothing": {}}, "color": 1, "tag": "Lmap"})");
  EXPECT_EQ(made.ErrorCount(), 5);
}

TEST_F(ObjectTest, TemplateOverridesItsBase) {
  const Template base = Make(R"({"name": "base", "tag": "Lamp", "fields": {"Probe": {"strength": 2}},
                                 "children": {"b": {"at": [1, 2]}, "c": {}}})");
  const Template made("Sub", Json::parse(R"({"base": "Test", "fields": {"StrongProbe": {}},
                      "children": {"b": {"turn": 90}, "c": null}})"),
                      [&](std::string_view) { return const_cast<Template*>(&base); });
  const SceneObject& object = made.Prototype();
  EXPECT_EQ(object.name, "Sub");
  EXPECT_EQ(object.tag, lamp);
  EXPECT_EQ(object.Get<Probe>()->strength, 2);
  EXPECT_EQ(object.Children().size(), 1u);
  EXPECT_EQ(object.Child(0)->LocalPosition(), (Vec2{1, 2}));
  EXPECT_EQ(object.Child(0)->LocalAngle(), 90);
}

TEST_F(ObjectTest, MethodsAreCalledByName) {
  SceneObject& object = SceneObject::Create("a");
  auto& probe = object.Add<StrongProbe>();
  story.clear();
  EXPECT_TRUE(CallMethod(probe, "Fire"));
  EXPECT_FALSE(CallMethod(probe, "Sing"));
  EXPECT_EQ(story, "!a");
}

TEST_F(ObjectTest, ChangeOfParentKeepsTheWorldTransformEvenIfMirrored) {
  SceneObject& mirror = SceneObject::Create("mirror");
  mirror.SetPosition({3, 1});
  mirror.SetLocalAngle(30);
  mirror.SetLocalScale({-2, 2});
  SceneObject& object = SceneObject::Create("a");
  object.SetPosition({5, 5});
  object.SetLocalAngle(20);
  const Affine before = object.World();
  for (SceneObject* parent : {&mirror, static_cast<SceneObject*>(nullptr)}) {
    object.SetParent(parent);
    EXPECT_NEAR(Distance(object.World().xAxis, before.xAxis), 0, 1e-9);
    EXPECT_NEAR(Distance(object.World().yAxis, before.yAxis), 0, 1e-9);
    EXPECT_NEAR(Distance(object.Position(), before.origin), 0, 1e-9);
    EXPECT_NEAR(object.Angle(), 20, 1e-9);
  }
}

TEST_F(ObjectTest, ListenersMayChangeWhileAnEventIsRaised) {
  Event<int> event;
  SceneObject& a = SceneObject::Create("a");
  SceneObject& b = SceneObject::Create("b");
  auto& probe = b.Add<Probe>();
  int heard = 0;
  event.Add(&a, [&](int value) {
    heard += value;
    b.DestroyNow();
    event.RemoveAll(&a);
  });
  event.Add(&probe, &Probe::Fire);
  story.clear();
  event.Raise(3);
  event.Raise(3);
  EXPECT_EQ(heard, 3);
  EXPECT_EQ(story.find('!'), std::string::npos);
}

TEST_F(ObjectTest, ListenersAreCalledInTheOrderOfSubscription) {
  Event<> event;
  std::vector<SceneObject*> objects;
  std::string heard;
  for (char name = 'a'; name <= 'z'; ++name) {
    objects.push_back(&SceneObject::Create({name}));
    event.Add(objects.back(), [&heard, name] { heard += name; });
    if ((name - 'a') % 3 == 1) event.RemoveAll(objects.back());
    if ((name - 'a') % 3 == 2) objects.back()->DestroyNow();
  }
  event.Raise();
  EXPECT_EQ(heard, "adgjmpsvy");
}

}  // namespace quill
