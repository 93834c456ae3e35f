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
    std::string gates;
    for (int i = 0; i < GetDataCount(); ++i)
        if (Ptr<GateSettingsData> row = GetData(i); row->Versions.find(Device::Facts().appVersion) != std::string::npos) gates = row->Gates;
    return gates;
}
