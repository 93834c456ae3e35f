#include "superstars/figures/FigurePicture.h"

#include "engine/core/Matrix.h"
#include "engine/render/WorldMesh.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"
#include "superstars/figures/FightFigure.h"
#include "superstars/figures/FightMove.h"

static constexpr float kHeight = 440; // of a figure with some air above it

DESCRIBE(FigurePicture) { FIELDS(move) }

FigurePicture::FigurePicture() { SetCatchesTouches(false); }
FigurePicture::~FigurePicture() = default;

void FigurePicture::SetLook(const FighterLook& look)
{
    if (m_look == look) return;
    m_look = look;
    m_figure = nullptr;
    MarkChanged();
}

void FigurePicture::Play(const std::string& newMove)
{
    move = newMove;
    m_start = Clock::Real();
}

void FigurePicture::OnEnabled()
{
    Graphic::OnEnabled();
    m_start = Clock::Real();
}

void FigurePicture::OnFrame() { MarkChanged(); }

void FigurePicture::Populate(QuadMesh& mesh) const
{
    if (m_look.id.empty()) return;
    const Rect place = GetRectTransform().GetRect();
    const float scale = place.height / kHeight;
    if (!m_figure) m_figure = std::make_unique<FightFigure>(m_look, std::clamp(scale * mesh.pixelsPerUnit * 1.1f, 0.3f, 2.5f));

    const FightMove* act = FightMove::Find(move);
    float time = float(Clock::Real() - m_start);
    if (act && !act->loops && time > act->length) {
        time -= act->length;
        act = FightMove::Find(act->mood == FightMood::Joy ? "Joy" : "Stand"); // who has won goes on cheering
    }
    if (!act) return;
    const FightMove::Role role = act->Has(FightMove::Attacker) ? FightMove::Attacker : FightMove::Defender; // only the beaten are sad
    FightPose pose = act->At(role, act->loops ? std::fmod(time, act->length) : time);
    pose.v[FightPose::X] = 0; // moves begin on one side of the ring, and some cross it
    const float breath = std::sin(float(Clock::Real()) * 3.2f) * 2.5f;
    pose.v[FightPose::HipY] += breath;
    pose.v[FightPose::NearY] += breath * 1.8f;
    pose.v[FightPose::FarY] += breath * 1.4f;

    WorldMesh world;
    world.view.y = {0, -1, 0}; // a canvas counts upwards
    world.quads = std::move(mesh);
    const Matrix at{{scale, 0, 0}, {0, scale, 0}, {0, 0, 1}, {place.Center().x, place.y + scale * 8, 0}};
    FightJoints joints(pose, m_look.Width(), m_look.Height());
    joints.mood = act->mood;
    m_figure->Draw(world, at, joints);
    mesh = std::move(world.quads);
    if (const Color tint = GetColor(); tint != Color())
        for (MeshVertex& vertex : mesh.vertices) {
            vertex.color.r = uint8_t(float(vertex.color.r) * tint.r);
            vertex.color.g = uint8_t(float(vertex.color.g) * tint.g);
            vertex.color.b = uint8_t(float(vertex.color.b) * tint.b);
            vertex.color.a = uint8_t(float(vertex.color.a) * tint.a);
        }
    mesh.isWorld = true; // moves smoothly
}
