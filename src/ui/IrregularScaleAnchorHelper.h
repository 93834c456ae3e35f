#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class RectTransform;

// Keeps the margins of its rectangle in proportion to a parent that changes its size.
class IrregularScaleAnchorHelper : public Component {
    COMPONENT(IrregularScaleAnchorHelper, Component)
public:
    float initialLeft = 0, initialTop = 0, initialRight = 0, initialBottom = 0;
    float scaleDifX = 1, scaleDifY = 1;
    Ref<RectTransform> myRect, parentRect;
    Vector2 initalParentSize; // as recorded by the template

    void SetInitalValues();
    void OnFirstFrame() override;
    void OnFrame() override;
};
