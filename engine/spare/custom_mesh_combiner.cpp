#include "engine/spare/custom_mesh_combiner.h"

#include <algorithm>

#include "engine/render/mesh_renderer.h"

namespace quill {

COMPONENT(CustomMeshCombiner);

void CustomMeshCombiner::OnStart() {
  const Affine own = Object().World();
  std::vector<MeshRenderer*> meshes = Object().GetAllInChildren<MeshRenderer>();
  std::ranges::stable_sort(meshes, {}, &MeshRenderer::order);
  std::vector<MeshRenderer::Part> combined;
  for (MeshRenderer* each : meshes) {
    const Affine transform = each->Object().World();
    for (MeshRenderer::Part part : each->Parts()) {
      for (MeshVertex& corner : part.vertices) {
        const Vec2 at = own.InversePoint(transform.Point({corner.x, corner.y}));
        corner.x = static_cast<float>(at.x);
        corner.y = static_cast<float>(at.y);
      }
      part.color = part.color * each->color;
      combined.push_back(std::move(part));
    }
    each->SetEnabled(false);
  }
  MeshRenderer* all = Get<MeshRenderer>();
  if (!all) all = &Object().Add<MeshRenderer>();
  all->color = {};
  all->SetParts(std::move(combined));
  all->SetEnabled(true);
}

}  // namespace quill
