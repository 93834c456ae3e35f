#pragma once
#include "engine/core/Ptr.h"
#include "superstars/figures/FighterLook.h"

class Texture;
struct FightJoints;
struct Matrix;
struct WorldMesh;

// A superstar made of eight flat pieces that hang from its joints.
class FightFigure {
public:
    FightFigure(const FighterLook& look, float pixelsPerUnit);

    // Behind and NearArm leave room for somebody whom the figure holds.
    enum class Part { All, Behind, NearArm };
    void Draw(WorldMesh& world, const Matrix& place, const FightJoints& joints, Part part = Part::All) const;
    void DrawGlow(WorldMesh& world, const Matrix& place, const FightJoints& joints, float strength) const; // over the figure

    const FighterLook look;

private:
    void Draw(WorldMesh& world, const Matrix& place, const FightJoints& joints, Part part, float glow) const;

    Ptr<Texture> m_sheet;
};
