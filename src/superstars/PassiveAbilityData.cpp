#include "superstars/PassiveAbilityData.h"

TABLE_(PassiveAbilityDataManager, 0, "db_PassiveAbility.json", TableFormat::OldJson, /* not on first use either */)
