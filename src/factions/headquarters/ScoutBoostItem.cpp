#include "factions/headquarters/ScoutBoostItem.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "data/FlatTable.h"
#include "data/tables/ScoutBoost_generated.h"

FLAT_TABLE(0, ScoutBoostDataManager, "db_ScoutBoost.bin", ScoutBoostFlatBuffer, ID)

void ScoutBoostData::Populate(const ScoutBoostFlatBufferDataRaw& raw)
{
    BoostID = View(raw.A0());
    BoostValues = ListOf(raw.A1());
    Icon = "UI/R53/Icon/BossAttributes/" + std::string(View(raw.A2()));
}

ScoutBoostItem::ScoutBoostItem(std::string_view id, int milestone)
    : Form(ScoutBoostDataManager::Instance().GetData(id)), msIndex(std::max(milestone, 0))
{
    if (!Form) return;
    BoostItem boost(BoostDataManager::Instance().GetData(Form->BoostID));
    boost.SourceOverride = BuffSource::BossScoutBoost;
    boost.iconOvverride = Form->Icon;
    if (milestone >= 0 && milestone < Form->BoostValues.Count()) boost.scoutBoostValue = Form->BoostValues[size_t(milestone)];
    buffData = New<BuffData>(boost, boost.scoutBoostValue);
}
