#include "ui/text/TimerScript_R53.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(TimerScript_R53)
{
    FIELDS(m_Root, m_Text, useTimeEPOCH)
    OPTIONAL_FIELDS(prefixFormat, setCapTimeStr)
}

void TimerScript_R53::Begin(const Countdown& countdown, Callback<> endAction)
{
    if (countdown.IsOver()) return Hide();
    m_countdown = countdown;
    m_EndAction = std::move(endAction);
    Switch(m_Root, true);
    WriteTime();
}

void TimerScript_R53::WriteTime()
{
    if (!m_countdown.TakeNewSecond() || !m_Text) return;
    std::string text = PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft());
    if (setCapTimeStr) text = ToUpper(text);
    m_Text->SetText(prefixFormat.empty() ? text : Format(prefixFormat, text));
}

void TimerScript_R53::OnFrame()
{
    if (!m_countdown.IsSet()) return;
    m_countdown.Advance();
    WriteTime();
    if (!m_countdown.IsOver()) return;
    m_EndAction();
    Hide();
}

void TimerScript_R53::Hide()
{
    Switch(m_Root, false);
    m_countdown = {};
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
