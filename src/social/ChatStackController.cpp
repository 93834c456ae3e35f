#include "social/ChatStackController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"

DESCRIBE(ChatStackController) {}
DESCRIBE(GlobalChatButton) { BUTTONS(OnClick) }

void GlobalChatButton::OnClick()
{
    if (MainMenuController::HasInstance() && MainMenuController::Instance()->CanButtonClick())
        BottomMenuController::Instance()->ShowChatMenu();
}
