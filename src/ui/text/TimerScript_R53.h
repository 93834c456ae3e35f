#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "ui/text/Countdown.h"

class Text;

// Shows a countdown and hides it at the end, after its action.
class TimerScript_R53 : public Component {
    COMPONENT(TimerScript_R53, Component)
public:
    // A whole number is a moment in Unix seconds, a float the seconds that remain.
    void Show(std::integral auto endTime, Callback<> endAction) { Begin(Countdown::Until(endTime, GetSource()), std::move(endAction)); }
    void Show(std::floating_point auto remaining, Callback<> endAction) { Begin(Countdown::For(float(remaining)), std::move(endAction)); }
    void Hide();
    TimerScript_R53& SetPrefixFormat(const std::string& format); // "Ends in {0}"
    TimerScript_R53& SetCapTimeStr(bool value);

    void OnFrame() override;

    bool useTimeEPOCH = false; // by the server's clock

private:
    Countdown::Source GetSource() const { return useTimeEPOCH ? Countdown::Source::ServerClock : Countdown::Source::DeviceClock; }
    void Begin(const Countdown& countdown, Callback<> endAction);
    void WriteTime();

    Ref<SceneObject> m_Root;
    Ref<Text> m_Text;
    Callback<> m_EndAction;
    Countdown m_countdown;
    std::string prefixFormat;
    bool setCapTimeStr = false;
};
