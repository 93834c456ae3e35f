#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// Brightens what stands on the layers that it reaches. Without any light a scene is drawn in its full colours.
class Light : public Component {
    COMPONENT(Light, Component)
public:
    const Color& GetColor() const { return m_color; }
    void SetColor(const Color& color);
    float GetIntensity() const { return m_intensity; }
    void SetIntensity(float intensity);
    int GetCullingMask() const { return m_cullingMask; } // one bit for each layer
    void SetCullingMask(int mask);
    bool CastsShadows() const { return m_castsShadows; } // kept for the game; no shadow is drawn
    void SetCastsShadows(bool casts) { m_castsShadows = casts; }

    static Color On(int layer);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void MarkChanged();

    Color m_color;
    float m_intensity = 1;
    int m_cullingMask = -1;
    bool m_castsShadows = true;
};
