/*
 * Turns the contest columns of a row into tour data and answers for the tour from it. ReadContest
 * just keeps the texts, and JoinContest files the tour with the manager under each event ID. Once
 * the league has unlocked the feature, GetCSSTourData makes one data object per event and keeps
 * the valid ones. That empties the columns, so JoinContest has to run before. The other answers
 * read the chosen data and fall back to defaults until it is there.
 */
#include "events/contests/superstars/ContestTour.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/ZQXLocalization.h"
#include "data/Record.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEManager.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/CSSTourData_R44.h"
#include "events/contests/superstars/CSSTourData_R48.h"

#include <utility>

void ContestTour::ReadContest(const Record& record)
{
    m_contest.eventIDs = Split(record.Text("RBEID"), ';');
    m_contest.eventIDs.Remove("");
    // An empty list of IDs also tells JoinContest and GetCSSTourData later on that there is
    // nothing to do.
    if (m_contest.eventIDs.empty()) return;
    m_contest.superstars = record.Text("CSSList");
    m_contest.schedules = record.Text("CSSSchedules");
    m_contest.superstarsBySchedule = record.Text("CSSInSchedule");
    // This one column decides the form for the whole row; MakeTourData repeats the test, so both
    // have to agree on it.
    const bool isOld = m_contest.superstarsBySchedule.empty();
    m_contest.bonus = record.Text(isOld ? "CSSBonus" : "CSSBonus_v2");
    m_contest.condition = record.Text(isOld ? "CSSCondition" : "CSSCondition_v2");
    if (isOld) record.Read("Attempt", m_contest.attempts);
    else m_contest.attemptsBySuperstar = record.Text("CSSAttempt_v2");
}

void ContestTour::JoinContest(const Ptr<ICSSTour_R44>& self) const
{
    const Ref<RBEManager>& events = RBEManager::Instance();
    if (!events || !events->cssManager) return;
    for (const std::string& eventID : m_contest.eventIDs) events->cssManager->AddTour(eventID, self);
}

Ptr<CSSTourDataBase_R48> ContestTour::MakeTourData(const ContestColumns& contest, const std::string& eventID)
{
    if (contest.superstarsBySchedule.empty()) {
        // No quest and -1 mark a tour that belongs to no quest. Superstars and windows go in
        // before the bonuses, which are laid out by them.
        const auto data = New<CSSTourData_R44>(eventID, nullptr, -1);
        data->SetCSSList(contest.superstars);
        data->SetCSSSchedules(contest.schedules);
        data->SetCSSBonusBaseOnSchedule_R44(contest.bonus);
        data->SetCSSCondition_R44(contest.condition);
        data->SetCSSAttemptNumber_R44(contest.attempts);
        return data;
    }
    const auto data = New<CSSTourData_R48>(eventID, nullptr, -1);
    data->SetCSSList(contest.superstars);
    data->SetCSSSchedules(contest.schedules);
    data->SetCSSBonus_R48(contest.superstarsBySchedule, contest.bonus);
    data->SetCSSCondition_R48(contest.condition);
    data->SetCSSAttemptNumber_R48(contest.attemptsBySuperstar);
    return data;
}

Ptr<CSSTourDataBase_R48> ContestTour::GetCSSTourData(bool insideCSSTab)
{
    // While the feature is locked the columns stay as they are, so a later call can still make the
    // data.
    if (!m_contest.eventIDs.empty() && PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::LeagueTriggerRBE)) {
        const ContestColumns contest = std::exchange(m_contest, {}); // so it is tried only once
        for (const std::string& eventID : contest.eventIDs) {
            // Outside the tab an invalid contest takes the tour off the manager's list at once.
            // Inside it, GetCSSDataList does that itself for a tour left without data.
            if (const Ptr<CSSTourDataBase_R48> data = MakeTourData(contest, eventID); data->IsValid()) m_tours.Add(data);
            else if (!insideCSSTab && RBEManager::HasInstance()) RBEManager::Instance()->cssManager->RemoveTour(eventID, *this);
        }
        if (!m_tours.empty()) m_tourData = m_tours[0];
    }
    // Switches only when the chosen contest is not active. If the first of two has ended and the
    // second runs, the second is taken; if neither runs, the choice stays, so the data doesn't
    // vanish between contests.
    if (m_tours.Count() > 1 && !m_tourData->IsActive())
        if (const auto next = m_tours.Find([](const Ptr<CSSTourDataBase_R48>& tour) { return tour->IsActive(); })) m_tourData = next;
    return m_tourData;
}

// Without data a tour counts as not completed, and as not unlimited either.
bool ContestTour::IsCSSCompleted() const { return m_tourData && m_tourData->IsCompleted(); }
bool ContestTour::IsUnlimitedBonusForCSS() const { return m_tourData && m_tourData->IsUnlimitedBonus(); }
const List<std::string>* ContestTour::GetAllCSSList() const { return m_tourData ? &m_tourData->CSSList : nullptr; }

bool ContestTour::IsCSSCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const
{
    return m_tourData && m_tourData->IsCompletedForCurrentSchedule(schedule);
}

CSSTourProgressData_R44 ContestTour::GetTourProgressionDataForCSS(std::string_view cssID) const
{
    if (!m_tourData) return {};
    // Used attempts go left and allowed ones right, so one of three shows as "1/3" below.
    return {m_tourData->GetAttemptedNumber(cssID), m_tourData->GetAttemptNumber(cssID)};
}

void ContestTour::SetTourProgressionForCSS(
    CSSTourProgressData_R44 progress, const Ref<Text>& label1, const Ref<Text>& label2, const Ref<Slider>&) const
{
    if (!label1 || !label2) return;
    label1->SetText(ZQXLocalization::Get("!!R44_WRAPPER_CSSTAB_ATTEMPTS"));
    label2->SetText(Format("{0}/{1}", progress.leftVal, progress.rightVal));
}

void ContestTour::GetBannerTextureForCSS(const Ref<Image>& image) const
{
    // Without a path the image keeps what it shows.
    if (image && !CSSCardODL.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(CSSCardODL, image);
}
