/*
 * Keeps the list of groups whose bundles stay loaded and answers whether a superstar's model is
 * among them.
 */
#include "superstars/rows/RequiredWrestlerData.h"
#include "superstars/rows/WrestlerData.h"

TABLE(RequiredWrestlerDataManager, "db_RequiredWrestlers.json", TableFormat::OldJson)
COLUMNS(RequiredWrestlerData)
{
    COLUMN("WrestlerIDPrefix", ID)
    AssetBundleType = record.Member("BundleType", AssetBundleAssetType::None);
}

bool RequiredWrestlerDataManager::IsRequiredWrestler(const Ptr<WrestlerData>& wrestler)
{
    // Null, or a superstar without a group, gives false before any row is searched.
    return wrestler && wrestler->SSGroup() && Find([&](const RequiredWrestlerData& row) {
        return row.AssetBundleType == AssetBundleAssetType::Character && row.ID == wrestler->GroupID();
    });
}
