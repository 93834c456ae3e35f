#pragma once
#include "engine/core/Event.h"
#include "engine/scene/BoundCall.h"
#include "engine/scene/Component.h"
#include "ui/text/Countdown.h"

class DateTime;
class Text;

// Writes how long it is until a moment of the server's clock, and says when it has passed.
class CountdownController_R44 : public Component {
    COMPONENT(CountdownController_R44, Component)
public:
    void SetEndTime(const DateTime& date);
    void SetEndTime(int timeLeft); // seconds from now

    void OnFrame() override;

    Ref<Text> label;
    List<BoundCall> onTimedCallback;
    Event<> timed;   // the same for code
    int EndTime = 0; // Unix seconds

private:
    void Restart(int end);

    Countdown m_countdown;
};
