#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class LayoutElement;
class RectTransform;
class ZQXText;
class ZQXTextLockSize;

// Caps the width of a label that grows with its text: a longer text is shrunk to fit, a shorter one keeps its size.
class ZQXTextMaxWidthSize : public Component {
    COMPONENT(ZQXTextMaxWidthSize, Component)
public:
    int mMaxRectSize = 0;
    int mOriginFontSize = 0; // restored before each measuring
    float mPosXChangeOnChildActivated = 0;
    bool mUpdating = false;
    List<Ref<SceneObject>> mChildren; // while one of them is active, the label stands aside
    Ref<ZQXText> mText;
    Ref<LayoutElement> mLayout;
    Ref<ZQXTextLockSize> mTextLock;
    Vector2 mOriginPos;
    Ref<RectTransform> mRect;
    std::string mPrevText;

    void OnTextChange(int maxSize); // 0 keeps the maximum
    static void OnTextChangeUtil(const Ref<ZQXText>& text, int maxSize);
    float PosXChange() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void TakeReferences();
    void StartMeasuring();
    Routine Measure();
};
