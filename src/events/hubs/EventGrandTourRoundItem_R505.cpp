#include "events/hubs/EventGrandTourRoundItem_R505.h"

#include "campaign/Chapter_R46.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventsTimer.h"
#include "events/hubs/PVEUtils_R505.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(EventGrandTourRoundItem_R505)
{
    FIELDS(txtPhaseTitle, txtPhaseDesc, timer, timerVfx, roundsSpawnTf, roundIndicatorObj, backgroundImg, root, activeColor, idleColor)
    FIELDS(activeRoundColor, idleRoundColor)
}

void EventGrandTourRoundItem_R505::Populate(EventGrandTourPhases phase, const List<Ptr<Chapter_R46>>& rounds, Callback<> changed)
{
    static constexpr std::string_view kTitles[] = {
        "!!R505_QUALICATION_ROUND_INDICATOR", "!!R505_TOURNAMENT_ROUND_INDICATOR", "!!R505_FINAL_ROUND_INDICATOR"};
    m_phase = phase;
    m_rounds = rounds;
    m_changed = std::move(changed);
    Write(txtPhaseTitle, ZQXLocalization::Get(kTitles[size_t(phase)]));
    const bool isForAll = phase == EventGrandTourPhases::Qualification, hasMarks = phase == EventGrandTourPhases::Tournament;
    Write(txtPhaseDesc, isForAll ? ZQXLocalization::Get("!!R505_QUALICATION_ROUND_DESCRIPTION") : "");
    Switch(roundsSpawnTf, hasMarks && !m_rounds.empty());
    for (int i = 0; hasMarks && i < m_rounds.Count(); ++i) {
        m_marks.Add(Instantiate(roundIndicatorObj, roundsSpawnTf)->GetComponent<Image>());
        Write(m_marks.back()->GetComponentBelow<Text>(Inactive::Include), Grouped(i + 1));
    }
}

Ptr<Chapter_R46> EventGrandTourRoundItem_R505::CurrentRound() const
{
    const Ptr<Chapter_R46> next = m_rounds.Find([](const Ptr<Chapter_R46>& round) { return !PVEUtils_R505::IsExpired(*round); });
    return next || m_rounds.empty() ? next : m_rounds.back();
}

bool EventGrandTourRoundItem_R505::HasEnded() const
{
    const Ptr<Chapter_R46> round = CurrentRound();
    return !round || PVEUtils_R505::IsExpired(*round);
}

void EventGrandTourRoundItem_R505::Refresh(bool showsTimer)
{
    constexpr float kOver = 0.5f;
    const Ptr<Chapter_R46> round = CurrentRound();
    const bool hasEnded = HasEnded(), isOn = !hasEnded && PVEUtils_R505::IsStarted(*round);
    backgroundImg->SetColor(isOn ? activeColor : idleColor);
    root->SetAlpha(hasEnded ? kOver : 1);
    if (round) txtPhaseTitle->SetColor(PVEUtils_R505::GetGrandTourStateTextColor(*round));
    txtPhaseDesc->SetColor(txtPhaseTitle->GetColor());
    for (size_t i = 0; i < m_marks.size(); ++i) {
        const Chapter_R46& one = *m_rounds[i];
        const bool isOver = PVEUtils_R505::IsExpired(one);
        m_marks[i]->SetColor((PVEUtils_R505::IsStarted(one) && !isOver ? activeRoundColor : idleRoundColor).WithAlpha(isOver ? kOver : 1));
        m_marks[i]->GetComponentBelow<Text>(Inactive::Include)->SetColor(PVEUtils_R505::GetGrandTourStateTextColor(one));
    }
    Switch(timer, showsTimer);
    Switch(timerVfx, showsTimer && !isOn && m_phase == EventGrandTourPhases::Qualification);
    if (!showsTimer) return;
    const int64_t next = isOn ? round->RawWebGrandTourEndTime : round->RawWebGrandTourStartTime;
    timer->Refresh();
    timer->UpdateTimer(uint32_t(std::max(next - TFUtils::EpochTime(), int64_t(1))),
        isOn ? "{0}" : ZQXLocalization::Get("!!R505_BEGIN_IN") + " {0}", m_changed);
}
