#pragma once
#include "engine/input/PointerEvent.h"

class InputModule;

// Lets the pointer reach what it stands for. Switched off, touches go to what lies behind.
class RayCaster : public Component {
    COMPONENT(RayCaster, Component)
};

// The graphics of the canvas on its object, and of canvases below it that have no ray-caster of their own.
class CanvasRayCaster : public RayCaster {
    COMPONENT(CanvasRayCaster, RayCaster)
};

// The 3D colliders that the camera on its object sees.
class ColliderRayCaster : public RayCaster {
    COMPONENT(ColliderRayCaster, RayCaster)
};

// Brings pointer and keys to the objects of all scenes. Its input module, a component of the same object, decides how;
// the game may put its own in place of the standard one.
class EventSystem : public Component {
    COMPONENT(EventSystem, Component)
public:
    // The one that runs; made when there is none.
    static EventSystem& Current();

    InputModule& GetModule();
    template <class Module>
    Module& UseModule()
    {
        RemoveModules();
        s_makeModule = [](SceneObject& object) -> InputModule& { return object.AddComponent<Module>(); };
        return GetObject().AddComponent<Module>();
    }

    Ref<SceneObject> GetSelected() const { return m_selected; }
    void Select(const Ref<SceneObject>& object);

    // Everything under a point that catches touches, UI and 3D, the front-most first.
    List<RayHit> RayCastAll(Vector2 screenPoint) const;
    RayHit RayCast(Vector2 screenPoint) const;
    bool IsOverUI(Vector2 screenPoint) const;

    float dragThreshold = 10; // pixels; a shorter way is a click
    bool sendsNavigation = true;

    void OnEnabled() override;

private:
    void RemoveModules();

    // What the game has chosen stays its choice when the object is made anew, as after a reload.
    static inline InputModule& (*s_makeModule)(SceneObject& object) = nullptr;

    Ref<SceneObject> m_selected;
};
