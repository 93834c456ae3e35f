#include "superstars/stage/PowerLight.h"

#include "app/assets/ZQXLODManager.h"
#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/render/Atlas.h"
#include "engine/render/Sprite.h"
#include "engine/render/WorldMesh.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/figures/FighterFigure.h"

#include <numbers>

static constexpr float kFlash = 0.45f, kWave = 0.6f, kFade = 0.3f; // seconds
static constexpr Vector3 kChest{0, 1.15f, 0.6f};                   // behind him

DESCRIBE(PowerLight) { FIELDS(color, lasts) }

void PowerLight::OnEnabled()
{
    Renderer::OnEnabled();
    SetSortingOrder(-1);
    m_figure = GetComponentAbove<FighterFigure>();
    m_start = Clock::Game();
    m_end = 0;
}

void PowerLight::OnFrame()
{
    const double now = Clock::Game();
    if (m_figure) m_figure->SetGlow(std::max(1 - float(now - m_start) / kFlash, 0.0f));
    if (m_end == 0 && now - m_start > kWave && !lasts && !EvoSequenceController::IsActive()) m_end = now + kFade;
    if (m_end > 0 && now > m_end) return DestroySoon(&GetObject());
    MarkChanged();
}

void PowerLight::Draw(WorldMesh& world) const
{
    const float time = float(Clock::Game() - m_start), strength = m_end == 0 ? 1 : std::max(float(m_end - Clock::Game()) / kFade, 0.0f);
    const Vector3 middle = GetTransform().ToWorld(kChest);
    const auto tinted = [&](float alpha) { return Color{color.r, color.g, color.b, alpha * strength}; };
    const auto shape = [](const char* name) { return Atlas::Place(*Sprite::FindShape(name), 1, 4); };

    const float grown = std::min(time / 0.25f, 1.0f);
    world.AddPicture(shape("Glow"), middle, Vector2{3.4f, 3.4f} * grown, 0, tinted(0.55f));
    constexpr int kRays = 8;
    const CardArea beam = shape("Beam");
    for (int i = 0; i < kRays && !ZQXLODManager::IsLowEndDevice(); i++) {
        const float angle = float(i) / kRays * 2 * std::numbers::pi_v<float> + time * 0.25f, length = (i % 2 ? 1.7f : 2.2f) * grown;
        const Vector3 way{std::cos(angle), std::sin(angle), 0}, side = Vector3{-way.y, way.x, 0} * 0.36f;
        const Vector3 tip = middle + way * length;
        world.AddQuad(beam, {tip - side, middle - side, middle + side, tip + side}, tinted(0.4f)); // bright where it begins
    }
    if (time >= kWave) return;
    const float t = time / kWave, reach = 2.1f * (1 - (1 - t) * (1 - t));
    world.AddPicture(shape("Ring"), middle, Vector2{2, 2} * reach, 0, {1, 0.95f, 0.8f, 0.55f * (1 - t)});
    const CardArea star = shape("Star");
    constexpr int kStars = 18;
    for (int i = 0; i < kStars; i++) {
        const float angle = float(i) * 2.4f, distance = reach * (0.55f + 0.45f * std::abs(std::sin(float(i) * 5.1f)));
        world.AddPicture(star, middle + Vector3{std::cos(angle), std::sin(angle), 0} * distance, Vector2{0.16f, 0.16f} * (1 - 0.5f * t),
            ToDegrees(angle) + t * 160, i % 2 ? Color{1, 1, 1, std::min((1 - t) * 3, 1.0f)} : tinted(std::min((1 - t) * 3, 1.0f)));
    }
}

// ---- The templates of all classes

static bool MakePowerUp(std::string_view path, std::string_view extension, std::string* bytes)
{
    static constexpr std::string_view kFolder = "VFX/PowerUp/VFX_";
    static constexpr std::pair<std::string_view, const char*> kClasses[] = {{"_Acrobat", "#5C97FF"}, {"_Powerhouse", "#FF6A50"},
        {"_Showboat", "#FFC53D"}, {"_Striker", "#C4D2F5"}, {"_Technician", "#4FE09A"}, {"_Trickster", "#BC7CFF"}};
    if (extension != ".json" || !path.starts_with(kFolder)) return false;
    const std::string_view name = path.substr(path.rfind('/') + 1);
    const bool isPoster = name.starts_with("VFX_PosterEffect");
    if (!isPoster && !name.starts_with("VFX_Evo") && !name.starts_with("VFX_Enhance") && !name.starts_with("VFX_Fuse")) return false;
    for (const auto& [ending, color] : kClasses) {
        if (!name.ends_with(ending)) continue;
        if (!bytes) return true;
        const Value light =
            isPoster ? Value(ValueMap{{"name", name}, {"template", "Prefabs/Evolve/Fire"},
                           {"components", ValueList{ValueMap{{"class", "Sparks"}, {"colors", ValueList{color, "#FFFFFF"}}}}}})
                     : Value(ValueMap{{"name", name}, {"components", ValueList{ValueMap{{"class", "PowerLight"}, {"color", color}}}}});
        *bytes = Json::Write(light);
        return true;
    }
    return false;
}
static const bool s_known = Content::AddSource(MakePowerUp);
