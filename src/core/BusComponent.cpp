#include "core/BusComponent.h"
#include "core/PersistentObject.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include <mutex>

DESCRIBE(BusComponent) {}

void BusComponent::Listen(int enumeration, std::vector<Listened> handlers)
{
    std::vector<Listened>& current = m_listened[enumeration];
    m_earlier.insert(m_earlier.end(), current.begin(), current.end());
    current = std::move(handlers);
    for (const Listened& one : current) Bus::Add(std::to_string(one.key), one.handler);
}

void BusComponent::RemoveAllListener()
{
    for (std::vector<Listened>& listened : m_listened) {
        for (const Listened& one : listened) Bus::Remove(std::to_string(one.key), one.handler);
        listened.clear();
    }
}

void BusComponent::OnDestroyed()
{
    RemoveAllListener();
    for (const Listened& one : m_earlier) Bus::Remove(std::to_string(one.key), one.handler);
    m_earlier.clear();
}

void BusComponent::Send(int key, Any data, float delay) { Bus::Send(this, std::to_string(key), std::move(data), delay); }

static std::recursive_mutex s_singletons;
SingletonLock::SingletonLock() { s_singletons.lock(); }
SingletonLock::~SingletonLock() { s_singletons.unlock(); }

Component& MakeSurvivor(const ClassInfo& type)
{
    SceneObject& object = SceneObject::Make(std::string(type.Name()) + " (Singleton)");
    SceneManager::KeepThroughLoads(object);
    return object.AddComponent(type);
}

Component& MakeBelowSharedParent(const ClassInfo& type, bool moveToParent)
{
    static constexpr Vector3 kFarAway(999999, 999999, 999999); // out of every camera's sight
    static Ref<SceneObject> s_parent;
    if (moveToParent && !s_parent) {
        s_parent = &SceneObject::Make("ZQXSingletonParent");
        s_parent->GetTransform().SetPosition(kFarAway);
        s_parent->AddComponent<PersistentObject>();
        SceneManager::KeepThroughLoads(*s_parent);
    }
    SceneObject& object = SceneObject::Make("AutomaticallyCreated" + std::string(type.Name()), moveToParent ? s_parent : nullptr);
    object.GetTransform().SetPosition(kFarAway);
    if (!moveToParent) SceneManager::KeepThroughLoads(object);
    return object.AddComponent(type);
}
