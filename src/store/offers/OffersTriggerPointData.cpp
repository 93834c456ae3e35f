#include "store/offers/OffersTriggerPointData.h"

#include "data/FlatTable.h"
#include "data/tables/OffersTriggerPoints_generated.h"

FLAT_TABLE(0, OffersTriggerPointDataManager, "db_OffersTriggerPoints.bin", OffersTriggerPointsFlatBuffer, ID)

void OffersTriggerPointData::Populate(const OffersTriggerPointsFlatBufferDataRaw& record)
{
    if (!record.Data()) return;
    for (const OffersTriggerPointsData* item : *record.Data())
        m_items.Add({std::string(View(item->SideBarLinkID())), std::string(View(item->Condition()))});
}
