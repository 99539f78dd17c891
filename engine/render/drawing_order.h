// The list of all live renderers, back to front. It is rebuilt only after a renderer was added, removed,
// moved in the tree or given another order.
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
    // These three are set only for the first entry of a top-level renderer or group.
    int orderInScene = 0;
    int size = 0;                         // number of entries of the renderer or group that starts here
    const SortingGroup* group = nullptr;  // the group that starts here, or null
  };

  static const std::vector<Entry>& BackToFront();
  static const std::vector<SpriteMask*>& Masks();  // as of the last call of BackToFront()

 private:
  static void Collect(const SceneObject& object, std::size_t group, const Renderer* holder);
};

}  // namespace quill
