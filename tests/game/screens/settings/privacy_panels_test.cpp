#include "game/screens/settings/privacy_panels.h"

#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "game/services/start/consent.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class PrivacyPanelsTest : public GameTest {
 protected:
  PrivacyPanelsTest() {
    Device::Open({{"consent", {{"status", "Required"}}}}, {});
    Consent::SetFormScreen(&GDPR::AskForConsent);
    Add<GDPRGoogleNative>();
  }
  ~PrivacyPanelsTest() override {
    Consent::Reset();
    Device::Open(Json::object(), {});
  }

  static void Click(const SceneObject& panel, const char* button) {
    panel.Find(button)->Get<Button>()->Click();
    Play(1);
  }
  static void Answer(const char* button) { Click(*World::FindObject("ConsentPanel(Clone)"), button); }

  static std::string Allowed() {
    std::string names;
    for (const auto& each :
         {Status_Scene::Analytics, Status_Scene::GPGS, Status_Scene::Ads, Status_Scene::PartnerAds})
      names += each.IsAnswered() ? each.IsAllowed() ? "yes " : "no " : "? ";
    return names;
  }
};

TEST_F(PrivacyPanelsTest, AnswersInTheFormAreApplied) {
  Play(0.1);
  Answer("Panel/YesBtn");
  EXPECT_EQ(Allowed(), "yes yes yes yes ");
  SceneObject& panel = *Assets::Instantiate("PrivacyPanel"_template);
  panel.SetActive(true);
  Play(0.1);
  Click(panel, "ConsentBtn");
  Answer("Panel/NoBtn");
  Click(panel, "SubmitBtn");
  EXPECT_EQ(Allowed(), "no no no no ");
}

}  // namespace
}  // namespace quill
