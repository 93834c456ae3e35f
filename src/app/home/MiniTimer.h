#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "ui/text/Countdown.h"

class Text;

// A small countdown beside a button.
class MiniTimer : public Component {
    COMPONENT(MiniTimer, Component)
public:
    // Counts down to a moment of the server's clock, in Unix seconds. Without a start, `end` is seconds from now.
    void StartCountDown(int64_t end, int64_t start = 0);
    void StopCountDown() { isRunning = false; }

    void OnFrame() override;

    bool isRunning = false;
    Callback<> onTimerFinish;
    Ref<Text> label;

private:
    Countdown m_countdown;
};
