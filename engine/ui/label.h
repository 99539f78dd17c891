// Shows text in its frame.
#pragma once

#include <string>

#include "engine/assets/names.h"
#include "engine/data/names.h"
#include "engine/object/event.h"
#include "engine/text/glyph_pictures.h"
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

  // "Latin", "Cyrillic" …; empty: the font for all texts, see SetDefaultFont.
  void SetFont(std::string name);
  static void SetDefaultFont(std::string name);

  bool RightToLeft() const { return rightToLeft; }
  void SetRightToLeft(bool on);
  void SetOutline(double em);

  // With auto-size on, the text takes the largest size between minSize and maxSize that fits the frame.
  bool AutoSize() const { return autoSize; }
  void SetAutoSize(bool on);
  double FontSize() const;  // as drawn, the automatic one included; lays the text out if need be
  void SetFontSize(double size);
  void FreezeSize();  // keeps the size that auto-size chooses now, whatever text follows

  // What it is meant to have, and a lower limit on which neighbours agreed.
  double LargestSize() const { return maxSize > 0 ? maxSize : size; }
  void SetLimit(double size);

  bool Fits() const;  // false when the text is larger than its frame even at its smallest size

  Vec2 PreferredSize() const;  // of the text, unwrapped where wrapping is off

  const TextLayout& Layout() const;
  // By how much each glyph is stretched upwards from its baseline. A new layout sets all back to 1.
  std::vector<double>& GlyphHeights() const;
  void Rebuild();

  // Raised for every label whose glyphs were placed anew.
  static Event<Label&> changed;

  void Draw(const UiBrush& brush, const Affine& place) const override;

 private:
  TextStyle Style() const;
  std::string ShownText() const;
  void LayOut() const;
  double ScaleToDrawAt(double now, double atRest) const;
  void Forget() { isLaidOut = false; }
  void FindPictures(double scale) const;

  std::string text;
  FontName font;
  double size = 40;
  double minSize = 0;  // 0: 70 % of the largest
  double maxSize = 0;  // 0: size
  double limit = 0;    // 0: none
  double lineSpacing = 1;
  LabelAlign align = LabelAlign::Center;
  LabelPlace place = LabelPlace::Middle;
  bool autoSize = true;
  bool wrap = false;
  bool rightToLeft = false;
  bool capitals = false;
  double outline = 0.1;  // how far it reaches, in em

  mutable bool isLaidOut = false;
  mutable double chosenSize = 0;
  mutable Vec2 laidOutFor;
  mutable TextLayout layout;
  mutable std::vector<double> glyphHeights;
  // In pixels a unit: at which scale the glyphs are drawn, and how large they were last time.
  mutable double drawnScale = 0;
  mutable double lastScale = 0;
  // Of all outlines, then of all glyphs, and what they were found for.
  mutable std::vector<GlyphPicture> pictures;
  mutable double picturesScale = 0;
  mutable int picturesTidied = 0;
};

}  // namespace quill
