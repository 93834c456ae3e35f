/*
 * Keeps the boss lobby's hub connection open while the player may fight, and carries traffic
 * between it and FBLobbyManager_R53. Boss events lead to Init, which connects if the conditions
 * hold; once connected, or when the app regains focus, the whole list of rooms is asked for again.
 * Calls run as routines that wait for the hub and then hand the manager either a result or the
 * news that none will come. Server events go straight to the manager's listeners, except chat
 * lines, which are stored here along with the count of unread ones.
 */
#include "factions/boss/lobby/FBLobbySocketManager.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Uri.h"
#include "engine/net/HubClient.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/lobby/FBLobbyConnectionController_R53.h"
#include "factions/boss/lobby/FBPlayerJoinRoomBadge_R55.h"
#include "factions/boss/lobby/FBRoomChatPopupController.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionBadgeType.h"
#include "factions/home/FactionHomeController_r47.h"
#include "net/SQSettings.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FBLobbySocketManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); } // invitations come during battles, too

// ---- The connection

void FBLobbySocketManager::OnEnabled()
{
    // Any of these events may be the one that makes battles accessible. Each simply runs Init,
    // which checks the conditions itself, so their order does not matter.
    Follow(this, ICMultiplayerEvent::OnGetBossEventData, &FBLobbySocketManager::Init);
    Follow(this, ICMultiplayerEvent::OnGetActiveBossEvent, &FBLobbySocketManager::Init);
    Follow(this, ICMultiplayerEvent::OnBossEventUnlocked, &FBLobbySocketManager::Init);
    // The event also tells of other members, who are ignored here. For the player himself it ends
    // in the same listener as the server's "OutFaction" event.
    Follow(this, ICMultiplayerEvent::onProcessRemoveAllianceMember,
        [](FBLobbySocketManager&, const std::string&, const std::string& player, bool) {
            if (player == FBLobbyManager_R53::userID()) FBLobbyManager_R53::Instance()->OutFaction_Listener("Leave");
        });
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (!events) return;
    Follow(this, events->OnBattleBossPhaseStart, &FBLobbySocketManager::Init);
    Follow(this, events->OnBattleBossPhaseEnd, [](FBLobbySocketManager&) { FBLobbyManager_R53::Instance()->OnBattlePhaseEnd(); });
}

// In a boss battle it stays closed: the new list of rooms would lack the one that is fought in, and the results need that.
void FBLobbySocketManager::Init()
{
    // Only a boss battle holds the connection back; during any other battle it may still open.
    const bool isFighting = SceneFlowManager::InBattleScene() && BattleConnectionManager_R50::IsBossBattleMode();
    if (!isFighting && FBLobbyManager_R53::CanAccessBattleFeature()) SpindleSocketManager::Init();
}

std::string FBLobbySocketManager::GetAddress()
{
    return FactionHubAddress(SQSettings::LOBBY_URL(), BossEventManager::Instance()->PrivateIP);
}

// Must name the same events as RegisterSocketEvent, because UnRegisterSocketEvent walks this list.
// An event added only there would keep its handler when the others are taken off.
static constexpr const char* kLobbyEvents[] = {"RoomCreated", "RoomUpdate", "RoomMemberUpdate", "RoomMemberLeave", "StartBattle",
    "StartBattleLocal", "Chat", "AvailablePlayers", "UnavailablePlayers", "Invite", "RoomMemberKicked", "UserBlockedInfo", "RoomDelete",
    "ChangeRoomModeGlobal", "MatchNotFound", "ChangeRoomModeFaction", "Matchmaking", "OutFaction"};

void FBLobbySocketManager::RegisterSocketEvent()
{
    using Rooms = FBLobbyManager_R53;
    // The manager is looked up once for each event at registration, not when the event arrives, so
    // it must exist by then.
    const auto on = [&](const char* event, auto listener) { hubConnection->On(event, Bind(Rooms::Instance().get(), listener)); };
    on("RoomCreated", &Rooms::OnRoomCreated_Listener);
    on("RoomUpdate", &Rooms::OnRoomUpdate_Listener);
    on("RoomMemberUpdate", &Rooms::OnRoomMemberUpdate_Listener);
    on("RoomMemberLeave", &Rooms::OnRoomMemberLeave_Listener);
    on("StartBattle", &Rooms::OnStartBattle_Listener);
    on("StartBattleLocal", &Rooms::OnStartBattleLocal_Listener);
    on("AvailablePlayers", &Rooms::GetAvailablePlayersToInvite_Listener);
    on("UnavailablePlayers", &Rooms::GetNotAvailablePlayersToInvite_Listener);
    on("Invite", &Rooms::ReceiveInvite_Listener);
    on("RoomMemberKicked", &Rooms::KickPlayer_Listener);
    on("UserBlockedInfo", &Rooms::UserBlockedInfo_Listener);
    on("RoomDelete", &Rooms::RoomDelete_Listener);
    on("ChangeRoomModeGlobal", &Rooms::ChangeRoomModeGlobal_Listener);
    on("MatchNotFound", &Rooms::MatchNotFound_Listener);
    on("ChangeRoomModeFaction", &Rooms::ChangeRoomModeFaction_Listener);
    on("Matchmaking", &Rooms::Matchmaking_Listener);
    on("OutFaction", &Rooms::OutFaction_Listener);
    // Chat is bound to this object instead of the manager, since the lines and the unread count
    // are kept here.
    hubConnection->On("Chat", Bind(this, &FBLobbySocketManager::Chat_ClientListener));
}

void FBLobbySocketManager::UnRegisterSocketEvent()
{
    for (const char* event : kLobbyEvents) hubConnection->Off(event);
}

void FBLobbySocketManager::OnConnected()
{
    // This may close the connection if the time for battles has passed, so hubConnection is
    // checked again before the base class goes on.
    OnAppFocused();
    if (hubConnection) SpindleSocketManager::OnConnected();
}

// The rooms have changed meanwhile, or the time for battles is over.
void FBLobbySocketManager::OnAppFocused()
{
    if (FBLobbyManager_R53::CanAccessBattleFeature()) GetLobbyData_ClientAction();
    else Close();
}

void FBLobbySocketManager::OnError(const std::string& error)
{
    SpindleSocketManager::OnError(error);
    // The error state is set only while battles are accessible. Otherwise the boss tab is filled
    // anew, provided the faction home exists and that tab is the current one.
    if (FBLobbyManager_R53::CanAccessBattleFeature()) return SetConnectState(ConnectionState::SocketError);
    const Ref<FactionHomeController_r47> home = FindFirst<FactionHomeController_r47>();
    if (home && home->currentTabIndex == FactionHomeController_r47::kBossTab) home->PopulateBossTab(false);
}

// ---- Calls

static void ReportResponse(std::string_view method, double start, const std::string& error)
{
    // An empty error means that the hub reported no failure; failed calls are reported with their
    // duration, too.
    LKAnalyticsManager::Report("lobby_response_time",
        {{"lobby_request_type", method}, {"lobby_response_time", Clock::Real() - start}, {"lobby_request_exception", error}});
}

// Whoever is on his way into a battle has a room that the lobby has closed behind him.
void FBLobbySocketManager::GetLobbyData_ClientAction()
{
    // Without a connection controller nobody counts as being on his way, and the rooms are asked
    // for.
    const Ref<FBLobbyConnectionController_R53>& way = FBLobbyConnectionController_R53::Instance();
    if (IsConnectionAvailable() && !(way && way->IsExpecting())) StartRoutine(AskForRooms());
}
Routine FBLobbySocketManager::AskForRooms()
{
    const double start = Clock::Real();
    std::string error;
    try {
        FBLobbyManager_R53::Instance()->GetLobbyData_SuccessCallback(co_await hubConnection->Invoke("GetLobbyData", {}));
    } catch (const HubError& failed) {
        error = failed.what();
    }
    ReportResponse("GetLobbyData", start, error);
    if (error.empty()) co_return;
    // Comes before OnError, because it reads the state and the path from the connection, which the
    // error handling may change.
    TrackConnectionError(PlayerAction::GetLobbyData);
    // The connection may have gone during the wait; then there is nothing left to report the error
    // on.
    if (hubConnection) OnError("GetLobbyData: " + error); // it connects again
}

void FBLobbySocketManager::Call(std::string_view method, ValueList arguments, PlayerAction action, bool lockInput, Callback<> onSuccess)
{
    // The manager hears of it at once, before Call returns. No input lock is taken and no response
    // time reported.
    if (!IsConnectionAvailable()) return FBLobbyManager_R53::Instance()->OnPlayerAction_ErrorCallback(action);
    // The name is copied into a string because the routine outlives this call, and the text behind
    // the view may be gone before the answer comes.
    StartRoutine(Ask(std::string(method), std::move(arguments), action, lockInput, std::move(onSuccess)));
}

Routine FBLobbySocketManager::Ask(std::string method, ValueList arguments, PlayerAction action, bool lockInput, Callback<> onSuccess)
{
    const double start = Clock::Real();
    std::string error;
    std::optional<Value> result;
    {
        // The lock lives only in this inner block, so input is free again before the manager
        // handles the answer, whether the call succeeded or threw.
        std::optional<InputLock::Hold> lock;
        if (lockInput) lock.emplace();
        try {
            result = co_await hubConnection->Invoke(method, std::move(arguments));
        } catch (const HubError& failed) {
            error = failed.what();
        }
    }
    FBLobbyManager_R53& rooms = *FBLobbyManager_R53::Instance();
    // Only a map counts as an answer. A thrown error and a reply of any other kind both take the
    // error path, where onSuccess is dropped.
    if (result && result->IsMap()) rooms.OnPlayerAction_Callback(FBLobbyResultModel::Read(*result), action, onSuccess);
    else rooms.OnPlayerAction_ErrorCallback(action);
    ReportResponse(method, start, error);
}

// ---- When there is no connection

void FBLobbySocketManager::ShowConnectionError(PlayerAction action)
{
    if (SceneFlowManager::InBattleScene()) return;
    // A warning still waiting for a lesson to end is replaced, so several failures during one
    // lesson leave a single popup, tracked with the last action.
    m_warning.Stop();
    m_warning = StartRoutine(WarnAfterLesson(action));
}

Routine FBLobbySocketManager::WarnAfterLesson(PlayerAction action)
{
    if (TutorialController::IsTeaching()) co_await Until([] { return !TutorialController::IsTeaching(); });
    const auto config = New<WarningPopupConfig>();
    config->title = ZQXLocalization::Get("!!R53_FB_WARNING_CONNECTIONERROR");
    config->desc = ZQXLocalization::Get("!!R53_FB_WARNING_CONNECTIONERROR_DESC");
    config->spriteAlternative = WarningPopup_R53::IconSpriteType::Missing;
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = ZQXLocalization::Get("!!BUTTON_OK"),
        .spriteAlternative = WarningPopup_R53::ButtonSpriteType::Green,
        .audioClipAlternative = WarningPopup_R53::AudioClipType::OK_Repopulate});
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
    // Tracked only once the popup is queued; a warning that was replaced while waiting is not
    // counted.
    TrackConnectionError(action);
}

// The address holds ids and a secret behind its path.
void FBLobbySocketManager::TrackConnectionError(PlayerAction action) const
{
    // Only the path is passed on, and it is empty if there is no connection or its address cannot
    // be parsed. An empty state stands for no connection at all.
    const std::optional<Uri> uri = hubConnection ? Uri::Parse(hubConnection->Url()) : std::nullopt;
    FBLobbyManager_R53::TrackConnectionError(action,
        !hubConnection            ? ""
        : IsConnectionAvailable() ? "Connected"
                                  : "Disconnected",
        uri ? uri->path : "");
}

// ---- The chat

void FBLobbySocketManager::ClearChatHistories()
{
    // Leaves the unread count alone, just as ClearUnreadChat leaves the lines.
    chatHistories.clear();
    onChat();
}
void FBLobbySocketManager::ClearUnreadChat()
{
    unreadChat = 0;
    onChat();
}

void FBLobbySocketManager::SendChatMessage_ClientAction(const std::string& message)
{
    // The message is not added to the history here; lines enter it only through
    // Chat_ClientListener.
    if (IsConnectionAvailable()) StartRoutine(SayLater(message));
    else ShowConnectionError(PlayerAction::SendChat);
}
Routine FBLobbySocketManager::SayLater(std::string message)
{
    const double start = Clock::Real();
    std::string error;
    try {
        // The reply is not used, and a failure shows no popup: it appears only in the report
        // below.
        co_await hubConnection->Invoke("SendChat", {message});
    } catch (const HubError& failed) {
        error = failed.what();
    }
    ReportResponse("SendChat", start, error);
}

void FBLobbySocketManager::Chat_ClientListener(std::string userId, std::string message, int64_t time)
{
    constexpr size_t kMostLines = 200;
    // Makes room before adding, so the list never exceeds 200 lines: the 201st pushes out the
    // first.
    if (chatHistories.size() >= kMostLines) chatHistories.erase(chatHistories.begin());
    chatHistories.Add({std::move(userId), std::move(message), time});
    FBLobbyManager_R53& rooms = *FBLobbyManager_R53::Instance();
    // Reads the id back from the stored line, because userId has just been moved from.
    rooms.SaveTotalChatMessage(chatHistories.back().userId);
    if (!FBRoomChatPopupController::IsOpen()) {
        const Ref<BossEventManager>& events = BossEventManager::Instance();
        const Ptr<FBPlayerJoinRoomBadge_R55> badge = events ? events->playerJoinRoomBadge : nullptr;
        // Asked before the count goes up. Without a badge it is false, so neither branch below
        // runs and the line is merely counted.
        const bool isFirst = badge && !badge->HaveNewChat();
        ++unreadChat;
        // Who looks at his room sees the number on the button.
        const Ptr<FBRoomData_R53> room = rooms.GetRoomData(false);
        // Only the first new line touches a badge; later ones just raise the count. isFirst also
        // guarantees that badge is not null here.
        if (isFirst && room && rooms.IsShown(room->Id)) {
            badge->SetLastUnreadChatCount(unreadChat);
        } else if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance(); badges && isFirst) {
            badges->SetBadgeState(BadgeGroup::Faction, NameOf(FactionBadgeType::NewRoomChat), true);
            badges->FactionBottomBadgeChildChanged();
        }
    }
    // Comes last, so that listeners read the new line and count together. It fires with the chat
    // open as well, when the count has not changed.
    onChat();
}
