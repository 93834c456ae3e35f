// FBLobbyUI_R53: the warnings of the lobby.
#include "app/home/TopMenuController.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/home/FactionHomeController_r47.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/UIManager.h"

using Popup = WarningPopup_R53;

static constexpr int kWarningMinute = 60; // seconds

static Ptr<WarningPopupButtonConfig> WarningButton(std::string_view text, Popup::ButtonSpriteType color, Callback<> call = nullptr)
{
    return New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = ZQXLocalization::Get(text),
        .spriteAlternative = color,
        .audioClipAlternative = Popup::AudioClipType::OK_Repopulate,
        .callback = std::move(call)});
}
static Ptr<WarningPopupButtonConfig> OkWarningButton(Callback<> call = nullptr)
{
    return WarningButton("!!BUTTON_OK", Popup::ButtonSpriteType::Green, std::move(call));
}
static Ptr<WarningPopupConfig> MakeLobbyWarning(const std::string& text, Ptr<WarningPopupButtonConfig> left = OkWarningButton())
{
    const auto config = New<WarningPopupConfig>();
    config->title = ZQXLocalization::Get("!!R53_NOTIFICATION");
    config->desc = text;
    config->spriteAlternative = Popup::IconSpriteType::Missing;
    config->buttonLeftConfig = std::move(left);
    return config;
}
static void PushWarning(const Ptr<WarningPopupConfig>& config)
{
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
}

// The home, if its boss tab is open.
static Ref<FactionHomeController_r47> HomeWithLobby()
{
    const Ref<FactionHomeController_r47> home =
        UIManager::HasInstance() ? UIManager::Instance()->TryGetScreen<FactionHomeController_r47>() : nullptr;
    return home && home->currentTabIndex == FactionHomeController_r47::kBossTab ? home : nullptr;
}

void FBLobbyUI_R53::ShowWarningMustReady() { PushWarning(MakeLobbyWarning(ZQXLocalization::Get("!!R53_MUST_READY_WARNING"))); }

void FBLobbyUI_R53::ShowWarningAbandoned()
{
    const Ptr<WarningPopupConfig> config =
        MakeLobbyWarning(ZQXLocalization::Fill("!!R53_ABANDONED_DESC", MiscParams::Instance().FBQuitterBlockTime / kWarningMinute));
    config->endTime = FBLobbyManager_R53::Instance()->GetAbandonedUnlockTime();
    config->useTimeEPOCH = true;
    PushWarning(config);
}

void FBLobbyUI_R53::ShowWarningSetLineUp(std::string_view text)
{
    const Ptr<WarningPopupConfig> config =
        MakeLobbyWarning(std::string(text), WarningButton("!!BUTTON_CANCEL", Popup::ButtonSpriteType::Red));
    config->buttonRightConfig = WarningButton(
        "!!R53_ROOM_LINEUP", Popup::ButtonSpriteType::Green, [] { UIManager::Instance()->QueuePush("fb_lineup", New<ScreenInfo>()); });
    PushWarning(config);
}

// Its button leads home, and takes the warning along.
void FBLobbyUI_R53::ShowWarningBattleLock()
{
    const Ptr<WarningPopupConfig> config = MakeLobbyWarning(ZQXLocalization::Get("!!R53_FB_LOBBY_LOCK_DESC"), OkWarningButton([] {
        if (const Ref<TopMenuController> menu = TopMenuController::Instance()) menu->OnClickHome();
    }));
    config->spriteAlternative = Popup::IconSpriteType::FactionBoss;
    config->buttonLeftConfig->closeScreenOnClick = false;
    PushWarning(config);
}

void FBLobbyUI_R53::ShowDeepLinkGoToRoomError(std::string_view text)
{
    if (TutorialController::IsTeaching()) return;
    PushWarning(MakeLobbyWarning(std::string(text),
        OkWarningButton([] { DeepLinkManager::Instance()->HandleOnDeepLinkRequested(std::string(FBLobbyManager_R53::DEEP_LINK_URL)); })));
}

void FBLobbyUI_R53::ShowWarningLockBossBattleFeature()
{
    const Ptr<WarningPopupConfig> config = MakeLobbyWarning(ZQXLocalization::Get("!!R53_FB_BOSS_BATTLE_LOCKED"));
    config->showCloseButton = false;
    config->closeScreenCallback = [] {
        if (const Ref<FactionHomeController_r47> home = HomeWithLobby()) home->PopulateBossTab(false);
    };
    PushWarning(config);
}

void FBLobbyUI_R53::ShowWarningGlobalRoomMatchMakingFail_1()
{
    PushWarning(MakeLobbyWarning(ZQXLocalization::Get("!!R53_GLOBAL_ROOM_MMK_FAIL_1")));
}

void FBLobbyUI_R53::ShowWarningGlobalRoomMatchMakingFail_2(int bossDiff)
{
    const Ptr<WarningPopupConfig> config = MakeLobbyWarning(ZQXLocalization::Fill("!!R53_GLOBAL_ROOM_MMK_FAIL_2", bossDiff),
        WarningButton("!!R53_GLOBAL_ROOM_DISBAND_OPTION", Popup::ButtonSpriteType::Red,
            [] { FBLobbyManager_R53::Instance()->GlobalRoomDisband(true); }));
    config->buttonRightConfig = WarningButton(
        "!!R53_GLOBAL_ROOM_KEEP_OPTION", Popup::ButtonSpriteType::Green, [] { FBLobbyManager_R53::Instance()->CountinueFindGlobalRoom(); });
    PushWarning(config);
}

void FBLobbyUI_R53::ShowWarningKicked(const std::string& roomId)
{
    const Ptr<WarningPopupConfig> config =
        MakeLobbyWarning(ZQXLocalization::Fill("!!R53_FB_KICKED_DESC", MiscParams::Instance().FBTimeToJoinLobbyAfterKick / kWarningMinute));
    config->closeScreenCallback = [roomId] {
        const Ref<FactionHomeController_r47> home = HomeWithLobby();
        if (home && FBLobbyManager_R53::Instance()->IsShown(roomId)) home->m_FBLobby->ShowFindRoomPart();
    };
    PushWarning(config);
}
