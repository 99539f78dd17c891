// Shows text in its frame.
#pragma once

#include <string>

#include "engine/data/names.h"
#include "engine/object/event.h"
#include "engine/text/text_layout.h"
#include "engine/ui/graphic.h"

namespace quill {

NAMED_ENUM(LabelAlign, Left, Center, Right)
NAMED_ENUM(LabelPlace, Top, Middle, Bottom)

class Label final : public Graphic {
 public:
  static void Describe(Type<Label>& type);
  Label() { touchable = false; }

  const std::string& Text() const { return text; }
  void SetText(std::string newText);

  // "Latin", "Cyrillic" …; empty: the font for all texts, see SetDefaultFont.
  const std::string& FontName() const { return font; }
  void SetFont(std::string name);
  static void SetDefaultFont(std::string name);

  bool RightToLeft() const { return rightToLeft; }
  void SetRightToLeft(bool on);
  void SetCapitals(bool on);
  void SetWrap(bool on);

  // With auto-size on, the text takes the largest size between minSize and maxSize that fits the frame.
  bool AutoSize() const { return autoSize; }
  void SetAutoSize(bool on);
  double FontSize() const;  // as drawn, the automatic one included; lays the text out if need be
  void SetFontSize(double size);
  void SetMaxSize(double size);
  void FreezeSize();  // keeps the size that auto-size chooses now, whatever text follows

  Vec2 PreferredSize() const;  // of the text, unwrapped where wrapping is off

  // The placed glyphs in the frame's own coordinates. Effects may move their corners until the next change.
  struct Quad {
    std::array<Vec2, 4> corners;  // lower left, upper left, upper right, lower right
    double baseline;
    Rect ink;  // of the glyph about its origin, in em
    std::size_t glyph;
  };
  std::vector<Quad>& Quads() const;
  const TextLayout& Layout() const;
  void Rebuild();  // lays out anew, which undoes effects

  // Raised for every label whose glyphs were placed anew.
  static Event<Label&> changed;

  void Draw(DrawList& list, const Affine& place, const Color& tint) const override;

 private:
  void LayOut() const;
  void Forget() { isLaidOut = false; }

  std::string text;
  std::string font;
  double size = 40;
  double minSize = 0;  // 0: 70 % of the largest
  double maxSize = 0;  // 0: size
  double lineSpacing = 1;
  double letterSpacing = 0;
  LabelAlign align = LabelAlign::Center;
  LabelPlace place = LabelPlace::Middle;
  bool autoSize = true;
  bool wrap = false;
  bool rightToLeft = false;
  bool capitals = false;
  bool tags = true;
  Color ink;             // of the outline
  double outline = 0.1;  // on each side, in em

  mutable bool isLaidOut = false;
  mutable double chosenSize = 0;
  mutable Vec2 laidOutFor;
  mutable TextLayout layout;
  mutable std::vector<Quad> quads;
};

}  // namespace quill
