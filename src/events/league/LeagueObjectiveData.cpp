#include "events/league/LeagueObjectiveData.h"

#include "core/ZQXLocalization.h"

BATCH_TABLE(12, LeagueObjectiveDataManager, "db_LeagueObjective.json", TableFormat::NewJson)
COLUMNS(LeagueObjectiveData)
{
    COLUMN("ID", ID)
    COLUMN("Title", m_title)
    COLUMN("Desc", m_desc)
    COLUMN("ReqAmount", ReqAmount)
    COLUMN("Rewards", m_rewards)
    COLUMN("Deeplink", Deeplink)
    COLUMN("Condition", Condition)
    if (Condition == "earnLP") LeagueObjectiveConditionEnum = LeagueObjectiveCondition::EarnLP;
    if (Condition == "win") LeagueObjectiveConditionEnum = LeagueObjectiveCondition::Win;
}

std::string LeagueObjectiveData::Title() const { return ZQXLocalization::Get(m_title); }
std::string LeagueObjectiveData::Desc() const { return ZQXLocalization::Get(m_desc); }
