#include "social/ChatStackController.h"

#include "app/home/MainMenuController.h"
#include "social/LRUIChatController.h"

DESCRIBE(ChatStackController) { FIELDS(chat) }
DESCRIBE(GlobalChatButton) { BUTTONS(OnClick) }

Routine ChatStackController::PushRoutine(Ptr<ScreenInfo> info)
{
    chat->SwitchTab(info ? info->TryGet<BottomMenuController::ChatTab>("tab") : BottomMenuController::ChatTab::Global);
    co_await UIScreen::PushRoutine(info);
}

void GlobalChatButton::OnClick()
{
    if (MainMenuController::HasInstance() && MainMenuController::Instance()->CanButtonClick())
        BottomMenuController::Instance()->ShowChatMenu();
}
