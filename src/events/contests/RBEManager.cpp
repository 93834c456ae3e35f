#include "events/contests/RBEManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MainMenuController.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/system/Clock.h"
#include "events/contests/EventRequests.h"
#include "events/contests/RBECarouselData.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboard.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEProgressData_UIBattle_R44.h"
#include "events/contests/RBEUser.h"
#include "events/contests/SimpleMessagePopup_R44.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/SeasonEvents.h"
#include "net/RequestBuilder.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RBEManager) {}

void RBEManager::CreateCssManagerInstance() { cssManager = New<CSSManager_R44>(); }

void RBEManager::OnEnabled()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &RBEManager::OnShowHomeScreen));
}
void RBEManager::OnDisabled()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &RBEManager::OnShowHomeScreen));
}
void RBEManager::OnShowHomeScreen(const Any& isShown)
{
    if (isShown.Get(false) && !isAvoidBroadcasting) CheckRBEBroadcastingPopup();
    isAvoidBroadcasting = false;
    // Midnight has passed before the player's eyes: other contests run now.
    static DateTime s_day; // on which the home was last shown
    const DateTime today = TFUtils::ServerTimeUtc().Date(), last = isShown.Get(false) ? std::exchange(s_day, today) : today;
    if (last.IsSet() && last != today) Multiplayer::GetRulesBasedEventsProgress()->Execute();
}

// ---- Look-ups

Ptr<RBEUser> RBEManager::GetRBEUser(std::string_view eventId) const
{
    return lastRBEUserData.Find([&](const Ptr<RBEUser>& one) { return one->EventID == eventId; });
}
Ptr<RBEUser> RBEManager::GetRBEUserForCSS(std::string_view eventId) const
{
    if (lastRBEUserData.empty()) return nullptr;
    const std::string withPlayer = RBEEventDataManager::WithPlayer(eventId);
    return lastRBEUserData.Find([&](const Ptr<RBEUser>& one) { return one->EventID == eventId || one->EventID == withPlayer; });
}
Ptr<RBEEventData> RBEManager::GetRBEEventData(std::string_view id) const
{
    return lastRBEEvents.Find([&](const Ptr<RBEEventData>& event) { return event->ID == id; });
}
RBE_STATUS RBEManager::GetRBEStatus(const RBEEventData& event) { return event.EventStatus(); }
bool RBEManager::IsFactionRBENotJoined(const RBEEventData& event) const { return listFactionRBENotJoined.Contains(event.ID); }
bool RBEManager::isNewbieRBEAvailable() const { return !lastRBEEvents.empty() && lastRBEEvents[0]->IsNewbieRBE; }
bool RBEManager::IsRBEAccessible() const
{
    return lastRBEEvents.Any([&](const Ptr<RBEEventData>& event) { return event->Joined && GetRBEUser(event->ID); });
}
bool RBEManager::IsRBEUnlocked() { return PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::LeagueTriggerRBE); }

bool RBEManager::IsVIPLock(const RBEEventData& event)
{
    const Ptr<RBEEventData> row = event.VipReq == 0 ? RBEEventDataManager::Instance().GetDataR42(event.ID) : nullptr;
    const int needed = row ? row->VipReq : event.VipReq;
    const LKPlayerData& player = PlayerInfoScript::Player();
    return needed > 0 && !(player.isVIPActive() && player.vipLevel() >= needed);
}

int RBEManager::GetRBEMilestone(std::string_view eventId, int64_t score) const
{
    const Ptr<RBEUser> progress = GetRBEUser(eventId);
    const Ptr<RBEEventData> event = progress ? progress->Event() : nullptr;
    if (!event || !event->MilestoneReward) return -1;
    int reached = 0;
    for (const Ptr<RBEMilestoneEntry>& step : progress->GetMileStoneEntries()) reached += step->MilestonePoint <= score;
    return reached;
}

List<Ptr<RBEEventData>> RBEManager::GetListFeederRBE(const List<std::string>& ids, bool getUpcomingRBE) const
{
    List<Ptr<RBEEventData>> feeders;
    const DateTime now = TFUtils::ServerTimeUtc();
    for (const std::string& id : ids) {
        const Ptr<RBEEventData> event = GetRBEEventData(id);
        if (!event || now > event->HiddenTime) continue;
        const bool isUpcoming = event->EventStatus() == RBE_STATUS::UPCOMING;
        if (isUpcoming ? getUpcomingRBE : GetRBEUser(id) || IsFactionRBENotJoined(*event)) feeders.Add(event);
    }
    return feeders;
}

List<Ptr<RBECarouselData>> RBEManager::GetListCarousel(std::string_view rbeId)
{
    List<Ptr<RBECarouselData>> cards;
    for (const Ptr<RBECarouselData>& card : RBECarouselDataManager_R44::Instance().GetDatabase())
        if (card->RBEIDs.Contains(rbeId) && card->IsCurrent()) cards.Add(card);
    StableSort(cards, [](const Ptr<RBECarouselData>& a, const Ptr<RBECarouselData>& b) { return a->Priority > b->Priority; });
    return cards;
}

// ---- What the player does

void RBEManager::RefreshRBEProgress()
{
    const auto done = [](bool, const Value&) { ICMultiplayerEvent::OnRefreshRBEProgressCallback(); };
    const Ptr<TFServerOp> request = Multiplayer::GetRulesBasedEventsProgress(done);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void RBEManager::ClaimFreeSS(const Ptr<RBEEventData>& event, MessageCallback callback)
{
    rbeClaimFreeSS = event;
    const auto answered = [callback = std::move(callback)](bool success, const Value& data) {
        callback(success, data);
        if (!success) Multiplayer::GetRulesBasedEventsProgress()->Execute(); // he may have joined already, from another device
    };
    const Ptr<TFServerOp> request = Multiplayer::ClaimFreeSS(event->ID, answered);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void RBEManager::ShowJoinFactionWarningPopup(Callback<> join)
{
    PlayErrorSound();
    if (!join) join = [self = Ref(this)] { self->CoJoinFaction(); };
    SimpleMessagePopup_R44::Show({.title = ZQXLocalization::Get("!!R44_ERROR_NOFACTIONWRAPPER_TITLE"),
        .body = ZQXLocalization::Get("!!R44_ERROR_NOFACTIONWRAPPER_DESCRIPT"),
        .button = ZQXLocalization::Get("!!MISSION_TYPE_FACTION_JOIN"),
        .confirm = std::move(join),
        .isGreen = true});
}

void RBEManager::CoJoinFaction() { StartRoutine(GoToFactions()); }

// The warning closes by itself; the way leads on from the screen that has shown it.
static bool IsContestScreen(const Ref<UIScreen>& screen)
{
    static const List<std::string> kScreens{"frontEnd_rbe_event_list", "frontEnd_rbe_event_info_r44", "frontEnd_feeder_rbe_controller_r44"};
    return screen && kScreens.Contains(screen->m_PrefabShortName);
}

Routine RBEManager::GoToFactions()
{
    constexpr double kLongestWait = 5;
    const double end = Clock::Real() + kLongestWait;
    while (!(UIManager::Instance()->IsIdle() && IsContestScreen(UIManager::Instance()->TopScreen()))) {
        if (Clock::Real() > end) co_return;
        co_await NextFrame();
    }
    co_await NextFrame();
    UIManager::Instance()->QueuePush("frontEnd_allianceNoAlliance");
}
