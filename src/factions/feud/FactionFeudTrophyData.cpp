/*
 * Loads the trophies and turns an art name such as "cup" into "UI/FactionFeuds/cup"; an empty name
 * stays empty.
 */
#include "factions/feud/FactionFeudTrophyData.h"

TABLE(FactionFeudTrophyDataManager, "db_FactionWarTrophies.json", TableFormat::NewJson)
COLUMNS(FactionFeudTrophyData)
{
    COLUMN("TrophyID", ID)
    COLUMN("TrophyBoost", trophyBoost)
    COLUMN("TrophyArt", trophyArt)
    if (!trophyArt.empty()) trophyArt.insert(0, "UI/FactionFeuds/");
}
