#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/system/Hook.h"

#include <map>

struct Touch;

// Turns touches, mouse and keys into events. The game derives its own to swallow input or to limit it to one finger.
class InputModule : public Component {
    COMPONENT(InputModule, Component)
public:
    // Once per frame.
    virtual void Process();
    // While true, nobody hears anything, but those for whom HearsWhileLocked says so. A finger that is lifted meanwhile lets go.
    virtual bool IsLocked() const { return false; }
    virtual bool HearsWhileLocked(const Ref<SceneObject>& touched) const { return false; }
    virtual bool HearsPress(const Ref<SceneObject>& touched, Vector2 place) const { return true; } // else this finger can only drag
    virtual bool HearsKey(const Ref<SceneObject>& chosen) { return true; } // the return key or the space bar, which press it

    bool allowMultiTouch = true;
    static Hook<SceneObject&> onTap; // before the object itself hears of the click

protected:
    // False when there was none.
    virtual bool ProcessTouchEvents();
    virtual void ProcessTouchPress(PointerEvent& event, bool pressed, bool released);
    virtual void ProcessMouse();

    bool SendUpdateToSelected();
    bool SendMoveToSelected();
    bool SendSubmitToSelected();

    // The event of a pointer, which lasts from its press, or from the mouse's first move, until it is let go.
    PointerEvent& GetPointer(int id);
    void ProcessMove(PointerEvent& event);
    void ProcessDrag(PointerEvent& event);

private:
    bool LetsPass(const Touch& touch);
    void Press(PointerEvent& event);
    void Release(PointerEvent& event);
    void Enter(PointerEvent& event, const Ref<SceneObject>& object);
    void ProcessButton(int button);

    std::map<int, PointerEvent> m_pointers;
    Ref<SceneObject> m_lastPressed;
    float m_lastPressTime = 0;
    int m_clickCount = 0;
    int m_restingFrames = 0; // since the mouse has moved
};
