// FightClubController: out of it, with a question when a changed line-up would be lost.
#include "app/home/BottomMenuController.h"
#include "app/home/FightModeSelectController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "pvp/cards/FightCard.h"
#include "pvp/club/FightClubController.h"
#include "pvp/club/FightClubModalsScript.h"
#include "store/screen/shortage/NotEnoughCurrencyPopupController.h"
#include "ui/stack/CloseWhenOnTop.h"

bool FightClubController::CheckForWarning() const
{
    const bool canBeLost = currentFightCard ? !currentFightCard->Joined : bool(currentFactionFeud);
    return canBeLost && changesMade && !isViewOnly;
}

void FightClubController::AskToLeave(const Callback<>& confirmed)
{
    navAway = false;
    const Callback<> leave = Bind(this, [confirmed](FightClubController& self) {
        self.changesMade = false; // so that nobody asks again on the way
        confirmed();
    });
    UIManager::Instance()->QueuePush(currentFightCard ? "frontEnd_fight_card_modals" : "frontEnd_factionfeud_modals",
        New<ScreenInfo>(ScreenInfo{{"modalMode", FightClubModalsScript::modalModes::leaveConfirm}, {"confirmCall", leave}}));
}

void FightClubController::Leave()
{
    if (const Ref<FightModeSelectController> tab = FindOnStack<FightModeSelectController>()) tab->fightCardRefreshOnFocus = true;
    StartRoutine(CloseWhenOnTop(this));
}

void FightClubController::Back()
{
    if (!UIManager::Instance()->IsIdle() || m_isFilling) return;
    if (CheckForWarning() || navAway) AskToLeave(Bind(this, &FightClubController::Leave));
    else Leave();
}

void FightClubController::Back(Callback<> left, bool)
{
    if (CheckForWarning() || navAway) AskToLeave(left);
    else left();
}

bool FightClubController::CheckAndShowWarning(MenuType menu, const Ptr<ScreenInfo>& info)
{
    if (!CheckForWarning() || FindOnStack<NotEnoughCurrencyPopupController>()) return false;
    AskToLeave([menu, info] { BottomMenuController::Instance()->OpenOnceCalm(menu, info); });
    return true;
}
