// Reuses objects that are needed again and again. To return an object to the pool, deactivate it. The pool is
// kept across scenes, but opening a scene deactivates all pooled objects.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"

namespace quill {

struct ObjectPoolItem {
  static void Describe(Type<ObjectPoolItem>& type);

  TemplateName objectToPool;
  int amountToPool = 2;      // number of objects created at the start, at least 2
  bool shouldExpand = true;  // creates more objects when all are in use
};

class ObjectPooler final : public Component, public Singleton<ObjectPooler> {
 public:
  static void Describe(Type<ObjectPooler>& type);

  // `objectType` is the index of the pool. Returns null when all objects are in use and the pool can't grow.
  // A new object is active if its template is, whatever `isActive` says.
  SceneObject* GetPooledObject(int objectType, bool isActive);
  int AddObject(ObjectPoolItem item);  // returns the index of the new pool

  void OnCreate() override;

 private:
  struct Pool {
    ObjectPoolItem item;
    std::vector<Ref<SceneObject>> objects;
    int last = 0;  // index of the object that was reused last
  };

  SceneObject* Make(Pool& pool);
  void DeactivateAll() const;

  std::vector<ObjectPoolItem> itemsToPool;
  std::vector<Pool> pools;
};

}  // namespace quill
