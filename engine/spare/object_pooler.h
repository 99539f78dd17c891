// Keeps objects ready that are made over and over. Whoever has done with one switches it off, and it is
// handed out again later. It stays across scenes, and a new scene finds all of them switched off.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/one.h"
#include "engine/object/type.h"

namespace quill {

struct ObjectPoolItem {
  static void Describe(Type<ObjectPoolItem>& type);

  TemplateName objectToPool;
  int amountToPool = 2;      // at least 2
  bool shouldExpand = true;  // makes more when all are in use
};

class ObjectPooler final : public Component, public One<ObjectPooler> {
 public:
  static void Describe(Type<ObjectPooler>& type);

  // By the pool's place in the list. Nothing when all are in use and the pool must not grow; one that had to
  // be made is as its template is.
  SceneObject* GetPooledObject(int objectType, bool isActive);
  int AddObject(ObjectPoolItem item);  // gives the new pool's place

  void OnCreate() override;

 private:
  struct Pool {
    ObjectPoolItem item;
    std::vector<Ref<SceneObject>> objects;
    int last = 0;  // handed out
  };

  SceneObject* Make(Pool& pool);
  void SwitchAllOff() const;

  std::vector<ObjectPoolItem> itemsToPool;
  std::vector<Pool> pools;
};

}  // namespace quill
