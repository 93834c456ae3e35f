#include "factions/headquarters/FactionMerchStoreData.h"

#include "core/TFUtils.h"

int64_t MerchStoreItemResponseData::EndTime() const
{
    const Ptr<FactionMerchItemData> row = Row();
    return int64_t(CreatedTime) + (row ? row->ExpireAfterRestockSeconds : 0);
}

FactionMerchStoreData::Stock FactionMerchStoreData::Read(const Value& items, bool isLiveOps)
{
    Stock stock;
    for (const Value& item : items.List())
        stock.Add(New<MerchStoreItemResponseData>(MerchStoreItemResponseData{.index = stock.Count(),
            .ID = TFUtils::LoadInt(item, "id", 1),
            .Quantity = TFUtils::LoadInt(item, "quantity", 100),
            .CreatedTime = uint32_t(TFUtils::LoadLong(item, "add_time", 999)),
            .isLiveOpsItem = isLiveOps}));
    return stock;
}

void FactionMerchStoreData::LoadFromDict(const Value& record)
{
    Stock own = Read(TFUtils::LoadList(record, "user_store")), shared = Read(TFUtils::LoadList(record, "faction_store"));
    listMerchStoreLiveOpsItemData = Read(TFUtils::LoadList(record, "user_lo_store"), /*isLiveOps=*/true);
    listMerchStorePersonalItemData = std::move(own);
    listMerchStoreSharedItemData = std::move(shared);
    lastViewStore = uint32_t(TFUtils::LoadLong(record, "last_view_store"));
}

// Things of events stand behind the others. What no table knows can't be shown.
FactionMerchStoreData::Stock FactionMerchStoreData::ListFor(bool isPersonal) const
{
    Stock shown;
    for (const Item& item : isPersonal ? listMerchStorePersonalItemData : listMerchStoreSharedItemData)
        if (item->Row()) shown.Add(item);
    for (const Item& item : listMerchStoreLiveOpsItemData)
        if (const Ptr<FactionMerchItemData> row = item->Row(); row && row->IsPersonal == isPersonal) shown.Add(item);
    return shown;
}

FactionMerchStoreData::Tag FactionMerchStoreData::TagOf(const MerchStoreItemResponseData& item) const
{
    if (item.CreatedTime > lastViewStore) return Tag::New;
    const Ptr<FactionMerchItemData> row = item.Row();
    return row ? row->Tags : Tag::None;
}

// The server closes the gap as well.
void FactionMerchStoreData::Remove(const Item& item)
{
    for (Stock* stock : {&listMerchStorePersonalItemData, &listMerchStoreSharedItemData, &listMerchStoreLiveOpsItemData}) {
        if (!stock->Contains(item)) continue;
        stock->Remove(item);
        for (int i = 0; i < stock->Count(); ++i) (*stock)[size_t(i)]->index = i;
    }
}
