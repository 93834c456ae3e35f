// StoreMain: the tab of subscriptions.
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreSubscriptionTile.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "ui/TemplateParts.h"

static constexpr std::string_view kAlwaysLast = "QBRX"; // a group

// What is still to be had comes first, the cheapest of the shortest.
static std::tuple<bool, bool, BILLING_PERIOD, int> PlaceOf(const PlayerSubsData& record)
{
    const Ptr<StoreData> package = record.IsSubscriber() ? nullptr : record.PackOnOffer();
    return {record.SubscriptionGroupId == kAlwaysLast, record.IsSubscriber(), package ? package->BillingPeriod : BILLING_PERIOD{},
        package ? package->PriceInUSD() : 0};
}

Routine StoreMain::LoadSubscriptionTab()
{
    const List<std::string> products = StoreDataManager::Instance().GetAllSubsProductIDs();
    if (!products.empty()) co_await WaitForProducts(products);
    Empty(mSubsParent);
    List<Ptr<PlayerSubsData>> records = PlayerInfoScript::Subscriptions().GetAllSubscriptionGroup();
    StableSort(records, [](const Ptr<PlayerSubsData>& a, const Ptr<PlayerSubsData>& b) { return PlaceOf(*a) < PlaceOf(*b); });
    const Ref<RectTransform> list = mSubsParent->GetParent()->GetComponent<RectTransform>();
    for (const Ptr<PlayerSubsData>& record : records)
        Instantiate(mSubsTileTemplate, mSubsParent)
            ->GetComponentBelow<StoreSubscriptionTile>(Inactive::Include)
            ->SetupForSubsTile(record, Bind(this, &StoreMain::OnClickSubsTile), list);
    if (!m_wantedGroup.empty()) OnClickSubsTile(std::exchange(m_wantedGroup, ""));
}

bool StoreMain::SetSubsGroupIDFromDeepLink(const std::string& groupID)
{
    if (m_loading) return false;
    m_wantedGroup = groupID;
    if (mCurrentTab != TabType::Subscription) return OnClickTab(TabType::Subscription, true, false);
    if (!m_wantedGroup.empty()) OnClickSubsTile(std::exchange(m_wantedGroup, ""));
    return true;
}

void StoreMain::OnClickSubsTile(const std::string& groupID) { SubscriptionOfferDetailController_r32::Open(groupID); }
