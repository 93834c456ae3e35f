#pragma once
#include "data/DataManager.h"
#include "engine/core/Enum.h"
#include "superstars/Forward.h"

ENUM(AssetBundleAssetType, None = 0, Character, Poster, PortraitBig, Ability)

// A group of superstars whose bundles of some kind stay loaded.
class RequiredWrestlerData {
public:
    std::string ID;
    ::AssetBundleAssetType AssetBundleType = ::AssetBundleAssetType::None;
    void Populate(const Record& record);
};
class RequiredWrestlerDataManager : public DataManager<RequiredWrestlerData> {
    TABLE_MANAGER(RequiredWrestlerDataManager)
public:
    bool IsRequiredWrestler(const Ptr<WrestlerData>& wrestler); // its model stays
};
