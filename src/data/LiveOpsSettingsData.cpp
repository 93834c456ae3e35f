#include "data/LiveOpsSettingsData.h"

#include "engine/core/Text.h"
#include "ui/UIManager.h"

BATCH_TABLE(5, LiveOpsSettingsDataManager, "db_LiveOpsSettings.json", TableFormat::OldJson)
COLUMNS(LiveOpsSettingsData)
{
    Value variables = record.Find("Variables");
    if (!variables.IsText()) return;
    Variables = Split(variables.Text(), ',');
    if (Variables.Contains("disable_PVE")) UIManager::enablePVE = false;
    if (Variables.Contains("disable_LTE")) UIManager::enableLTE = false;
}

bool LiveOpsSettingsDataManager::HasVariables(std::string_view name) const
{
    Ptr<LiveOpsSettingsData> row = GetData(0);
    return row && row->Variables.Contains(name);
}
