/*
 * Reads from a table how much experience each rank event gives.
 */
#include "campaign/PlayerRankEventsData.h"

TABLE(PlayerRankEventsDataManager, "db_PlayerRankEvents.json", TableFormat::OldJson)
COLUMNS(PlayerRankEventsData)
{
    COLUMN("Event", ID)
    COLUMN("PR_XP", XP)
    COLUMN("FTE", FTEEvent, true)
}
