#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Renderer;

// Scrolls the texture of one material.
class UVScrollScript : public Component {
    COMPONENT(UVScrollScript, Component)
public:
    void OnAfterAnimation() override;
    int materialIndex = 0;
    Vector2 uvAnimationRate{0, 1}; // a second
    std::string textureName = "_MainTex";
    Vector2 uvOffset;
    Ref<Renderer> renderer;
};
