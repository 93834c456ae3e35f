#pragma once
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// A pool that is filled when the manager starts.
struct PreloadEntry {
    RECORD(PreloadEntry)
    PreloadEntry() = default;
    PreloadEntry(const Ref<SceneObject>& sourceTemplate, int count);

    std::string name;
    Ref<SceneObject> sourceTemplate;
    int count = 0;
};

// Copies of templates that are parked instead of destroyed. A copy carries the name of its pool and returns to it by that name.
class PoolManager : public Component {
    COMPONENT(PoolManager, Component)
public:
    static const Ref<PoolManager>& Instance() { return _instance; }

    // A parked copy, switched on; an empty pool is filled first.
    static Ref<SceneObject> Fetch(const Ref<SceneObject>& source);
    static Ref<SceneObject> Fetch(const Ref<SceneObject>& source, Vector3 position, Quaternion rotation, int maxPool);
    static Ref<SceneObject> Fetch(const Ref<SceneObject>& source, Vector3 position, Quaternion rotation);
    static Ref<SceneObject> Fetch(const std::string& poolName, Vector3 position, Quaternion rotation); // from a pool that holds one
    static Ref<SceneObject> FetchChild(const Ref<SceneObject>& parent, const Ref<SceneObject>& source);
    // Parks it again, or destroys what belongs to no pool.
    static void Release(const Ref<SceneObject>& object);
    static void ReleaseLater(const Ref<SceneObject>& object, float seconds);
    static void RemoveAll(const Ref<SceneObject>& source);

    static void PopulateStore(const Ref<SceneObject>& source, int count) { PopulateStore(source, GetPoolName(source), count); }
    static void PopulateStore(const Ref<SceneObject>& source, const std::string& poolName, int count);
    static std::string GetPoolName(const Ref<SceneObject>& source);
    static std::string ObjectBaseName(const Ref<SceneObject>& object); // without what was put behind it

    static Ref<SceneObject> GOInstantiate(const Ref<SceneObject>& source, Vector3 position, Quaternion rotation);
    static void GODestroy(const Ref<SceneObject>& object, float delay = 0);
    static Ref<SceneObject> GOFind(const std::string& name);

    // Lines of the log that end with the frame: WarnStamp("{0} copies", count).
    template <class... A>
    static void TimeStamp(std::string_view format, const A&... values)
    {
        Stamp(Severity::Info, Format(format, values...));
    }
    template <class... A>
    static void WarnStamp(std::string_view format, const A&... values)
    {
        Stamp(Severity::Warning, Format(format, values...));
    }
    template <class... A>
    static void ErrorStamp(std::string_view format, const A&... values)
    {
        Stamp(Severity::Error, Format(format, values...));
    }

    List<Ref<SceneObject>> objectMasterList;
    Map<std::string, List<Ref<SceneObject>>> objectStore;
    List<PreloadEntry> preload;
    int stackCount = 1;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    static void Stamp(Severity severity, const std::string& text);
    static Ref<SceneObject> Pop(const std::string& poolName);
    static Ref<SceneObject> PopOrMake(const Ref<SceneObject>& source, int refill); // an empty pool gets so many copies
    Routine Preload();
    Routine ReleaseAfter(Ref<SceneObject> object, float seconds);

    static Ref<PoolManager> _instance;
};
