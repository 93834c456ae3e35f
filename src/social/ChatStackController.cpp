#include "social/ChatStackController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/members/AllianceManager.h"

DESCRIBE(ChatStackController)
{
    FIELDS(factionDoor)
    BUTTONS(OnClickFaction)
}
DESCRIBE(GlobalChatButton) { BUTTONS(OnClick) }

void ChatStackController::Setup() { factionDoor->SetActive(AllianceManager::IsInFaction()); }
void ChatStackController::OnClickFaction() { FactionChatPopupController::Open(); }

void GlobalChatButton::OnClick()
{
    if (MainMenuController::HasInstance() && MainMenuController::Instance()->CanButtonClick())
        BottomMenuController::Instance()->ShowChatMenu();
}
