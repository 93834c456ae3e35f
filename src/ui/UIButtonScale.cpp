#include "ui/UIButtonScale.h"

#include "core/OptionalFields.h"
#include "engine/input/Input.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"

DESCRIBE(UIButtonScale)
{
    FIELDS(targetScale)
    OPTIONAL_FIELDS(duration, onlyScaleAdditionalObjects, AdditionalScaleObjects)
}

void UIButtonScale::OnCreated() { mButtonRoot = GetComponent<Button>(); }

void UIButtonScale::SetCurrentScaleState(float state)
{
    m_CurrentScaleState = std::clamp(state, 0.0f, 1.0f);
    if (!mHasBeenStored) return;
    float scale = 1 + (targetScale - 1) * m_CurrentScaleState;
    if (!onlyScaleAdditionalObjects) GetTransform().SetLocalScale(mStoredScale * scale);
    for (size_t i = 0; i < std::min(AdditionalScaleObjects.size(), mAdditionalStoredScale.size()); ++i) {
        if (AdditionalScaleObjects[i]) AdditionalScaleObjects[i]->SetLocalScale(mAdditionalStoredScale[i] * scale);
    }
}

void UIButtonScale::OnDisabled()
{
    SetCurrentScaleState(0);
    mHasBeenStored = false;
}

bool UIButtonScale::TakePointer(const PointerEvent& event)
{
    if (pointerID != INVALID_POINTER_ID || (mButtonRoot && !mButtonRoot->IsInteractable())) return false;
    if (!std::exchange(mHasBeenStored, true)) {
        mStoredScale = GetTransform().GetLocalScale();
        mAdditionalStoredScale.clear();
        for (const Ref<Transform>& object : AdditionalScaleObjects) {
            mAdditionalStoredScale.Add(object ? object->GetLocalScale() : Vector3(1, 1, 1));
        }
    }
    pointerID = event.pointerId;
    return true;
}

void UIButtonScale::OnPointerDown(PointerEvent& event) { TakePointer(event); }

void UIButtonScale::OnPointerUp(PointerEvent& event)
{
    if (event.pointerId == pointerID) pointerID = INVALID_POINTER_ID;
}

void UIButtonScale::OnFrame()
{
    // A release does not arrive while input is locked.
    if (pointerID < 0 || pointerID >= Input::Touches().Count()) pointerID = INVALID_POINTER_ID;
    bool isDown = pointerID != INVALID_POINTER_ID;
    if (m_CurrentScaleState == (isDown ? 1.0f : 0.0f)) return;
    float step = duration == 0 ? 1 : Clock::GameDelta() / duration;
    SetCurrentScaleState(m_CurrentScaleState + (isDown ? step : -step));
}
