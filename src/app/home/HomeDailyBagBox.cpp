#include "app/home/HomeDailyBagBox.h"

#include "app/home/R34MainMenuManager.h"
#include "app/home/SidebarLinkButton.h"
#include "app/profile/inventory/InventoryOpenController.h"
#include "core/OptionalFields.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagManager.h"
#include "store/offers/SidebarLinkData.h"

DESCRIBE(HomeDailyBagBox)
{
    OPTIONAL_FIELDS(freeCurrency)
    BUTTONS(OnClickBag)
}

void HomeDailyBagBox::OnEnabled()
{
    if (!freeCurrency) return;
    const List<Ptr<SidebarLinkData>> links =
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Home, SidebarLinkType::All);
    freeCurrency->Populate(links.empty() ? nullptr : links[0], SidebarLinkLocation::Home);
}

void HomeDailyBagBox::OnClickBag()
{
    if (const Ptr<GrabBagData> free = GrabBagManager::GetFirstGrabBagInfoByTokenID(R34MainMenuManager::FREE_GRABBAG_TOKEN_ID))
        InventoryOpenController::GrabBag(New<GrabBag>(free, true), /*league=*/0, /*isFreeBag=*/false);
}
