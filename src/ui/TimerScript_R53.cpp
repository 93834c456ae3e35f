#include "ui/TimerScript_R53.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(TimerScript_R53) { FIELDS(m_Root, m_Text, useTimeEPOCH, prefixFormat, setCapTimeStr) }

int64_t TimerScript_R53::SecondsLeft() const
{
    if (endTime < 1) return int64_t(timeRemaining);
    return endTime - (useTimeEPOCH ? int64_t(TFUtils::EpochTime()) : Clock::DeviceMicroseconds() / 1000000);
}

void TimerScript_R53::Begin(int64_t end, float remaining, Callback<> endAction)
{
    endTime = end;
    timeRemaining = remaining;
    if (end >= 1 ? SecondsLeft() <= 0 : remaining <= 0) return Hide();
    m_EndAction = std::move(endAction);
    timeRemainingInt = -1;
    Switch(m_Root, true);
    Write();
}

void TimerScript_R53::Write()
{
    const int64_t left = SecondsLeft();
    if (std::exchange(timeRemainingInt, left) == left || !m_Text) return;
    std::string text = PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(left, 0));
    if (setCapTimeStr) text = ToUpper(text);
    m_Text->SetText(prefixFormat.empty() ? text : Format(prefixFormat, text));
}

void TimerScript_R53::OnFrame()
{
    if (endTime < 1 && timeRemaining <= 0) return;
    if (endTime < 1) timeRemaining -= Clock::GameDelta();
    Write();
    if (endTime < 1 ? timeRemaining > 0 : SecondsLeft() > 0) return;
    Callback<> action = m_EndAction;
    action();
    Hide();
}

void TimerScript_R53::Hide()
{
    Switch(m_Root, false);
    timeRemaining = -1;
    timeRemainingInt = endTime = -1;
    m_EndAction = nullptr;
}

TimerScript_R53& TimerScript_R53::SetPrefixFormat(const std::string& format)
{
    prefixFormat = format;
    return *this;
}

TimerScript_R53& TimerScript_R53::SetCapTimeStr(bool value)
{
    setCapTimeStr = value;
    return *this;
}
