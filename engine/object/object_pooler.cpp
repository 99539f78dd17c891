#include "engine/object/object_pooler.h"

#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"

namespace quill {

COMPONENT(ObjectPooler);

void ObjectPoolItem::Describe(Type<ObjectPoolItem>& type) {
  type.Field("objectToPool", &ObjectPoolItem::objectToPool);
  type.Field("amountToPool", &ObjectPoolItem::amountToPool);
  type.Field("shouldExpand", &ObjectPoolItem::shouldExpand);
}

void ObjectPooler::Describe(Type<ObjectPooler>& type) {
  type.Field("itemsToPool", &ObjectPooler::itemsToPool);
}

void ObjectPooler::OnCreate() {
  Singleton::OnCreate();
  if (Instance() != this) return;
  World::KeepAcrossScenes(Object());
  for (const ObjectPoolItem& each : itemsToPool) AddObject(each);
  Scenes::Loaded().Add(this, [this](const std::string&) { DeactivateAll(); });
}

int ObjectPooler::AddObject(ObjectPoolItem item) {
  Filled& pool = pools.emplace_back(Filled{std::move(item)});
  for (int i = 0; i < std::max(pool.item.amountToPool, 2); ++i)
    if (SceneObject* made = Make(pool)) made->SetActive(false);
  return static_cast<int>(pools.size()) - 1;
}

SceneObject* ObjectPooler::Make(Filled& pool) {
  SceneObject* made = Assets::Instantiate(pool.item.objectToPool, {.parent = &Object()});
  if (made) pool.objects.push_back(made);
  return made;
}

SceneObject* ObjectPooler::GetPooledObject(int objectType, bool isActive) {
  Filled& pool = pools.at(objectType);
  const int size = static_cast<int>(pool.objects.size());
  for (int i = 1; i < size; ++i) {  // the one handed out last has its rest
    const int index = (pool.last + i) % size;
    SceneObject* object = pool.objects[index].Get();
    if (!object || object->ActiveInHierarchy()) continue;
    pool.last = index;
    if (isActive) object->SetActive(true);
    return object;
  }
  return pool.item.shouldExpand ? Make(pool) : nullptr;
}

void ObjectPooler::DeactivateAll() {
  for (Filled& pool : pools)
    for (const Ref<SceneObject>& each : pool.objects)
      if (each) each->SetActive(false);
}

}  // namespace quill
