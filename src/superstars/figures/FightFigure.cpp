#include "superstars/figures/FightFigure.h"

#include "engine/core/Matrix.h"
#include "engine/render/Atlas.h"
#include "engine/render/Texture.h"
#include "engine/render/WorldMesh.h"
#include "superstars/figures/FighterDrawing.h"
#include "superstars/figures/FightPose.h"

namespace {
struct Piece {
    Rect place;    // on the sheet, y down
    Vector2 joint; // at which it hangs
};
struct PlacedPiece {
    const Piece& piece;
    Vector2 at;
    float clockwise;
    Vector2 scale;
    float light;
};
}
static constexpr Piece kHead{{0, 0, 122, 134}, {64, 122}}, kTorso{{138, 10, 132, 146}, {204, 142}}, kHips{{276, 8, 104, 80}, {328, 44}},
    kArm{{386, 0, 62, 120}, {416, 30}}, kForearm{{452, 0, 56, 124}, {480, 24}}, kThigh{{4, 156, 80, 142}, {44, 188}},
    kShin{{92, 158, 64, 118}, {124, 184}}, kFoot{{158, 157, 84, 49}, {186, 172}};

static constexpr Piece HeadAt(Vector2 neck) { return {{neck.x - 64, neck.y - 122, 122, 134}, neck}; }
static constexpr Piece kHeads[] = {kHead, HeadAt(FighterDrawing::kHeadInPain), HeadAt(FighterDrawing::kHeadInJoy)}; // by mood
static constexpr float kFarLight = 0.8f; // of the arm and leg behind the body

// It takes longer than a frame.
static Ptr<Texture> DrawSheet(const FighterLook& look, float pixelsPerUnit)
{
    const int width = int(FighterDrawing::kWidth * pixelsPerUnit), height = int(2 * FighterDrawing::kHeight * pixelsPerUnit);
    return Texture::MakeAhead(width, height, [look, pixelsPerUnit, pixels = size_t(width) * size_t(height)] {
        const Ptr<Texture> drawn = Texture::Decode(FighterDrawing::Sheet(look, pixelsPerUnit), "Fighter " + look.id);
        return drawn && drawn->GetPixels().size() == pixels ? drawn->GetPixels() : std::vector<uint32_t>(pixels);
    });
}

FightFigure::FightFigure(const FighterLook& look, float pixelsPerUnit)
    : look(look), m_sheet(DrawSheet(look, pixelsPerUnit * std::max(look.Width(), 1.2f) / 1.2f))
{
}

void FightFigure::Draw(WorldMesh& world, const Matrix& place, const FightJoints& joints, Part part) const
{
    Draw(world, place, joints, part, 0);
}

void FightFigure::DrawGlow(WorldMesh& world, const Matrix& place, const FightJoints& joints, float strength) const
{
    Draw(world, place, joints, Part::All, strength);
}

// With a glow only its light: the pieces once more, added to what is there.
void FightFigure::Draw(WorldMesh& world, const Matrix& place, const FightJoints& joints, Part part, float glow) const
{
    if (!m_sheet) return;
    using J = FightJoints;
    const CardArea sheet = Atlas::Place(*m_sheet);
    const float tall = look.Height(), wide = look.Width() * tall;

    auto draw = [&](const PlacedPiece& placed, bool outline) {
        const Rect& r = placed.piece.place;
        const Vector2 corners[4] = {{r.x, r.Top()}, {r.x, r.y}, {r.Right(), r.y}, {r.Right(), r.Top()}};
        Vector3 at[4];
        for (int i = 0; i < 4; i++) {
            const Vector2 own = TurnedClockwise((corners[i] - placed.piece.joint) * Vector2{1, -1} * placed.scale, placed.clockwise);
            at[i] = place * Vector3(placed.at.x + own.x * joints.face, placed.at.y + own.y, 0);
        }
        auto onSheet = [&](Vector2 point) {
            const float y = point.y + (outline ? FighterDrawing::kHeight : 0);
            return sheet.At({point.x / FighterDrawing::kWidth, 1 - y / (2 * FighterDrawing::kHeight)});
        };
        CardArea area = sheet;
        area.min = onSheet(corners[0]);
        area.max = onSheet(corners[2]);
        if (glow > 0) return world.AddQuad(area, at, {1, 1, 1, glow}, Blend::Add);
        world.AddQuad(area, at, outline ? Color() : Color{placed.light, placed.light, std::min(placed.light * 1.06f, 1.0f), 1});
    };
    // All outlines first, so that no line crosses a joint.
    auto group = [&](std::initializer_list<PlacedPiece> pieces) {
        for (const PlacedPiece& piece : pieces)
            if (glow <= 0) draw(piece, true);
        for (const PlacedPiece& piece : pieces) draw(piece, false);
    };
    // The angle of a limb that hangs from one joint to the next, seen by the figure itself.
    auto along = [&](J::Point from, J::Point to) {
        const Vector2 way = joints.at[to] - joints.at[from];
        return ToDegrees(std::atan2(-way.x * joints.face, -way.y));
    };
    auto arm = [&](J::Point shoulder, J::Point elbow, J::Point hand, float light) {
        group({{kForearm, joints.at[elbow], along(elbow, hand), {wide, tall}, light},
            {kArm, joints.at[shoulder], along(shoulder, elbow), {wide, tall}, light}});
    };
    auto leg = [&](J::Point hip, J::Point knee, J::Point ankle, float foot, float light) {
        group({{kFoot, joints.at[ankle], foot, {tall, tall}, light}, {kThigh, joints.at[hip], along(hip, knee), {wide, tall}, light},
            {kShin, joints.at[knee], along(knee, ankle), {wide, tall}, light}});
    };

    if (part != Part::NearArm) {
        arm(J::Shoulder2, J::Elbow2, J::Hand2, kFarLight);
        leg(J::HipFar, J::Knee2, J::Ankle2, joints.foot2, kFarLight);
        leg(J::HipNear, J::Knee, J::Ankle, joints.foot, 1);
        group({{kTorso, joints.at[J::Waist], joints.body, {wide, tall}, 1},
            {kHips, joints.at[J::Hip], joints.hips, {wide * (look.isFemale ? 0.96f : 1), tall}, 1}});
        for (const bool outline : {true, false}) // the same for all faces
            if (!outline || glow <= 0)
                draw({outline ? kHead : kHeads[size_t(joints.mood)], joints.at[J::Neck], joints.head,
                         Vector2{0.93f, 0.93f} * std::sqrt(tall), 1},
                    outline);
    }
    if (part != Part::Behind) arm(J::Shoulder, J::Elbow, J::Hand, 1);
}
