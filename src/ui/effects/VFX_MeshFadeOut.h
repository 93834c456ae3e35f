#pragma once
#include "engine/scene/Component.h"

class Material;

// Fades out all renderers at or below its object, after a delay.
class VFX_MeshFadeOut : public Component {
    COMPONENT(VFX_MeshFadeOut, Component)
public:
    void OnFrame() override;
    float FadeStartDelay = 2, FadeSpeed = 1; // seconds

private:
    List<Ptr<Material>> m_materials;
    bool m_hasBegun = false;
    float m_timer = 0, m_alpha = 1;
};
