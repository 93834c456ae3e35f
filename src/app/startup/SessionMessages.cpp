#include "analytics/LKAdsManager.h"
#include "app/profile/ClientEvents.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "factions/members/AllianceManager.h"
#include "net/DebugRemoteConsoleController.h"
#include "net/ICMultiplayer.h"
#include "net/ZQXHttpHealthMonitor.h"
#include "ui/popups/SimplePopupController.h"

// Messages about the session and the client itself.

using Type = ICMPMessageType;
using Popup = SimplePopupController;

// [token, time]: the newest login of this player. Another device with a newer one ends this session.
static void ProcessSessionToken(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0) return;
    const std::string token = data.Current().To<std::string>();
    const int64_t time = data.MoveNext() ? ToLimited(data.Current()) : 0;
    const std::string& own = ICMultiplayer::sessionToken;
    if (!own.empty() && token != own && time >= ICMultiplayer::sessionTokenTime) ZQXHttpHealthMonitor::NoteOtherDevice();
}

static void ProcessClientNeedsUpdate(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0 || !data.Current().IsNumber() || data.Current().To<int>() != 1 || !data.MoveNext()) return;
    if (data.Current().IsMap() && data.Current().Contains("syndicate_id") && AllianceManager::HasInstance())
        AllianceManager::Instance()->ForceUpdate = true;
}

namespace {
struct Maintenance {
    int64_t endTime;
    bool isRunning, needsUpdate;
};
}

static std::optional<Maintenance> ReadMaintenance(const Value& notice)
{
    try {
        const auto flag = [&notice](const char* key) {
            const std::string text = notice[key].To<std::string>();
            if (EqualIgnoringCase(text, "true")) return true;
            if (EqualIgnoringCase(text, "false")) return false;
            throw FormatError(text);
        };
        return Maintenance{ToLimited(notice["endtime"]), flag("maintaince"), flag("need_updated")};
    } catch (const std::exception& error) {
        LogWarning(std::string("A notice of maintenance cannot be read: ") + error.what());
        return std::nullopt;
    }
}

static void ShowMaintenance(const std::string& text, Popup::PopupPriority priority)
{
    if (!Popup::HasInstance()) return;
    Popup::Instance()->ShowMessage(
        ZQXLocalization::Get("!!SERVER_MAINTENANCE"), text, [] { SpindleStartUpScene::Instance()->ReloadGame(); },
        ZQXLocalization::Get("!!RELOAD_GAME"), priority);
}

static void ProcessServerMaintaince(Type, MessageCursor data)
{
    const std::optional<Maintenance> notice = ReadMaintenance(data.Current());
    if (notice && notice->isRunning) ShowMaintenance(std::to_string(notice->endTime), Popup::PopupPriority::ServerMaintenance);
}

static void ProcessClientRequiredUpdate(Type, MessageCursor data)
{
    const std::optional<Maintenance> notice = ReadMaintenance(data.Current());
    if (!notice) return;
    if (notice->isRunning) {
        const std::string completion = DateTime::Now().AddSeconds(double(notice->endTime)).ToText();
        ShowMaintenance(ZQXLocalization::Get("!!ESTIMATED_COMPLETION_DATE") + " " + completion, Popup::PopupPriority::ServerError);
    } else if (notice->needsUpdate && Popup::HasInstance()) {
        Popup::Instance()->ShowMessage(ZQXLocalization::Get("!!APP_NEEDS_UPDATE_TITLE"), ZQXLocalization::Get("!!APP_NEEDS_UPDATE_DESC"),
            [] { SpindleSessionManager::Instance()->OpenAppStoreURL(); });
    }
}

// {"General": 1, "Faction": 0, ...}: what the player wants to be notified of.
static void ProcessUpdateNotificationConfig(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsMap()) return;
    GameStateData& state = PlayerInfoScript::State();
    for (const auto& [name, value] : data.Current().Map()) {
        const bool on = value.To<int>() > 0;
        if (name == "General" && (on || state.isActiveGeneral)) ICMultiplayerEvent::UpdateStateActiveGeneral();
        if (name == "Faction" && on != state.isActiveFaction) ICMultiplayerEvent::UpdateStateActiveFaction();
        if (name == "FF" && on != state.isActiveFactionFeud) ICMultiplayerEvent::UpdateStateActiveFactionFeud();
    }
    state.SetNotificationConfig(data.Current(), true);
}

static void ProcessAddFristTimeOptInNotificationReward(Type type, MessageCursor)
{
    if (!ICMultiplayer::IsRefused(type) && Popup::HasInstance()) Popup::Instance()->ShowOptInNotiReward(nullptr);
}

static void GetClientSettingHandler(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) == 0) ICMultiplayerEvent::onGetClientSetting(data.Current());
}
static void SetClientSettingHandler(Type, MessageCursor) { ICMultiplayerEvent::onSetClientSetting(); }
static void ClearClientSettingHandler(Type, MessageCursor) { ICMultiplayerEvent::onClearClientSetting(); }

static void ProcessDebugConsole(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) DebugRemoteConsoleController::SetDebugConsoleResponse(data.Current().To<std::string>());
}

static void GrantVideoReward(Type type, MessageCursor)
{
    if (!ICMultiplayer::IsRefused(type)) LKAdsManager::Instance()->GrantVideoRewardCallback();
}

static void UpdateAdsLimit(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type) && data.Current().IsMap()) LKAdsManager::Instance()->ParseAdsLimit(data.Current());
}

// For a caller that has passed no callback.
static void ProcessCallbackData(Type type, MessageCursor data) { ICMultiplayer::ReportRefusal(type, data); }

static void ProcessDummy(Type, MessageCursor) {} // known, and of no interest

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::CHECK_SESSION_TOKEN, ProcessSessionToken);
    hub.On(Type::CLIENT_NEEDS_UPDATE, ProcessClientNeedsUpdate);
    hub.On(Type::SERVER_MAINTENANCE, ProcessServerMaintaince);
    hub.On(Type::CLIENT_REQUIRED_UPDATE, ProcessClientRequiredUpdate);
    hub.On(Type::SET_NOTIFICATION_CONFIG, ProcessUpdateNotificationConfig);
    hub.On(Type::ADD_FIRST_TIME_OPT_IN_NOTI_REWARD, ProcessAddFristTimeOptInNotificationReward);
    hub.On(Type::GET_CLIENT_SETTING, GetClientSettingHandler);
    hub.On(Type::SET_CLIENT_SETTING, SetClientSettingHandler);
    hub.On(Type::CLEAR_CLIENT_SETTING, ClearClientSettingHandler);
    hub.On(Type::DEBUGCONSOLE, ProcessDebugConsole);
    hub.On(Type::GRANT_VIDEO_REWARD, GrantVideoReward);
    hub.On(Type::UPDATE_ADS_LIMIT, UpdateAdsLimit);
    hub.On(Type::CALLBACK_DATA, ProcessCallbackData);
    for (Type known : {Type::SET_PVP, Type::ACKNOWLEDGE_NOTIFICATION, Type::JOIN_TOURNAMENT}) hub.On(known, ProcessDummy);
});
