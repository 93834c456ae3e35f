#include "factions/invasion/FactionInvasionManager_R28.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Json.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/InvasionRewardData.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "net/RequestBuilder.h"
#include "social/ChatChannelManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FactionInvasionManager_R28) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

using namespace ICMultiplayerEvent;
using Popup = SimplePopupController;

static constexpr const char* kOverview = "frontEnd_invasion_map_r28";
static DateTime Now() { return TFUtils::ServerTimeUtc(); }

void FactionInvasionManager_R28::OnEnabled()
{
    Follow(this, onGetInvasionStateSuccess, &FactionInvasionManager_R28::OnServerState);
    Follow(this, onGetInvasionTeamInfoSuccess, &FactionInvasionManager_R28::OnGetTeamInfoSuccess);
}

void FactionInvasionManager_R28::OnDisabled() { StopWaiting(); }

void FactionInvasionManager_R28::StopWaiting()
{
    for (RoutineHandle* wait : {&m_tables, &m_change, &m_battle, &m_season, &m_askAgain}) wait->Stop();
}

// ---- Which invasion, and how far it has come

void FactionInvasionManager_R28::StartCalculateInvasion()
{
    if (std::exchange(m_isStarted, true)) return;
    onRefreshInvasionEnergyGenerator();
    m_tables = StartRoutine(WaitForTables());
}

Routine FactionInvasionManager_R28::WaitForTables()
{
    while (!SpindleStartUpScene::IsBlueprintsLoaded()) co_await Seconds(0.2);
    ReCalculateCurrentInvasion();
    CalculateCurrentSeason();
}

void FactionInvasionManager_R28::RefreshWhenPause()
{
    if (!m_isStarted) return;
    StopWaiting();
    m_tables = StartRoutine(WaitForTables());
    if (userInvasion) GetInvasionDataWithoutBlock(); // the battle may have ended
}

void FactionInvasionManager_R28::ReCalculateCurrentInvasion()
{
    InvasionDetailDataManager_r28& schedule = InvasionDetailDataManager_r28::Instance();
    const Ptr<InvasionDetailData> invasion = schedule.GetCurrentInvasion();
    if (!invasion) return;
    if (invasion->currentPhase() != InvasionPhase::Preparation) return SetCurrent(invasion);
    curFactionInvasion = schedule.GetPreviousInvasion(invasion);
    isWaitServerState = true;
    m_answers = 0;
    m_change = StartRoutine(WaitForChange(invasion->timePreparationEnd)); // then the server need not agree any more
    AskWhetherPreparing(/*blocks=*/true);
}

void FactionInvasionManager_R28::SetCurrent(const Ptr<InvasionDetailData>& invasion)
{
    curFactionInvasion = invasion;
    switch (invasion->currentPhase()) {
    case InvasionPhase::Preparation: timeToNext = invasion->timePreparationEnd; break;
    case InvasionPhase::End: timeToNext = invasion->timeToNext; break;
    default:
        timeToNext = invasion->timeBattleEnd; // screens ask the server themselves when the battle begins
        InvasionR28Util::isDisplayEnded.Set(false);
    }
    onUpdateInvasionState();
    m_change.Stop();
    if (timeToNext > Now()) m_change = StartRoutine(WaitForChange(timeToNext));
    NotePhase();
    m_battle.Stop();
    if (invasion->timeBattleStart > Now()) m_battle = StartRoutine(WaitForBattle(invasion->timeBattleStart));
}

void FactionInvasionManager_R28::NotePhase()
{
    const std::optional<InvasionPhase> before = std::exchange(m_phase, CurrentPhase());
    if (before && before != m_phase) ICMultiplayerEvent::onInvasionPhaseChange();
}

// Looks at the clock again and again: a wait of days must survive pauses and a clock that was set anew.
static Routine WaitUntil(DateTime moment)
{
    while (Now() <= moment) co_await RealSeconds(std::clamp((moment - Now()).TotalSeconds(), 0.1, 30.0));
}

Routine FactionInvasionManager_R28::WaitForBattle(DateTime moment)
{
    co_await WaitUntil(moment);
    NotePhase();
}

Routine FactionInvasionManager_R28::WaitForChange(DateTime moment)
{
    co_await WaitUntil(moment);
    const bool isBattleOver = curFactionInvasion && curFactionInvasion->timeBattleEnd == moment;
    ReCalculateCurrentInvasion();
    GetInvasionDataWithoutBlock(); // the server may have put the player into a team, or counts his points
    if (!isBattleOver) co_return;
    StartRoutine(AskForPrize());
    TellEnd();
}

// The server needs a moment to count the points.
Routine FactionInvasionManager_R28::AskForPrize()
{
    constexpr double kReckoning = 30; // s
    co_await RealSeconds(kReckoning);
    GetInvasionDataWithoutBlock();
}

void FactionInvasionManager_R28::TellEnd()
{
    Toast("!!INVASION_TOAST_INVASION_HAS_ENDED");
    if (ChatChannelManager::HasInstance()) ChatChannelManager::Instance()->UnsubscribeToInvasionChatChannel();
    const bool isChatOpen = bool(FindOnStack<FactionChatPopupController>());
    if (!isChatOpen || IsOnStack(kOverview) || !IsInTeam()) return;
    if (!std::exchange(openedEndInvasionPopup, true))
        InvasionR28Util::Show("!!INVASION_POPUP_INVASION_HAS_ENDED_TITLE", ZQXLocalization::Get("!!INVASION_POPUP_INVASION_HAS_ENDED"),
            &FactionInvasionManager_R28::CheckAndUpdateUIChatPopup);
}

// The answer to this manager's own question whether the preparation has begun. It asks three times in all.
void FactionInvasionManager_R28::OnServerState()
{
    if (serverStateFlag != ServerStateFlag::Core) return;
    isWaitServerState = false;
    if (currentServerState == InvasionState::Preparation) {
        NeedDisplayToastPreparationBegun = true;
        const Ptr<InvasionDetailData> invasion = InvasionDetailDataManager_r28::Instance().GetCurrentInvasion();
        if (!invasion) return;
        SetCurrent(invasion);
        if (userInvasion && invasionIDfromServer != invasion->invasionID) GetInvasionDataWithoutBlock(); // what is known is of the last one
        return;
    }
    AskLater();
}

void FactionInvasionManager_R28::AskWhetherPreparing(bool blocks)
{
    serverStateFlag = ServerStateFlag::Core;
    const UnsentRequest question = Multiplayer::GetInvasionStateData();
    question->IfLost(Bind(this, [](FactionInvasionManager_R28& self, bool) { self.AskLater(); }));
    if (blocks) Multiplayer::ExecuteWithBlocking(question);
    else question->Execute();
}

void FactionInvasionManager_R28::AskLater()
{
    constexpr double kPauses[] = {90, 300}; // s
    if (m_answers >= int(std::size(kPauses))) return;
    isWaitServerState = true;
    m_askAgain.Stop();
    m_askAgain = StartRoutine(AskAgain(kPauses[m_answers++]));
}

Routine FactionInvasionManager_R28::AskAgain(double seconds)
{
    co_await Seconds(seconds);
    AskWhetherPreparing(/*blocks=*/false);
}

void FactionInvasionManager_R28::CalculateCurrentSeason()
{
    curInvasionSeason = InvasionSeasonDataManager_r28::Instance().GetCurrentSeason();
    listSeasonReward = InvasionSeasonRewardDataManager_R28::Instance().GetListSeasonReward(curInvasionSeason->ID);
    timeSeason = curInvasionSeason->currentState() == SeasonState::Running ? curInvasionSeason->End : curInvasionSeason->timeToNext;
    m_season.Stop();
    if (timeSeason > Now()) m_season = StartRoutine(WaitForSeason(timeSeason));
}

Routine FactionInvasionManager_R28::WaitForSeason(DateTime moment)
{
    co_await WaitUntil(moment);
    if (!GameConstants::ENABLE_CHANGE_INVASION_DEBUG_TOOL) CalculateCurrentSeason(); // else a developer has set another
}

// ---- Questions that anybody may ask

std::string FactionInvasionManager_R28::TeamId()
{
    const Ref<FactionInvasionManager_R28>& invasions = Instance();
    return invasions && invasions->userInvasion ? invasions->userInvasion->userTeam->Id : "";
}

bool FactionInvasionManager_R28::IsInTeam()
{
    const Ref<FactionInvasionManager_R28>& invasions = Instance();
    return invasions && invasions->userInvasion && invasions->userInvasion->isJoinedTeam();
}

InvasionPhase FactionInvasionManager_R28::CurrentPhase()
{
    const Ref<FactionInvasionManager_R28>& invasions = Instance();
    return invasions && invasions->curFactionInvasion ? invasions->curFactionInvasion->currentPhase() : InvasionPhase::End;
}

bool FactionInvasionManager_R28::HasBattlePhaseEnded() { return CurrentPhase() != InvasionPhase::Battling; }

bool FactionInvasionManager_R28::IsWrestlerUsedInInvasion(const WrestlerItem& superstar)
{
    const Ref<FactionInvasionManager_R28>& invasions = Instance();
    return invasions && invasions->DidInvasionUsedWrestler(superstar.Form->ID);
}

// ---- Requests

void FactionInvasionManager_R28::GetInvasionData() { Multiplayer::ExecuteWithBlocking(Multiplayer::GetInvasionData()); }
void FactionInvasionManager_R28::GetInvasionDataWithoutBlock() { Multiplayer::GetInvasionData()->Execute(); }
void FactionInvasionManager_R28::GetInvasionStateData() { Multiplayer::ExecuteWithBlocking(Multiplayer::GetInvasionStateData()); }
void FactionInvasionManager_R28::GetInvasionStateDataWithoutBlock() { Multiplayer::GetInvasionStateData()->Execute(); }
void FactionInvasionManager_R28::ClaimInvasionReward() { Multiplayer::ExecuteWithBlocking(Multiplayer::ClaimInvasionRewardData()); }
void FactionInvasionManager_R28::GetInvasionResultData() { Multiplayer::ExecuteWithBlocking(Multiplayer::GetInvasionResultData()); }
void FactionInvasionManager_R28::GetLeaderboardTopLeague() { Multiplayer::ExecuteWithBlocking(Multiplayer::GetLeaderboardTopLeagueData()); }
void FactionInvasionManager_R28::GetLeaderboardMyLeague() { Multiplayer::ExecuteWithBlocking(Multiplayer::GetLeaderboardMyLeagueData()); }

// The home asks regularly while there is something to hear, from a day before a preparation on.
bool FactionInvasionManager_R28::CanRequestGetInvationData()
{
    if (!curFactionInvasion || PlayerInfoScript::League().CurrentLeagueLevel() <= 1) return false;
    if (CurrentPhase() != InvasionPhase::End) return true;
    const double hours = (curFactionInvasion->timeToNext - Now()).TotalHours();
    return hours > 0 && hours < 24;
}

// ---- How it stands

bool FactionInvasionManager_R28::isInvasionActive() const
{
    if (rewardNotReceive()) return true;
    if (!curFactionInvasion) return false;
    if (CurrentPhase() != InvasionPhase::End || isCalculatingReward()) return true;
    if (!TutorialController::HasInstance() || !TutorialController::Instance()->isFinishedFactionFTUE()) return true;
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    if (feud && feud->curFactionFeud) return false;
    if (isWaitServerState) return true;
    const DateTime end = curFactionInvasion->timeBattleEnd;
    if (!feud || !feud->prevFactionFeud) return end > Now();
    return end.ToUnix() >= feud->prevFactionFeud->endTime && end < Now(); // whichever ended last
}

bool FactionInvasionManager_R28::hasInvasionStartedYet() const
{
    return !curFactionInvasion || CurrentPhase() != InvasionPhase::End || curFactionInvasion->timeBattleEnd <= Now();
}
bool FactionInvasionManager_R28::isInvasionEnd() const
{
    return curFactionInvasion && CurrentPhase() == InvasionPhase::End && curFactionInvasion->timeBattleEnd < Now();
}
int FactionInvasionManager_R28::SecondsSinceInvasionEnded() const
{
    const bool isOver = curFactionInvasion && CurrentPhase() == InvasionPhase::End;
    return isOver ? ToInt((Now() - curFactionInvasion->timeBattleEnd).TotalSeconds()) : -1;
}
bool FactionInvasionManager_R28::battleCondition() const { return IsInTeam() && !userInvasion->userTeam->battleID.empty(); }
bool FactionInvasionManager_R28::isCalculatingReward() const
{
    return curFactionInvasion && CurrentPhase() == InvasionPhase::End && battleCondition() &&
           userInvasion->userTeam->invasionID != userInvasion->userReward.invasionID;
}
bool FactionInvasionManager_R28::rewardNotReceive() const
{
    if (!userInvasion) return false;
    const UserRewardInfo_R28& reward = userInvasion->userReward;
    return !reward.isClaimedReward && !reward.listRewards.empty() && userInvasion->userTeam->invasionID == reward.invasionID;
}
bool FactionInvasionManager_R28::isCurrentInvasionID() const
{
    return curFactionInvasion && userInvasion && curFactionInvasion->invasionID == userInvasion->userTeam->invasionID;
}
bool FactionInvasionManager_R28::hasLastestScores() const
{
    return factionInvasion && curFactionInvasion && factionInvasion->invasionIdTeamFaction == curFactionInvasion->invasionID &&
           !factionInvasion->allTeamScoreDetail.empty();
}
bool FactionInvasionManager_R28::MissingBattleId() const
{
    return IsInTeam() && userInvasion->userTeam->battleID.empty() &&
           (CurrentPhase() == InvasionPhase::Battling || CurrentPhase() == InvasionPhase::End);
}

bool FactionInvasionManager_R28::CanShowInvasionEnergyItem()
{
    const InvasionDetailDataManager_r28& schedule = InvasionDetailDataManager_r28::Instance();
    if (const Ptr<InvasionDetailData> active = schedule.GetCurrentActiveInvasion()) return active->currentPhase() != InvasionPhase::End;
    const Ptr<InvasionDetailData> next = schedule.GetUpcomingInvasion();
    return next && next->timePreparationStart.AddDays(-1) <= Now();
}

bool FactionInvasionManager_R28::isFFBrawling()
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    return feud && feud->curFactionFeud && feud->IsBrawling();
}

// ---- Superstars on the map

void FactionInvasionManager_R28::AddUsedWrestlersFromGlobalList(const List<std::string>& ids)
{
    if (!userInvasion) return;
    for (const std::string& id : ids)
        if (!DidInvasionUsedWrestler(id)) userInvasion->usedWrestlers.Add({.ssID = id});
}

void FactionInvasionManager_R28::RemoveUsedWrestlersFromGlobalList(const List<std::string>& ids)
{
    if (userInvasion) userInvasion->usedWrestlers.RemoveIf([&](const InvasionWrestler_R28& used) { return ids.Contains(used.ssID); });
}

void FactionInvasionManager_R28::RemoveAllUsedWrestlersFromGlobalList()
{
    if (userInvasion) userInvasion->usedWrestlers.clear();
}

bool FactionInvasionManager_R28::DidInvasionUsedWrestler(std::string_view id) const
{
    return userInvasion && userInvasion->usedWrestlers.Any([id](const InvasionWrestler_R28& used) { return used.ssID == id; });
}

List<Ptr<WrestlerItem>> FactionInvasionManager_R28::GetUsedWrestlerFromGlobalList() const
{
    List<Ptr<WrestlerItem>> superstars;
    if (!userInvasion) return superstars;
    for (const InvasionWrestler_R28& used : userInvasion->usedWrestlers)
        if (const Ptr<WrestlerData> data = WrestlerDataManager::Instance().GetData(used.ssID)) superstars.Add(New<WrestlerItem>(data, 0));
    return superstars;
}

// ---- New teams

static constexpr const char* kReformatSeen = "ShowedInvasionReinfomationTeam"; // {"invasionSeasonID", "invasionID"}

bool FactionInvasionManager_R28::ShouldShowInvastionReformatPopup() const
{
    if (TutorialController::IsTeaching() || !invasionTeamReformated || !userInvasion || !curInvasionSeason) return false;
    const std::string& invasion = userInvasion->userTeam->invasionID;
    if (invasion.empty() || curInvasionSeason->ID.empty()) return false;
    const Value seen = Json::Parse(Preferences::GetText(kReformatSeen));
    return !seen.IsMap() || !seen.Contains("invasionSeasonID") || !seen.Contains("invasionID") ||
           seen["invasionSeasonID"] != Value(curInvasionSeason->ID) || seen["invasionID"] != Value(invasion);
}

void FactionInvasionManager_R28::CheckAndShowInvasionReformatTeamInfo(Callback<> done)
{
    if (!ShouldShowInvastionReformatPopup()) return done();
    const ValueMap seen{{"invasionSeasonID", curInvasionSeason->ID}, {"invasionID", userInvasion->userTeam->invasionID}};
    Preferences::SetText(kReformatSeen, Json::Write(seen));
    Popup::Instance()->ShowMessage(ZQXLocalization::Get("!!R36_INV_NOTIFYHDR"), ZQXLocalization::Get("!!R36_INV_NOTIFYMSG"),
        std::move(done), ZQXLocalization::Get("!!R36_INV_NOTIFYBTN"));
}

void FactionInvasionManager_R28::RemoveInvasionReformatTeamInfo() { Preferences::Delete(kReformatSeen); }

// ---- For the handlers of messages

void FactionInvasionManager_R28::GetCurrentInvasionLeague(int points)
{
    curInvasionLeague = InvasionLeagueDataManager_R28::Instance().GetInvasionLeague(points);
}

void FactionInvasionManager_R28::GetInvasionReward()
{
    listInvasionReward.clear();
    if (!curFactionInvasion || curFactionInvasion->InvasionTemplateID.empty() || !curInvasionLeague) return;
    listInvasionReward =
        InvasionRewardDataManager_R28::Instance().GetListReward(curFactionInvasion->InvasionTemplateID, curInvasionLeague->Type);
    StableSort(listInvasionReward, [](const auto& a, const auto& b) { return a->Position < b->Position; });
}

void FactionInvasionManager_R28::UpdateInvasionChatChanel()
{
    if (!IsInTeam() || !curInvasionSeason || curInvasionSeason->ID.empty() || !ChatChannelManager::HasInstance()) return;
    const InvasionTeam_r28& team = *userInvasion->userTeam;
    ChatChannelManager::Instance()->SubscribeToInvasionChatChannel(team.Id + team.invasionID + curInvasionSeason->ID);
}

void FactionInvasionManager_R28::CheckAndUpdateUIChatPopup()
{
    const Ref<FactionChatPopupController> chat = FindOnStack<FactionChatPopupController>();
    if (chat) chat->OnChangeTabClick(int(FactionChatPopupController::FactionChatTab::Chat));
}

void FactionInvasionManager_R28::OnGetTeamInfoSuccess(int)
{
    constexpr const char* kTeamInfo = "frontEnd_invasion_teaminfo_popup_r28";
    const Ref<FactionInvasionTeamManager_R28>& teams = FactionInvasionTeamManager_R28::Instance();
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    const bool isOpen = top && top->m_PrefabShortName == kTeamInfo;
    if (!isOpen && teams && teams->UpdateTeamInfoAction == InvasionUpdateTeamInfoAction::OpenTeamInfo)
        UIManager::Instance()->QueuePush(kTeamInfo, New<ScreenInfo>(ScreenInfo{{"tab", teams->GetDefaultTabIndex()}}));
    PlayerInfoScript::Instance()->isInInvasionArena = true;
}

// Factions with as many points share a rank.
void FactionInvasionManager_R28::SortLeagueRank(List<Ptr<FactionInvasionInfo_R28>>& factions)
{
    StableSort(factions, [](const auto& a, const auto& b) {
        return a->pointSeasonReset != b->pointSeasonReset ? a->pointSeasonReset > b->pointSeasonReset
                                                          : CompareLinguistic(a->factionName, b->factionName) < 0;
    });
    for (size_t i = 0; i < factions.size(); ++i) {
        const bool isEqual = i > 0 && factions[i - 1]->pointSeasonReset == factions[i]->pointSeasonReset;
        factions[i]->rankSeason = isEqual ? factions[i - 1]->rankSeason : int(i) + 1;
    }
}

std::string FactionInvasionManager_R28::GetNameOfSeasonRank(SeasonRank rank)
{
    switch (rank) {
    case SeasonRank::Silver: return ZQXLocalization::Get("!!INVASION_SILVER_RANK");
    case SeasonRank::Gold: return ZQXLocalization::Get("!!INVASION_GOLD_RANK");
    case SeasonRank::Legendary: return ZQXLocalization::Get("!!INVASION_LEGENDARY_RANK");
    default: return ZQXLocalization::Get("!!INVASION_BRONZE_RANK");
    }
}
std::string FactionInvasionManager_R28::GetNameOfInvasionRank(InvasionRank rank)
{
    return ZQXLocalization::Get(rank == InvasionRank::First    ? "!!INVASION_1ST"
                                : rank == InvasionRank::Second ? "!!INVASION_2ND"
                                                               : "!!INVASION_3RD");
}

bool FactionInvasionManager_R28::IsKoreanOrJapaneseCharacter(std::string_view text)
{
    static constexpr std::pair<char32_t, char32_t> kLetters[] = {{0x1100, 0x1159}, {0x1161, 0x11A3}, {0x11A8, 0x11F9}, {0x2E80, 0x2FD5},
        {0x3041, 0x3096}, {0x30A0, 0x30FF}, {0x3131, 0x3163}, {0x3165, 0x318E}, {0x3400, 0x4DB5}, {0x4E00, 0x9FCB}, {0xAC00, 0xD7A3},
        {0xF900, 0xFA6A}};
    for (size_t at = 0; at < text.size();) {
        const char32_t letter = NextCharacter(text, at);
        for (const auto& [first, last] : kLetters)
            if (first <= letter && letter <= last) return true;
    }
    return false;
}
