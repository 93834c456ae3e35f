#include "store/screen/HomeOfferBox.h"

#include "app/home/HomeScreenEventHub.h"
#include "app/profile/PlayerInfoScript.h"
#include "store/offers/OffersData.h"
#include "store/offers/SidebarLinkData.h"
#include "store/screen/OfferBox.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"

DESCRIBE(HomeOfferBox) { FIELDS(box) }

void HomeOfferBox::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeOfferBox::OnShowHomeScreen));
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::CHECK_OFFER, Bind(this, &HomeOfferBox::OnOffersChecked));
}

void HomeOfferBox::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeOfferBox::OnShowHomeScreen));
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::CHECK_OFFER, Bind(this, &HomeOfferBox::OnOffersChecked));
}

Ptr<SidebarLinkData> HomeOfferBox::FindBestOffer()
{
    Ptr<SidebarLinkData> best;
    for (const Ptr<SidebarLinkData>& link :
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Home2, SidebarLinkType::Offer))
        if (const Ptr<OffersData> offer = link->GetOffer(); offer && offer->Stock() != 0 && (!best || link->Priority > best->Priority))
            best = link;
    return best;
}

// The one after those that the player holds. Who has none yet finds them in the store.
static Ptr<PlayerSubsData> FindNextSeasonTicket()
{
    bool holdsOne = false;
    Ptr<PlayerSubsData> next;
    for (const Ptr<SubscriptionGroupData>& group : SubscriptionGroupDataManager::Instance().GetDatabase()) {
        const Ptr<PlayerSubsData> ticket = PlayerInfoScript::Subscriptions().GetPlayerSubsData(group->ID);
        if (ticket && ticket->IsSubscriber()) {
            holdsOne = true;
            next = nullptr;
        } else if (holdsOne && !next) next = ticket;
    }
    return next;
}

void HomeOfferBox::OnShowHomeScreen(const Any& shown)
{
    if (shown.Get<bool>()) Show();
}

// Now and then, and once the server has told of them.
void HomeOfferBox::OnOffersChecked(const Any&)
{
    if (FindBestOffer() != m_best) Show();
}

void HomeOfferBox::Show()
{
    m_best = FindBestOffer();
    if (m_best) box->Populate(m_best);
    else box->Populate(FindNextSeasonTicket());
}
