// What the server says about the boss's event and the player's part in it.
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/FactionEvents.h"
#include "net/Granted.h"
#include "ui/popups/SimplePopupController.h"

static void OnBossEvent(MessageCursor data)
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (events && data.Current().IsMap()) events->ParseEventData(data.Current());
    ICMultiplayerEvent::OnGetActiveBossEvent();
}

static void OnEventUnlocked(MessageCursor data)
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (!events || !data.Current().IsMap()) return;
    const bool wasUnlocked = std::exchange(events->BossEventUnlocked, TFUtils::LoadBool(data.Current(), "unlock", false));
    if (events->BossEventUnlocked && !wasUnlocked) ICMultiplayerEvent::OnBossEventUnlocked();
}

// A JSON text of ids
static void LoadLineup(const Value& data)
{
    const Value ids = Json::Parse(TFUtils::LoadString(data, "lineup", ""));
    const Ref<FBLineupManager_R53>& lineUp = FBLineupManager_R53::Instance();
    if (!ids.IsList() || !lineUp) return;
    List<std::string> superstars;
    for (const Value& id : ids.List()) superstars.Add(id.To<std::string>());
    lineUp->LoadLineup(superstars);
    ICMultiplayerEvent::OnGetLineupData();
}

static void OnPlayerData(MessageCursor data)
{
    if (!data.Current().IsMap()) return;
    LoadLineup(data.Current());
    if (const Ref<BossEventManager>& events = BossEventManager::Instance()) events->ParseUserData(data.Current());
    ICMultiplayerEvent::OnGetBossEventData();
}

static void OnLobbyToken(ICMPMessageType type, MessageCursor data)
{
    if (const int code = ICMultiplayer::CodeOf(type))
        return SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ERROR"), std::to_string(std::abs(code)));
    const std::optional<std::string> token =
        data.Current().IsMap() ? TFUtils::TryLoadString(data.Current(), "lobby_access_token", /*checkType=*/true) : std::nullopt;
    PlayerInfoScript::Instance()->lobbyAccessToken = token.value_or("");
}

static const bool s_bossEvent = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GET_BOSS_EVENT, Granted(OnBossEvent));
    hub.On(ICMPMessageType::UPDATE_BOSS_EVENT_UNLOCK, Granted(OnEventUnlocked));
    hub.On(ICMPMessageType::GET_PLAYER_FACTION_BOSS_DATA, Granted(OnPlayerData));
    hub.On(ICMPMessageType::UPDATE_LOBBY_ACCESS_TOKEN, OnLobbyToken);
});
