#include "battle/board/GemLight.h"

#include "engine/audio/AudioSource.h"
#include "engine/render/Atlas.h"
#include "engine/render/Sprite.h"
#include "engine/render/WorldMesh.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"

DESCRIBE(GemLight) { FIELDS(ringFrom, ringTo, seconds) }

void GemLight::OnEnabled()
{
    Particles::OnEnabled();
    Stop(Reach::Alone, Ending::Clear); // only its colour is used
    m_start = Clock::Game();
    m_places.clear();
}

void GemLight::OnAfterAnimation()
{
    if (ringTo > 0 && Clock::Game() - m_start >= seconds) {
        const Ref<AudioSource> sound = GetComponent<AudioSource>();
        if (!sound || !sound->IsSounding()) return DestroySoon(&GetObject());
    }
    m_places.Insert(0, GetTransform().GetPosition());
    if (m_places.Count() > kTail + 1) m_places.pop_back();
    MarkChanged();
}

void GemLight::Draw(WorldMesh& mesh) const
{
    static const Ptr<Sprite> s_ring = Sprite::FindShape("Ring"), s_glow = Sprite::FindShape("Glow"), s_circle = Sprite::FindShape("Circle");
    const float scale = GetTransform().GetWorldScale().x;
    const Vector3 place = GetTransform().GetPosition();
    if (ringTo > 0) {
        const float part = std::clamp(float(Clock::Game() - m_start) / seconds, 0.0f, 1.0f), left = 1 - part;
        const float across = (ringFrom + (ringTo - ringFrom) * (1 - left * left)) * scale;
        return mesh.AddPicture(Atlas::Place(*s_ring), place, {across, across}, 0, Lerp(startColor, Color(), 0.5f).WithAlpha(left));
    }
    const auto light = [&](const Ptr<Sprite>& picture, Vector3 at, float across, const Color& color) {
        mesh.AddPicture(Atlas::Place(*picture), at, Vector2{across, across} * scale, 0, color);
    };
    for (int i = m_places.Count() - 1; i > 0; --i)
        light(s_glow, m_places[size_t(i)], i > kTail / 2 ? 34 : 50, startColor.WithAlpha(0.85f - 0.12f * float(i)));
    light(s_glow, place, 74, startColor);
    light(s_circle, place, 18, Color(1, 1, 1, 0.9f));
}
