#include "engine/spare/warped_text.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(WarpedText);

void WarpedText::Describe(Type<WarpedText>& type) {
  type.AddFields<&WarpedText::text, &WarpedText::vertexCurve, &WarpedText::yCurveScaling>();
}

void WarpedText::OnEnable() {
  if (!text) text = Get<Label>();
  Label::changed.Add(this, &WarpedText::ReactToTextChanged);
  ScaleText();
}

void WarpedText::OnDisable() {
  Label::changed.Remove(this, &WarpedText::ReactToTextChanged);
  if (text) text->RedoLayout();
}

void WarpedText::ReactToTextChanged(Label& changed) {
  if (&changed == text.Get()) ScaleText();
}

void WarpedText::ScaleText() {
  if (!text) return;
  const auto& glyphs = text->Layout().glyphs;
  if (glyphs.empty()) return;
  const double left = glyphs.front().origin.x, right = glyphs.back().origin.x + glyphs.back().advance;
  for (std::size_t i = 0; i < glyphs.size(); ++i) {
    const double middle = glyphs[i].origin.x + glyphs[i].advance / 2;
    text->VerticalScaleOfGlyphs()[i] = vertexCurve.At((middle - left) / (right - left)) * yCurveScaling;
  }
}

}  // namespace quill
