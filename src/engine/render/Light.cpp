#include "engine/render/Light.h"

#include "engine/scene/Scene.h"

DESCRIBE(Light)
{
    LOOK("Helper");
    FIELDS(m_color, m_intensity, m_cullingMask, m_castsShadows)
}

static std::vector<Light*> lights;

void Light::OnEnabled()
{
    lights.push_back(this);
    MarkChanged();
}

void Light::OnDisabled()
{
    std::erase(lights, this);
    GetObject().MarkChanged();
}

void Light::MarkChanged()
{
    if (IsComponentRunning()) GetObject().MarkChanged();
}

void Light::SetColor(const Color& color)
{
    if (std::exchange(m_color, color) != color) MarkChanged();
}

void Light::SetIntensity(float intensity)
{
    if (std::exchange(m_intensity, intensity) != intensity) MarkChanged();
}

void Light::SetCullingMask(int mask)
{
    if (std::exchange(m_cullingMask, mask) != mask) MarkChanged();
}

Color Light::On(int layer)
{
    if (lights.empty()) return {};
    // The figures have no real surfaces to shade, so what no light reaches stays half bright.
    Color sum = SceneManager::GetActive().ambientLight * 0.5f;
    for (const Light* light : lights) {
        if (!(light->m_cullingMask >> layer & 1)) continue;
        Color more = light->m_color * (light->m_intensity * 0.5f);
        sum = {sum.r + more.r, sum.g + more.g, sum.b + more.b};
    }
    return {std::min(sum.r, 1.3f), std::min(sum.g, 1.3f), std::min(sum.b, 1.3f)};
}
