/*
 * Fills a colour from a record, with black at cost 0 for what is absent.
 */
#include "factions/members/AllianceColorData.h"

#include "core/TFUtils.h"

void AllianceColorData::LoadFromDict(const Value& color)
{
    colorHex = TFUtils::LoadString(color, "ColorHex", "000000");
    colorName = TFUtils::LoadString(color, "ColorName", "Black");
    colorCost = TFUtils::LoadInt(color, "ColorCost", 0);
}
