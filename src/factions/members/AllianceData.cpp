#include "factions/members/AllianceData.h"
#include "engine/core/NotBuilt.h"

bool AllianceData::hasRealAllianceName() const { return !Name.empty() && Name != " " && Name != "No-Alliance"; }
float AllianceData::GetExpPercent() const
{
    NOT_BUILT();
    return 0;
}
int64_t AllianceData::XPtoNext() const
{
    NOT_BUILT();
    return 0;
}
