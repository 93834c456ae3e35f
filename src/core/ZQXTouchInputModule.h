#pragma once
#include "engine/input/InputModule.h"

// How touches reach the UI: not at all while input is locked, the screens are changing or a question has just come by itself, and one
// finger at a time.
class ZQXTouchInputModule : public InputModule {
    COMPONENT(ZQXTouchInputModule, InputModule)
public:
    ZQXTouchInputModule() { allowMultiTouch = false; }
    void Process() override;
    bool IsLocked() const override;
    bool HearsWhileLocked(const Ref<SceneObject>& touched) const override; // buttons tagged "NeverLocked", while no screen changes
    bool HearsPress(const Ref<SceneObject>& touched, Vector2 place) const override;
    bool HearsKey(const Ref<SceneObject>& chosen) override;

protected:
    void ProcessTouchPress(PointerEvent& event, bool pressed, bool released) override;
};
