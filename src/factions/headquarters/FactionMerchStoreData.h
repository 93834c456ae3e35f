#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "factions/headquarters/FactionMerchItemData.h"

class Value;

// A thing on the shelf of the faction's merchandise.
struct MerchStoreItemResponseData {
    Ptr<FactionMerchItemData> Row() const { return FactionMerchItemDataManager::Instance().GetItemByID(ID); } // none for an unknown one
    int64_t EndTime() const;                                                                                  // Unix seconds

    int index = 0; // in its list, which is how the server wants it named
    int ID = 1, Quantity = 100;
    uint32_t CreatedTime = 999; // Unix seconds
    bool isLiveOpsItem = false; // belongs to an event
};

// What the faction's merchandise has for the player. The server replaces whole lists.
class FactionMerchStoreData {
public:
    using Item = Ptr<MerchStoreItemResponseData>;
    using Stock = List<Item>;
    using Tag = FactionMerchItemData::TagType;

    // All throw a ValueError when they can't be read, and change nothing then.
    void LoadFromDict(const Value& record);
    void PersonalStoreUpdateFromDict(const Value& items) { listMerchStorePersonalItemData = Read(items); }
    void SharedStoreUpdateFromDict(const Value& items) { listMerchStoreSharedItemData = Read(items); }
    void LiveOpsStoreUpdateFromDict(const Value& items) { listMerchStoreLiveOpsItemData = Read(items, /*isLiveOps=*/true); }

    Stock GetPersonalItemListForPopulate() const { return ListFor(/*isPersonal=*/true); }
    Stock GetSharedItemListForPopulate() const { return ListFor(/*isPersonal=*/false); }
    Tag TagOf(const MerchStoreItemResponseData& item) const; // new: since the player was here last
    void Remove(const Item& item);                           // its time is over

    uint32_t lastViewStore = 0; // Unix seconds
    Stock listMerchStorePersonalItemData, listMerchStoreSharedItemData, listMerchStoreLiveOpsItemData;

private:
    static Stock Read(const Value& items, bool isLiveOps = false);
    Stock ListFor(bool isPersonal) const;
};
