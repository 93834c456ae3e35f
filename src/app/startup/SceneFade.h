#pragma once
#include "engine/scene/Component.h"

// Softens a change of scene: the last picture of the old scene stays in front of everything and fades away over the new one.
// The change itself is not delayed, and touches go through the picture.
class SceneFade : public Component {
    COMPONENT(SceneFade, Component)
public:
    static constexpr float kDuration = 0.35f; // s

    // To be called before anything of the old scene is taken down.
    static void Begin();

    void OnFrame() override;

    // Without a window the picture would be drawn for nobody. Tests that look at the fade set this.
    static inline bool runsWithoutWindow = false;

private:
    float m_elapsed = 0;
};
