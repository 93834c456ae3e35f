#include "battle/fight/FightHall.h"

#include "app/assets/ZQXLODManager.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "core/OptionalFields.h"
#include "engine/assets/Content.h"
#include "engine/render/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/WorldMesh.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"

#include <numbers>

DESCRIBE(FightHall) { FIELDS(hasWall, lights, haze, beams) }
DESCRIBE(FightBackdrop) {}
DESCRIBE(FightHallPicture)
{
    FIELDS(eye, middle, half)
    OPTIONAL_FIELDS(light, cheering)
}

// ---- The hall. Metres; the fighters stand at the depth 0.

static constexpr float kHalfRing = 2.75f, kFront = -1.5f, kBack = 2;

static CardArea Shape(const char* name, float scale = 1) { return Atlas::Place(*Sprite::FindShape(name), 1, scale); }

namespace {
// Draws around a place of the world.
struct HallPainter {
    WorldMesh& world;
    Vector3 at;

    void Quad(const CardArea& area, Vector3 a, Vector3 b, Vector3 c, Vector3 d, const Color& color)
    {
        world.AddQuad(area, {at + a, at + b, at + c, at + d}, color);
    }
    void Picture(const CardArea& area, Vector3 middle, Vector2 size, const Color& color)
    {
        world.AddPicture(area, at + middle, size, 0, color);
    }
    void Band(Vector3 from, Vector3 to, float width, const Color& color) { world.AddLine(at + from, at + to, width, color, color, width); }

    void Wall(const Color& lights);
    void Crowd(const Color& haze, const Color& beams);
    void Beam(float x, const Color& color);
    void Floor();
    void Ropes();
};
}

void HallPainter::Wall(const Color& lights)
{
    const Color dark = lights * Color{0.4f, 0.4f, 0.45f, 1};
    Quad(Atlas::White(), {-14, -2.5f, 9}, {-14, 9, 9}, {14, 9, 9}, {14, -2.5f, 9}, dark);
    Picture(Shape("Glow"), {0, 1.6f, 8.5f}, {14, 7}, lights * Color{1, 1, 1, 0.75f});
}

void HallPainter::Crowd(const Color& haze, const Color& beams)
{
    static const Ptr<Texture> crowd = As<Texture>(Content::Find("Texture", "Art/Crowd"));
    if (crowd) {
        const CardArea people = Atlas::Place(*crowd);
        for (float x : {-10.4f, -5.2f, 0.0f, 5.2f, 10.4f})
            Quad(people, {x - 2.61f, -0.9f, 8}, {x - 2.61f, 1.75f, 8}, {x + 2.61f, 1.75f, 8}, {x + 2.61f, -0.9f, 8}, {0.8f, 0.85f, 1, 1});
    }
    if (haze.a > 0) Quad(Atlas::White(), {-14, -0.9f, 7.9f}, {-14, 9, 7.9f}, {14, 9, 7.9f}, {14, -0.9f, 7.9f}, haze);
    for (float x : {-4.4f, -2.0f, 2.0f, 4.4f}) Beam(x, beams);
}

// It widens downwards. In one piece its picture would have a crease from corner to corner.
void HallPainter::Beam(float x, const Color& color)
{
    constexpr int kStrips = 8;
    const CardArea beam = Shape("Beam");
    const auto edge = [x](float height, float side) {
        return Vector3{x * std::lerp(0.3f, 1.0f, height) + side * std::lerp(1.7f, 1.2f, height), std::lerp(-0.1f, 7.0f, height), 3};
    };
    for (int i = 0; i < kStrips; ++i) {
        const float low = float(i) / kStrips, high = float(i + 1) / kStrips;
        const CardArea strip{beam.page, beam.At({0, low}), beam.At({1, high})};
        Quad(strip, edge(low, -1), edge(high, -1), edge(high, 1), edge(low, 1), color);
    }
}

void HallPainter::Floor()
{
    const CardArea white = Atlas::White();
    const float w = kHalfRing;
    Quad(white, {-w, -1.6f, kFront}, {-w, -0.04f, kFront}, {w, -0.04f, kFront}, {w, -1.6f, kFront}, {0.4f, 0.09f, 0.16f, 1});
    static const Ptr<Texture> apron = As<Texture>(Content::Find("Texture", "Art/Apron")); // tall windows show it
    if (apron)
        Quad(Atlas::Place(*apron), {-w, -0.81f, kFront}, {-w, -0.06f, kFront}, {w, -0.06f, kFront}, {w, -0.81f, kFront}, {1, 1, 1, 1});
    for (const auto& [area, color] : {std::pair{white, Color{0.9f, 0.93f, 1, 1}}, {Shape("FadeDown"), Color{0.62f, 0.7f, 0.9f, 1}}})
        Quad(area, {-w, 0, kFront}, {-w, 0, kBack}, {w, 0, kBack}, {w, 0, kFront}, color);
    Quad(white, {-w, -0.06f, kFront}, {-w, 0, kFront}, {w, 0, kFront}, {w, -0.06f, kFront}, {0.36f, 0.42f, 0.64f, 1});
    Quad(Shape("Ring", 4), {-1.25f, 0, -0.9f}, {-1.25f, 0, 1.2f}, {1.25f, 0, 1.2f}, {1.25f, 0, -0.9f}, {0.55f, 0.63f, 0.85f, 0.6f});
}

void HallPainter::Ropes()
{
    static constexpr Color kDark{0.1f, 0.063f, 0.14f, 1}, kSteel{0.52f, 0.6f, 0.75f, 1};
    static constexpr Color kRopes[] = {{0.85f, 0.21f, 0.24f, 1}, {0.95f, 0.96f, 1, 1}, {0.2f, 0.42f, 0.87f, 1}};
    const float w = kHalfRing;
    for (float side : {-1.0f, 1.0f}) {
        Band({side * w, -0.05f, kBack}, {side * w, 1.42f, kBack}, 0.15f, kDark);
        Band({side * w, -0.03f, kBack}, {side * w, 1.4f, kBack}, 0.1f, kSteel);
    }
    auto rope = [&](Vector3 from, Vector3 to, const Color& color) {
        Band(from, to, 0.062f, kDark);
        Band(from, to, 0.036f, color);
    };
    for (int i = 0; i < 3; i++) {
        const float y = 1.2f - 0.4f * float(i);
        rope({-w, y, kBack}, {w, y, kBack}, kRopes[i]); // level, as a slight slope shows steps
        for (float side : {-1.0f, 1.0f}) {
            rope({side * w, y, kBack}, {side * (w + 0.02f), y, kFront}, kRopes[i]);
            Picture(Shape("Rounded"), {side * w, y, kBack - 0.01f}, {0.2f, 0.2f}, {0.16f, 0.13f, 0.25f, 1});
        }
    }
}

void FightHall::Draw(WorldMesh& world) const
{
    HallPainter hall{world, GetTransform().GetPosition()};
    if (hasWall) hall.Wall(lights);
    hall.Crowd(haze, beams);
    hall.Floor();
    hall.Ropes();
}

void FightBackdrop::Draw(WorldMesh& world) const
{
    const Ptr<Texture> texture = GetSharedMaterial() ? GetSharedMaterial()->GetTexture() : nullptr;
    if (!texture) return;
    const Vector3 half = GetTransform().GetLocalScale() / 2;
    HallPainter{world, GetObject().GetParent()->GetTransform().GetPosition() + GetTransform().GetLocalPosition()}.Quad(
        Atlas::Place(*texture), {-half.x, -half.y, 0}, {-half.x, half.y, 0}, {half.x, half.y, 0}, {half.x, -half.y, 0},
        world.Lit(GetTint()));
}

// ---- Its picture

static constexpr float kAboveRopes = 1.35f; // where only the crowd's heads are seen

void FightHallPicture::OnCreated()
{
    if (!eye) return;
    const auto lightsOf = [](const FightHallPicture& picture) {
        const Ref<FightHall> hall = picture.GetComponentBelow<FightHall>(Inactive::Include);
        return hall ? hall->lights : Color();
    };
    for (const Ref<FightHallPicture>& other : FindEvery<FightHallPicture>()) { // of a second stage in the same hall
        if (other == this || !other->m_picture || other->middle != middle || other->half != half) continue;
        if (lightsOf(*other) != lightsOf(*this)) continue;
        m_picture = other->m_picture;
        return eye->SetComponentEnabled(false);
    }
    Transform& place = eye->GetTransform();
    const float distance = GetTransform().GetPosition().z - place.GetPosition().z;
    place.SetLocalPosition({middle.x, middle.y, place.GetLocalPosition().z});
    eye->SetFieldOfView(2 * ToDegrees(std::atan(half.y / distance)));
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    const float pixels = std::min(camera ? camera->PixelsPerMetre() : 134, 2048 / (2 * half.x));
    m_picture = Texture::MakeTarget(int(2 * half.x * pixels), int(2 * half.y * pixels));
    eye->SetTarget(m_picture);
}

void FightHallPicture::LetCrowdHop()
{
    if (!ZQXLODManager::IsLowEndDevice()) m_hopAt = Clock::Game();
}

// How far the crowd is above its seats, in metres. It hops twice, the second time lower.
static constexpr double kHopSeconds = 0.6;
static float HopHeight(double seconds)
{
    if (seconds < 0 || seconds >= kHopSeconds) return 0;
    return float(0.05 * (1 - seconds / kHopSeconds) * std::abs(std::sin(seconds / kHopSeconds * 2 * std::numbers::pi)));
}

// That the fight's camera fills, y down.
static Rect SeenPixels(float screenHeight)
{
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    if (!camera || !camera->FightCam) return {0, 0, Screen::Size().x, Screen::Size().y};
    const Rect view = camera->FightCam->GetPixelRect();
    return {view.x, screenHeight - view.Top(), view.width, view.height};
}

void FightHallPicture::Draw(WorldMesh& world) const
{
    if (!m_picture) return;
    const CardArea area = Atlas::Place(*m_picture);
    const Vector3 center = GetTransform().ToWorld(Vector3(middle)), reach{half.x, half.y, 0};
    if (!world.IsInFront(center)) return;
    const Vector2 low = world.OnScreen(center - reach), high = world.OnScreen(center + reach);
    const Rect seen = SeenPixels(world.screenHeight);
    const PaintColor tint = GetTint() * Color{light, light, light, 1};
    const float scale = (high.x - low.x) / (2 * half.x); // pixels for a metre
    // What is seen of the hall from one height to another; `hop`: shows what is so far below. Rectangles of whole pixels are only
    // copied, which is quicker and sharper.
    auto strip = [&](float from, float to, float hop) {
        const auto screenAt = [&](float y) { return low.y - (y - middle.y + half.y) * scale; };
        const float left = std::ceil(std::max(low.x, seen.x)), right = std::floor(std::min(high.x, seen.Right()));
        const float top = std::ceil(std::max(screenAt(to), seen.y)), bottom = std::floor(std::min(screenAt(from), seen.Top()));
        if (left >= right || top >= bottom) return;
        const auto corner = [&](float x, float y) {
            return MeshVertex{{x, y}, tint, area.At({(x - low.x) / (high.x - low.x), (y + hop * scale - low.y) / (high.y - low.y)})};
        };
        world.quads.Add(area.page, {corner(left, bottom), corner(left, top), corner(right, top), corner(right, bottom)}, Blend::Opaque);
    };
    const bool cheers = cheering > 0.5f && !ZQXLODManager::IsLowEndDevice();
    const float hop = HopHeight(cheers ? std::fmod(Clock::Game(), kHopSeconds) : Clock::Game() - m_hopAt), bottom = middle.y - half.y,
                top = middle.y + half.y;
    if (hop <= 0) return strip(bottom, top, 0);
    strip(bottom, kAboveRopes, 0);
    strip(kAboveRopes, top, hop);
}
