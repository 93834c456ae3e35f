/*
 * Both columns go through ZQXLocalization::Get before they are stored, so a row holds the
 * localized id and a path under "UI/".
 */
#include "data/ODLMiscData.h"

#include "core/ZQXLocalization.h"

TABLE(ODLMiscDataManager, "db_ODLMisc.json", TableFormat::OldJson)
COLUMNS(ODLMiscData)
{
    ID = ZQXLocalization::Get(record.Text("ID"));
    TexturePath = "UI/" + ZQXLocalization::Get(record.Text("ODLTexturePath"));
}

std::string ODLMiscDataManager::GetODLPath(std::string_view id)
{
    Ptr<ODLMiscData> row = GetData(id);
    return row ? row->TexturePath : std::string();
}
