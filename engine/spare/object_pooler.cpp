#include "engine/spare/object_pooler.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"

namespace quill {

COMPONENT(ObjectPooler);

void ObjectPoolItem::Describe(Type<ObjectPoolItem>& type) {
  type.AddFields<&ObjectPoolItem::objectToPool, &ObjectPoolItem::amountToPool,
                 &ObjectPoolItem::shouldExpand>();
}

void ObjectPooler::Describe(Type<ObjectPooler>& type) { type.AddFields<&ObjectPooler::itemsToPool>(); }

void ObjectPooler::OnCreate() {
  if (Instance() != this) return Object().Destroy();
  World::KeepAcrossScenes(Object());
  for (const ObjectPoolItem& each : itemsToPool) AddObject(each);
  Scenes::Loaded().Add(this, [this](const std::string&) { DeactivateAll(); });
}

int ObjectPooler::AddObject(ObjectPoolItem item) {
  Pool& pool = pools.emplace_back(Pool{std::move(item)});
  for (int i = 0; i < std::max(pool.item.amountToPool, 2); ++i)
    if (SceneObject* made = Make(pool)) made->SetActive(false);
  return static_cast<int>(pools.size()) - 1;
}

SceneObject* ObjectPooler::Make(Pool& pool) {
  SceneObject* made = Assets::Instantiate(pool.item.objectToPool, {.parent = &Object()});
  if (made) pool.objects.emplace_back(made);
  return made;
}

SceneObject* ObjectPooler::GetPooledObject(int objectType, bool isActive) {
  Pool& pool = pools.at(objectType);
  const int size = static_cast<int>(pool.objects.size());
  for (int i = 1; i < size; ++i) {  // all but the object that was reused last
    const int place = (pool.last + i) % size;
    SceneObject* object = pool.objects[place].Get();
    if (!object || object->ActiveInHierarchy()) continue;
    pool.last = place;
    if (isActive) object->SetActive(true);
    return object;
  }
  return pool.item.shouldExpand ? Make(pool) : nullptr;
}

void ObjectPooler::DeactivateAll() const {
  for (const Pool& pool : pools)
    for (const Ref<SceneObject>& each : pool.objects)
      if (each) each->SetActive(false);
}

}  // namespace quill
