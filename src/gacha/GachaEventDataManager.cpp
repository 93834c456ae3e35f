#include "gacha/GachaEventDataManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeague.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "events/league/PlayerLeagueData.h"
#include "tutorial/TutorialController.h"

BATCH_TABLE(34, GachaEventDataManager, "db_GachaEvents.json", TableFormat::NewJson)

static bool IsOfFirstSteps(const GachaEventData& event)
{
    return event.ID == GachaEventData::kPremiumTutorialID || event.ID == "VictoryGacha" || event.ID == "DailyGacha";
}

static bool IsOpen(const GachaEventData& event, const DateTime& now)
{
    return event.IsPermanent() || (event.StartTime <= now && now <= event.EndTime);
}

static bool BeginsSoon(const GachaEventData& event, const DateTime& now)
{
    return event.StartTime > now && (event.StartTime - now).TotalHours() <= MiscParams::Instance().SpecialQuestPreviewHours;
}

// Each league has gachas of its own, which players of other leagues do not see.
static List<std::string> GachasOfOtherLeagues()
{
    List<std::string> ids;
    if (!SpindleStartUpScene::IsBlueprintsLoaded()) return ids;
    const int level = PlayerInfoScript::League().CurrentLeagueLevel();
    for (const Ptr<PlayerLeagueData>& league : PlayerLeagueDataManager::Instance().GetDatabase()) {
        if (league->Level == level) continue;
        ids.Add(league->NormalGachaID);
        ids.Add(league->PremiumGachaID);
    }
    return ids;
}

DateTime GachaEventDataManager::NextChange(const DateTime& now)
{
    DateTime next = now.AddDays(1);
    for (const Ptr<GachaEventData>& event : GetDatabase()) {
        if (event->IsPermanent()) continue;
        const DateTime seen = event->StartTime.AddSeconds(-3600 * MiscParams::Instance().SpecialQuestPreviewHours);
        for (const DateTime& change : {seen, event->StartTime, event->EndTime.AddSeconds(1)})
            if (change > now && change < next) next = change;
    }
    return next;
}

List<Ptr<GachaEventStatus>> GachaEventDataManager::GetCurrentEvents()
{
    const DateTime now = TFUtils::ServerTimeUtc();
    if (m_currentEvents && now < m_listedUntil) return *m_currentEvents;
    m_listedUntil = NextChange(now);
    const List<std::string> excluded = GachasOfOtherLeagues();
    const bool isBeginner = TutorialController::IsInFirstSteps();

    List<Ptr<GachaEventStatus>> current;
    for (const Ptr<GachaEventData>& event : GetDatabase()) {
        if ((isBeginner && !IsOfFirstSteps(*event)) || excluded.Contains(event->ID)) continue;
        const bool isOpen = IsOpen(*event, now);
        const bool isListed = current.Any([&](const Ptr<GachaEventStatus>& status) { return status->Event->ID == event->ID; });
        if (!isOpen && (isListed || !BeginsSoon(*event, now))) continue;
        if (event->GetPossibleRewards(event->leagueLevel()).empty()) continue;
        current.Add(New<GachaEventStatus>(GachaEventStatus{.Event = event, .Active = isOpen, .LimitedTimeGacha = !event->IsPermanent()}));
    }
    m_currentEvents = current;
    return current;
}

void GachaEventDataManager::ForceRefreshEvents()
{
    ResetCacheEvents();
    GetCurrentEvents();
}

List<Ptr<GachaEventData>> GachaEventDataManager::GetEventsWithBadge()
{
    const bool hidesTutorial = TutorialController::Instance() && TutorialController::IsFTUEComplete();
    List<Ptr<GachaEventData>> events;
    for (const Ptr<GachaEventStatus>& status : GetCurrentEvents()) {
        const Ptr<GachaEventData>& event = status->Event;
        if (!event || event->ID == "DailyGacha" || event->ID == "VictoryGacha") continue;
        if (hidesTutorial && event->ID == MiscParams::Instance().GachaEventPremiumTutorialID) continue;
        events.Add(event);
    }
    return events;
}

List<Ptr<GachaEventData>> GachaEventDataManager::GetCurrentEventsForCSS()
{
    const DateTime now = TFUtils::ServerTimeUtc();
    const List<std::string> excluded = GachasOfOtherLeagues();
    const bool isBeginner = !TutorialController::IsFTUEComplete();

    List<Ptr<GachaEventData>> current;
    for (const Ptr<GachaEventData>& event : GetDatabase()) {
        if (IsOfFirstSteps(*event) || excluded.Contains(event->ID)) continue;
        if (isBeginner && !event->IsPermanent() && !event->HideTimer) continue;
        const bool isListed = current.Any([&](const Ptr<GachaEventData>& other) { return other->ID == event->ID; });
        if (IsOpen(*event, now) || (!isListed && BeginsSoon(*event, now))) current.Add(event);
    }
    return current;
}

bool GachaEventDataManager::IsEventActive(const Ptr<GachaEventData>& event) { return event && IsOpen(*event, TFUtils::ServerTimeUtc()); }

bool GachaEventDataManager::IsOfPlayersLeague(const GachaEventData& event)
{
    const Ptr<PlayerLeagueData>& league = PlayerInfoScript::League().currentPlayerLeague->Form;
    return league && (event.ID == league->NormalGachaID || event.ID == league->PremiumGachaID);
}

int GachaEventDataManager::GetEventGachaTimeLeft(const Ptr<GachaEventStatus>& status)
{
    if (!status || !status->LimitedTimeGacha) return 0;
    const int64_t now = TFUtils::ServerTimeUtc().ToUnix();
    const int64_t start = status->Event->StartTime.ToUnix();
    const int64_t end = status->Event->EndTime.ToUnix();
    return ToInt(double(start > now ? start - now : end - now));
}

void GachaEventDataManager::ResetWeightTable()
{
    for (const Ptr<GachaEventData>& event : GetDatabase()) event->ResetWeightTable();
}

void GachaEventDataManager::Clear()
{
    DataManager::Clear();
    ResetCacheEvents();
}
