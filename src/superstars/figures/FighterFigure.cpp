#include "superstars/figures/FighterFigure.h"

#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/render/Atlas.h"
#include "engine/render/Sprite.h"
#include "engine/render/WorldMesh.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "superstars/figures/FightFigure.h"

static constexpr float kEaseSeconds = 0.15f; // from the pose of the move before
static constexpr float kStarSeconds = 0.28f;
static constexpr const char* kIdle = "Idle";

DESCRIBE(FighterFigure) { FIELDS(model) }

FighterFigure::FighterFigure() = default;
FighterFigure::~FighterFigure() = default;

void FighterFigure::OnCreated()
{
    if (m_look.id.empty()) m_look = FighterLook::OfModel(model);
    m_animator = GetComponent<Animator>();
    static constexpr std::pair<const char*, int> kPuppet[] = {{"Puppet_Head", FightJoints::Neck}, {"Puppet_Pelvis", FightJoints::Hip},
        {"Puppet_Spine", FightJoints::Waist}, {"Puppet_R_Hand", FightJoints::Hand}, {"Puppet_L_Hand", FightJoints::Hand2},
        {"Puppet_R_Foot", FightJoints::Ankle}, {"Puppet_L_Foot", FightJoints::Ankle2}};
    for (const auto& [name, joint] : kPuppet)
        if (const Ref<SceneObject> part = FindBelow(GetObject(), name)) m_puppet.Add({&part->GetTransform(), joint});
    Show(PoseNow(nullptr));
}

void FighterFigure::SetLook(const FighterLook& look)
{
    if (m_look == look) return;
    m_look = look;
    m_figure = nullptr;
    MarkChanged();
}

void FighterFigure::SetOpponent(const Ref<FighterFigure>& opponent)
{
    if (m_opponent && m_opponent != opponent) m_opponent->m_opponent = nullptr;
    m_opponent = opponent;
    m_isSecond = false;
    if (!opponent) return;
    opponent->m_opponent = this;
    opponent->m_isSecond = true;
}

// ---- Poses

FighterFigure::Act FighterFigure::ReadAct() const
{
    if (!m_animator || !m_animator->IsComponentRunning()) return m_act;
    Act act = m_act; // stays between two moves
    act.mood = FightMood::Calm;
    for (int layer = 0; layer < m_animator->LayerCount(); layer++)
        if (layer == 0 || m_animator->GetLayerWeight(layer) > 0) ReadLayer(layer, act);
    if (act.mood == FightMood::Calm && act.move && act.role == FightMove::Attacker) act.mood = act.move->mood;
    return act;
}

void FighterFigure::ReadLayer(int layer, Act& act) const
{
    const List<Ptr<AnimationClip>> clips = m_animator->GetPlayingClips(layer);
    if (clips.empty() || !clips[0]) return;
    std::string_view name = clips[0]->GetName();
    if (name == "FacePain") act.mood = FightMood::Pain;
    if (name == "FaceJoy") act.mood = FightMood::Joy;
    FightMove::Role role = m_animator->GetInt("Player_ID") == 1 ? FightMove::Defender : FightMove::Attacker;
    for (const auto& [ending, own] : {std::pair{"_A", FightMove::Attacker}, {"_B", FightMove::Defender}, {"_C", FightMove::Partner}})
        if (name.ends_with(ending)) {
            role = own;
            name.remove_suffix(2);
            break;
        }
    const FightMove* move = FightMove::Find(name);
    if (!move) return;
    act.move = move;
    act.role = role == FightMove::Partner && !move->Has(role) ? FightMove::Attacker : role;
    act.time = clips[0]->TimeAt(m_animator->GetNormalizedTime(layer));
}

// Moves end on both feet. Who is pinned next doesn't get up for that.
void FighterFigure::StayDown(Act& act)
{
    if (!m_isPinnedNext || !act.move) {
        m_fallenIn = nullptr;
        return;
    }
    const auto [falls, rises] = act.move->LyingTimes(act.role);
    if (m_fallenIn && m_fallenIn != act.move) {
        act.waits = rises == 0;
        if (act.waits) return;
        // Who lies on his face is pulled up and turned over.
        const float lies = m_shown.v[FightPose::Turn], isPinned = act.move->At(act.role, falls).v[FightPose::Turn];
        m_isPinnedNext = act.time < falls && std::abs(std::remainder(lies - isPinned, 360.0f)) < 90;
        if (m_isPinnedNext) act.time = falls;
    } else if (rises > 0 && act.time >= falls) {
        m_fallenIn = act.move;
        act.time = std::min(act.time, rises);
    }
}

FightPose FighterFigure::PoseNow(const FightJoints* other) const
{
    if (m_act.waits) return IsMirrored() ? m_shown.Mirrored() : m_shown;
    const FightMove* idle = FightMove::Find(kIdle);
    const FightMove* move = m_act.move ? m_act.move : idle;
    if (!move) return {};
    FightPose pose = move->At(m_act.role, m_act.time, other, m_look.Height());
    if (std::abs(pose.v[FightPose::Turn]) > 20) return pose; // who lies or flies does not breathe visibly

    const float now = float(Clock::Game()), tiredness = std::clamp(1 - m_health * 2, 0.0f, 1.0f);
    if (move->isIdle && tiredness > 0) {
        static const FightMove* tired = FightMove::Find("Tired");
        if (tired) pose = Lerp(pose, tired->At(m_act.role, 0), tiredness * 0.75f);
        if (m_health < 0.25f) pose.v[FightPose::HipX] += 5 * std::sin(now * 1.7f);
    }
    const float breath = std::sin(now * (3.2f + tiredness) + (m_act.role == FightMove::Defender ? 1.4f : 0)) * (2.5f + 2 * tiredness);
    pose.v[FightPose::HipY] += breath;
    pose.v[FightPose::NearY] += breath * 1.8f;
    pose.v[FightPose::FarY] += breath * 1.4f;
    return pose;
}

bool FighterFigure::IsMirrored() const { return GetTransform().GetMatrix().x.x < 0; }

void FighterFigure::Show(const FightPose& pose)
{
    m_shown = IsMirrored() ? pose.Mirrored() : pose;
    m_joints = FightJoints(pose, m_look.Width(), m_look.Height());
    m_joints.mood = m_act.mood;
}

// Out of the pose in which the last move has left it.
void FighterFigure::ShowEasily(const FightPose& pose)
{
    const FightPose before = IsMirrored() ? m_before.Mirrored() : m_before;
    const auto far = [&](int value) { return std::abs(before.v[value] - pose.v[value]); };
    const float turn = std::abs(std::remainder(far(FightPose::Turn), 360.0f));
    // Who comes from outside runs, and who lies on the mat gets up first.
    const float seconds = std::max({kEaseSeconds, far(FightPose::X) / 1800, far(FightPose::HipY) / 400, turn / 300});
    const float passed = m_changed < 0 ? 1 : float(Clock::Game() - m_changed) / seconds;
    if (passed >= 1) return Show(pose);
    Show(Lerp(before, pose, passed * passed * (3 - 2 * passed)));
}

void FighterFigure::WaitAt(Vector3 corner)
{
    m_corner = corner;
    GetTransform().SetLocalPosition(corner);
}

// Moves begin beside the others, whom he reaches within the first moments. The corner stays where it is when the ring turns.
void FighterFigure::StandInCorner()
{
    static constexpr float kSeconds = 0.4f;
    const float step = Clock::GameDelta() / kSeconds;
    m_joined = std::clamp(m_joined + (m_act.role == FightMove::Partner ? step : -step), 0.0f, 1.0f);
    const float side = IsMirrored() ? -1.0f : 1.0f;
    const Vector3 corner{m_corner->x * side, m_corner->y, m_corner->z * side};
    GetTransform().SetLocalPosition(Lerp(corner, Vector3(), m_joined * m_joined * (3 - 2 * m_joined)));
}

void FighterFigure::OnAfterAnimation()
{
    if (m_opponent && !m_opponent->IsComponentRunning()) return SetOpponent(nullptr);
    if (m_isSecond) return;
    for (FighterFigure* figure : {this, m_opponent.get()}) {
        if (!figure) continue;
        Act act = figure->ReadAct();
        figure->StayDown(act);
        if (act.move != figure->m_act.move || act.role != figure->m_act.role) {
            figure->m_before = figure->m_shown;
            // Who is to come in from outside does not walk there first.
            const bool enters = act.move && (act.move->isAfterCut || std::abs(act.move->At(act.role, 0).v[FightPose::X]) > 300);
            figure->m_changed = figure->m_act.move && !enters ? Clock::Game() : -1;
        }
        figure->m_act = act;
    }
    if (m_opponent) { // first without hands on each other, then with them
        FighterFigure &attacker = m_act.role == FightMove::Attacker ? *this : *m_opponent, &other = &attacker == this ? *m_opponent : *this;
        other.ShowEasily(other.PoseNow(nullptr));
        attacker.ShowEasily(attacker.PoseNow(&other.m_joints));
        other.ShowEasily(other.PoseNow(&attacker.m_joints));
        m_opponent->MovePuppet();
        m_opponent->MarkChanged();
    } else {
        FightPose pose = PoseNow(nullptr);
        if (m_corner) {
            StandInCorner();
            if (m_act.role != FightMove::Partner && IsMirrored()) pose = pose.Mirrored(); // he keeps his place and watches the fight
        }
        ShowEasily(pose);
    }
    MovePuppet();
    MarkChanged();
}

// Effects hang on these objects.
void FighterFigure::MovePuppet()
{
    for (const auto& [part, joint] : m_puppet)
        if (part) part->SetPosition(GetTransform().ToWorld(Vector3(m_joints.at[joint] * kMetresPerUnit)));
}

// ---- Drawing

bool FighterFigure::IsDrawnByOpponent() const { return m_isSecond && m_opponent && m_opponent->IsComponentRunning(); }

// A flat figure turns like a card, but never disappears. Its size is that of its look.
static Matrix PlaceOf(const Transform& transform)
{
    Matrix place = transform.GetMatrix();
    const Vector3 own = transform.GetLocalScale();
    const float width = place.x.Length() / std::max(std::abs(own.x), 1e-3f), height = place.y.Length() / std::max(std::abs(own.y), 1e-3f);
    const float across = place.x.x / std::max(place.x.Length(), 1e-3f);
    place.x = {std::copysign(std::max(std::abs(across), 0.3f), across) * width * FighterFigure::kMetresPerUnit, 0, 0};
    place.y = {0, height * FighterFigure::kMetresPerUnit, 0};
    return place;
}

// The pieces are drawn for the size at which they are seen: others would flicker. That takes a moment, which only the first picture of
// a fight may last longer: so the referee and who still waits outside are drawn with its first superstar.
const FightFigure& FighterFigure::Figure(const WorldMesh& world) const
{
    if (m_figure) return *m_figure;
    const float pixels =
        std::clamp(world.PixelsPerUnit(GetTransform().GetPosition()) * PlaceOf(GetTransform()).y.Length() * 1.1f, 0.3f, 2.5f);
    static std::weak_ptr<FightFigure> referee;
    const auto draw = [&](const FighterFigure& one) {
        if (!one.m_figure) one.m_figure = std::make_unique<FightFigure>(one.m_look, pixels);
        if (!(one.m_referee = referee.lock())) referee = one.m_referee = std::make_shared<FightFigure>(FighterLook::Referee(), 0.7f);
    };
    draw(*this);
    for (const Ref<FighterFigure>& other : FindEvery<FighterFigure>(Inactive::Include))
        if (!other->m_look.id.empty()) draw(*other); // the others come later
    return *m_figure;
}

void FighterFigure::Draw(WorldMesh& world) const
{
    if (IsDrawnByOpponent()) return;
    const Matrix place = PlaceOf(GetTransform());
    DrawShadow(world, place);
    using Part = FightFigure::Part;
    if (!m_opponent || !m_opponent->IsComponentRunning()) {
        Figure(world).Draw(world, place, m_joints);
        if (m_glow > 0) Figure(world).DrawGlow(world, place, m_joints, m_glow);
        return DrawStars(world, place);
    }
    const Matrix otherPlace = PlaceOf(m_opponent->GetTransform());
    m_opponent->DrawShadow(world, otherPlace);
    const bool attacks = m_act.role == FightMove::Attacker;
    const FighterFigure &attacker = attacks ? *this : *m_opponent, &other = attacks ? *m_opponent : *this;
    const Matrix &a = attacks ? place : otherPlace, &b = attacks ? otherPlace : place;
    const Act& act = attacker.m_act;
    if (act.move && act.move->Has(FightMove::Referee)) {
        Figure(world); // the first picture may be of a pin
        m_referee->Draw(world, a, FightJoints(act.move->At(FightMove::Referee, act.time), 1, 1));
    }
    if (act.move && act.move->IsAttackerInFront(act.time)) {
        other.Figure(world).Draw(world, b, other.m_joints);
        attacker.Figure(world).Draw(world, a, attacker.m_joints);
    } else {
        attacker.Figure(world).Draw(world, a, attacker.m_joints, Part::Behind);
        other.Figure(world).Draw(world, b, other.m_joints);
        attacker.DrawProp(world, a);
        attacker.Figure(world).Draw(world, a, attacker.m_joints, Part::NearArm);
    }
    other.DrawStars(world, b);
}

// Shrinks as its owner rises.
void FighterFigure::DrawShadow(WorldMesh& world, const Matrix& place) const
{
    float left = m_joints.at[0].x, right = left;
    for (Vector2 point : m_joints.at) {
        left = std::min(left, point.x);
        right = std::max(right, point.x);
    }
    const float size = 1 / (1 + std::max(m_joints.at[FightJoints::Hip].y - 150, 0.0f) / 300);
    const float middle = (left + right) / 2, half = ((right - left) / 2 + 40) * size;
    auto at = [&](float x, float z) {
        const Vector3 point = place * Vector3(x, 0, 0);
        return Vector3(point.x, place.origin.y + 0.005f, point.z + z);
    };
    // Without its outermost pixels, beside which others lie.
    const CardArea glow = Atlas::Place(*Sprite::FindShape("Glow"));
    CardArea inner = glow;
    inner.min = glow.At({0.03f, 0.03f});
    inner.max = glow.At({0.97f, 0.97f});
    world.AddQuad(inner, {at(middle - half, -0.28f), at(middle - half, 0.28f), at(middle + half, 0.28f), at(middle + half, -0.28f)},
        {0.05f, 0.05f, 0.16f, 0.75f * size});
}

void FighterFigure::DrawProp(WorldMesh& world, const Matrix& place) const
{
    if (!m_act.move || m_act.move->prop.picture.empty()) return;
    const FightMove::Prop& prop = m_act.move->prop;
    if (m_act.time < prop.from || m_act.time > prop.to) return;
    m_prop = Resources::Load<Sprite>(prop.picture);
    if (!m_prop) return;
    const Vector2 hand = m_joints.at[FightJoints::Hand], forearm = hand - m_joints.at[FightJoints::Elbow];
    const float angle = prop.turns ? ToDegrees(std::atan2(forearm.x, forearm.y)) : 0;
    const Vector2 middle = prop.turns ? hand : (hand + m_joints.at[FightJoints::Hand2]) / 2;
    Vector2 at = middle + TurnedClockwise(prop.grip * Vector2{m_joints.face, 1}, angle);
    const float flown = std::clamp((m_act.time - prop.thrown) / std::max(prop.landed - prop.thrown, 0.01f), 0.0f, 1.0f);
    if (m_act.time > prop.thrown) at = Lerp(at, prop.place, flown * flown);
    const float side = place.x.x < 0 ? -1.0f : 1.0f;
    world.AddPicture(Atlas::Place(*m_prop), place * Vector3(at), prop.size * kMetresPerUnit, -angle * side, Color());
}

// Where it has just been hit.
void FighterFigure::DrawStars(WorldMesh& world, const Matrix& place) const
{
    if (!m_showsStars || !m_act.move || m_act.role != FightMove::Defender) return;
    const FightMove::Hit* last = nullptr;
    for (const FightMove::Hit& hit : m_act.move->hits)
        if (m_act.time >= hit.time && hit.on != "air" && hit.on != "held") last = &hit;
    if (!last || m_act.time - last->time >= kStarSeconds) return;

    const Vector2 body = m_joints.at[FightJoints::Waist] + Vector2{0, 60};
    const Vector2 point = last->on == "head"  ? m_joints.at[FightJoints::Neck] + Vector2{0, 40}
                          : last->on == "mat" ? Vector2{m_joints.at[FightJoints::Hip].x, 14}
                                              : body;
    const float grown = (m_act.time - last->time) / kStarSeconds, rest = 1 - grown;
    const Vector3 middle = place * Vector3(point);
    const CardArea star = Atlas::Place(*Sprite::FindShape("Star*2"));
    constexpr int kStars = 7;
    for (int i = 0; i < kStars; i++) {
        const float way = ToRadians(360.0f / kStars * float(i) + 20), reach = (30 + 110 * (1 - rest * rest)) * kMetresPerUnit;
        const float size = 0.16f * (1 - grown * 0.6f);
        world.AddPicture(star, middle + Vector3(std::cos(way) * reach, std::sin(way) * reach * 0.8f, -0.1f), {size, size},
            ToDegrees(way) + grown * 120, {1, 0.82f, 0.3f, 1 - grown * grown});
    }
    world.AddPicture(Atlas::Place(*Sprite::FindShape("Glow")), middle + Vector3(0, 0, -0.1f), {1.1f, 1.1f}, 0,
        {1, 0.95f, 0.8f, rest * 0.9f}, Blend::Add);
}
