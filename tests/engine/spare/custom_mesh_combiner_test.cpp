#include "engine/spare/custom_mesh_combiner.h"

#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/render/mesh_renderer.h"

namespace quill {
namespace {

TEST(CustomMeshCombinerTest, ManyMeshesBecomeOneThatMovesAsAWhole) {
  World::Reset();
  SceneObject& heap = SceneObject::Create("Heap");
  heap.SetPosition({100, 0});
  const auto addStone = [&heap](Vec2 at) -> MeshRenderer& {
    SceneObject& stone = SceneObject::Create("Stone");
    stone.SetParent(&heap);
    stone.SetLocalPosition(at);
    auto& mesh = stone.Add<MeshRenderer>();
    mesh.SetParts({{.vertices = {{0, 0}, {1, 0}, {0, 1}}, .indices = {0, 1, 2}}});
    return mesh;
  };
  const MeshRenderer& left = addStone({-5, 0});
  const MeshRenderer& right = addStone({5, 2});
  heap.Add<CustomMeshCombiner>();
  RunFrame(0.02);

  EXPECT_FALSE(left.Enabled() || right.Enabled());
  const auto* all = heap.Get<MeshRenderer>();
  ASSERT_TRUE(all);
  EXPECT_EQ(all->Bounds(), (Rect{{95, 0}, {106, 3}}));
  heap.SetPosition({0, 0});
  EXPECT_EQ(all->Bounds(), (Rect{{-5, 0}, {6, 3}}));
  World::Reset();
}

}  // namespace
}  // namespace quill
