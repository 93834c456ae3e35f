#pragma once
#include "engine/core/Math.h"
#include "ui/tweens/UITweener.h"

class LayoutElement;

// Changes the size that the target asks of its layout.
class TweenLayoutElementPreferredSize : public UITweener {
    COMPONENT(TweenLayoutElementPreferredSize, UITweener)
public:
    void SetStartToCurrentValue() override;
    void SetEndToCurrentValue() override;
    void StoreInitialValue() override;
    void RestorePrevious() override;
    void Cache() override;
    void OnUpdate(float factor, bool isFinished) override;

    bool useWidth = false, useHeight = false;
    float fromWidth = 0, fromHeight = 0, toWidth = 0, toHeight = 0;

private:
    Vector2 GetSize();
    void SetSize(float width, float height);

    bool mCached = false;
    Ref<LayoutElement> mElement;
    float mRestoreWidth = 0, mRestoreHeight = 0;
};
