#include "core/Singleton.h"

#include "core/PersistentObject.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"

#include <mutex>

static std::recursive_mutex s_making;
SingletonLock::SingletonLock() { s_making.lock(); }
SingletonLock::~SingletonLock() { s_making.unlock(); }

Component* FindFirstOfClass(const ClassInfo& type)
{
    return FindEvery<Component>().Find([&](const Ref<Component>& component) { return component->GetClass().Is(type); }).get();
}

Component& MakeSurvivor(const ClassInfo& type)
{
    SceneObject& object = SceneObject::Make(std::string(type.Name()) + " (Singleton)");
    SceneManager::KeepThroughLoads(object);
    return object.AddComponent(type);
}

static constexpr Vector3 kOutOfSight(999999, 999999, 999999);

static const Ref<SceneObject>& SharedParent()
{
    static Ref<SceneObject> s_parent;
    if (s_parent) return s_parent;
    s_parent = &SceneObject::Make("ZQXSingletonParent");
    s_parent->GetTransform().SetPosition(kOutOfSight);
    s_parent->AddComponent<PersistentObject>();
    SceneManager::KeepThroughLoads(*s_parent);
    return s_parent;
}

Component& MakeBelowSharedParent(const ClassInfo& type, bool moveToParent)
{
    SceneObject& object = SceneObject::Make("AutomaticallyCreated" + std::string(type.Name()), moveToParent ? SharedParent() : nullptr);
    object.GetTransform().SetPosition(kOutOfSight);
    if (!moveToParent) SceneManager::KeepThroughLoads(object);
    return object.AddComponent(type);
}
