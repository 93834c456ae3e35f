#pragma once
#include "data/DataManager.h"
#include "gacha/GrabBagInfo.h"

// The picture and the words that stand for a whole kind of rewards in a bag.
class GrabBagMysteryData {
public:
    void Populate(const Record& record);
    std::string Title() const;
    std::string Description() const;

    std::string ID, TextureName;
    std::string titleKey, descriptionKey;
};

class GrabBagMysteryDataManager : public DataManager<GrabBagMysteryData> {
    TABLE_MANAGER(GrabBagMysteryDataManager)
public:
    // Tokens have one for each tier, which the item tells.
    Ptr<GrabBagMysteryData> GetMysteryData(GrabBagInfo::PoolItemType type, const GrabBagInfo::PoolItemData* item = nullptr);
};
