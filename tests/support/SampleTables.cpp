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
    for (const TableEntry& entry : TableEntry::All()) {
        DataTable& table = entry.instance();
        bool isSampled = entry.place || !SpindleLoadingUtils::GetByteArrayFromZip(table.GetFile(), false).empty();
        if (!table.IsLoaded() && isSampled) table.Load();
    }
}
