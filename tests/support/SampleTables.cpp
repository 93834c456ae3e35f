#include "support/SampleTables.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "data/DataManager.h"
#include "engine/system/Files.h"
#include "localserver/Content.h"

void ShipSampleTables()
{
    static const Content content;
    Files::Write(SpindleLoadingUtils::GetBlueprintsZipPath(), content.Find("blueprints/Default.zip")->bytes);
    SpindleLoadingUtils::CloseZips();
}

void LoadSampleTables()
{
    ShipSampleTables();
    for (const TableEntry& entry : TableEntry::All())
        if (DataTable& table = entry.instance(); entry.place && !table.IsLoaded()) table.Load();
}
