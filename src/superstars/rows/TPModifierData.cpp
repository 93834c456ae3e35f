/*
 * Loads named whole numbers, where a missing Value counts as 1.
 */
#include "superstars/rows/TPModifierData.h"

TABLE(TPModifierDataManager, "db_TPModifier.json", TableFormat::OldJson)
COLUMNS(TPModifierData)
{
    COLUMN("Parameter", ID)
    COLUMN("Value", MODIFIER, 1)
}
