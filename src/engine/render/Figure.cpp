#include "engine/render/Figure.h"

#include "engine/animation/Animator.h"
#include "engine/render/Atlas.h"
#include "engine/render/Sprite.h"
#include "engine/render/WorldMesh.h"
#include "engine/system/Clock.h"

#include <algorithm>

namespace {

constexpr struct {
    std::string_view part; // of a state's name, in small letters
    FigureAct::Kind act;
} kActs[] = {
    {"victory", FigureAct::Cheer},
    {"win", FigureAct::Cheer},
    {"celebrat", FigureAct::Cheer},
    {"taunt", FigureAct::Cheer},
    {"defeat", FigureAct::Lie},
    {"lose", FigureAct::Lie},
    {"pinned", FigureAct::Lie},
    {"knock", FigureAct::Lie},
    {"_ko", FigureAct::Lie},
    {"down", FigureAct::Lie},
    {"submi", FigureAct::Lie},
    {"hit", FigureAct::Recoil},
    {"damage", FigureAct::Recoil},
    {"react", FigureAct::Recoil},
    {"receive", FigureAct::Recoil},
    {"stun", FigureAct::Recoil},
    {"dodge", FigureAct::Recoil},
    {"entrance", FigureAct::Walk},
    {"intro", FigureAct::Walk},
    {"walk", FigureAct::Walk},
    {"run", FigureAct::Walk},
    {"attack", FigureAct::Strike},
    {"strike", FigureAct::Strike},
    {"punch", FigureAct::Strike},
    {"kick", FigureAct::Strike},
    {"combo", FigureAct::Strike},
    {"move", FigureAct::Strike},
    {"signature", FigureAct::Strike},
    {"finisher", FigureAct::Strike},
    {"gem", FigureAct::Strike},
    {"pin", FigureAct::Strike},
};

FigureAct::Kind ActOf(const std::string& state)
{
    std::string small = state;
    for (char& c : small) c = char(c >= 'A' && c <= 'Z' ? c + 32 : c);
    for (const auto& known : kActs)
        if (small.find(known.part) != small.npos) return known.act;
    return FigureAct::Guard;
}

} // namespace

static constexpr float kActSeconds = 0.8f;

void FigureAct::Follow(const Component& model)
{
    Ref<Animator> animator = model.GetComponentAbove<Animator>();
    if (!animator) return;
    const std::string& now = animator->GetStateName();
    Kind next = ActOf(now);
    bool over = Clock::Game() - m_since > kActSeconds * (m_kind == Lie ? 2 : 1);
    if (now == m_state || (next == Guard && m_kind != Guard && !over)) return;
    m_state = now;
    m_kind = next;
    m_since = Clock::Game();
}

Figure::Pose FigureAct::GetPose() const
{
    float time = float(Clock::Game() - m_since) / kActSeconds, once = std::clamp(time, 0.0f, 1.0f);
    float swing = std::sin(time * 2 * kPi), arc = std::sin(once * kPi);
    switch (m_kind) {
    case Walk: return {.lean = 4, .stride = swing};
    case Strike: return {.lean = 25 * arc, .reach = arc, .stride = 0.6f * arc};
    case Recoil: return {.lean = -30 * arc, .stride = -0.4f * arc};
    case Lie: return {.fall = std::min(once * 4, 1.0f)};
    case Cheer: return {.rise = std::min(once * 4, 1.0f), .bob = 0.02f * std::abs(swing)};
    case Guard: break;
    }
    return {.lean = 6, .bob = 0.008f * std::sin(time * 3)};
}

Color Figure::ColorFor(const SceneObject& model)
{
    static constexpr Color kColors[] = {
        {0.85f, 0.25f, 0.25f, 1}, {0.25f, 0.5f, 0.9f, 1}, {0.95f, 0.7f, 0.2f, 1}, {0.35f, 0.75f, 0.4f, 1}, {0.65f, 0.4f, 0.85f, 1}};
    return kColors[size_t(model.GetUniqueId()) % std::size(kColors)];
}

void Figure::Draw(WorldMesh& world, const Bounds& box, const Matrix& place, const Color& color, const Pose& pose)
{
    const float height = box.size.y;
    const Vector3 foot = box.center - Vector3(0, height / 2, 0);
    const Quaternion lean = Quaternion::Around({1, 0, 0}, pose.lean), fall = Quaternion::Around({1, 0, 0}, -90 * pose.fall);
    const Vector3 hip(0, 0.5f + pose.bob, 0);
    // Points are fractions of the height; x to the right, z forwards. The upper body leans around the hip.
    auto at = [&](Vector3 p, bool upper) {
        if (upper) p = hip + lean * (p - hip);
        p = fall * p + Vector3(0, 0.06f * pose.fall, 0);
        return place * (foot + p * height);
    };
    const float thick = (at({0.1f, 0, 0}, false) - at({0, 0, 0}, false)).Length() * 10;

    const Color cloth = world.Lit(color), dark = world.Lit({color.r * 0.55f, color.g * 0.55f, color.b * 0.55f, color.a});
    const Color skin = world.Lit({0.87f, 0.66f, 0.52f, color.a});
    CardArea shadow = Atlas::Place(*Sprite::FindShape("Glow"));
    float wide = 0.28f + 0.25f * pose.fall;
    auto ground = [&](float x, float z) { return place * (foot + Vector3(x * wide, 0.002f, z * wide - 0.45f * pose.fall) * height); };
    world.AddQuad(shadow, {ground(-1, -1), ground(-1, 1), ground(1, 1), ground(1, -1)}, {0, 0, 0, 0.55f * color.a});

    // What is farther from the camera comes first.
    struct Limb {
        Vector3 from, to;
        float width;
        Color color;
    };
    std::vector<Limb> limbs;
    for (float side : {-1.0f, 1.0f}) {
        float step = pose.stride * side * 0.16f;
        Vector3 knee(side * 0.075f, 0.27f + pose.bob / 2, 0.03f + step * 0.7f), sole(side * 0.09f, 0.035f, step);
        limbs.push_back({at({side * 0.06f, hip.y, 0}, false), at(knee, false), 0.095f, dark});
        limbs.push_back({at(knee, false), at(sole, false), 0.07f, skin});
        limbs.push_back({at(sole, false), at(sole + Vector3(0, -0.005f, 0.06f), false), 0.06f, dark});
        Vector3 shoulder(side * 0.125f, 0.785f + pose.bob, 0), guard(side * 0.07f, 0.74f + pose.bob, 0.17f),
            stretched(side * 0.05f, 0.79f, 0.4f);
        Vector3 fist = Lerp(guard, stretched, side > 0 ? pose.reach : 0),
                elbow(side * 0.17f, 0.63f + pose.bob, 0.06f + (side > 0 ? pose.reach * 0.1f : 0));
        fist = Lerp(fist, Vector3(side * 0.2f, 1.1f, 0), pose.rise);
        elbow = Lerp(elbow, Vector3(side * 0.2f, 0.92f, 0), pose.rise);
        if (side > 0) elbow = Lerp(elbow, (shoulder + fist) / 2, pose.reach);
        limbs.push_back({at(shoulder, true), at(elbow, true), 0.065f, skin});
        limbs.push_back({at(elbow, true), at(fist, true), 0.06f, skin});
        limbs.push_back({at({side * 0.05f, 0.53f + pose.bob, 0}, true), at({side * 0.075f, 0.76f + pose.bob, 0}, true), 0.13f, cloth});
    }
    limbs.push_back({at({0, 0.82f + pose.bob, 0}, true), at({0, 0.86f + pose.bob, 0.01f}, true), 0.06f, skin});
    limbs.push_back({at({0, 0.925f + pose.bob, 0.015f}, true), at({0, 0.935f + pose.bob, 0.015f}, true), 0.125f, skin});
    limbs.push_back({at({0, 0.94f + pose.bob, -0.012f}, true), at({0, 0.95f + pose.bob, -0.012f}, true), 0.135f, dark}); // hair
    std::stable_sort(limbs.begin(), limbs.end(),
        [&](const Limb& a, const Limb& b) { return world.view.sight.Dot(a.from + a.to) > world.view.sight.Dot(b.from + b.to); });
    for (const Limb& limb : limbs) world.AddLimb(limb.from, limb.to, limb.width * thick, limb.color);
}
