#pragma once
#include "engine/core/Guard.h"
#include "engine/scene/ComponentClass.h"

void ReportHook(const Component& component, const char* hook); // the exception that is being handled

// Runs a hook of the game; an error ends this hook only.
template <class F> void RunHook(const Component& component, const char* hook, F&& call)
{
    try {
        call();
    } catch (...) {
        ReportHook(component, hook);
    }
}

// The life of objects: when their hooks run, and how they end.
class Life {
public:
    // After an object became active or inactive in the hierarchy, for all below it too.
    static void SwitchOn(SceneObject& top);
    static void SwitchOff(SceneObject& top);
    // Created and enabled hooks of one component, as far as they are due.
    static void Wake(Component& component);
    static void Disable(Component& component);

    static void DestroySoon(Object& object);
    static void DestroyNow(Object& object);
    static void DestroyMarked();
    static void DestroyLater(const Ref<Object>& object, double gameTime);
    // Frees what was destroyed two minutes ago; all at once on a reload. What runs a routine stays.
    static void FreeDestroyed(bool all);

    static void Tell(const SceneObject& object, uint32_t hook); // the hooks for layouts and graphics
    static void TellBelow(const SceneObject& top, uint32_t hook);

private:
    static void Collect(SceneObject& object, bool active, std::vector<Component*>& components);
    static void CollectTree(SceneObject& object, std::vector<SceneObject*>& objects);
    static void DestroyObject(SceneObject& top);
    static void DestroyComponent(Component& component);
    static void End(Component& component);
    static void Bury(Object& object);
};
