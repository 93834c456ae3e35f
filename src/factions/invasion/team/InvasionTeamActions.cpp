// InvasionTeamInfoPopupController_r28: what members do with a team.
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/ui/Text.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/invasion/arena/InvasionMainUI_R28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionChannels.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/InvasionTeam_r28.h"
#include "factions/invasion/InvasionTeamData_R28.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "factions/invasion/shared/InvasionMembersCellController_r28.h"
#include "factions/invasion/shared/InvasionPopupController_r28.h"
#include "factions/invasion/team/InvasionTeamInfoPopupController_r28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/RequestBuilder.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "social/ChatWriter.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/TemplateParts.h"

using Popup = InvasionPopupController_r28;
using Kind = Popup::DisplayType;
using TeamPopup = InvasionTeamInfoPopupController_r28;
using Warning = LKPlayerData::DisableWarningType;

static Ref<FactionInvasionTeamManager_R28> TeamList() { return FactionInvasionTeamManager_R28::Instance(); }
static std::string OwnFactionId() { return AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->ID : ""; }
static bool& IsOff(Warning warning) { return PlayerInfoScript::Player().DisableWarnings[size_t(warning)]; }

static void TellPlainly(const char* title, const std::string& words, Callback<> done = nullptr)
{
    Popup::Show(Kind::PlainText, title, {{Popup::kDescription, words}, {Popup::kOkCallback, done}});
}

// Asks, unless the player has said that he knows.
static void AskFirst(Warning warning, Kind layout, const char* title, const char* words, Callback<> go)
{
    if (IsOff(warning)) return go();
    Popup::Show(layout, title,
        {{Popup::kDescription, words ? ZQXLocalization::Get(words) : ""}, {Popup::kRightButtonCallback, go},
            {Popup::kToggleShowCallback, Callback<bool>([warning](bool isOff) { IsOff(warning) = isOff; })}});
}

static bool IsTooLate(bool isPreparing, const char* words)
{
    if (!isPreparing) TellPlainly("!!INVASION_TEAM_INFO_DESCRIPTION_3", ZQXLocalization::Get(words));
    return !isPreparing;
}

// The team's chat tells who comes and goes.
static void PostNotice(const char* key, bool isGood, const std::string& name = "")
{
    const Ptr<ChatChannel> chat =
        ChatChannelManager::HasInstance() ? ChatChannelManager::Instance()->GetChannel(ChatChannelType::FACTION_INVASION_CHAT) : nullptr;
    if (!chat || chat->channelName().empty()) return;
    const Ptr<ChatEntryInfo> entry = ChatWriter::MakeEntry(key);
    if (!name.empty()) entry->UserName = name;
    entry->Type = ChatEntryInfo::EType::Management;
    entry->Polarity = isGood ? ChatEntryInfo::PolarityType::Positive : ChatEntryInfo::PolarityType::Negative;
    ChatWriter::Publish(*chat, *entry, OwnFactionId());
}
static void TellThatLeft(const std::string& name = "") { PostNotice("!!R36_FACTION_INVASION_CHAT_LEFT", false, name); }

static void ShowTeamsChat()
{
    if (const auto chat = FindOnStack<FactionChatPopupController>()) {
        chat->currentChatTab = FactionChatPopupController::FactionChatTab::Invasion;
        chat->SwitchTabUI();
    }
}

// The chat leads here from the map, too. That is one of the team which the player has just left.
static bool LeaveMapOfOldTeam()
{
    const bool isOnMap = bool(FindOnStack<InvasionMapUIController_R28>());
    if (isOnMap) InvasionR28Util::ReturnToArena();
    return isOnMap;
}

// ---- Joining

void TeamPopup::OnTappedJoinTeam()
{
    if (IsTooLate(IsPreparing(), "!!INVASION_JOIN_TEAM_WITHOUT_PREPARATION_PHASE_WARNING")) return;
    const Ptr<InvasionTeam_r28> team = ShownTeam();
    mJoinedTeam = team;
    if (team && FactionInvasionTeamManager_R28::IsFull(*team)) return OnJoinTeamFullError();
    if (FactionInvasionManager_R28::IsInTeam())
        AskFirst(Warning::JoinAnotherInvasionTeam, Kind::Warning, "!!INVASION_POPUP_TITLE_WARNING", "!!INVASION_JOIN_ANOTHER_TEAM_WARNING",
            Bind(this, &TeamPopup::JoinTeamRequest));
    else JoinTeamRequest();
}

void TeamPopup::JoinTeamRequest()
{
    const Ptr<InvasionTeam_r28> team = ShownTeam();
    if (!team && (IsSearchTab() || OwnFactionId().empty())) return; // the offer has ended meanwhile
    const std::string faction = team ? team->factionID : OwnFactionId();
    const int index = team ? team->teamIndex : mSelectedTab;
    if (FactionInvasionManager_R28::IsInTeam()) TellThatLeft();
    mJoinedTeam = team;
    SubscribeJoinedTeam(faction + ":" + std::to_string(index));
    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinInvasionTeam(faction, index)->IfLost(Bind(this, [](TeamPopup& self, bool) {
        self.OnResubscribeOldTeamChannel();
    })));
}

// Before the answer: nothing that happens in the team is missed.
void TeamPopup::SubscribeJoinedTeam(const std::string& teamId)
{
    mOldTeamId = FactionInvasionManager_R28::TeamId();
    TeamList()->TeamChannelList->Subscribe(teamId);
}

void TeamPopup::OnResubscribeOldTeamChannel()
{
    const std::string old = std::exchange(mOldTeamId, {});
    if (old.empty()) TeamList()->TeamChannelList->Unsubscribe();
    else TeamList()->TeamChannelList->Subscribe(old);
}

void TeamPopup::OnJoinTeamSuccess(const std::string& teamId)
{
    const Ptr<InvasionTeam_r28> joined = std::exchange(mJoinedTeam, nullptr);
    if (joined && joined->Id == teamId && joined->factionID != OwnFactionId()) {
        TeamList()->BlackListSearchTeam.Add(joined);
        TeamList()->SearchedTeam = nullptr;
    }
    needPlayJoinTeamVFX = true;
    UpdateTeamInfoData();
    Toast("!!INVASION_TOAST_JOIN_TEAM_SUCCESSFULLY");
    PostNotice("!!R36_FACTION_INVASION_CHAT_JOINED", true);
    ShowTeamsChat();
}

Ref<InvasionMembersCellController_r28> TeamPopup::FindCell(const std::string& playerId) const
{
    for (const Ref<SceneObject>& object : members->GetActiveCells()) {
        const auto cell = object->GetComponent<InvasionMembersCellController_r28>();
        const auto row = cell ? As<MembersCell>(cell->data) : nullptr;
        if (row && row->Member->PlayerId == playerId) return cell;
    }
    return nullptr;
}

// What the last answers have brought, once the list shows it.
void TeamPopup::RunEffects()
{
    if (const std::string promoted = std::exchange(promotedPlayerId, {}); !promoted.empty())
        if (const auto cell = FindCell(promoted)) cell->RunPromotedVFX();
    if (!std::exchange(needPlayJoinTeamVFX, false)) return;
    const Member self = SelfIn(ShownTeam());
    const auto cell = self ? FindCell(self->PlayerId) : nullptr;
    if (cell) cell->RunJoinTeamVFX(Bind(this, &TeamPopup::FinishJoining));
    else if (self) StartRoutine(FinishJoiningSoon()); // far down in the list
}

Routine TeamPopup::FinishJoiningSoon()
{
    co_await Seconds(1);
    FinishJoining();
}

void TeamPopup::FinishJoining()
{
    if (LeaveMapOfOldTeam()) return;
    for (const Ref<InvasionMainUI_R28>& panel : FindEvery<InvasionMainUI_R28>()) {
        panel->SetupInvasionUI();
        panel->CR_AnimateMapButton();
    }
    StartRoutine(CloseWhenOnTop(this));
}

// ---- Leaving

// The server may have done it although its answer is lost.
void TeamPopup::Send(UnsentRequest request)
{
    Multiplayer::ExecuteWithBlocking(request->IfLost(Bind(this, [](TeamPopup& self, bool) { self.UpdateTeamInfoData(); })));
}

void TeamPopup::OnTappedLeaveTeam()
{
    if (IsTooLate(IsPreparing(), "!!INVASION_LEAVE_TEAM_WITHOUT_PREPARATION_PHASE_WARNING")) return;
    AskFirst(Warning::LeaveInvasionTeam, Kind::Warning, "!!INVASION_POPUP_TITLE_WARNING", "!!INVASION_LEAVE_TEAM_WARNING",
        Bind(this, &TeamPopup::LeaveTeamRequest));
}

void TeamPopup::LeaveTeamRequest()
{
    Send(Multiplayer::LeaveInvasionTeam());
    TellThatLeft(); // the chat is closed with the answer
}

void TeamPopup::OnLeaveTeamSuccess(const std::string& value)
{
    if (const Ptr<UserInvasionInfo_R28> own = FactionInvasionManager_R28::Instance()->userInvasion) own->userTeam = New<InvasionTeam_r28>();
    if (InvasionTeamId(value).faction != OwnFactionId() && searchingTimeMinutesLeft > 0) TeamList()->SearchedTeam = nullptr;
    UpdateTeamInfoData();
    ChatChannelManager::Instance()->UnsubscribeToInvasionChatChannel();
    ShowTeamsChat();
    FactionInvasionManager_R28::RemoveInvasionReformatTeamInfo();
    LeaveMapOfOldTeam();
}

// ---- A leader's doings

void TeamPopup::ManageMember(const Member& member, int rank)
{
    const auto send = [self = Ref<TeamPopup>(this), id = member->PlayerId](UnsentRequest (*request)(const std::string&, MessageCallback)) {
        return Callback<>([self, id, request] {
            const Member own = self ? self->SelfIn(self->ShownTeam()) : nullptr;
            if (own && own->IsLeader) self->Send(request(id, nullptr));
        });
    };
    Popup::Show(Kind::MemberManage, "!!INVASION_POPUP_TITLE_MANAGE_MEMBERS",
        {{Popup::kRank, rank}, {Popup::kMember, member}, {Popup::kIsPromoted, !member->IsLeader},
            {Popup::kRightButtonCallback,
                send(member->IsLeader ? &Multiplayer::DemoteInvasionTeamPlayer : &Multiplayer::PromoteInvasionTeamLeader)},
            {Popup::kLeftButtonCallback, send(&Multiplayer::KickInvasionTeamMember)}});
}

void TeamPopup::OnPromoteSuccess(const std::string& playerId)
{
    promotedPlayerId = playerId;
    UpdateTeamInfoData();
}

void TeamPopup::OnKickPlayerSuccess(const std::string& playerId)
{
    const Ptr<InvasionTeam_r28> team = ShownTeam();
    const Member kicked = team ? team->Members.Find([&](const Member& member) { return member->PlayerId == playerId; }) : nullptr;
    if (kicked) TellThatLeft(kicked->Name);
    if (const auto cell = FindCell(playerId)) cell->RunKickPlayerVFX(Bind(this, &TeamPopup::UpdateTeamInfoData));
    else UpdateTeamInfoData();
}

void TeamPopup::OnTappedToggleOutsideTeam()
{
    const Ptr<InvasionTeam_r28> team = ShownTeam();
    const Member self = SelfIn(team);
    const bool isOpened = team && team->IsOpened;
    if (!self || !self->IsLeader || !IsPreparing())
        return ShowTip(isOpened ? openedMark : closedMark, isOpened
                                                               ? ZQXLocalization::Fill("!!INVASION_TEAM_INFO_TOOLTIP_OPEN_TEAM", "@mint")
                                                               : ZQXLocalization::Fill("!!INVASION_TEAM_INFO_TOOLTIP_CLOSE_TEAM", "red"));
    const auto go = Bind(this, [isOpened](TeamPopup& screen) { screen.ToggleTeamOutsideRequest(isOpened); });
    if (isOpened) AskFirst(Warning::CloseInvasionTeam, Kind::CloseTeam, "!!INVASION_POPUP_TITLE_CLOSE_TEAM", nullptr, go);
    else AskFirst(Warning::OpenInvasionTeam, Kind::OpenTeam, "!!INVASION_POPUP_TITLE_OPEN_TEAM", nullptr, go);
}

void TeamPopup::ToggleTeamOutsideRequest(bool isOpened)
{
    Send(isOpened ? Multiplayer::CloseInvasionTeam() : Multiplayer::OpenInvasionTeam());
}

void TeamPopup::OnChangeOutsideTeamSuccess(bool isOpened)
{
    UpdateTeamInfoData();
    PlaySound(isOpened ? "Sounds/Equip" : "Sounds/Drop");
    m_switched.Stop();
    m_switched = StartRoutine(ShowSwitched(isOpened));
}

Routine TeamPopup::ShowSwitched(bool isOpened)
{
    Switch(openedEffect, isOpened);
    Switch(closedEffect, !isOpened);
    co_await RealSeconds(5);
    Switch(isOpened ? openedEffect : closedEffect, false);
}

// ---- The search for a team elsewhere

void TeamPopup::OnTappedSearchTeam()
{
    if (IsTooLate(IsPreparing(), "!!INVASION_SEARCH_TEAM_WITHOUT_PREPARATION_PHASE_WARNING") || isSearching) return;
    isSearching = true;
    m_searchText.Stop();
    m_searchText = StartRoutine(AnimateSearch());
    TeamList()->CheckAvailableSearchInvasionTeams(/*useBlackList=*/false);
}

Routine TeamPopup::AnimateSearch()
{
    static constexpr std::string_view kDots = " . . .";
    for (size_t shown = 0; isSearching; shown = (shown + 1) % (kDots.size() + 1)) {
        searchLabel->SetText(ZQXLocalization::Get("!!BUTTON_SEARCH") + std::string(kDots.substr(0, shown)));
        co_await RealSeconds(0.5);
    }
}

void TeamPopup::OnSearchTeamSuccess()
{
    isSearching = false;
    if (!TeamList()->SearchedTeam) return;
    const uint32_t pause =
        GameConstants::ENABLE_INVASION_TEST_MODE ? GameConstants::TESTING_COOLDOWN_TIME : MiscParams::Instance().SearchTeamCooldown;
    PlayerInfoScript::Player().SearchInvasionTeamEndTime = TFUtils::ServerTimeUtc().ToUnix() + pause - 1;
    TeamList()->CheckSearchTeamTimeOut();
    ShowTeam();
}

void TeamPopup::OnSearchNoResult()
{
    isSearching = false;
    ShowSearchButton();
}

void TeamPopup::UpdateSearchTeamRoutine(int minutesLeft)
{
    const bool hasEnded = searchingTimeMinutesLeft > 0 && minutesLeft == 0;
    searchingTimeMinutesLeft = minutesLeft;
    if (hasEnded) UpdateTeamInfoData();
    ShowTeam();
}

// ---- Refusals

static constexpr const char *kLeave = "!!INVASION_LEAVE_TEAM", *kKick = "!!INVASION_TEAM_KICK";
static const struct TeamRefusal {
    HubEvent<>& event;
    const char *title, *words;
} kTeamRefusals[] = {
    {ICMultiplayerEvent::onInvasionInvalidPhaseError, "!!INVASION_POPUP_INVASION_HAS_BEGUN_TITLE", "!!INVASION_POPUP_INVASION_HAS_BEGUN"},
    {ICMultiplayerEvent::onJoinTeamFailedByLeaveTeamFailed, kLeave, "!!INVASION_LEAVE_NOT_ALLOW"},
    {ICMultiplayerEvent::onLeaveTeamFailedBySetFinalNode, kLeave, "!!INVASION_LEAVE_NOT_ALLOW"},
    {ICMultiplayerEvent::onKickPlayerFailedBySetFinalNode, kKick, "!!INVASION_KICK_FROM_NOT_ALLOW"},
};

void TeamPopup::OnJoinTeamFullError()
{
    if (mJoinedTeam && mJoinedTeam == TeamList()->SearchedTeam) TeamList()->RemoveSearchedTeamFull(mJoinedTeam->Id);
    TellPlainly(
        "!!INVASION_POPUP_TITLE_TEAM_FULL", ZQXLocalization::Get("!!INVASION_JOIN_TEAM_WARNING_FULL_TEAM"), Bind(this, [](TeamPopup& self) {
            if (!self.IsSearchTab()) return self.UpdateTeamInfoData();
            PlayerInfoScript::Player().SearchInvasionTeamEndTime = 0;
            TeamList()->CheckSearchTeamTimeOut();
        }));
}

void TeamPopup::OnTeamReformed()
{
    FactionInvasionManager_R28::Instance()->CheckAndShowInvasionReformatTeamInfo(
        Bind(this, [](TeamPopup& self) { self.StartRoutine(CloseWhenOnTop(Ref<UIScreen>(&self))); }));
}

void TeamPopup::ListenToActions()
{
    using namespace ICMultiplayerEvent;
    Follow(this, onJoinTeamSuccess, &TeamPopup::OnJoinTeamSuccess);
    Follow(this, onLeaveTeamSuccess, &TeamPopup::OnLeaveTeamSuccess);
    Follow(this, onChangeOutsideTeamConfig, &TeamPopup::OnChangeOutsideTeamSuccess);
    Follow(this, onKickInvasionTeamMemberSuccess, &TeamPopup::OnKickPlayerSuccess);
    Follow(this, onPromoteInvasionTeamLeaderSuccess, &TeamPopup::OnPromoteSuccess);
    Follow(this, onDemoteInvasionTeamPlayerSuccess, &TeamPopup::UpdateTeamInfoData);
    Follow(this, onSearchInvasionTeamSuccess, &TeamPopup::OnSearchTeamSuccess);
    Follow(this, onSearchInvasionTeamNoResult, &TeamPopup::OnSearchNoResult);
    Follow(this, onResubscribeOldTeamChannel, &TeamPopup::OnResubscribeOldTeamChannel);
    Follow(this, onJoinTeamFullError, &TeamPopup::OnJoinTeamFullError);
    Follow(this, OnInvationTeamReformated, &TeamPopup::OnTeamReformed);
    Follow(this, TeamList()->UpdateSearchInvasionTeamTimer, &TeamPopup::UpdateSearchTeamRoutine);
    for (const TeamRefusal& refusal : kTeamRefusals)
        Follow(this, refusal.event, [&refusal](TeamPopup&) { TellPlainly(refusal.title, ZQXLocalization::Get(refusal.words)); });
    Follow(this, onJoinTeamClosedError, [](TeamPopup& self) {
        TellPlainly("!!INVASION_POPUP_TEAM_SLOT_IS_NO_LONGER_OPEN_TITLE",
            ZQXLocalization::Fill("!!INVASION_POPUP_TEAM_SLOT_IS_NO_LONGER_OPEN_CONTENT", self.mSelectedTab + 1));
    });
    Follow(this, onResponseError, [](TeamPopup&, const std::string& title, const std::string& words) {
        SimplePopupController::Instance()->ShowMessage(title, words);
    });
    Follow(this, onPlayerNotPrivileges,
        [](TeamPopup&) { SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ALLIANCE_MOTD_DENY_TITLE"), ""); });
    Follow(this, onDemoteNotEnoughPrivileges, [](TeamPopup&, const std::string&) {
        TellPlainly("!!INVASION_TEAM_DEMOTE", ZQXLocalization::Get("!!INVASION_DEMOTE_LEADER_NOT_PRIVILEGES"));
    });
    Follow(this, onKickNotEnoughPrivileges,
        [](TeamPopup&, const std::string&) { TellPlainly(kKick, ZQXLocalization::Get("!!INVASION_KICK_MEMBER_NOT_PRIVILEGES")); });
    Follow(this, onInvasionUserDataNotFound, [](TeamPopup& self) {
        TellPlainly("!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_TITTLE",
            ZQXLocalization::Get("!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_CONTENT"), Bind(&self, [](TeamPopup& screen) {
                screen.CloseScreen();
                if (const auto title = TopMenuTitleBarController::Instance()) title->OnClickHome();
            }));
    });
}
