#include "battle/board/SimplePool.h"

#include "engine/core/Map.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(PoolMember) {}

Ptr<SimplePool::Pool> SimplePool::PoolOf(const Ref<SceneObject>& prefab, int quantity)
{
    static Map<int, Ptr<Pool>> pools; // by the id of the template, which is never used again
    Ptr<Pool>& pool = pools.Make(prefab->GetUniqueId());
    if (!pool) {
        pool = New<Pool>();
        pool->prefab = prefab;
        pool->inactive.reserve(size_t(quantity));
    }
    return pool;
}

void SimplePool::Init(const Ref<SceneObject>& prefab, int quantity)
{
    if (prefab) PoolOf(prefab, quantity);
}

Ref<SceneObject> SimplePool::Spawn(const Ref<SceneObject>& prefab)
{
    if (!prefab) return nullptr;
    const Ptr<Pool> pool = PoolOf(prefab);
    Ref<SceneObject> object;
    while (!object && !pool->inactive.empty()) { // the scene may have destroyed some of them
        object = pool->inactive.back();
        pool->inactive.pop_back();
    }
    if (!object) {
        object = Instantiate(prefab);
        object->SetName(prefab->GetName() + " (" + std::to_string(pool->nextId++) + ")");
        object->AddComponent<PoolMember>().myPool = pool;
    }
    object->SetActive(true);
    return object;
}

void SimplePool::Despawn(const Ref<SceneObject>& object)
{
    if (!object) return;
    const Ref<PoolMember> member = object->GetComponent<PoolMember>();
    if (!member || !member->myPool) return DestroySoon(object);
    if (!object->IsActiveItself()) return; // parked already
    object->SetActive(false);
    member->myPool->inactive.Add(object);
}

void SimplePool::Preload(const Ref<SceneObject>& prefab, int quantity)
{
    Init(prefab, quantity);
    List<Ref<SceneObject>> objects;
    for (int i = 0; i < quantity; ++i) objects.Add(Spawn(prefab));
    for (const Ref<SceneObject>& object : objects) Despawn(object);
}
