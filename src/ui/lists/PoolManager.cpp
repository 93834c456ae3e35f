#include "ui/lists/PoolManager.h"

#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"

DESCRIBE(PreloadEntry) { FIELDS(name, sourceTemplate, count) }

DESCRIBE(PoolManager)
{
    FIELDS(stackCount)
    OPTIONAL_FIELDS(preload)
}

Ref<PoolManager> PoolManager::_instance;

void PoolManager::Stamp(Severity severity, const std::string& text)
{
    Log(severity, Format("{0} @ {1}", text, Clock::FrameCount()), "PoolManager");
}

PreloadEntry::PreloadEntry(const Ref<SceneObject>& sourceTemplate, int count)
    : name(sourceTemplate->GetName()), sourceTemplate(sourceTemplate), count(count)
{
}

void PoolManager::OnCreated()
{
    if (_instance) DestroySoon(this);
    else _instance = this;
}

void PoolManager::OnDestroyed()
{
    if (_instance.get() == this) _instance = nullptr;
}

void PoolManager::OnFirstFrame() { StartRoutine(Preload()); }

// One template per frame.
Routine PoolManager::Preload()
{
    co_await NextFrame();
    for (size_t i = 0; i < preload.size(); ++i) {
        const PreloadEntry entry = preload[i];
        if (!entry.sourceTemplate) {
            LogWarning("A preload entry without a template at " + GetObject().GetName());
            continue;
        }
        PopulateStore(entry.sourceTemplate, entry.count);
        co_await NextFrame();
    }
}

// ---- Taking and giving back

std::string PoolManager::GetPoolName(const Ref<SceneObject>& source)
{
    return source->GetName() + "[" + std::to_string(source->GetUniqueId()) + "](Pool)";
}

std::string PoolManager::ObjectBaseName(const Ref<SceneObject>& object)
{
    const std::string& name = object->GetName();
    return name.substr(0, name.find_first_of("(["));
}

void PoolManager::PopulateStore(const Ref<SceneObject>& source, const std::string& poolName, int count)
{
    SceneObject& manager = _instance->GetObject();
    for (int i = 0; i < count; ++i) {
        Ref<SceneObject> copy = Instantiate(source, &manager);
        copy->SetName(poolName);
        copy->SetActive(false);
        _instance->objectMasterList.Add(copy);
        _instance->objectStore.Make(poolName).Add(copy);
    }
    _instance->objectStore.Make(poolName);
}

// A copy may have been destroyed while it was parked.
Ref<SceneObject> PoolManager::Pop(const std::string& poolName)
{
    List<Ref<SceneObject>>* parked = _instance->objectStore.Find(poolName);
    while (parked && !parked->empty()) {
        Ref<SceneObject> copy = parked->back();
        parked->RemoveAt(parked->size() - 1);
        if (copy) return copy;
    }
    return nullptr;
}

Ref<SceneObject> PoolManager::PopOrMake(const Ref<SceneObject>& source, int refill)
{
    const std::string poolName = GetPoolName(source);
    if (const Ref<SceneObject> copy = Pop(poolName)) return copy;
    PopulateStore(source, poolName, std::max(refill, 1));
    return Pop(poolName);
}

Ref<SceneObject> PoolManager::Fetch(const Ref<SceneObject>& source)
{
    const Ref<SceneObject> copy = PopOrMake(source, _instance->stackCount);
    copy->SetActive(true);
    return copy;
}

static Ref<SceneObject> PlaceFree(const Ref<SceneObject>& copy, Vector3 position, Quaternion rotation)
{
    copy->GetTransform().SetPosition(position);
    copy->GetTransform().SetRotation(rotation);
    copy->SetParent(nullptr);
    copy->SetActive(true);
    return copy;
}

Ref<SceneObject> PoolManager::Fetch(const Ref<SceneObject>& source, Vector3 position, Quaternion rotation, int maxPool)
{
    return PlaceFree(PopOrMake(source, maxPool > 0 ? maxPool : _instance->stackCount), position, rotation);
}

Ref<SceneObject> PoolManager::Fetch(const Ref<SceneObject>& source, Vector3 position, Quaternion rotation)
{
    return Fetch(source, position, rotation, _instance->stackCount);
}

Ref<SceneObject> PoolManager::Fetch(const std::string& poolName, Vector3 position, Quaternion rotation)
{
    Ref<SceneObject> copy = Pop(poolName);
    return copy ? PlaceFree(copy, position, rotation) : nullptr;
}

Ref<SceneObject> PoolManager::FetchChild(const Ref<SceneObject>& parent, const Ref<SceneObject>& source)
{
    Ref<SceneObject> copy = Fetch(source);
    if (!parent) return copy;
    copy->SetParent(parent, Keep::Local);
    copy->GetTransform().SetLocalPosition({});
    copy->GetTransform().SetLocalRotation({});
    copy->GetTransform().SetLocalScale({1, 1, 1});
    copy->SetLayer(parent->GetLayer());
    return copy;
}

void PoolManager::Release(const Ref<SceneObject>& object)
{
    if (!object) return;
    List<Ref<SceneObject>>* pool = _instance->objectStore.Find(object->GetName());
    if (!pool) {
        DestroySoon(object);
        return;
    }
    if (pool->Contains(object)) return; // twice would hand it out twice
    object->SetActive(false);
    object->SetParent(&_instance->GetObject());
    pool->Add(object);
}

void PoolManager::ReleaseLater(const Ref<SceneObject>& object, float seconds)
{
    if (_instance) _instance->StartRoutine(_instance->ReleaseAfter(object, seconds));
}

Routine PoolManager::ReleaseAfter(Ref<SceneObject> object, float seconds)
{
    co_await Seconds(seconds);
    Release(object);
}

void PoolManager::RemoveAll(const Ref<SceneObject>& source)
{
    if (!source) return;
    std::string poolName = GetPoolName(source);
    for (const Ref<SceneObject>& copy : _instance->objectStore.Get(poolName)) DestroySoon(copy);
    _instance->objectStore.Remove(poolName);
}

Ref<SceneObject> PoolManager::GOInstantiate(const Ref<SceneObject>& source, Vector3 position, Quaternion rotation)
{
    return Instantiate(source, position, rotation);
}

void PoolManager::GODestroy(const Ref<SceneObject>& object, float delay)
{
    if (delay > 0) DestroySoon(object, delay);
    else DestroySoon(object);
}

Ref<SceneObject> PoolManager::GOFind(const std::string& name) { return FindObject(name); }
