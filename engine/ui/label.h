// Draws text in its frame.
#pragma once

#include <string>

#include "engine/assets/names.h"
#include "engine/data/names.h"
#include "engine/object/event.h"
#include "engine/text/glyph_cache.h"
#include "engine/text/text_layout.h"
#include "engine/ui/graphic.h"

namespace quill {

NAMED_ENUM(LabelAlign, Left, Center, Right)
NAMED_ENUM(LabelPlace, Top, Middle, Bottom)

class Label final : public Graphic {
 public:
  static constexpr Color cream{1, 0.957f, 0.863f, 1};
  static constexpr Color ink{0.169f, 0.106f, 0.212f, 1};

  static void Describe(Type<Label>& type);
  Label();

  const std::string& Text() const { return text; }
  void SetText(std::string newText);

  // A font's name, such as "Latin" or "Cyrillic". If empty, the font set by SetDefaultFont() is used.
  void SetFont(std::string name);
  static void SetDefaultFont(std::string name);

  bool RightToLeft() const { return rightToLeft; }
  void SetRightToLeft(bool on);
  void SetOutline(double em);

  // With auto-size, the text gets the largest size between minSize and maxSize at which it fits the frame.
  bool HasAutoSize() const { return autoSize; }
  void SetAutoSize(bool on);
  double FontSize() const;  // as drawn, also with auto-size; lays out the text if necessary
  void SetFontSize(double size);
  void FreezeSize();  // keeps the size that auto-size chooses for the current text

  // The intended font size. CapFontSize() limits it, so that several labels can be made equally large
  // (EvenTexts).
  double LargestSize() const { return maxSize > 0 ? maxSize : size; }
  void CapFontSize(double largest);

  bool Fits() const;  // false if the text overflows its frame even at the smallest size

  Vec2 PreferredSize() const;  // of the text; wrapped at the frame's width if `wrap` is set

  const TextLayout& Layout() const;
  // Stretches each glyph upwards from its baseline by a factor. A new layout resets all factors to 1.
  std::vector<double>& VerticalScaleOfGlyphs() const;
  void RedoLayout();

  // Raised for every label whose text was laid out again.
  static Event<Label&> changed;

  void Draw(const UiBrush& brush, const Affine& transform) const override;

 private:
  TextStyle Style() const;
  std::string ShownText() const;
  void UpdateLayout() const;
  double ChooseRasterScale(double now, double atRest) const;
  void InvalidateLayout() { isLaidOut = false; }
  void UpdateGlyphPictures(double scale) const;

  std::string text;
  FontName font;
  double size = 40;
  double minSize = 0;  // 0 means 70% of the largest size
  double maxSize = 0;  // 0 means `size`
  double limit = 0;    // 0 means no limit
  double lineSpacing = 1;
  LabelAlign align = LabelAlign::Center;
  LabelPlace place = LabelPlace::Middle;
  bool autoSize = true;
  bool wrap = false;
  bool rightToLeft = false;
  bool capitals = false;
  double outline = 0.1;  // width in em

  mutable bool isLaidOut = false;
  mutable double fittedFontSize = 0;
  mutable Vec2 laidOutForSize;
  mutable TextLayout layout;
  mutable std::vector<double> verticalScaleOfGlyphs;
  // In pixels per unit: the scale at which the glyphs are rasterized, and the visible scale when last drawn.
  mutable double rasterScale = 0;
  mutable double lastDrawnScale = 0;
  // Cached pictures: first the outlines of all glyphs, then the glyphs. They are valid for this scale and
  // this GlyphCache::ClearCount().
  mutable std::vector<CachedGlyph> pictures;
  mutable double glyphPictureScale = 0;
  mutable int glyphClearCount = 0;
};

}  // namespace quill
