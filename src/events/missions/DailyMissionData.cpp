#include "events/missions/DailyMissionData.h"

#include "core/ZQXLocalization.h"

BATCH_TABLE(13, DailyMissionDataManager, "db_LeagueDailyMissions.json", TableFormat::NewJson)
COLUMNS(DailyMissionData)
{
    COLUMN("ID", ID)
    COLUMN("Title", Title)
    COLUMN("Desc", m_description)
    COLUMN("Deeplink", Deeplink)
    COLUMN("Total", Total)
    COLUMN("Sort", Sort)
    COLUMN("CompletionCondition", CompletionCondition)
    COLUMN("ConditionB", ConditionB)

    constexpr std::string_view kScheme = "larkspur://";
    if (!Deeplink.empty() && !Deeplink.starts_with(kScheme)) Deeplink.insert(0, kScheme);
}

std::string DailyMissionData::Desc() const { return ZQXLocalization::Get(m_description); }
