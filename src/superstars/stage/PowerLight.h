#pragma once
#include "engine/render/Renderer.h"

class FighterFigure;

// The light behind a superstar at the moment in which he becomes better: a flash that he himself shines with, a wave, stars, and
// rays that turn until the celebration is over. The templates "VFX/PowerUp/VFX_Evo_Acrobat" and their kin have one each.
class PowerLight : public Renderer {
    COMPONENT(PowerLight, Renderer)
public:
    void OnEnabled() override;
    void OnFrame() override;
    Bounds GetLocalBounds() const override { return {{0, 1.1f, 0.6f}, {4, 4, 0.1f}}; }

    Color color;
    bool lasts = false; // until somebody switches it off

protected:
    void Draw(WorldMesh& world) const override;

private:
    Ref<FighterFigure> m_figure;
    double m_start = 0, m_end = 0; // of the game's clock; an end of 0: it goes on
};
