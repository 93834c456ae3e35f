#include "factions/boss/FBLobbyUI_R53.h"

#include "app/home/TopMenuController.h"
#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FBLobbyUI_R53) {}

bool FBLobbyUI_R53::CanLeave()
{
    NOT_BUILT();
    return true;
}

// ---- Warnings

using Popup = WarningPopup_R53;

static void Warn(std::string_view text, Popup::IconSpriteType icon, const WarningPopupButtonConfig& button)
{
    const auto config = New<WarningPopupConfig>();
    config->title = ZQXLocalization::Get("!!R53_NOTIFICATION");
    config->desc = ZQXLocalization::Get(text);
    config->spriteAlternative = icon;
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(button);
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
}

static WarningPopupButtonConfig OkButton()
{
    return {.text = ZQXLocalization::Get("!!BUTTON_OK"),
        .spriteAlternative = Popup::ButtonSpriteType::Green,
        .audioClipAlternative = Popup::AudioClipType::OK_Repopulate};
}

void FBLobbyUI_R53::ShowWarningMustReady() { Warn("!!R53_MUST_READY_WARNING", Popup::IconSpriteType::Missing, OkButton()); }

// Its button leads home, and takes the warning along.
void FBLobbyUI_R53::ShowWarningBattleLock()
{
    WarningPopupButtonConfig button = OkButton();
    button.closeScreenOnClick = false;
    button.callback = [] {
        if (const Ref<TopMenuController> menu = TopMenuController::Instance()) menu->OnClickHome();
    };
    Warn("!!R53_FB_LOBBY_LOCK_DESC", Popup::IconSpriteType::FactionBoss, button);
}
