#include "pvp/shop/VersusShopBagItem_R36.h"

#include "core/TFUtils.h"
#include "data/Cells.h"
#include "engine/core/Text.h"
#include "items/RewardEntry.h"

TABLE(VersusShopBagListDataManager_R36, "db_VersusShopBagList.json", TableFormat::Csv)

COLUMNS(VersusBagItemData)
{
    COLUMN("BagID", ID)
    COLUMN("DisplayName", DisplayName)
    COLUMN("Description", Description)
    const auto path = [&](std::string_view column) {
        const std::string name = record.Text(column);
        return name.empty() ? "" : "UI/GrabBags/" + name;
    };
    BagTexture = path("BagTexture");
    BagTextureOpen = path("BagTextureOpen");
    BackgroundTexture = path("BackgroundTexture");
    IsFeature = TFUtils::GetIntValue(record.Text("IsFeatureBag")) == 1;
    Price = TFUtils::GetIntValue(record.Text("Price"));
    PurchasableLimit = TFUtils::GetIntValue(record.Text("PurchasableLimit"));
    for (const std::string& entry : SplitAndTrim(record.Text("Items"), ',')) {
        const List<std::string> parts = Split(entry, ':');
        if (parts.size() == 2) Items.Add(New<RewardEntry>(parts[0], TFUtils::GetIntValue(parts[1])));
    }
}

Ptr<VersusShopBagItem_R36> VersusShopBagItem_R36::Parse(const Value& record)
{
    const auto offer = New<VersusShopBagItem_R36>();
    offer->ID = TFUtils::LoadString(record, "id", "");
    offer->BagID = TFUtils::LoadString(record, "bag_id", "");
    offer->PurchasedCount = TFUtils::LoadInt(record, "purchased", 0);
    return offer->ID.empty() || offer->BagID.empty() ? nullptr : offer;
}

Ptr<VersusBagItemData> VersusShopBagItem_R36::ShopItemData()
{
    if (!mShopItemData) mShopItemData = VersusShopBagListDataManager_R36::Instance().GetData(BagID);
    return mShopItemData;
}
