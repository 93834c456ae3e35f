/*
 * Reads the boosts for owning skins and gathers those that belong to one boost group.
 */
#include "superstars/rows/SkinBoostsData.h"

#include "data/FlatTable.h"
#include "data/tables/SkinBoosts_generated.h"

FLAT_TABLE(0, SkinBoostsDataManager, "db_SkinBoosts.bin", SkinBoostsFlatBuffer, Id)

std::string_view SkinBoostsData::SkinBoostGroupID() const { return View(raw->SkinBoostGroupID()); }
int SkinBoostsData::SkinCount() const { return raw->SkinCount(); }
std::string_view SkinBoostsData::BoostID() const { return View(raw->BoostID()); }
List<Ptr<SkinBoostsData>> SkinBoostsDataManager::GetBoostsOfGivenBoostGroupID(std::string_view id)
{
    List<Ptr<SkinBoostsData>> boosts;
    // Matches stay in the table's order and aren't sorted by SkinCount; an unknown id gives an
    // empty list.
    for (const Ptr<SkinBoostsData>& row : GetDatabase())
        if (row->SkinBoostGroupID() == id) boosts.Add(row);
    return boosts;
}
