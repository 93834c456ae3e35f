// FBLobbyManager_R53: what the lobby refuses, as the player and the game's makers hear it.
#include "analytics/LKAnalyticsManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FactionBossErrorLog.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

// ---- To the player

static constexpr int kMinute = 60; // seconds

// Each row pairs a refusal code with a text key and, where the text names a number, the MiscParams
// field holding it and its divisor. TextOf takes the first row whose code fits, so a second row
// for the same code would not be reached.
static constexpr struct {
    int code;
    const char* text;
    int MiscParams::* number = nullptr; // that the text names
    // Divides the setting as whole numbers, so a remainder is dropped: 300 seconds with kMinute
    // become 5, but 90 become 1. It must not be zero. Counts such as FBMemberReadyRequirement keep
    // the default 1 and appear as they are.
    int unit = 1;
} kRefusedActions[] = {
    {MessageCode::ROOM_LEVEL_HIGHER_THAN_LOCK_LEVEL, "!!R53_ROOM_LEVEL_HIGHER_THAN_LOCK_LEVEL"},
    {MessageCode::FACTION_MEMBER_CANT_JOIN_GLOBAL_LOBBY, "!!R53_JOIN_GLOBAL_ROOM_ERROR"},
    {MessageCode::CANT_CHANGE_TO_GLOBAL, "!!R53_CANT_CHANGE_TO_GLOBAL"},
    {MessageCode::CANT_KICK_READY_PLAYER, "!!R53_CANT_KICK_ERROR"},
    {MessageCode::TOO_EARLY_TO_KICK, "!!R53_EARLY_TO_KICK_ERROR"},
    {MessageCode::KICKED_WAITING_TIME, "!!R53_KICKED_WAITTING_TIME_ERROR", &MiscParams::FBTimeToJoinLobbyAfterKick, kMinute},
    {MessageCode::INVITE_TIME_LIMIT, "!!R53_INVITE_TIME_ERROR", &MiscParams::FBLeaderInviteTimeInSeconds, kMinute},
    {MessageCode::ROOM_FULL_ALREADY, "!!R53_ROOM_FULL_ERROR"},
    {MessageCode::LOBBY_MAX_PLAYERS, "!!R53_ROOM_FULL_ERROR"},
    {MessageCode::ROOM_KICKED, "!!R53_JOIN_ROOM_KICKED_ERROR", &MiscParams::FBQuitterBlockTime, kMinute},
    {MessageCode::REQUIRE_LEADER, "!!R53_REQUIRE_LEADER_ERROR"},
    {MessageCode::ROOM_NO_MATCH, "!!R53_ROOM_NO_MATCH"},
    {MessageCode::PLAYER_NOT_READY, "!!R53_PLAYER_NOT_READY_ERROR"},
    {MessageCode::LOBBY_MIN_PLAYERS, "!!R53_ROOM_MIN_ERROR", &MiscParams::FBMemberReadyRequirement},
    {MessageCode::JOIN_DIFFERENT_FACTION_ROOM, "!!R53_ROOM_NOT_FOUND_ERROR"},
    {MessageCode::ROOM_NOT_FOUND, "!!R53_ROOM_NOT_FOUND_ERROR"},
    {MessageCode::EXCEED_FACTION_ROOM_LIMIT, "!!R53_EXCEED_FACTION_ROOM_LIMIT_ERROR"},
    {MessageCode::NOT_JOINED_ROOM, "!!R53_NOT_JOINED_ROOM"},
    {MessageCode::INVITE_GLOBAL_ROOM, "!!R53_INVITE_GLOBAL_ROOM_ERROR"},
    {MessageCode::ALREADY_JOINED_ROOM, "!!R53_ALREADY_JOINED_ROOM_ERROR"},
    {MessageCode::ROOM_IN_MATCH, "!!R53_ROOM_IN_MATCH_ERROR"},
};

// A code without a row gives an empty text. The popup still opens then, with title and button but
// no description.
static std::string TextOf(int code)
{
    for (const auto& refusal : kRefusedActions)
        if (refusal.code == code)
            return refusal.number ? ZQXLocalization::Fill(refusal.text, MiscParams::Instance().*refusal.number / refusal.unit)
                                  : ZQXLocalization::Get(refusal.text);
    return {};
}

// Queues a warning for the player and then reports the same refusal. The popup comes for whatever
// action failed, while TrackError decides by itself whether the action is reported.
void FBLobbyManager_R53::HandleUnsuccessClientAction(const Result& result, PlayerAction action)
{
    const auto config = New<WarningPopupConfig>();
    config->title = ZQXLocalization::Get("!!ERROR");
    config->desc = TextOf(result.Code);
    config->spriteAlternative = WarningPopup_R53::IconSpriteType::Missing;
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = ZQXLocalization::Get("!!BUTTON_OK"),
        .spriteAlternative = WarningPopup_R53::ButtonSpriteType::Green,
        .audioClipAlternative = WarningPopup_R53::AudioClipType::OK_Repopulate});
    // For this code the result text holds the moment when the wait ends, not its length, so the
    // popup is told to read endTime as epoch time.
    if (result.Code == MessageCode::KICKED_WAITING_TIME) {
        config->endTime = TFUtils::GetIntValue(result.Result);
        config->useTimeEPOCH = true;
    }
    if (result.Code == MessageCode::ROOM_IN_MATCH) // there is nothing to do in that room any more
        config->closeScreenCallback = Bind(this, [](FBLobbyManager_R53& self) {
            // Looked up when the popup closes, not when it is queued: by then the player may look
            // at another room, or the match may be over, and in both cases he stays where he is.
            if (const Room shown = self.GetRoomData(self.shownRoomID); shown && shown->isInMatch) self.onShowRooms();
        });
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
    TrackError(action, result.Code);
}

// Treats a refusal like an unsuccessful Result, with the same popup and report. It returns false
// every time, so that a caller can refuse and leave in one return statement.
bool FBLobbyManager_R53::Refuse(PlayerAction action, int code, const std::string& result)
{
    HandleUnsuccessClientAction({.Success = false, .Code = code, .Result = result}, action);
    return false;
}

// ---- To the makers

bool FBLobbyManager_R53::IsValidToSendError(PlayerAction action)
{
    // Compares by the order in which PlayerAction declares its values: everything up to
    // StartBattle, and Ready through ReplaceWrestler. A value inserted into or moved across these
    // ranges changes what is reported.
    return action <= PlayerAction::StartBattle || (action >= PlayerAction::Ready && action <= PlayerAction::ReplaceWrestler);
}

// Made at the first use and kept until the program ends. The three Track methods share it, so they
// also share the entries that wait and the time of the last sending.
static FactionBossErrorLog& ErrorLog()
{
    static FactionBossErrorLog log;
    return log;
}
static std::string EventId()
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    return events && events->currentBossEvent ? events->currentBossEvent->ID : "null";
}

// Describes the room that the player has joined and whose match has not begun. If there is none,
// for example because his room is already in a match, the report carries only room_null beside the
// event and the code.
void FBLobbyManager_R53::TrackError(PlayerAction action, int code) const
{
    if (!IsValidToSendError(action)) return;
    ValueMap data = {{"event_id", EventId()}, {"error_code", code}};
    if (const Room room = GetRoomData(false)) {
        const Slot own = GetPlayerSlot(room);
        data.Set("diff", room->bossDifficulty);
        data.Set("slot_count", room->slotsData.Count());
        data.Set("joined", bool(own));
        data.Set("is_leader", own && own->isLeader);
        data.Set("is_in_match", room->isInMatch);
        data.Set("is_global", room->isGlobal);
    } else {
        data.Set("room_null", true);
    }
    ErrorLog().Send(FactionBossErrorLog::ErrorType::PlayerAction, NameOf(action), data);
}

void FBLobbyManager_R53::TrackLocked(PlayerAction action) const
{
    if (!IsValidToSendError(action)) return;
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    const bool isUnlocked = events && events->BossEventUnlocked;
    // A missing manager or event counts as locked. This also protects the call below, which uses
    // events only when it is known to exist.
    const bool isLocked = !events || !events->currentBossEvent || events->currentBossEvent->IsBattlePhaseLocked;
    ValueMap data = {{"event_id", EventId()}, {"battle_phase_locked", true}, {"event_unlocked", isUnlocked}, {"battle_locked", isLocked}};
    if (isUnlocked && !isLocked) data.Set("is_battle_phase", events->InBattleBossPhase());
    ErrorLog().Send(FactionBossErrorLog::ErrorType::BattlePhaseLock, NameOf(action), data);
}

// An empty state stands for a connection that is not there at all. The report then says
// connection_null and leaves out the path.
void FBLobbyManager_R53::TrackConnectionError(PlayerAction action, const std::string& state, const std::string& path)
{
    if (!IsValidToSendError(action)) return;
    ErrorLog().Send(FactionBossErrorLog::ErrorType::Connection, NameOf(action),
        state.empty() ? ValueMap{{"connection_error", true}, {"connection_null", true}}
                      : ValueMap{{"connection_error", true}, {"connection_state", state}, {"connection_absolute_path", path}});
}

void FactionBossErrorLog::Send(ErrorType type, const std::string& action, const Value& data)
{
    // The entry is added before asking whether it may be sent, so one that is held back goes out
    // together with a later one. The details are written as JSON text inside the entry's JSON
    // text, so a reader has to parse them separately.
    actionDatas.Add(
        Json::Write(ValueMap{{"action_name", action}, {"action_time", TFUtils::EpochTime()}, {"action_data", Json::Write(data)}}));
    if (!CanSend(type)) return;
    lastSendTime = TFUtils::EpochTime();
    // The exchange empties the list while handing it over, so no entry is reported twice.
    LKAnalyticsManager::Report("faction_boss_error", {{"data", Json::Write(std::exchange(actionDatas, {}))}});
}

// When the connection of all players breaks at once, half of them wait with their first report.
bool FactionBossErrorLog::CanSend(ErrorType type)
{
    // The exchange stands first in the condition, so the first call uses up firstTime whatever its
    // type. A first PlayerAction error is therefore not put off, and neither is a connection error
    // after it by this branch.
    if (std::exchange(firstTime, false) && type != ErrorType::PlayerAction && Random::Below(2) == 0) {
        // Puts the last sending at a random point within the past interval, which spreads the next
        // reports. With an interval of 60 and a draw of 20, sending is allowed again after 40
        // seconds.
        lastSendTime = TFUtils::EpochTime() - Random::Below(interval);
        return false;
    }
    return TFUtils::EpochTime() >= lastSendTime + interval;
}
