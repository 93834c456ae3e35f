#include "app/moments/Sparks.h"

#include "app/assets/ZQXLODManager.h"
#include "core/OptionalFields.h"
#include "engine/render/Atlas.h"
#include "engine/render/QuadMesh.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

#include <cmath>

DESCRIBE(Sparks)
{
    FIELDS(kind, shape, colors, count, size, seconds, loops)
    OPTIONAL_FIELDS(pictureOf)
}

void Sparks::OnEnabled()
{
    Graphic::OnEnabled();
    m_start = Clock::Real(); // as tweens do
    SetCatchesTouches(false);
}

void Sparks::OnFrame()
{
    if (loops || kind == Kind::Rays || Clock::Real() - m_start < seconds * 1.6 + 0.1) MarkChanged();
}

// The same numbers for the same speck in every frame.
static float Roll(int index, int salt)
{
    uint32_t x = uint32_t(index) * 73856093u ^ uint32_t(salt) * 19349663u ^ 0x9E3779B9u;
    x ^= x >> 15;
    x *= 0x2C1B3C6Du;
    x ^= x >> 12;
    x *= 0x297A2D39u;
    x ^= x >> 15;
    return float(x & 0xFFFF) / 65536;
}

static void AddTurned(QuadMesh& mesh, const CardArea& area, Vector2 at, Vector2 half, float angle, const Color& color)
{
    const float c = std::cos(angle), s = std::sin(angle);
    auto corner = [&](float x, float y) {
        return MeshVertex{
            {at.x + x * half.x * c - y * half.y * s, at.y + x * half.x * s + y * half.y * c}, color, area.At({(x + 1) / 2, (y + 1) / 2})};
    };
    mesh.Add(area.page, {corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)});
}

void Sparks::Populate(QuadMesh& mesh) const
{
    const Rect place = GetRectTransform().GetRect();
    const Vector2 middle{place.x + place.width / 2, place.y + place.height / 2};
    const float reach = place.width / 2, time = float(Clock::Real() - m_start);
    const Ptr<Sprite> sprite = pictureOf ? pictureOf->GetSprite() : Sprite::FindShape(shape);
    if (!sprite) return;
    mesh.isWorld = true;
    const CardArea area = Atlas::Place(*sprite, 1, kind == Kind::Rays || kind == Kind::Ring ? 4 : 1);
    const bool isWeak = ZQXLODManager::IsLowEndDevice();
    if (isWeak && kind == Kind::Rays) return;
    const int shown = isWeak ? (count + 2) / 3 : count;
    for (int i = 0; i < shown; i++) {
        Color color = colors.empty() ? GetColor() : colors[i % colors.Count()];
        const float turn = (float(i) + 0.6f * Roll(i, 1)) / float(shown) * 6.2832f;
        if (kind == Kind::Rays) {
            // A beam is bright above: turned so that this end lies in the middle.
            const float angle = float(i) / float(count) * 6.2832f + time * 0.25f,
                        length = reach * (i % 2 ? 0.78f : 1) * std::min(time / 0.3f, 1.0f);
            const Vector2 way{std::sin(angle), -std::cos(angle)};
            AddTurned(mesh, area, middle + way * (length / 2), {size / 2, length / 2}, angle, color);
            continue;
        }
        const float own = seconds * (0.7f + 0.3f * Roll(i, 2));
        float t = (time - (kind == Kind::Gather || kind == Kind::Confetti ? Roll(i, 3) * seconds * 0.6f : 0)) / own;
        if (loops && t > 0) t -= std::floor(t);
        if (t <= 0 || t >= 1) continue;
        if (kind == Kind::Ring) {
            const float radius = reach * (1 - (1 - t) * (1 - t));
            color.a *= 1 - t;
            AddTurned(mesh, area, middle, {radius, radius}, 0, color);
        } else if (kind == Kind::Confetti) {
            const float x = (Roll(i, 4) - 0.5f) * place.width + std::sin(t * 6 + float(i)) * 24;
            color.a *= std::min(1.0f, (1 - t) * 4);
            const float flip = std::cos(t * 14 + float(i) * 2);
            AddTurned(mesh, area, {middle.x + x, place.y + place.height * (1.05f - 1.1f * t)}, {size / 2, size / 2 * flip},
                t * 5 + float(i), color);
        } else {
            const float way = kind == Kind::Gather ? (1 - t * t) : 1 - (1 - t) * (1 - t) * (1 - t);
            const float distance = reach * way * (0.55f + 0.45f * Roll(i, 5)), half = size / 2 * (0.5f + 0.5f * Roll(i, 6));
            color.a *= kind == Kind::Gather ? std::min(t * 4, 1.0f) : std::min((1 - t) * 3, 1.0f);
            AddTurned(mesh, area, middle + Vector2{std::cos(turn), std::sin(turn)} * distance, {half, half}, turn + t * 3, color);
        }
    }
}
