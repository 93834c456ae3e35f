// DeepLinkManager: to the outings of the player's faction.
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"

static Routine OpenOutings(DeepLink)
{
    if (!AllianceManager::IsInFaction()) { // the menu tells from when on he may, or finds him one
        co_await Jump::UntilCalm();
        BottomMenuController::Instance()->OnClickAllianceMenu();
        co_return;
    }
    if (!FindOnStack<FactionHomeController_r47>()) co_await Jump::ToMenu(MenuType::Alliance);
    co_await Jump::Shows<FactionHomeController_r47>();
    UIManager::Instance()->QueuePopToScreen<FactionHomeController_r47>();
    co_await Jump::UntilCalm();
    if (const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>()) home->FocusOnExpedition();
}
static const DeepLinkTarget s_outingsLink("alliancefocusexpedition", &OpenOutings);
