#pragma once
#include "engine/render/Particles.h"

// The lights of matches, in the colour that particles get: a ball with a tail that somebody else moves, or a ring that grows and
// goes by itself.
class GemLight : public Particles {
    COMPONENT(GemLight, Particles)
public:
    float ringFrom = 0, ringTo = 0; // across; 0: a ball
    float seconds = 0.2f;           // of a ring

    void OnEnabled() override;
    void OnAfterAnimation() override;

protected:
    void Draw(WorldMesh& mesh) const override;

private:
    static constexpr int kTail = 6;
    double m_start = 0;     // game time
    List<Vector3> m_places; // in the last pictures, the latest first
};
