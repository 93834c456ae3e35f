#include "analytics/LKAdsPlacementInfo.h"

#include "core/TFUtils.h"
#include "engine/core/Text.h"

LKAdsPlacementType LKAdsPlacementInfo::parse(std::string_view text)
{
    List<std::string> fields = Split(text, ':');
    fields.resize(3);
    dailyLimit = TFUtils::GetIntValue(fields[1]);
    lifetimeLimit = TFUtils::GetIntValue(fields[2]);
    return Parse(Trim(fields[0]), LKAdsPlacementType::Invalid, EnumText::AnyCase);
}

bool LKAdsPlacementInfo::isAllowed(int dailyCount, int lifetimeCount) const
{
    auto isWithin = [](int count, int limit) { return limit == 0 || (limit > 0 && count < limit); };
    return isWithin(dailyCount, dailyLimit) && isWithin(lifetimeCount, lifetimeLimit);
}
