#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Renderer;

// Lets the tint of a renderer swing between two colours.
class FX_ColorAnimation : public Component {
    COMPONENT(FX_ColorAnimation, Component)
public:
    void OnFrame() override;
    Ref<Renderer> rend;
    Color startColor, endColor;
};
