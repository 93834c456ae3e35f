/*
 * Reads each row's comma-separated switch names and answers whether a name is among them. After a
 * load, two of the switches are pushed into UIManager and the language code follows the new
 * settings.
 */
#include "data/LiveOpsSettingsData.h"

#include "core/Language.h"
#include "engine/core/Text.h"
#include "ui/stack/UIManager.h"

BATCH_TABLE(5, LiveOpsSettingsDataManager, "db_LiveOpsSettings.json", TableFormat::OldJson)
COLUMNS(LiveOpsSettingsData)
{
    const Value variables = record.Find("Variables");
    if (variables.IsText()) Variables = Split(variables.Text(), ',');
}

// Any row can close a mode for maintenance. Newer tables without the variable open it again.
void LiveOpsSettingsDataManager::PostLoadData()
{
    const auto isInAnyRow = [this](const char* name) {
        return bool(Find([name](const LiveOpsSettingsData& row) { return row.Variables.Contains(name); }));
    };
    UIManager::enablePVE = !isInAnyRow("disable_PVE");
    UIManager::enableLTE = !isInAnyRow("disable_LTE");
    Language::FollowSettings();
}

bool LiveOpsSettingsDataManager::HasVariables(std::string_view name) const
{
    Ptr<LiveOpsSettingsData> row = GetData(0);
    // Without a first row, each switch counts as absent.
    return row && row->Variables.Contains(name);
}
