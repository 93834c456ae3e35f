#include "app/home/MenuTabLock.h"

#include "app/home/BottomMenuController.h"
#include "core/Follow.h"
#include "engine/ui/Image.h"

DESCRIBE(MenuTabLock) { FIELDS(menu, lock, picture) }

void MenuTabLock::OnEnabled() { EverySecond(this, &MenuTabLock::Show); }

void MenuTabLock::Show()
{
    if (!BottomMenuController::HasInstance()) return;
    const bool isOpen = BottomMenuController::Instance()->IsFeatureUnlocked(menu);
    lock->SetActive(!isOpen);
    picture->SetAlpha(isOpen ? 1 : 0.45f);
}
