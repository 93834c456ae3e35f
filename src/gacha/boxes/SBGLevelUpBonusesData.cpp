/*
 * Maps two columns of the level-up bonus table onto the fields of its record.
 */
#include "gacha/boxes/SBGLevelUpBonusesData.h"

TABLE(SBGLevelUpBonusesDataManager, "db_SBGLevelUpBonuses.json", TableFormat::OldJson)
COLUMNS(SBGLevelUpBonusesData)
{
    COLUMN("LevelUpBonusID", ID)
    COLUMN("LevelUpBonusItems", LevelUpBonusItems)
}
