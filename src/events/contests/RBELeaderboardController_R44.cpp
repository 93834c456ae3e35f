#include "events/contests/RBELeaderboardController_R44.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Text.h"
#include "events/contests/EventRequests.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventTile_R44.h"
#include "events/contests/RBELeaderboard.h"
#include "events/contests/RBELeaderboardData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/tiles/RankRewardList.h"
#include "net/RequestBuilder.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

static constexpr const char* kScreen = "frontEnd_rbe_event_leaderboard__r44";

DESCRIBE(RBELeaderboardController_R44)
{
    TEMPLATE("Prefabs/frontEnd_rbe_event_leaderboard__r44");
    FIELDS(eventTile, tabManager, ranking, rewards, noFactionNote, columnNames, LeaderboardInfoCol)
    OPERATIONS(OnTabSelected)
    BUTTONS(OnClickJoinFaction)
}

static std::string GetTitle() { return "!!CONTEST_RANKS"; }
static const ScreenFacts s_facts(kScreen, {.menus = {MenuType::RBELeaderboard}, .title = &GetTitle});

using Tab = RBELeaderboardController_R44::RBELeaderboardTab;

void RBELeaderboardController_R44::Open(const Ptr<RBEEventData>& event, Tab tab)
{
    UIManager::Instance()->QueuePush(kScreen, New<ScreenInfo>(ScreenInfo{{"Event", event}, {"RBELeaderboardTab", tab}}));
}

void RBELeaderboardController_R44::Setup()
{
    constexpr int kOrder = 54;
    BottomMenuController::Instance()->SetSortingOrderForNewRBEBottomLogic(&GetObject(), kOrder);
}

Routine RBELeaderboardController_R44::PushRoutine(Ptr<ScreenInfo> info)
{
    rbeEvent = info ? info->TryGet<Ptr<RBEEventData>>("Event") : nullptr;
    user = rbeEvent ? RBEManager::Instance()->GetRBEUser(rbeEvent->ID) : nullptr;
    m_all = m_members = nullptr;
    if (rbeEvent) {
        CurrentTabSelect = info->TryGet<Tab>("RBELeaderboardTab");
        const bool isForFactions = rbeEvent->EventType == RBEEventType::Faction;
        eventTile->Populate(rbeEvent, nullptr, {.onlyShowBaseInfo = true});
        tabManager->SetActiveTabR49(int(Tab::FactionRank), isForFactions);
        tabManager->SetDefaultOnTab(int(CurrentTabSelect));
        OnTabSelected(int(CurrentTabSelect));
    }
    co_await UIScreen::PushRoutine(info);
    if (!rbeEvent) StartRoutine(CloseWhenOnTop(this));
}

bool RBELeaderboardController_R44::IsWithoutFaction() const
{
    return CurrentTabSelect == Tab::FactionRank && !AllianceManager::IsInFaction();
}
bool RBELeaderboardController_R44::IsRankOfFactions() const
{
    return CurrentTabSelect == Tab::GlobalRank && rbeEvent->EventType == RBEEventType::Faction;
}

void RBELeaderboardController_R44::OnTabSelected(int tab)
{
    CurrentTabSelect = Tab(tab);
    const bool showsRewards = CurrentTabSelect == Tab::Rewards;
    Switch(noFactionNote, IsWithoutFaction());
    Switch(ranking, !showsRewards && !IsWithoutFaction());
    Switch(rewards, showsRewards);
    Switch(columnNames, !showsRewards && !IsWithoutFaction());
    Write(LeaderboardInfoCol, ZQXLocalization::Get(IsRankOfFactions()                     ? "!!R44_LEADERBOARD_FACTIONCOLUMN"
                                                   : CurrentTabSelect == Tab::FactionRank ? "!!R44_LEADERBOARD_INTERNALCOLUMN"
                                                                                          : "!!R44_LEADERBOARD_PLAYERCOLUMN"));
    if (!showsRewards && !IsWithoutFaction()) return ShowRanks();
    List<RankRewards> ranges;
    if (user && user->LeaderboardReward)
        for (const Ptr<RBELeaderboardEntry>& range : user->LeaderboardReward->LeaderboardEntries)
            ranges.Add({range->LeaderboardMin, range->LeaderboardMax, range->RewardEntries()});
    StableSort(ranges, [](const RankRewards& a, const RankRewards& b) { return a.min < b.min; });
    rewards->Show(ranges, user ? user->Rank : 0);
}

void RBELeaderboardController_R44::OnClickJoinFaction() { UIManager::Instance()->QueuePush("frontEnd_allianceNoAlliance"); }

// ---- Ranks: each is asked for once

bool RBELeaderboardController_R44::MayNudge()
{
    return AllianceManager::IsInFaction() && FactionManager_r47::ShouldShowNudgeButton(AllianceManager::Instance()->PlayerAlliance->ID);
}

void RBELeaderboardController_R44::ShowRanks()
{
    const bool isOfFaction = CurrentTabSelect == Tab::FactionRank;
    const Ptr<RBELeaderboard>& board = isOfFaction ? m_members : m_all;
    List<RBELeaderboardTileScript::Line> lines;
    if (board)
        for (const Ptr<RBEEntry>& entry : board->LeaderboardEntries) lines.Add({entry, IsRankOfFactions(), isOfFaction && MayNudge()});
    ranking->ShowPlaces(lines, &RBELeaderboardTileScript::Show);
    Switch(ranking->emptyNote, board && lines.empty());
    ShowOwnPlace(board);
    if (!board && !m_isAsking) Ask(CurrentTabSelect);
}

void RBELeaderboardController_R44::Ask(Tab tab)
{
    m_isAsking = true;
    const auto answered = [self = Ref(this), tab, event = rbeEvent](bool success, const Value&) {
        if (!self) return;
        self->m_isAsking = false;
        if (self->rbeEvent != event) return;
        const RBEManager& contests = *RBEManager::Instance();
        // After a failure the list stays empty; the tab can be chosen again.
        (tab == Tab::FactionRank ? self->m_members : self->m_all) = !success                  ? nullptr
                                                                    : tab == Tab::FactionRank ? contests.lastRBELeaderboardFaction
                                                                                              : contests.lastRBELeaderboard;
        if (success) self->OnTabSelected(int(self->CurrentTabSelect));
    };
    const Ptr<TFServerOp> request = tab == Tab::FactionRank ? Multiplayer::GetRulesBasedEventLeaderboardFaction(rbeEvent->ID, answered)
                                                            : Multiplayer::GetRulesBasedEventLeaderboard(rbeEvent->ID, answered);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

// Of a faction that stands below the ranks which are listed: what its members have brought.
int64_t RBELeaderboardController_R44::PointsOfFaction() const
{
    int64_t points = 0;
    for (const Ptr<RBEEntry>& member : m_members->LeaderboardEntries)
        if (!member->hasLeftFaction) points += member->Score;
    return std::max(points, user->Score);
}

void RBELeaderboardController_R44::ShowOwnPlace(const Ptr<RBELeaderboard>& board)
{
    const bool isOfFactions = IsRankOfFactions();
    const Ptr<AllianceData> faction = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    if (!board || !user || (isOfFactions && !faction)) return ranking->HideOwnPlace();
    Ptr<RBEEntry> own = CurrentTabSelect == Tab::FactionRank ? board->Find(PlayerInfoScript::Player().Name)
                        : isOfFactions                       ? board->Find(faction->Name) // with the points of all its members
                                                             : nullptr;
    if (!own && isOfFactions && !m_members) {
        ranking->HideOwnPlace();
        if (!m_isAsking) Ask(Tab::FactionRank);
        return;
    }
    if (!own) {
        own = New<RBEEntry>();
        own->UserName = isOfFactions ? faction->Name : PlayerInfoScript::Player().Name;
        if (faction) {
            own->AllianceName = faction->Name;
            own->AllianceSymbol = faction->Symbol;
            own->AllianceLevel = faction->Level;
            own->AllianceMembers = faction->MemberCount;
            own->AllianceMaxCount = faction->MaxMemberCount;
        }
        if (CurrentTabSelect == Tab::GlobalRank) {
            own->Rank = user->Rank;
            own->Score = own->Rank < 1 ? 0 : isOfFactions ? PointsOfFaction() : user->Score;
        }
    }
    ranking->ShowOwnPlace<RBELeaderboardTileScript>([&](RBELeaderboardTileScript& tile) { tile.Show({own, isOfFactions}); });
}

void RBELeaderboardController_R44::SetNudgeCoolDown(const std::string& userId, uint32_t coolDownEnd)
{
    if (!m_members) return;
    for (const Ptr<RBEEntry>& entry : m_members->LeaderboardEntries)
        if (entry->UserID == userId) entry->ContextualCoolDown = coolDownEnd;
}
