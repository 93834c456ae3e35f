// The two forms in which a tour's bonus comes: how their columns are read.
#include "campaign/QuestData.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "events/contests/superstars/CSSTourData_R44.h"
#include "events/contests/superstars/CSSTourData_R48.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"

// ---- One for all superstars

CSSTourData_R44::CSSTourData_R44(std::string_view eventID, const Ptr<QuestData>& quest, int difficulty)
    : CSSTourDataBase_R48(eventID, quest, difficulty)
{
    m_terms.resize(1);
}

void CSSTourData_R44::SetCSSBonusBaseOnSchedule_R44(std::string_view bonuses)
{
    if (bonuses.empty()) return;
    const List<std::string> texts = Split(bonuses, ';');
    for (size_t i = 0; i < std::min(texts.size(), m_schedules.size()); ++i) m_schedules[i]->bonuses.Add({texts[i], ""});
}

void CSSTourData_R44::SetCSSBonusBaseOnScheduleAndSelectedCSS_R44(std::string_view bonuses)
{
    if (bonuses.empty()) return;
    const List<std::string> groups = Split(bonuses, ';');
    m_hasBonusForEach = std::min(groups.size(), CSSList.size()) > 1;
    for (size_t superstar = 0; superstar < std::min(groups.size(), CSSList.size()); ++superstar) {
        const List<std::string> texts = Split(groups[superstar], ',');
        for (size_t i = 0; i < std::min(texts.size(), m_schedules.size()); ++i) m_schedules[i]->bonuses.Add({texts[i], CSSList[superstar]});
    }
}

// Only the bonuses of a fight card name their superstars.
bool CSSTourData_R44::IsActiveForCSS(std::string_view cssID, const Ptr<CSSTourDataSchedule_R44>& schedule) const
{
    if (!schedule || !schedule->IsGiveReward()) return false;
    const Ptr<QuestData> quest = m_quest.Lock();
    if (!quest || quest->GetTourModeForCss() != TourMode::FC) return true;
    return schedule->bonuses.Any([&](const CSSTourDataBonus_R44& bonus) { return bonus.cssIdentifier == cssID; });
}

CSSTourDataBase_R48::BoostedType CSSTourData_R44::GetBoostedType(const Ptr<CSSTourDataSchedule_R44>&) const
{
    if (CSSList.empty()) return BoostedType::None;
    if (CSSList.size() == 1) return BoostedType::BaseOnScheduleButSingleCSS;
    return m_hasBonusForEach ? BoostedType::BaseOnScheduleAndBaseOnCSSSelected : BoostedType::BaseOnScheduleButMultiCSS;
}

// ---- One for each

void CSSTourData_R48::SetCSSBonus_R48(std::string_view superstars, std::string_view bonuses)
{
    if (superstars.empty() || bonuses.empty()) return;
    const List<std::string> who = Split(superstars, ';'), what = Split(bonuses, ';');
    for (size_t window = 0; window < std::min({who.size(), what.size(), m_schedules.size()}); ++window) {
        const List<std::string> ids = Split(who[window], ','), texts = Split(what[window], ',');
        for (size_t i = 0; i < std::min(ids.size(), texts.size()); ++i) m_schedules[window]->bonuses.Add({texts[i], ids[i]});
    }
}

void CSSTourData_R48::SetCSSCondition_R48(std::string_view conditions)
{
    if (conditions.empty()) return;
    m_terms.resize(CSSList.size());
    const List<std::string> texts = Split(conditions, ';');
    for (size_t i = 0; i < std::min(texts.size(), m_terms.size()); ++i) m_terms[i].SetCondition(texts[i]);
}

void CSSTourData_R48::SetCSSAttemptNumber_R48(std::string_view attempts)
{
    if (attempts.empty()) return;
    m_terms.resize(CSSList.size());
    const List<std::string> texts = Split(attempts, ';');
    for (size_t i = 0; i < std::min(texts.size(), m_terms.size()); ++i)
        if (!TryParseNumber(texts[i], m_terms[i].attempts)) m_terms[i].attempts = -1;
}

List<std::string> CSSTourData_R48::GetCSSListActive(const Ptr<CSSTourDataSchedule_R44>& schedule) const
{
    List<std::string> ids;
    if (schedule)
        for (const CSSTourDataBonus_R44& bonus : schedule->CountedBonuses())
            if (bonus.quantity > 0 && !ids.Contains(bonus.cssIdentifier)) ids.Add(bonus.cssIdentifier);
    return ids;
}

bool CSSTourData_R48::IsCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const
{
    if (m_terms.empty()) return IsCompleted();
    return !GetCSSListActive(schedule).Any([&](const std::string& id) { return TermsOf(id) && !IsCompletedForCSS(id); });
}

bool CSSTourData_R48::IsActiveForCSS(std::string_view cssID, const Ptr<CSSTourDataSchedule_R44>& schedule) const
{
    return GetCSSListActive(schedule).Contains(cssID);
}

CSSTourDataBase_R48::BoostedType CSSTourData_R48::GetBoostedType(const Ptr<CSSTourDataSchedule_R44>& schedule) const
{
    if (CSSList.empty()) return BoostedType::None;
    if (CSSList.size() == 1) return BoostedType::BaseOnScheduleButSingleCSS;
    if (!schedule) return BoostedType::BaseOnScheduleButMultiCSS;
    if (GetCSSListActive(schedule).size() < 2) return BoostedType::BaseOnScheduleButSingleCSS;
    const Ptr<QuestData> quest = m_quest.Lock();
    const bool isCampaign = quest && quest->GetTourModeForCss() == TourMode::PvE;
    return isCampaign ? BoostedType::BaseOnScheduleButMultiCSS : BoostedType::BaseOnScheduleAndBaseOnCSSSelected;
}
