/*
 * Fills rarity rows from their columns; RarityID becomes the row's ID.
 */
#include "data/RarityTierData.h"

BATCH_TABLE(45, RarityTierDataManager, "db_RarityTiers.json", TableFormat::OldJson)
COLUMNS(RarityTierData)
{
    COLUMN("RarityID", ID)
    COLUMN("Name", Name)
    COLUMN("Desc", Description)
}
