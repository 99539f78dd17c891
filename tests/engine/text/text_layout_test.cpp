#include "engine/text/text_layout.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/assets/folders.h"
#include "engine/text/tagged_text.h"
#include "tests/engine/test_folder.h"

namespace quill {
namespace {

std::vector<int> GlyphsPerLine(const TextLayout& layout) {
  std::vector<int> counts(layout.lines);
  for (const TextGlyph& each : layout.glyphs) ++counts[each.line];
  return counts;
}

TEST(TextLayout, BreaksLinesWhereTheLanguageAllows) {
  struct Case {
    const char* text;
    double width;  // in units of the font size
    std::vector<int> glyphs;
  };
  for (const Case& each : {
           Case{"a bbb ccc", 3.7, {4, 3}},
           Case{"a bbb\u00A0ccc", 3.7, {1, 6}},    // the no-break space keeps both words together
           Case{"あいうえお。か", 5.2, {4, 3}},    // a line can't begin with a full stop
           Case{"あい\u200Bうえお", 4.2, {2, 3}},  // phrases separated by U+200B aren't broken
           Case{"aaa bbb ccc ddd", 6.6, {6, 6}},   // no single word is left on the last line
           Case{"bbb bbbb-bbbb", 5.5, {8, 4}},     // a line may break after a hyphen
           Case{"bbb bb-bbbb", 5, {3, 7}},         // no break if fewer than 4 letters precede a hyphen
           Case{"bbb bbbb-bb b", 5.5, {3, 8}},     // no break if fewer than 4 letters follow a hyphen
           Case{"a<br>b\nc", 9, {1, 1, 1}}, Case{"Donaudampfschiff", 2, {16}},  // words are never broken
       }) {
    TextStyle style;
    style.size = 10;
    EXPECT_EQ(GlyphsPerLine(LayOutText(each.text, style, each.width * 10)), each.glyphs) << each.text;
  }
}

TEST(TextLayout, ArabicRunsRightToLeftExceptNumbers) {
  TextStyle style;
  style.font = &Font::Get("Arabic");
  style.rightToLeft = true;
  const TextLayout layout = LayOutText("\u062F 12", style);  // an Arabic letter, then a number
  ASSERT_EQ(layout.glyphs.size(), 3u);
  std::vector<double> places;
  for (const TextGlyph& each : layout.glyphs) places.push_back(each.origin.x);
  EXPECT_TRUE(std::is_sorted(places.begin(), places.end()));
  const TextLayout letter = LayOutText("\u062F", style);
  EXPECT_EQ(layout.glyphs.back().glyph, letter.glyphs[0].glyph);
  // The plus sign is drawn left of the number.
  EXPECT_EQ(LayOutText("\u062F +12", style).glyphs[1].glyph, layout.glyphs[0].glyph);

  style.rightToLeft = false;  // without this setting, the first letter determines the direction
  EXPECT_EQ(LayOutText("\u062F!", style).glyphs.back().glyph, letter.glyphs[0].glyph);
}

TEST(TextLayout, TagsSetColorsAndAreNotShown) {
  const TextLayout layout = LayOutText("a<color=#ff0000>b</color>c <3", {});
  ASSERT_EQ(layout.glyphs.size(), 5u);
  EXPECT_FALSE(layout.glyphs[0].color);
  EXPECT_EQ(layout.glyphs[1].color, (Color{1, 0, 0, 1}));
  EXPECT_FALSE(layout.glyphs[2].color);
}

TEST(TextLayout, CapitalLettersDependOnTheLanguage) {
  EXPECT_EQ(ToCapitals("Spaß <color=red>ёлка</color>"), "SPASS <color=red>ЁЛКА</color>");
  SetTextLanguage("tr_TR");
  EXPECT_EQ(ToCapitals("ilk ışık"), "İLK IŞIK");
  SetTextLanguage("en_US");
}

// Ends the process. The exit code's bits tell whether the glyph was found before (2) and after (1) its font
// file appeared.
[[noreturn]] void LookUpAGlyphBeforeAndAfterItsFontFileIsAdded() {
  const auto all = BakedFolder() / "fonts";
  auto folder = std::make_unique<const TestFolder>();
  const auto add = [&](const char* file) {
    std::filesystem::copy_file(all / file, *folder / "fonts" / file);
  };
  const auto isFound = [] { return LayOutText("日", {}).glyphs.at(0).glyph != 0; };
  std::filesystem::create_directory(*folder / "fonts");
  add("fonts.json");
  add("LilitaOne.ttf");
  SetBakedFolder(*folder);
  const bool before = isFound();
  add("MPlusRounded.ttf");
  const bool after = isFound();
  folder.reset();
  _exit(2 * before + after);
}

TEST(TextLayoutDeathTest, FindsGlyphsOfFontFilesAddedLater) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  EXPECT_EXIT(LookUpAGlyphBeforeAndAfterItsFontFileIsAdded(), testing::ExitedWithCode(1), "");
}

}  // namespace
}  // namespace quill
