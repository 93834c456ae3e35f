#pragma once
#include "engine/core/Math.h"
#include "engine/input/PointerEvent.h"

class Button;
class Transform;

// Shrinks a button while a finger holds it.
class UIButtonScale : public Component, public PointerDownHandler, public PointerUpHandler {
    COMPONENT(UIButtonScale, Component)
public:
    static constexpr int INVALID_POINTER_ID = -666;

    float targetScale = 0.9f;
    float duration = 0.1f; // seconds until it is fully pressed, and back
    int pointerID = INVALID_POINTER_ID;
    List<Ref<Transform>> AdditionalScaleObjects; // shrink with it
    bool onlyScaleAdditionalObjects = false;

    void SetCurrentScaleState(float state);
    void SetAdditionalScaleObjects(const List<Ref<Transform>>& objects) { AdditionalScaleObjects = objects; }

    void OnCreated() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

protected:
    bool TakePointer(const PointerEvent& event); // false when the press is refused

private:
    Vector3 mStoredScale;
    List<Vector3> mAdditionalStoredScale;
    bool mHasBeenStored = false;
    float m_CurrentScaleState = 0;
    Ref<Button> mButtonRoot;
};
