#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// Moves or resizes its object on tall screens, each time it is switched on.
class AndroidScreenHelper : public Component {
    COMPONENT(AndroidScreenHelper, Component)
public:
    ENUM_IN_CLASS(ActionType, None = 0, ChangeCanvasScaler, ChangeAnchorsMax, ChangeAnchoredPosition, ChangeOffsetMax,
        ChangeCameraViewPortRect, ChangeRectTransformOffsetMax, ChangeTransformLocalScale, ChangeRectTransformSizeDelta,
        ChangeTransformLocalPosition, ChangeCameraOrthographicSize, ChangeRectTransformSize)
    static constexpr float kKeep = -9999; // leaves the present value

    float x = kKeep, y = kKeep, z = kKeep, x2 = kKeep, y2 = kKeep, width = kKeep, height = kKeep;
    ActionType actionType = ActionType::None;

    virtual void Init();
    void ChangeCanvasScaler();
    void ChangeAnchorsMax();
    void ChangeAnchoredPosition();
    virtual void ChangeOffsetMax();
    void ChangeCameraViewPortRect();
    void ChangeRectTransformOffsetMax() { ChangeOffsetMax(); }
    void ChangeTransformLocalScale();
    void ChangeRectTransformSizeDelta();
    void ChangeTransformLocalPosition();
    void ChangeCameraOrthographicSize();
    virtual void ChangeRectTransformSize();

    void OnEnabled() override { Init(); }

private:
    Vector2 Wanted(Vector2 present) const;
    Vector3 Wanted(Vector3 present) const;
};
