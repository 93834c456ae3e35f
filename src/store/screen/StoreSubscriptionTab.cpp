// StoreMain: the tab of subscriptions.
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreSubscriptionTile.h"
#include "store/vip/PlayerSubsData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static constexpr std::string_view kAlwaysLast = "QBRX"; // a group

Routine StoreMain::LoadSubscriptionTab()
{
    const List<std::string> products = StoreDataManager::Instance().GetAllSubsProductIDs();
    if (!products.empty()) co_await WaitForProducts(products);
    Empty(mSubsParent);
    List<Ptr<PlayerSubsData>> records = PlayerInfoScript::Player().GetAllSubscriptionGroup();
    StableSort(records, [](const Ptr<PlayerSubsData>& a, const Ptr<PlayerSubsData>& b) { // what is still to be had comes first
        return std::pair(a->SubscriptionGroupId == kAlwaysLast, a->IsSubscriber()) <
               std::pair(b->SubscriptionGroupId == kAlwaysLast, b->IsSubscriber());
    });
    for (const Ptr<PlayerSubsData>& record : records)
        Instantiate(mSubsTileTemplate, mSubsParent)
            ->GetComponentBelow<StoreSubscriptionTile>(Inactive::Include)
            ->SetupForSubsTile(record, Bind(this, &StoreMain::OnClickSubsTile));
    if (!m_wantedGroup.empty()) OnClickSubsTile(std::exchange(m_wantedGroup, ""));
}

void StoreMain::OnClickSubsTile(const std::string& groupID)
{
    UIManager::Instance()->QueuePush("frontEnd_subs_offer_details_r32", New<ScreenInfo>(ScreenInfo{{"sub_group_id", groupID}}));
}
