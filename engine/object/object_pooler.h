// Keeps objects ready that are made over and over, and hands them out again once they are switched off.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"

namespace quill {

struct ObjectPoolItem {
  static void Describe(Type<ObjectPoolItem>& type);
  TemplateName objectToPool;
  int amountToPool = 2;      // at least 2
  bool shouldExpand = true;  // makes more when all are in use
};

class ObjectPooler final : public Singleton<ObjectPooler> {
 public:
  static void Describe(Type<ObjectPooler>& type);

  // Nothing when all are in use and the pool must not grow. One made anew is as its template is.
  SceneObject* GetPooledObject(int objectType, bool isActive);
  const std::vector<Ref<SceneObject>>& GetAllPooledObjects(int objectType) {
    return pools.at(objectType).objects;
  }
  int AddObject(ObjectPoolItem item);  // gives the new pool's number

  void OnCreate() override;

 private:
  struct Filled {
    ObjectPoolItem item;
    std::vector<Ref<SceneObject>> objects;
    int last = 0;  // handed out
  };

  SceneObject* Make(Filled& pool);
  void DeactivateAll();

  std::vector<ObjectPoolItem> itemsToPool;
  std::vector<Filled> pools;
};

}  // namespace quill
