#include "ui/stack/CloseWhenOnTop.h"

#include "ui/stack/UIManager.h"

Routine CloseWhenOnTop(Ref<UIScreen> screen)
{
    co_await Until([&] { return !screen || (UIManager::Instance()->TopScreen() == screen && UIManager::Instance()->IsIdle()); });
    if (screen && !screen->IsClosing()) screen->CloseScreen();
}
