#include "engine/render/mesh_renderer.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/render/lighting.h"
#include "engine/render/texture.h"

namespace quill {

COMPONENT(MeshRenderer);

void MeshRenderer::Describe(Type<MeshRenderer>& type) {
  type.InheritFrom<Renderer>();
  type.AddFields<&MeshRenderer::color>();
}

void MeshRenderer::SetParts(std::vector<Part> newParts) {
  parts = std::move(newParts);
  std::erase_if(parts, [](const Part& each) { return each.vertices.empty(); });
  for (Part& part : parts) {
    const Vec2 first{part.vertices[0].x, part.vertices[0].y};
    part.box = {first, first};
    for (const MeshVertex& corner : part.vertices) part.box.Include({corner.x, corner.y});
  }
  box = parts.empty() ? Rect{} : parts[0].box;
  for (const Part& part : parts) {
    box.Include(part.box.min);
    box.Include(part.box.max);
  }
}

Rect MeshRenderer::Bounds() const { return BoxOf(box, Object().World()); }

void MeshRenderer::Draw(DrawList& list) const {
  const Affine transform = DrawnTransform();
  if (!list.IsVisible(BoxOf(box, transform))) return;
  for (const Part& part : parts) {
    const Color shown = color * part.color;
    if (!part.sprite)
      list.DrawMesh(part.texture ? *part.texture : Texture::White(), part.vertices, part.indices, part.box,
                    transform, shown, material);
    else if (part.sprite->texture)
      list.DrawMesh(*part.sprite->texture, part.vertices, part.indices, part.box, transform, shown, material,
                    part.sprite->uv);
  }
}

void MeshRenderer::DrawRimLight(DrawList& list, const Lighting& light) const {
  Affine transform = DrawnTransform();
  transform.origin += light.toLight;
  if (!list.IsVisible(BoxOf(box, transform))) return;
  for (const Part& part : parts)
    if (!part.sprite && part.texture && part.hasRimLight)
      list.DrawMesh(*part.texture, part.vertices, part.indices, part.box, transform,
                    Color{}.WithAlpha(color.a * light.rimColor.a), {Shader::Flash, 1, light.rimColor});
}

}  // namespace quill
