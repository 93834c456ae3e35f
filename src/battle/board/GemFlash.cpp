#include "battle/board/GemFlash.h"

#include "battle/board/GemPicture.h"
#include "engine/render/Atlas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"

#include <cmath>

static constexpr float kSeconds = 0.3f;
static int running; // a blast has enough stars as it is

DESCRIBE(GemFlash) { FIELDS(gem, star, light) }

void GemFlash::OnEnabled()
{
    Graphic::OnEnabled();
    SetCatchesTouches(false);
    m_start = Clock::Game();
    m_stars = ++running > 5 ? 3 : 6;
}

void GemFlash::OnDisabled()
{
    --running;
    Graphic::OnDisabled();
}

void GemFlash::OnAfterAnimation()
{
    if (Clock::Game() - m_start >= kSeconds) DestroySoon(&GetObject());
    else MarkChanged();
}

// At its own size, on whole pixels.
static void Put(QuadMesh& mesh, const Ptr<Sprite>& picture, Vector2 at, const Color& color)
{
    const Vector2 size = picture->GetTexture()->GetSize() / mesh.pixelsPerUnit;
    const auto whole = [&](float place) { return std::round(place * mesh.pixelsPerUnit) / mesh.pixelsPerUnit; };
    mesh.Add(Atlas::Place(*picture), {whole(at.x - size.x / 2), whole(at.y - size.y / 2), size.x, size.y}, color);
}

void GemFlash::Populate(QuadMesh& mesh) const
{
    if (!gem || !star) return;
    mesh.fitsScale = true;
    constexpr float kGem = 80, kStar = 24, kNear = 30, kFar = 70;
    const float part = std::clamp(float(Clock::Game() - m_start) / kSeconds, 0.0f, 1.0f), left = 1 - part;
    Put(mesh, SilhouetteFor(gem, int(std::round(kGem * mesh.pixelsPerUnit))), {},
        Lerp(Color(), light, std::min(part * 2, 0.8f)).WithAlpha(left * left));
    const Ptr<Sprite> small = DrawnFor(star, int(std::round(kStar * mesh.pixelsPerUnit)));
    const float reach = kNear + (kFar - kNear) * (1 - left * left);
    for (int i = 0; i < m_stars; ++i) {
        const float way = float(i) * 2 * float(M_PI) / float(m_stars) + float(m_start) * 7;
        Put(mesh, small, Vector2{std::cos(way), std::sin(way)} * reach, Color(1, 1, 1, 1 - part * part));
    }
}
