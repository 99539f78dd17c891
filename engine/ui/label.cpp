#include "engine/ui/label.h"

#include "engine/object/world.h"
#include "engine/render/draw_list.h"
#include "engine/text/font_face.h"
#include "engine/text/glyph_cache.h"
#include "engine/text/tagged_text.h"
#include "engine/ui/units.h"

namespace quill {

COMPONENT(Label);

namespace {

constexpr double smallestShare = 0.7;  // default minimum size, as a fraction of the largest size

std::string& DefaultFont() {
  static std::string name;
  return name;
}

}  // namespace

Event<Label&> Label::changed;

Label::Label() {
  color = cream;
  touchable = false;
}

void Label::Describe(Type<Label>& type) {
  type.InheritFrom<Graphic>();
  type.AddFields<&Label::text, &Label::font, &Label::size, &Label::minSize, &Label::maxSize,
                 &Label::lineSpacing, &Label::align, &Label::place, &Label::autoSize, &Label::wrap,
                 &Label::rightToLeft, &Label::capitals, &Label::outline>();
}

void Label::SetDefaultFont(std::string name) {
  DefaultFont() = std::move(name);
  for (Label* each : World::FindAll<Label>(true)) each->InvalidateLayout();
}

void Label::SetText(std::string newText) {
  if (text == newText) return;
  text = std::move(newText);
  InvalidateLayout();
}

void Label::SetFont(std::string name) {
  font = std::move(name);
  InvalidateLayout();
}

void Label::SetRightToLeft(bool on) {
  rightToLeft = on;
  InvalidateLayout();
}

void Label::SetAutoSize(bool on) {
  autoSize = on;
  InvalidateLayout();
}

void Label::SetFontSize(double wanted) {
  size = wanted;
  InvalidateLayout();
}

void Label::SetOutline(double em) {
  outline = em;
  pictures.clear();
}

void Label::CapFontSize(double largest) {
  if (std::exchange(limit, largest) != largest) InvalidateLayout();
}

void Label::FreezeSize() {
  if (maxSize <= 0) maxSize = size;  // allows a later FreezeSize() to choose a larger size again
  autoSize = true;
  RedoLayout();
  size = FontSize();
  autoSize = false;
}

double Label::FontSize() const {
  UpdateLayout();
  return fittedFontSize;
}

bool Label::Fits() const {
  constexpr double tolerance = 1;
  const Vec2 needed = Layout().size, available = Frame().Size();
  return needed.x <= available.x + tolerance && needed.y <= available.y + tolerance;
}

std::string Label::ShownText() const { return capitals ? ToCapitals(text) : text; }

TextStyle Label::Style() const {
  TextStyle style;
  style.font = &Font::Get(font.empty() ? DefaultFont() : std::string(font));
  style.size = size;
  style.lineSpacing = lineSpacing;
  style.align = static_cast<TextAlign>(align);
  if (rightToLeft && align == LabelAlign::Left) style.align = TextAlign::Right;
  style.wrap = wrap;
  style.rightToLeft = rightToLeft;
  return style;
}

Vec2 Label::PreferredSize() const {
  TextStyle style = Style();
  style.size = FontSize();
  return LayOutText(ShownText(), style, wrap ? Frame().Size().x : 0).size;
}

void Label::RedoLayout() {
  InvalidateLayout();
  UpdateLayout();
}

const TextLayout& Label::Layout() const {
  UpdateLayout();
  return layout;
}

std::vector<double>& Label::VerticalScaleOfGlyphs() const {
  UpdateLayout();
  return verticalScaleOfGlyphs;
}

void Label::UpdateLayout() const {
  const Vec2 frameSize = Frame().Size();
  if (isLaidOut && laidOutForSize == frameSize) return;
  isLaidOut = true;
  laidOutForSize = frameSize;

  const std::string shown = ShownText();
  TextStyle style = Style();
  if (autoSize) {
    const double largest = LargestSize();
    style.size =
        FitTextSize(shown, style, frameSize, minSize > 0 ? minSize : largest * smallestShare, largest);
  }
  if (limit > 0) style.size = std::min(style.size, limit);
  fittedFontSize = style.size;
  layout = LayOutText(shown, style, frameSize.x);

  // The layout's origin is halfway between the top of the first line's capitals and the last baseline.
  // Alignment to the top and bottom uses the same two lines.
  const Rect frame = Frame().LocalRect();
  Vec2 middle = frame.Center();
  if (place == LabelPlace::Top) middle.y = frame.max.y - layout.inkHeight / 2;
  if (place == LabelPlace::Bottom) middle.y = frame.min.y + layout.inkHeight / 2;
  for (TextGlyph& each : layout.glyphs) each.origin += middle;
  verticalScaleOfGlyphs.assign(layout.glyphs.size(), 1);
  pictures.clear();
  changed.Raise(const_cast<Label&>(*this));
}

// Returns the scale at which to rasterize the glyphs: exactly the visible one, but not a new one for every
// frame of a scale animation.
double Label::ChooseRasterScale(double now, double atRest) const {
  constexpr double farOff = 2;
  const bool stands = std::abs(now - lastDrawnScale) < now * 1e-4;
  lastDrawnScale = now;
  if (stands)
    rasterScale = now;
  else if (rasterScale == 0)
    rasterScale = atRest;
  else if (now > rasterScale * farOff || now < rasterScale / farOff / farOff)
    rasterScale = now;
  return rasterScale;
}

void Label::UpdateGlyphPictures(double scale) const {
  const int clearCount = GlyphCache::ClearCount();
  if (!pictures.empty() && glyphPictureScale == scale && glyphClearCount == clearCount) return;
  glyphPictureScale = scale;
  glyphClearCount = clearCount;
  pictures.clear();
  for (const double grown : {outline * fittedFontSize, 0.0})
    for (const TextGlyph& each : layout.glyphs)
      pictures.push_back(each.face
                             ? GlyphCache::Get(*each.face, each.glyph, fittedFontSize * scale, grown * scale)
                             : CachedGlyph{});
}

void Label::Draw(const UiBrush& brush, const Affine& at) const {
  UpdateLayout();
  if (layout.glyphs.empty()) return;
  const double now = brush.pixelsPerWorldUnit * at.yAxis.Length();
  if (now <= 0) return;
  const double scale = ChooseRasterScale(now, brush.pixelsPerUnit);

  UpdateGlyphPictures(scale);

  const auto draw = [&](std::size_t i, const CachedGlyph& picture, const Color& tint) {
    const TextGlyph& glyph = layout.glyphs[i];
    if (!picture.texture) return;
    const double height = verticalScaleOfGlyphs[i] / scale;
    const Rect area{{picture.area.min.x / scale, picture.area.min.y * height},
                    {picture.area.max.x / scale, picture.area.max.y * height}};
    brush.list.DrawQuad(*picture.texture, picture.uv, {glyph.origin + area.min, glyph.origin + area.max}, at,
                        tint.WithAlpha(tint.a * brush.alpha * color.a));
  };

  // Draw all outlines before all glyphs, so that none covers a neighboring glyph.
  if (outline > 0)
    for (std::size_t i = 0; i < layout.glyphs.size(); ++i)
      if (layout.glyphs[i].face) draw(i, pictures[i], ink);
  for (std::size_t i = 0; i < layout.glyphs.size(); ++i) {
    const TextGlyph& glyph = layout.glyphs[i];
    if (glyph.face) {
      draw(i, pictures[layout.glyphs.size() + i], glyph.color.value_or(color.WithAlpha(1)));
    } else if (const Sprite* sprite = Sprites::Find(glyph.sprite); sprite && sprite->texture) {
      const Vec2 half = Vec2{glyph.advance, glyph.advance * sprite->Size().y / sprite->Size().x} / 2;
      const Vec2 middle = glyph.origin + Vec2{half.x, fittedFontSize * FontFace::capitalHeight / 2};
      brush.list.DrawNineSlice(*sprite, {middle - half, middle + half}, at,
                               Color{}.WithAlpha(brush.alpha * color.a), {}, unitsPerWorldUnit);
    }
  }
}

}  // namespace quill
