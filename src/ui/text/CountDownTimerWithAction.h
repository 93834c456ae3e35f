#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

// Calls back at a moment of the server's clock. Switched off and on again, it looks at the clock anew.
class CountDownTimerWithAction : public Component {
    COMPONENT(CountDownTimerWithAction, Component)
public:
    void SetTime(int epochTimeInseconds, Callback<> callback);

    void OnEnabled() override;
    void OnFrame() override;

private:
    Callback<> _action;
    int _targetEpochTime = -1;
    float _seconds = -1; // left; below 0 it is over
};
