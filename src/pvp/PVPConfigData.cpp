/*
 * Reads three ranking numbers from key and value records, gathering them in one map before each is
 * looked up by its key.
 */
#include "pvp/PVPConfigData.h"

#include "core/TFUtils.h"

TABLE(PVPConfigDataManager, "db_PVPConfig.json", TableFormat::OldJson)

void PVPConfigDataManager::ReadJson(const ValueList& records)
{
    // An empty table leaves the earlier values; a missing key gets its default.
    if (records.empty()) return;
    const Value settings = ValueMap();
    for (const Value& record : records) settings.Map().Add(TFUtils::LoadString(record, "Key", ""), record["Value"]);
    MoveTrayPos1 = TFUtils::LoadInt(settings, "MoveTrayPos1", 100);
    MoveTrayPos2 = TFUtils::LoadInt(settings, "MoveTrayPos2", 200);
    MoveTrayPos3 = TFUtils::LoadInt(settings, "MoveTrayPos3", 300);
}
