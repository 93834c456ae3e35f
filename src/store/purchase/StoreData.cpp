#include "store/purchase/StoreData.h"

BATCH_TABLE(4, StoreDataManager, "db_StoreData.json", TableFormat::NewJson)
COLUMNS(StoreData)
{
    COLUMN("PackageID", ID)
    COLUMN("Convert_Currency_To", CurrencyConvertTo)
    COLUMN("CurrencyCountFrom", CurrencyCountFrom)
    COLUMN("CurrencyCountTo", CurrencyCountTo)
    COLUMN("ProductID_Google", ProductID_Google)
    COLUMN("SubsGroupID", SubsGroupID)
    COLUMN("HasIntroductory", HasIntroductory)
    COLUMN("IntroductoryPrice", IntroductoryPrice)
    COLUMN("UpsellText", UpsellText)
    COLUMN("Description", Description)
}

std::string StoreDataManager::GetSubsGroupId(std::string_view productId)
{
    const Ptr<StoreData> pack = Find([&](const StoreData& row) { return row.ProductID_Google == productId; });
    return pack ? pack->SubsGroupID : "";
}
bool StoreDataManager::IsSubsGroupHasFreeTrial(std::string_view groupId)
{
    const auto isFreeTrial = [&](const StoreData& row) {
        return row.SubsGroupID == groupId && row.HasIntroductory && row.IntroductoryPrice <= 0;
    };
    return bool(Find(isFreeTrial));
}
