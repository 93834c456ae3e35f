#include "store/offers/OffersTriggerPointData.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/FlatTable.h"
#include "data/tables/OffersTriggerPoints_generated.h"
#include "store/offers/SidebarLinkData.h"

FLAT_TABLE(0, OffersTriggerPointDataManager, "db_OffersTriggerPoints.bin", OffersTriggerPointsFlatBuffer, ID)

void OffersTriggerPointData::Populate(const OffersTriggerPointsFlatBufferDataRaw& record)
{
    if (!record.Data()) return;
    for (const OffersTriggerPointsData* item : *record.Data())
        m_items.Add({std::string(View(item->SideBarLinkID())), std::string(View(item->Condition()))});
}

bool OffersTriggerPointDataManager::SurfaceAfterPurchase(std::string_view offerId, const char* screen)
{
    static constexpr char kOccasion[] = "PurchasingOffer";
    const Ptr<OffersTriggerPointData> point = Instance().GetData(kOccasion);
    if (!point) return false;
    GameStateData& state = PlayerInfoScript::State();
    bool isNews = false;
    for (const Ptr<SidebarLinkData>& link :
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Home2, SidebarLinkType::Offer))
        for (const OffersTriggerPointItem& item : point->Items()) {
            if (item.SideBarLinkID != link->ID || item.Condition != offerId || state.listNormalOffers.Contains(link->ID)) continue;
            state.listNormalOffers.Set(link->ID, link);
            state.listNameTriggerPoint.Set(link->ID, kOccasion);
            state.TrackScreenTriggerPoint.Set(link->OfferId, screen);
            isNews = true;
        }
    return isNews;
}
