#include "gacha/modal/GachaOpenController.h"

#include "app/home/ScreenQueries.h"
#include "core/InputLock.h"
#include "gacha/modal/GachaModalScript.h"

DESCRIBE(GachaOpenController) {}

void GachaOpenController::SetInputLock(bool locked)
{
    if (std::exchange(mInputLock, locked) == locked) return;
    if (locked) InputLock::Lock();
    else InputLock::Unlock();
}

void GachaOpenController::OnDestroyed()
{
    SetInputLock(false);
    ZQXSingleton::OnDestroyed();
}

Routine GachaOpenController::Open(Ptr<GachaEventStatus> event)
{
    SetInputLock(true);
    UIManager& screens = *UIManager::Instance();
    if (TopScreenName() == "frontEnd_inventory_modal") screens.QueuePop();
    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    if (event)
        screens.QueuePush(GachaModalScript::prefabName, New<ScreenInfo>(ScreenInfo{{GachaModalScript::infoGachaEventStatus, event}}));
    SetInputLock(false);
}
