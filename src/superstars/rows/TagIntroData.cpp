/*
 * Maps the columns of the entrance table to fields; some names differ, such as PrefabFileName,
 * which fills TemplateFileName, and WrestlerEntProp, which fills IntroProp.
 */
#include "superstars/rows/TagIntroData.h"

TABLE(TagIntroDataManager, "db_TagIntro.json", TableFormat::NewJson)
COLUMNS(TagIntroData)
{
    COLUMN("ID", ID)
    COLUMN("PrefabFileName", TemplateFileName)
    COLUMN("Exclusive", Exclusive)
    COLUMN("Single", Single)
    COLUMN("WrestlerA_GroupID", WrestlerA_GroupID)
    COLUMN("WrestlerB_GroupID", WrestlerB_GroupID)
    COLUMN("SpecialName", SpecialName)
    COLUMN("WrestlerEntProp", IntroProp)
    COLUMN("WrestlerEntPropAnimator", IntroPropAnimator)
}
