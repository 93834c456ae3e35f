#pragma once
#include "engine/core/Callback.h"
#include "engine/core/ClassInfo.h"
#include "engine/core/List.h"

class ComponentClass;
class Routine;
class RoutineHandle;
class Transform;
struct ComponentKind;

// Whether a search also finds what is switched off.
enum class Inactive { Skip, Include };

// What gives an object its look and its behaviour. Game classes derive from it and override, in public, the hooks
// they need; one that overrides none of the frame hooks costs nothing in a frame.
class Component : public Object {
    COMPONENT(Component, Object)
public:
    // The object on which this sits. Throws MissingReference once it is destroyed.
    SceneObject& GetObject() const;
    Transform& GetTransform() const;

    // Switched off alone, a component has no frame hooks; its routines go on.
    void SetComponentEnabled(bool enabled);
    bool IsComponentEnabled() const { return m_enabled; }
    // Enabled, created, and its object is active in the hierarchy.
    bool IsComponentRunning() const { return m_running; }

    // Look-ups as on SceneObject, from the own object on.
    template <class T>
    Ref<T> GetComponent() const;
    template <class T>
    Ref<T> GetComponentAbove(Inactive inactive = Inactive::Skip) const;
    template <class T>
    Ref<T> GetComponentBelow(Inactive inactive = Inactive::Skip) const;
    template <class T>
    List<Ref<T>> GetComponents() const;
    template <class T>
    List<Ref<T>> GetComponentsAbove(Inactive inactive = Inactive::Skip) const;
    template <class T>
    List<Ref<T>> GetComponentsBelow(Inactive inactive = Inactive::Skip) const;

    // Their bodies stand in Routine.cpp.
    RoutineHandle StartRoutine(Routine routine);
    RoutineHandle StartRoutine(const std::string& operation);
    void StopRoutine(const std::string& operation);
    void StopRoutines();

    virtual void OnCreated() {} // once, when it first becomes active; the fields of its template are filled by then
    virtual void OnEnabled() {}
    virtual void OnFirstFrame() {} // once, before the first frame hook and never inside the call that made it
    virtual void OnFrame() {}
    virtual void OnAfterAnimation() {}
    virtual void OnPhysics() {} // every 0.02 s of game time
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {} // only if OnCreated has run; references within the destroyed tree still read
    virtual void OnAppPause(bool paused) {}
    virtual void OnAppFocus(bool focused) {}
    virtual void OnAppQuit() {}

    // For layouts and graphics, on running components only.
    virtual void OnChildrenChanged() {} // one came, went, moved among the others, changed its size, or was switched on or off
    virtual void OnSizeChanged() {}     // of the own rectangle
    virtual void OnParentChanged() {}   // of the object or of one above it

    ComponentClass& GetComponentClass() const { return *m_class; }
    template <class T>
    static constexpr uint32_t HooksOf();

protected:
    Component() = default;

private:
    friend class ComponentClass;
    friend class HookList;
    friend class Copier;
    friend class Finder;
    friend class Life;
    friend class SceneObject;

    SceneObject* m_object = nullptr;
    ComponentClass* m_class = nullptr;
    uint64_t m_age = 0;       // later ones have larger numbers
    uint32_t m_classSlot = 0; // its place in ComponentClass::live
    uint8_t m_lists = 0;      // one bit for each HookList that holds it
    bool m_enabled = true;
    bool m_running = false;
    bool m_created = false;
    bool m_begun = false;  // its first frame hook has run
    bool m_marked = false; // it is to be destroyed
    bool m_ended = false;  // its destroyed hook has run
    bool m_destroyed = false;
};

// The hooks that a class overrides, one bit for each.
enum ComponentHooks : uint32_t {
    HookCreated = 1,
    HookEnabled = 2,
    HookFirstFrame = 4,
    HookFrame = 8,
    HookAfterAnimation = 16,
    HookPhysics = 32,
    HookDisabled = 64,
    HookDestroyed = 128,
    HookAppPause = 256,
    HookAppFocus = 512,
    HookAppQuit = 1024,
    HookChildrenChanged = 2048,
    HookSizeChanged = 4096,
    HookParentChanged = 8192,
};

template <class T>
constexpr uint32_t Component::HooksOf()
{
    uint32_t hooks = 0;
#define COMPONENT_HOOK(name) \
    if (!std::is_same_v<decltype(&T::On##name), decltype(&Component::On##name)>) hooks |= Hook##name;
    FOR_EACH(COMPONENT_HOOK, Created, Enabled, FirstFrame, Frame, AfterAnimation, Physics, Disabled, Destroyed, AppPause, AppFocus, AppQuit,
        ChildrenChanged, SizeChanged, ParentChanged)
#undef COMPONENT_HOOK
    return hooks;
}

// Nearly every component needs its object, and the look-ups above are defined behind that class.
#include "engine/scene/SceneObject.h"
