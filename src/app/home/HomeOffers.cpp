#include "app/home/HomeOffers.h"

#include "app/home/HomeScreenEventHub.h"
#include "core/OptionalFields.h"
#include "engine/ui/CanvasGroup.h"
#include "store/offers/SidebarLinkData.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreMain.h"

DESCRIBE(HomeOffers)
{
    FIELDS(OfferParentObject)
    OPTIONAL_FIELDS(LeagueUpOfferObj)
}

void HomeOffers::SetVisible(const Ref<CanvasGroup>& group, bool visible)
{
    group->SetAlpha(visible ? 1 : 0);
    group->SetInteractable(visible);
    group->SetCatchesTouches(visible);
}

void HomeOffers::OpenPurchase(const Ptr<SidebarLinkData>& link)
{
    if (StoreConfirmModals::Instance())
        StoreConfirmModals::Instance()->Show(&StoreMain::OfferConfirmModalCallback, link->GetOffer(), nullptr, /*setInteracted=*/true);
}

void HomeOffers::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeOffers::OnShowHomeScreen));
    offerCanvas = OfferParentObject->GetComponent<CanvasGroup>();
}

void HomeOffers::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeOffers::OnShowHomeScreen));
}

void HomeOffers::OnShowHomeScreen(const Any& shown)
{
    if (offerCanvas) SetVisible(offerCanvas, shown.Get<bool>());
    else OfferParentObject->SetActive(shown.Get<bool>());
}
