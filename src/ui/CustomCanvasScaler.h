#pragma once
#include "engine/ui/Canvas.h"

// Fits its canvas to the whole screen, whatever part of it the camera shows.
class CustomCanvasScaler : public CanvasScaler {
    COMPONENT(CustomCanvasScaler, CanvasScaler)
public:
    static constexpr float kLogBase = 2;

    void OnEnabled() override;

protected:
    void HandleScaleWithScreenSize() override;

private:
    Ref<Canvas> m_RootCanvas;
};
