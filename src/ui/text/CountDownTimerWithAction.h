#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "ui/text/Countdown.h"

// Calls back once, at a moment of the server's clock. One that comes while it is switched off is told when it is on again.
class CountDownTimerWithAction : public Component {
    COMPONENT(CountDownTimerWithAction, Component)
public:
    void SetTime(int epochTimeInseconds, Callback<> callback);

    void OnFrame() override;

private:
    Callback<> _action;
    Countdown m_countdown;
};
