#include "gacha/GrabBagMysteryData.h"

#include "core/ZQXLocalization.h"

TABLE(GrabBagMysteryDataManager, "db_GrabBagMysteryData.json", TableFormat::OldJson)
COLUMNS(GrabBagMysteryData)
{
    ID = ZQXLocalization::Get(record.Text("ID"));
    TextureName = "UI/GrabBagMysterySprites/" + ZQXLocalization::Get(record.Text("TextureName"));
    COLUMN("Title", titleKey)
    COLUMN("Description", descriptionKey)
}

std::string GrabBagMysteryData::Title() const { return ZQXLocalization::Get(titleKey); }
std::string GrabBagMysteryData::Description() const { return ZQXLocalization::Get(descriptionKey); }

Ptr<GrabBagMysteryData> GrabBagMysteryDataManager::GetMysteryData(GrabBagInfo::PoolItemType type, const GrabBagInfo::PoolItemData* item)
{
    return GetData(item && type == GrabBagInfo::PoolItemType::Token ? "Token" + item->tokenTier : NameOf(type));
}
