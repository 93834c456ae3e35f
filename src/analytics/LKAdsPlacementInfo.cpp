/*
 * Reads the limits of an advert place from a text, tests a player's counts against them, and looks
 * up the zone of a placement in a JSON file.
 */
#include "analytics/LKAdsPlacementInfo.h"

#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/core/Map.h"
#include "engine/core/Text.h"

LKAdsPlacementType LKAdsPlacementInfo::parse(std::string_view text)
{
    List<std::string> fields = Split(text, ':');
    // Gives "Home" alone two empty fields, so that reading the limits stays within the list;
    // fields after the third are dropped.
    fields.resize(3);
    dailyLimit = TFUtils::GetIntValue(fields[1]);
    lifetimeLimit = TFUtils::GetIntValue(fields[2]);
    return Parse(Trim(fields[0]), LKAdsPlacementType::Invalid, EnumText::AnyCase);
}

bool LKAdsPlacementInfo::isAllowed(int dailyCount, int lifetimeCount) const
{
    // With a limit of 3, counts 0 to 2 pass and 3 does not.
    auto isWithin = [](int count, int limit) { return limit == 0 || (limit > 0 && count < limit); };
    return isWithin(dailyCount, dailyLimit) && isWithin(lifetimeCount, lifetimeLimit);
}

static Map<std::string, std::string> ReadZones()
{
    Map<std::string, std::string> zones;
    Value all;
    if (Json::TryParse(TFUtils::GetJsonFileContentByte("advert_zones_android.json").value_or(""), all) && all.IsMap())
        for (const auto& [key, zone] : all.Map())
            if (zone.IsText()) zones.Set(key, zone.Text());
    return zones;
}

std::string LKAdsPlacementInfo::getZoneId(std::string_view placementKey)
{
    // The file is read at the first call and kept. If it cannot be read or holds no map, the list
    // stays empty.
    static const Map<std::string, std::string> s_zones = ReadZones();
    const std::string* zone = s_zones.Find(placementKey);
    return zone ? *zone : "";
}
