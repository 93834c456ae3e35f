/*
 * Loads the feature-gate table and finds the gates text for the running app version.
 */
#include "data/GateSettingsData.h"

#include "engine/system/Device.h"

BATCH_TABLE(76, GateSettingsDataManager, "db_GateSettings.json", TableFormat::OldJson)
COLUMNS(GateSettingsData)
{
    COLUMN("versions", ID, "1")
    COLUMN("gates", Gates)
    COLUMN("prod", Prod)
    COLUMN("versions", Versions)
}

std::string GateSettingsDataManager::FeatureGates() const
{
    // Goes backwards, so the later of two rows that match wins.
    for (int i = GetDataCount() - 1; i >= 0; --i) {
        const Ptr<GateSettingsData> row = GetData(i);
        if (row->Versions.find(Device::Facts().appVersion) != std::string::npos) return row->Gates;
    }
    return "";
}
