#pragma once
#include "engine/scene/Component.h"

// What advances in the animators' step, after the frame hooks and in the order in which it was switched on.
class SteppedAnimation : public Component {
    COMPONENT(SteppedAnimation, Component)
public:
    void SetIgnoresTimeScale(bool ignores) { m_ignoresTimeScale = ignores; }

    void OnEnabled() override;

protected:
    virtual void Step(float seconds) = 0;

private:
    static void StepAll();
    static const bool s_hooked;
    bool m_ignoresTimeScale = false;
    bool m_listed = false;
};
