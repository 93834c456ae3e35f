#include "factions/invasion/FactionInvasionTeamManager_R28.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Random.h"
#include "engine/ui/Text.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionChannels.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/InvasionTeamData_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "factions/members/FactionRequests.h"
#include "net/RequestBuilder.h"
#include "social/ChatChannelManager.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FactionInvasionTeamManager_R28) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static std::string OwnFaction() { return AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->ID : ""; }
static bool IsOwnFaction(const std::string& factionId) { return !factionId.empty() && factionId == OwnFaction(); }
static bool IsPlayer(const std::string& playerId) { return playerId == PlayerInfoScript::Player().ID; }
static Ptr<UserInvasionInfo_R28> OwnInfo()
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    return invasions ? invasions->userInvasion : nullptr;
}

void FactionInvasionTeamManager_R28::OnCreated()
{
    Singleton<FactionInvasionTeamManager_R28>::OnCreated();
    TeamChannelList = &GetObject().AddComponent<InvasionTeamChannelController>();
}

// ---- The list of teams

void FactionInvasionTeamManager_R28::GetAllTeamInfoRequest(InvasionUpdateTeamInfoAction action)
{
    UpdateTeamInfoAction = action;
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetInvasionTeamInfo());
}
void FactionInvasionTeamManager_R28::GetSingleTeamInfoRequest(const std::string& teamId)
{
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetSingleInvasionTeamInfo(teamId));
}

void FactionInvasionTeamManager_R28::Place(const Ptr<InvasionTeam_r28>& team)
{
    constexpr int kOthers = int(InvasionTeamTab::Search);
    if (!IsOwnFaction(team->factionID)) InvasionTeamList[kOthers] = team;
    else if (team->teamIndex >= 0 && team->teamIndex < kOthers) InvasionTeamList[size_t(team->teamIndex)] = team;
}

void FactionInvasionTeamManager_R28::GetAllTeamInfoResponseHandler(const ValueList& teams)
{
    InvasionTeamList.fill(nullptr);
    const Ptr<UserInvasionInfo_R28> own = OwnInfo();
    bool isInOne = false;
    for (const Value& record : teams)
        Guarded("a team of an invasion", [&] {
            const auto team = New<InvasionTeam_r28>(record);
            Place(team);
            if (!team->UserInTeam) return;
            isInOne = true;
            if (own) own->userTeam->UpdateTeamData(*team);
            TeamChannelList->Subscribe(team->Id);
        });
    if (!isInOne && own) own->userTeam = New<InvasionTeam_r28>();
    onTeamsChanged();
}

void FactionInvasionTeamManager_R28::GetSingleTeamInfoResponseHandler(const Value& team) { Place(New<InvasionTeam_r28>(team)); }

Ptr<InvasionTeam_r28> FactionInvasionTeamManager_R28::FindTeam(const std::string& teamId) const
{
    for (const Ptr<InvasionTeam_r28>& team : InvasionTeamList)
        if (team && team->Id == teamId) return team;
    return nullptr;
}

int FactionInvasionTeamManager_R28::UnlockedTeamAmount() const
{
    if (!AllianceManager::IsInFaction()) return 0;
    const List<int>& needed = MiscParams::Instance().InvasionMemberAmountOfUnlockTeam;
    int unlocked = 0;
    for (size_t i = 0; i < std::min<size_t>(needed.size(), 4); ++i)
        if (AllianceManager::Instance()->PlayerAlliance->MemberCount >= needed[i]) unlocked = int(i) + 1;
    return unlocked;
}

bool FactionInvasionTeamManager_R28::IsFull(const InvasionTeam_r28& team)
{
    return team.Members.Count() >= MiscParams::Instance().MaxMemberOfInvasionTeam;
}

int FactionInvasionTeamManager_R28::GetDefaultTabIndex() const
{
    const Ptr<UserInvasionInfo_R28> info = OwnInfo();
    const InvasionTeam_r28 own = info ? *info->userTeam : InvasionTeam_r28();
    if (!own.factionID.empty()) return IsOwnFaction(own.factionID) ? std::max(own.teamIndex, 0) : int(InvasionTeamTab::Search);
    int formed = 0;
    Ptr<InvasionTeam_r28> fullest;
    for (const Ptr<InvasionTeam_r28>& team : InvasionTeamList) {
        if (!team) continue;
        ++formed;
        if (!IsFull(*team) && (!fullest || team->Members.size() > fullest->Members.size())) fullest = team;
    }
    if (fullest) return fullest->teamIndex;
    return formed < UnlockedTeamAmount() ? formed : 0; // the next one to form
}

// ---- The search

void FactionInvasionTeamManager_R28::Offer(const Ptr<InvasionTeam_r28>& team)
{
    m_emptyAnswers = 0;
    SearchedTeam = team;
    ICMultiplayerEvent::onSearchInvasionTeamSuccess();
}

void FactionInvasionTeamManager_R28::CheckAvailableSearchInvasionTeams(bool useBlackList)
{
    if (!m_candidates.empty()) {
        const size_t pick = size_t(Random::Below(m_candidates.Count()));
        const Value team = m_candidates[pick];
        m_candidates.RemoveAt(pick);
        Offer(New<InvasionTeam_r28>(team));
    } else if (useBlackList && !BlackListSearchTeam.empty()) {
        const Ptr<InvasionTeam_r28> team = BlackListSearchTeam.front();
        BlackListSearchTeam.RemoveAt(0);
        Offer(team);
    } else {
        if (!useBlackList) m_isStopped = false; // somebody has just pressed the button
        Search();
    }
}

// Each search asks for a longer list.
void FactionInvasionTeamManager_R28::Search()
{
    if (std::exchange(m_isStopped, false)) return;
    const int expected = 3 * m_searches++ + 5;
    Multiplayer::ExecuteWithBlocking(Multiplayer::SearchInvasionTeam(expected, m_lastTalentNoise)->IfLost([](bool) {
        ICMultiplayerEvent::onSearchInvasionTeamNoResult(); // the button can be pressed again
    }));
}

void FactionInvasionTeamManager_R28::SearchTeamResponseHandler(const Value& result)
{
    constexpr int kMostEmptyAnswers = 5;
    const Value* teams = result.IsMap() ? result.Find("teams_info") : nullptr;
    if (!teams || !teams->IsList() || teams->size() == 0) return NoSearchedTeamResultHandler();
    m_lastTalentNoise = TFUtils::LoadInt(result, "last_talent_noise", 5);
    bool hasOthers = false;
    for (const Value& team : teams->List()) {
        if (!team.IsMap()) continue;
        const std::string id = TFUtils::LoadString(team, "team_id", "");
        if (IsOwnFaction(InvasionTeamId(id).faction)) continue;
        hasOthers = true;
        if (!BlackListSearchTeam.Any([&](const Ptr<InvasionTeam_r28>& seen) { return seen->Id == id; })) m_candidates.Add(team);
    }
    const bool isLast = (!hasOthers && teams->size() == 1) || ++m_emptyAnswers >= kMostEmptyAnswers;
    if (m_candidates.empty() && isLast) return NoSearchedTeamResultHandler();
    CheckAvailableSearchInvasionTeams(/*useBlackList=*/true);
}

static void ShowPopup(const char* title, const char* description)
{
    constexpr int kPlainText = 0;
    UIManager::Instance()->QueuePush(
        "frontEnd_invasion_popup_r28", New<ScreenInfo>(ScreenInfo{{"displayType", kPlainText}, {"title", ZQXLocalization::Get(title)},
                                           {"description", ZQXLocalization::Get(description)}}));
}

void FactionInvasionTeamManager_R28::NoSearchedTeamResultHandler()
{
    m_emptyAnswers = 0;
    m_isStopped = false;
    ShowPopup("!!INVASION_NO_TEAM_FOUNDED_TITLE", "!!INVASION_NO_TEAM_FOUNDED_DESC");
    ICMultiplayerEvent::onSearchInvasionTeamNoResult();
}

void FactionInvasionTeamManager_R28::CheckSearchTeamTimeOut()
{
    m_offerTime.Stop();
    const int64_t left = PlayerInfoScript::Player().SearchInvasionTeamTimeLeft();
    if (left > 0) {
        m_offerTime = StartRoutine(CheckAgainInAMinute());
        return UpdateSearchInvasionTeamTimer(int(left / 60) + 1);
    }
    const auto isKnown = [this](const Ptr<InvasionTeam_r28>& team) { return team->Id == SearchedTeam->Id; };
    if (SearchedTeam && !BlackListSearchTeam.Any(isKnown)) BlackListSearchTeam.Add(SearchedTeam);
    SearchedTeam = nullptr;
    PlayerInfoScript::Player().SearchInvasionTeamEndTime = 0;
    UpdateSearchInvasionTeamTimer(0);
}

Routine FactionInvasionTeamManager_R28::CheckAgainInAMinute()
{
    co_await RealSeconds(60);
    CheckSearchTeamTimeOut();
}

void FactionInvasionTeamManager_R28::RemoveSearchedTeamFull(const std::string& teamId)
{
    m_candidates.RemoveIf([&](const Value& team) { return TFUtils::LoadString(team, "team_id", "") == teamId; });
    BlackListSearchTeam.RemoveIf([&](const Ptr<InvasionTeam_r28>& team) { return team->Id == teamId; });
}

// ---- News of the team

// One more makes it strong enough to fight, or one less too weak.
bool FactionInvasionTeamManager_R28::IsAtLeastSize(const std::string& teamId) const
{
    const Ptr<InvasionTeam_r28> team = FindTeam(teamId);
    return team && team->Members.Count() == MiscParams::Instance().MinMemberOfInvasionTeam;
}

void FactionInvasionTeamManager_R28::SetMemberCount(int count)
{
    if (count <= 0) return;
    OwnInfo()->userTeam->SetMemberCount(count);
    onTeamsChanged();
}

void FactionInvasionTeamManager_R28::PlayerJoinedTeamProcess(
    const std::string& teamId, int teamIndex, const std::string& playerId, int memberCount)
{
    if (IsAtLeastSize(teamId)) Toast("!!INVASION_TOAST_YOUR_TEAM_IS_READY_FOR_INVASION", teamIndex + 1);
    if (FactionInvasionManager_R28::IsInTeam() && !IsPlayer(playerId)) SetMemberCount(memberCount);
}

void FactionInvasionTeamManager_R28::PlayerLeftTeamProcess(
    const std::string& teamId, int teamIndex, const std::string& playerId, int memberCount)
{
    if (IsAtLeastSize(teamId)) {
        Toast("!!INVASION_TOAST_NEED_MORE_MEMBERS", teamIndex + 1);
        GetSingleTeamInfoRequest(teamId);
    }
    if (!FactionInvasionManager_R28::IsInTeam()) return;
    if (IsPlayer(playerId)) return TeamChannelList->Unsubscribe();
    if (teamId == FactionInvasionManager_R28::TeamId()) Toast("!!R34_INVASION_LEAVE_INVASION_TOAST_BODY");
    SetMemberCount(memberCount);
}

void FactionInvasionTeamManager_R28::PlayerKickedFromTeamProcess(int teamIndex, const std::string& playerId)
{
    if (!IsPlayer(playerId)) return;
    if (ChatChannelManager::HasInstance()) ChatChannelManager::Instance()->UnsubscribeToInvasionChatChannel();
    Toast("!!INVASION_TOAST_YOU_ARE_KICKED_OUT_OF_THE_INVASION_TEAM", teamIndex + 1);
    FactionInvasionManager_R28::CheckAndUpdateUIChatPopup();
    if (const Ptr<UserInvasionInfo_R28> own = OwnInfo()) own->userTeam = New<InvasionTeam_r28>();
    onTeamsChanged();
    ICMultiplayerEvent::onPubnubKickInvasionTeamMember(playerId);
}

void FactionInvasionTeamManager_R28::PlayerPromotedLeaderProcess(int teamIndex, const std::string& playerId, const std::string& source)
{
    if (!IsPlayer(playerId)) return;
    if (source.empty()) Toast("!!INVASION_TOAST_SELF_PROMOTED", teamIndex + 1);
    else Toast("!!INVASION_TOAST_BEING_PROMOTED", teamIndex + 1, Text::Literal(source));
}

void FactionInvasionTeamManager_R28::PlayerDemotedProcess(
    int teamIndex, const std::string& playerId, const std::string& target, const std::string& source)
{
    if (IsPlayer(playerId)) Toast("!!INVASION_TOAST_BEING_DEMOTED", teamIndex + 1, Text::Literal(source));
    else Toast("!!INVASION_TOAST_DEMOTE_SUCCESSFULLY", Text::Literal(target));
}

// ---- A member's card

static void OpenProfile(const std::string& playerId, const Ptr<AllianceData>& faction)
{
    FactionPlayerProfileController::OpenPlayerProfile(
        playerId, faction, /*requested=*/false, [] { ShowPopup("!!PLAYER_PROFILE", "!!INVASION_VIEW_PLAYER_PROFILE_ERROR"); });
}

void FactionInvasionTeamManager_R28::OnOpenPlayerInfoProcess(const Ptr<InvasionTeamMember_r28>& member)
{
    if (!member->OutsideFaction || member->FactionId.empty()) {
        if (AllianceManager::IsInFaction()) OpenProfile(member->PlayerId, AllianceManager::Instance()->PlayerAlliance);
        return;
    }
    const auto open = [id = member->PlayerId, faction = member->FactionId](
                          bool, const Value&) { OpenProfile(id, AllianceManager::Instance()->FindAllianceData(faction)); };
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetFactionData(member->FactionId, open));
}
