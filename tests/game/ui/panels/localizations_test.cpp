#include "game/ui/panels/localizations.h"

#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/object/world.h"
#include "engine/ui/canvas.h"
#include "game/profile/save/storage.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class LocalizationsTest : public GameTest {
 protected:
  void TearDown() override {
    Localizations::ProcessTranslationLoad(LanguageCode::en_US);
    Device::Open({}, {});
    GameTest::TearDown();
  }

  static void SetDevice(const char* language, const char* region) {
    Device::Open({{"facts", {{"language", language}, {"region", region}}}}, {});
  }
};

TEST_F(LocalizationsTest, SavedLanguageOverridesThatOfTheDevice) {
  struct Case {
    const char *language, *region;
    LanguageCode expected;
  };
  for (const Case& each : {Case{"es", "MX", LanguageCode::es_ES}, Case{"pt", "BR", LanguageCode::pt_PT},
                           Case{"zh", "TW", LanguageCode::zh_CN}, Case{"de", "DE", LanguageCode::de_DE},
                           Case{"de", "AT", LanguageCode::de_DE}, Case{"fr", "CA", LanguageCode::fr_FR},
                           Case{"fa", "IR", LanguageCode::fa_FA}, Case{"cs", "CZ", LanguageCode::en_US}}) {
    SetDevice(each.language, each.region);
    Localizations::Init();
    EXPECT_EQ(Localizations::LanguageCode, each.expected) << each.language;
    EXPECT_EQ(Localizations::LanguageID, ToString(each.expected));
  }
  Storage::SetString("LangID", "ru_RU");
  Localizations::Init();
  EXPECT_EQ(Localizations::LanguageCode, LanguageCode::ru_RU);
}

TEST_F(LocalizationsTest, EveryLanguageHasItsTables) {
  const int errors = Log::ErrorCount();
  for (const EnumName& each : NamesOf(LanguageCode::en_US)) {
    Localizations::ProcessTranslationLoad(static_cast<LanguageCode>(each.value));
    EXPECT_FALSE(Localizations::GetTranslation("0000PLAY", "").empty()) << each.name;
    EXPECT_TRUE(Localizations::GetOutfitTranslation("Basic Bazooka")) << each.name;
  }
  EXPECT_EQ(Log::ErrorCount(), errors);
}

// The checker only covers texts in templates, not those that code inserts.
TEST_F(LocalizationsTest, TextsInsertedByCodeFitInEveryLanguage) {
  struct Case {
    TemplateName object;
    const char *label, *id, *param;
  };
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  for (const Case& each : {Case{"MapBubble"_template, "Speech/Text", "00000087", "288"},
                           Case{"MapMage"_template, "Speech/Text", "00000089", ""},
                           Case{"MapShopKeeper"_template, "Speech/Text", "00000090", ""},
                           Case{"LevelDisplay"_template, "Plate/Label", "00000057", "288"},
                           Case{"LevelDisplay"_template, "Plate/Label", "000TRYIN", ""}}) {
    SceneObject& shown = *Assets::Instantiate(each.object, {.parent = &canvas})->Find(each.label);
    shown.Parent()->SetActive(true);
    Label& label = *shown.Get<Label>();
    for (const EnumName& language : NamesOf(LanguageCode::en_US)) {
      Localizations::ProcessTranslationLoad(static_cast<LanguageCode>(language.value));
      Localizations::GetTranslation(each.id, "", &label, false, false, each.param);
      EXPECT_TRUE(label.Fits()) << language.name << ": " << label.Text();
    }
  }
}

TEST_F(LocalizationsTest, TranslationsFillLabelsAndFallBackOnTheDefault) {
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  Label& label = SceneObject::Create("Label", &canvas).Add<Label>();
  Localizations::ProcessTranslationLoad(LanguageCode::ar_AA);
  Localizations::GetTranslation("no such id", "{0} stars", &label, false, false, "3");
  EXPECT_EQ(label.Text(), "3 stars");
  EXPECT_FALSE(label.RightToLeft());
  EXPECT_TRUE(label.HasAutoSize());
  Localizations::GetTranslation("0000PLAY", "Play", &label);
  EXPECT_NE(label.Text(), "Play");
  EXPECT_TRUE(label.RightToLeft());
  EXPECT_FALSE(label.HasAutoSize());
}

}  // namespace
}  // namespace quill
