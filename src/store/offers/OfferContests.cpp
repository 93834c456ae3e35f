#include "store/offers/OfferContests.h"

#include "events/contests/RBEEventData.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersData.h"

static void AddOnce(List<Ptr<RBEEventData>>& contests, const Ptr<RBEEventData>& contest)
{
    if (contest && !contests.Any([&](const Ptr<RBEEventData>& other) { return other->ID == contest->ID; })) contests.Add(contest);
}

List<Ptr<RBEEventData>> ContestsOf(const List<Ptr<OffersData>>& offers)
{
    List<Ptr<RBEEventData>> contests;
    for (const Ptr<OffersData>& offer : offers) {
        for (const Ptr<RewardEntry>& bonus : offer->bonuses)
            if (bonus->ItemRewarded)
                for (const Ptr<RBEEventData>& contest : CSSManager_R44::GetRBEEventsForCSS(bonus->ItemRewarded)) AddOnce(contests, contest);
        if (const Ptr<CurrencyData> price = offer->AltCurrency())
            for (const std::string& id : price->LinkedRBEIDs) AddOnce(contests, RBEEventDataManager::Instance().GetDataR42(id));
    }
    return contests;
}
