/*
 * Loads the levels from JSON, reading only their ID.
 */
#include "battle/rules/AILevelData.h"

TABLE(AILevelDataManager, "db_AILevels.json", TableFormat::OldJson)
COLUMNS(AILevelData) { COLUMN("ID", ID) }
