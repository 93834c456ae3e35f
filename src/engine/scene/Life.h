#pragma once
#include "engine/core/Guard.h"
#include "engine/scene/ComponentClass.h"

void ReportHook(const Component& component, const char* hook); // the exception that is being handled

// Runs a hook of the game; an error ends this hook only.
template <class F>
void RunHook(const Component& component, const char* hook, F&& call)
{
    try {
        call();
    } catch (...) {
        ReportHook(component, hook);
    }
}

// The life of objects and components: when their hooks run, and how they end. For the scene's own files; game code uses
// SetActive, DestroySoon and DestroyNow.
class Life {
public:
    // An object has become active or inactive in the hierarchy, and with it what is below.
    static void SwitchOn(SceneObject& top) { SwitchOn(std::vector<SceneObject*>{&top}); }
    static void SwitchOn(const std::vector<SceneObject*>& tops);
    static void SwitchOff(SceneObject& top);
    static void Wake(Component& component); // created and enabled hooks, as far as they are due
    static void Disable(Component& component);
    static void RunFirstFrames();

    // HookChildrenChanged, HookSizeChanged or HookParentChanged on the running components.
    static void Tell(const SceneObject& object, uint32_t hook);
    static void TellBelow(const SceneObject& top, uint32_t hook);

    static void MarkForEnd(Object& objectOrComponent);
    static void EndLater(const Ref<Object>& objectOrComponent, double gameTime);
    static void End(Object& objectOrComponent);
    static void EndMarked();
    static void EndPlace(Component& transform) { Drop(transform); } // for a transform that another one has replaced

    // The memory of what has ended stays for a while, since late replies still read it; that of a running routine as long
    // as it runs.
    enum class Free { Old, All };
    static void FreeEnded(Free which);

    static bool IsEarlier(const Component* a, const Component* b) { return a->m_age < b->m_age; }

private:
    static void JoinFrames(Component& component);
    static void EndTree(SceneObject& top);
    static void EndComponent(Component& component);
    static void RunDestroyed(Component& component);
    static void Drop(Component& component); // from now on references read none
    static void Bury(Object& object);       // keeps its memory until FreeEnded
};
