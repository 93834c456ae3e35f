#pragma once
#include "engine/core/Event.h"
#include "engine/scene/BoundCall.h"
#include "engine/scene/Component.h"

class DateTime;
class Text;

// Writes how long it is until a moment of the server's clock, and says when it has come. Long waits are rewritten seldom.
class CountdownController_R44 : public Component {
    COMPONENT(CountdownController_R44, Component)
public:
    void SetEndTime(const DateTime& date);
    void SetEndTime(int timeLeft); // seconds from now

    void OnEnabled() override { interval = 0; }
    void OnFrame() override;

    Ref<Text> label;
    List<BoundCall> onTimedCallback;
    Event<> timed;   // the same for code
    int EndTime = 0; // Unix seconds

private:
    void Restart(int end);

    int interval = 0; // seconds until the text is written again
    float timer = 0;
    bool isStopCountDown = true;
};
