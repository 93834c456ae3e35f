#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

// Objects of effects that are used again and again, a stack of them for each template.
//
//     Ref<SceneObject> stars = SimplePool::Spawn(starsPrefab);   // active; the caller places it
//     SimplePool::Despawn(stars);
class SimplePool {
public:
    static constexpr int DEFAULT_POOL_SIZE = 3;

    static void Init(const Ref<SceneObject>& prefab, int quantity = DEFAULT_POOL_SIZE); // room for so many, none made yet
    static Ref<SceneObject> Spawn(const Ref<SceneObject>& prefab);
    // Parks it; what no pool has made is destroyed.
    static void Despawn(const Ref<SceneObject>& object);
    static void Preload(const Ref<SceneObject>& prefab, int quantity = 1);

    struct Pool {
        Ref<SceneObject> prefab;
        int nextId = 1;
        List<Ref<SceneObject>> inactive;
    };

private:
    static Ptr<Pool> PoolOf(const Ref<SceneObject>& prefab, int quantity = DEFAULT_POOL_SIZE);
};

// Sits on each object that a pool has made.
class PoolMember : public Component {
    COMPONENT(PoolMember, Component)
public:
    Ptr<SimplePool::Pool> myPool;
};
