/*
 * Fills the tip rows from their table and hands out tips by type. A type other than Common gives a
 * filtered list, while Common gives the whole table after shuffling it in place.
 */
#include "data/TipsData.h"

#include "core/EngineExtensions.h"
#include "engine/core/Random.h"

TABLE(TipsDataManager, "db_Tips.json", TableFormat::OldJson)
COLUMNS(TipsData)
{
    COLUMN("TipID", ID)
    COLUMN("TipNum", TipNum)
    COLUMN("Title", Title)
    COLUMN("TipImage", TipImage)
    COLUMN("Description", Description)
    COLUMN("SuperstarTexturePath", SuperstarTexturePath)
    TipsType = record.Member("TipsType", TipsType::Common);
}

List<Ptr<TipsData>> TipsDataManager::GetTipsList(::TipsType type)
{
    List<Ptr<TipsData>>& rows = GetDatabase();
    if (type != TipsType::Common)
        return EngineExtensions::FindAll(rows, [type](const Ptr<TipsData>& row) { return row->TipsType == type; });
    // Tips of every type take part, and the caller gets a copy of the list of pointers.
    for (Ptr<TipsData>& row : rows) std::swap(row, rows[size_t(Random::Below(rows.Count()))]);
    return rows;
}
