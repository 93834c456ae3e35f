#include "items/belts/plates/RuneLevelData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/MiscParams.h"
#include "items/belts/plates/BuffRuneLevelUpDescData.h"
#include "items/belts/plates/RuneRarityData.h"
#include "store/vip/PlayerSubscriptions.h"

TABLE(RuneLevelDataManager_R39, "db_RuneLevels.json", TableFormat::Csv)
COLUMNS(RuneLevelData)
{
    COLUMN("ID", ID)
    COLUMN("PctSuccess", PctSuccess)
    COLUMN("PctSuccessSubs", PctSuccessSubs)
    COLUMN("CostUpgrade", m_costs)
}

bool RuneLevelData::IsHasRequiredSubGroup() const
{
    return PlayerInfoScript::Subscriptions().IsSubscriber(MiscParams::Instance().RuneUpgradeSubs);
}
float RuneLevelData::PercentSuccess() const { return IsHasRequiredSubGroup() ? PctSuccessSubs : PctSuccess; }
std::string RuneLevelData::Desc() const { return BuffRuneLevelUpDescDataManager_R39::GetDesc(PercentSuccess()); }
int RuneLevelData::GetCostUpgrade(int star) const { return RuneRarityData::PriceForStar(m_costs, star); }
