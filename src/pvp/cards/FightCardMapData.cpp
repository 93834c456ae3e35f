#include "pvp/cards/FightCardMapData.h"

TABLE(FightCardMapDataManager, "db_FightCardMapData.json", TableFormat::OldJson)
COLUMNS(FightCardMapData)
{
    COLUMN("MapTemplateID", ID)
    COLUMN("MapNodeJson", MapNodeJson)
    COLUMN("BGTheme", BGTheme)
    for (int i = 0; i < kOpponents; ++i) COLUMN("Opponent_" + std::to_string(i + 1), Opponents[i])
}
