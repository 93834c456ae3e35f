#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class Text;

// Shows a countdown and hides it at the end, after its action.
class TimerScript_R53 : public Component {
    COMPONENT(TimerScript_R53, Component)
public:
    // A whole number is a moment in Unix seconds, a float the seconds that remain.
    void Show(std::integral auto endTime, Callback<> endAction) { Begin(endTime, -1, std::move(endAction)); }
    void Show(std::floating_point auto remaining, Callback<> endAction) { Begin(-1, float(remaining), std::move(endAction)); }
    void Hide();
    TimerScript_R53& SetPrefixFormat(const std::string& format); // "Ends in {0}"
    TimerScript_R53& SetCapTimeStr(bool value);

    void OnFrame() override;

    bool useTimeEPOCH = false; // by the server's clock

private:
    int64_t SecondsLeft() const;
    void Begin(int64_t end, float remaining, Callback<> endAction);
    void Write();

    Ref<SceneObject> m_Root;
    Ref<Text> m_Text;
    Callback<> m_EndAction;
    float timeRemaining = -1;      // one of these two
    int64_t endTime = -1;          // counts down
    int64_t timeRemainingInt = -1; // as written last
    std::string prefixFormat;
    bool setCapTimeStr = false;
};
