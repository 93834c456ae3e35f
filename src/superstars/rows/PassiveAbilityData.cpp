#include "superstars/rows/PassiveAbilityData.h"

PLAIN_TABLE(PassiveAbilityDataManager, "db_PassiveAbility.json", TableFormat::OldJson)
