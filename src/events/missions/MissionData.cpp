/*
 * Fills mission rows from the daily missions table and looks up title and description through
 * ZQXLocalization at each call, so the row itself holds only the stored keys.
 */
#include "events/missions/MissionData.h"

#include "core/ZQXLocalization.h"
#include "data/Cells.h"

TABLE(MissionDataDataManager, "db_DailyMissions.json", TableFormat::NewJson)
COLUMNS(MissionData)
{
    COLUMN("ID", ID)
    COLUMN("Category", Category)
    COLUMN("Description", m_description)
    COLUMN("LvReq", LvlRequire, 1)
    COLUMN("Title", m_title)
    COLUMN("DeepLink", MissionDeepLink)
    Reward = SplitAndTrim(record.Text("Reward"), ',');
}

std::string MissionData::Title() const { return ZQXLocalization::Get(m_title); }
std::string MissionData::Description() const { return ZQXLocalization::Get(m_description); }
