#include "factions/expeditions/RushMissionResponeData.h"

#include "core/TFUtils.h"

void RushMissionResponeData::LoadFromDict(const Value& record)
{
    state = FactionMissionState(TFUtils::LoadInt(record, "state", 0));
    time_left = TFUtils::LoadInt(record, "time_left", 0);
}
