#include "factions/AllianceData.h"

bool AllianceData::hasRealAllianceName() const { return !Name.empty() && Name != " " && Name != "No-Alliance"; }
