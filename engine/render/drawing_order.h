// All living renderers from back to front. Sorted anew only when one came, went, moved within the tree or
// changed its order.
#pragma once

#include <vector>

namespace quill {

class Renderer;
class SceneObject;
class SortingGroup;
class SpriteMask;

class DrawingOrder {
 public:
  struct Entry {
    Renderer* renderer;
    int order;
    // Of the renderer or the group that begins here in the scene; a group's other entries have none.
    int orderInScene = 0;
    int size = 0;
    const SortingGroup* group = nullptr;  // that begins here
  };

  static const std::vector<Entry>& BackToFront();
  static const std::vector<SpriteMask*>& Masks();  // of the list last asked for

 private:
  static void Collect(const SceneObject& object, std::size_t group, const Renderer* holder);
};

}  // namespace quill
