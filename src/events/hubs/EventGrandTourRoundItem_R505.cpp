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
    FIELDS(txtPhaseTitle, txtPhaseDesc, timer, roundsSpawnTf, roundIndicatorObj, backgroundImg, root, activeColor, idleColor)
}

void EventGrandTourRoundItem_R505::Populate(EventGrandTourPhases phase, const List<Ptr<Chapter_R46>>& rounds, Callback<> changed)
{
    static constexpr std::string_view kTitles[] = {
        "!!R505_QUALICATION_ROUND_INDICATOR", "!!R505_TOURNAMENT_ROUND_INDICATOR", "!!R505_FINAL_ROUND_INDICATOR"};
    m_phase = phase;
    m_rounds = rounds;
    m_changed = std::move(changed);
    Write(txtPhaseTitle, ZQXLocalization::Get(kTitles[size_t(phase)]));
    if (phase != EventGrandTourPhases::Tournament) return;
    for (int i = 0; i < m_rounds.Count(); ++i) {
        m_numbers.Add(Instantiate(roundIndicatorObj, roundsSpawnTf)->GetComponentBelow<Text>());
        Write(m_numbers.back(), Grouped(i + 1));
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
    const bool isForAll = m_phase == EventGrandTourPhases::Qualification;
    const char* words = showsTimer && !isOn ? "!!R505_BEGIN_IN" : isForAll ? "!!R505_QUALICATION_ROUND_DESCRIPTION" : "";
    const bool isOneOfMany = isOn && m_numbers.Count() > 1;
    Write(txtPhaseDesc, isOneOfMany ? ZQXLocalization::Fill("!!GRAND_TOUR_ROUND", m_rounds.IndexOf(round) + 1, m_rounds.Count())
                                    : ZQXLocalization::Get(words));
    for (size_t i = 0; i < m_numbers.size(); ++i) m_numbers[i]->SetColor(PVEUtils_R505::GetGrandTourStateTextColor(*m_rounds[i]));
    Switch(timer, showsTimer);
    Switch(roundsSpawnTf, !showsTimer);
    if (!showsTimer) return;
    const int64_t next = isOn ? round->RawWebGrandTourEndTime : round->RawWebGrandTourStartTime;
    timer->Refresh();
    timer->UpdateTimer(uint32_t(std::max(next - TFUtils::EpochTime(), int64_t(1))), m_changed);
}
