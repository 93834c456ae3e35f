/*
 * Draws a simple human figure out of thick limbs, in a pose that follows the name of an animator's
 * current state. FigureAct::Follow turns the name into a kind of act and notes when it began;
 * GetPose turns the time since then into angles and fractions. Figure::Draw builds a Body from
 * that pose, which works out all limbs in world space, and hands them to the WorldMesh from far to
 * near after the shadow. Follow has to be called regularly, since it alone notices new states and
 * the end of an act.
 */
#include "engine/render/Figure.h"

#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/render/Atlas.h"
#include "engine/render/Sprite.h"
#include "engine/render/WorldMesh.h"
#include "engine/system/Clock.h"

#include <algorithm>

namespace {

// The first part found in the name wins, so order matters: "pinned" must stand before "pin", and
// "attack_hit" is a Recoil because "hit" comes before "attack". Parts must be in small letters, as
// the name is lowered before the search.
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
    const std::string name = ToLower(state);
    for (const auto& known : kActs)
        if (name.find(known.part) != name.npos) return known.act;
    return FigureAct::Guard;
}

} // namespace

static constexpr float kActSeconds = 0.8f;

void FigureAct::Follow(const Component& model)
{
    Ref<Animator> animator = model.GetComponentAbove<Animator>();
    if (!animator) return;
    const std::string& now = animator->GetStateName();
    // The same state does not start its act again, but a different state of the same kind does.
    if (now == m_state) return;
    const Kind next = ActOf(now);
    const bool isOver = Clock::Game() - m_since > kActSeconds * (m_kind == Lie ? 2 : 1);
    // An act is played out before the figure returns to its guard, while any other act interrupts
    // at once. m_state is left alone here, so the next call asks again: after a punch at 10.0 and
    // an idle state at 10.3, the guard begins once 10.8 has passed.
    if (next == Guard && m_kind != Guard && !isOver) return;
    m_state = now;
    m_kind = next;
    m_since = Clock::Game();
}

Figure::Pose FigureAct::GetPose() const
{
    // `time` counts acts and runs on, for movements that repeat; `once` stops at 1, for those that
    // happen a single time.
    float time = float(Clock::Game() - m_since) / kActSeconds, once = std::clamp(time, 0.0f, 1.0f);
    // `swing` goes through a full wave every 0.8 seconds. `arc` rises from 0 to 1 at 0.4 seconds
    // and is back at 0 at 0.8, so a strike or recoil ends where it began.
    float swing = std::sin(time * 2 * kPi), arc = std::sin(once * kPi);
    switch (m_kind) {
    case Walk: return {.lean = 4, .stride = swing};
    case Strike: return {.lean = 25 * arc, .reach = arc, .stride = 0.6f * arc};
    case Recoil: return {.lean = -30 * arc, .stride = -0.4f * arc};
    // The fall is complete after a quarter of the act, 0.2 seconds, and the figure stays down
    // until another act follows.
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
    // The remainder gives an object the same colour each time: id 12 takes the third of the five.
    return kColors[size_t(model.GetUniqueId()) % std::size(kColors)];
}

namespace {
struct Limb {
    Vector3 from, to; // in the world
    float width;      // a fraction of the height
    Color color;
};

// The limbs of a figure in one pose. Its own points are fractions of the height: x to the right, y up, z forwards.
class Body {
public:
    // The box is in the coordinates that `place` maps to the world, and the figure stands on the
    // middle of its bottom. Pose and place are kept as references, so both must outlive the Body.
    Body(const WorldMesh& world, const Bounds& box, const Matrix& place, const Color& color, const Figure::Pose& pose)
        : m_pose(pose),
          m_place(place),
          m_height(box.size.y),
          m_foot(box.center - Vector3(0, box.size.y / 2, 0)),
          m_hip(0, 0.5f + pose.bob, 0),
          m_lean(Quaternion::Around({1, 0, 0}, pose.lean)),
          m_fall(Quaternion::Around({1, 0, 0}, -90 * pose.fall)),
          m_shirt(world.Lit(color)),
          m_dark(world.Lit({color.r * 0.55f, color.g * 0.55f, color.b * 0.55f, color.a})),
          m_skin(world.Lit({0.87f, 0.66f, 0.52f, color.a}))
    {
        for (float side : {-1.0f, 1.0f}) {
            AddLeg(side);
            AddArm(side);
            AddChest(side);
        }
        AddHead();
    }

    // Units of the world for a width of 1.
    float WidthScale() const { return (Lower({1, 0, 0}) - Lower({0, 0, 0})).Length(); }

    // A corner of the shadow, from (-1, -1) to (1, 1). It grows and moves back when the figure lies.
    Vector3 ShadowCorner(float x, float z) const
    {
        // Lying down widens the radius from 0.28 to 0.53 of the height. The corners go through
        // ToWorld and not Lower, so the shadow stays flat while the body tips over.
        const float radius = 0.28f + 0.25f * m_pose.fall;
        return ToWorld({x * radius, 0.002f, z * radius - 0.45f * m_pose.fall});
    }

    std::vector<Limb> limbs;

private:
    // With a box 1.8 high, a point at y = 0.5 lies 0.9 above the foot, before `place` is applied.
    Vector3 ToWorld(Vector3 point) const { return m_place * (m_foot + point * m_height); }
    // The whole body falls around its feet; the upper body also leans around the hip.
    Vector3 Lower(Vector3 point) const { return ToWorld(m_fall * point + Vector3(0, 0.06f * m_pose.fall, 0)); }
    // Lean is applied first and fall second, so a figure that does both bends at its own hip,
    // wherever the fall has carried it.
    Vector3 Upper(Vector3 point) const { return Lower(m_hip + m_lean * (point - m_hip)); }

    void AddLeg(float side)
    {
        // The sides step in opposite directions: a stride of 1 puts one foot 0.16 ahead and the
        // other 0.16 behind.
        const float step = m_pose.stride * side * 0.16f;
        // The knee takes half of the hip's bob and most of the step, while the heel stays at its
        // height, so the leg bends and the foot does not leave the ground.
        const Vector3 knee(side * 0.075f, 0.27f + m_pose.bob / 2, 0.03f + step * 0.7f);
        const Vector3 heel(side * 0.09f, 0.035f, step);
        limbs.push_back({Lower({side * 0.06f, m_hip.y, 0}), Lower(knee), 0.095f, m_dark});
        limbs.push_back({Lower(knee), Lower(heel), 0.07f, m_skin});
        limbs.push_back({Lower(heel), Lower(heel + Vector3(0, -0.005f, 0.06f)), 0.06f, m_dark});
    }

    void AddArm(float side)
    {
        const float reach = side > 0 ? m_pose.reach : 0; // the right arm strikes
        const Vector3 shoulder(side * 0.125f, 0.785f + m_pose.bob, 0);
        // The fist goes from the guard before the chest to the full reach, and from there towards
        // the raised position.
        Vector3 fist = Lerp(Vector3(side * 0.07f, 0.74f + m_pose.bob, 0.17f), Vector3(side * 0.05f, 0.79f, 0.4f), reach);
        Vector3 elbow(side * 0.17f, 0.63f + m_pose.bob, 0.06f + reach * 0.1f);
        fist = Lerp(fist, Vector3(side * 0.2f, 1.1f, 0), m_pose.rise);
        elbow = Lerp(elbow, Vector3(side * 0.2f, 0.92f, 0), m_pose.rise);
        // Pulls the elbow onto the line from shoulder to fist, which straightens a striking arm.
        // It needs the final fist, so it comes last.
        elbow = Lerp(elbow, (shoulder + fist) / 2, reach);
        limbs.push_back({Upper(shoulder), Upper(elbow), 0.065f, m_skin});
        limbs.push_back({Upper(elbow), Upper(fist), 0.06f, m_skin});
    }

    void AddChest(float side)
    {
        // Two slanting strokes side by side make the trunk: about 0.23 wide at the waist and 0.28
        // at the shoulders.
        limbs.push_back({Upper({side * 0.05f, 0.53f + m_pose.bob, 0}), Upper({side * 0.075f, 0.76f + m_pose.bob, 0}), 0.13f, m_shirt});
    }

    void AddHead()
    {
        // Face and hair are very short, wide limbs. The hair sits 0.027 further back, so sorting
        // by depth shows the face from the front and the hair from behind.
        const float bob = m_pose.bob;
        limbs.push_back({Upper({0, 0.82f + bob, 0}), Upper({0, 0.86f + bob, 0.01f}), 0.06f, m_skin});          // neck
        limbs.push_back({Upper({0, 0.925f + bob, 0.015f}), Upper({0, 0.935f + bob, 0.015f}), 0.125f, m_skin}); // face
        limbs.push_back({Upper({0, 0.94f + bob, -0.012f}), Upper({0, 0.95f + bob, -0.012f}), 0.135f, m_dark}); // hair
    }

    const Figure::Pose& m_pose;
    const Matrix& m_place;
    float m_height;
    Vector3 m_foot, m_hip;
    Quaternion m_lean, m_fall;
    Color m_shirt, m_dark, m_skin;
};
} // namespace

void Figure::Draw(WorldMesh& world, const Bounds& box, const Matrix& place, const Color& color, const Pose& pose)
{
    Body body(world, box, place, color, pose);
    // The shadow is added before the limbs so that they are drawn over it, and it fades along with
    // the figure's alpha.
    world.AddQuad(Atlas::Place(*Sprite::FindShape("Glow")),
        {body.ShadowCorner(-1, -1), body.ShadowCorner(-1, 1), body.ShadowCorner(1, 1), body.ShadowCorner(1, -1)},
        {0, 0, 0, 0.55f * color.a});

    // Adding both ends gives twice the depth of the middle, which is enough for comparing.
    const auto depth = [&](const Limb& limb) { return world.view.sight.Dot(limb.from + limb.to); };
    // Limbs further along the line of sight come first and nearer ones cover them. Equal depths
    // keep the order in which Body added them, so such limbs do not swap places between frames.
    std::stable_sort(body.limbs.begin(), body.limbs.end(), [&](const Limb& a, const Limb& b) { return depth(a) > depth(b); });
    // Widths are fractions of the height too, so they need the same scaling as the points: a box
    // 1.8 high in a place that doubles sizes gives 3.6, and a width of 0.1 becomes 0.36.
    const float scale = body.WidthScale();
    for (const Limb& limb : body.limbs) world.AddLimb(limb.from, limb.to, limb.width * scale, limb.color);
}
