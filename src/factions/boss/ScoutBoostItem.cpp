#include "factions/boss/ScoutBoostItem.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "data/FlatTable.h"
#include "data/tables/ScoutBoost_generated.h"
#include "engine/core/Numbers.h"
#include "ui/text/Percent.h"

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

static int NumberOf(const BuffData& buff, double value)
{
    return ToInt(RoundHalfEven(buff.ParamType == BuffParamType::Percent ? value * 100 : value));
}
std::string ScoutBoostItem::TextOfValue(const BuffData& buff, double value)
{
    return (buff.Value < 0 ? "" : "+") + std::to_string(NumberOf(buff, value)) +
           (buff.ParamType == BuffParamType::Percent ? PercentSign() : "");
}
int ScoutBoostItem::GetNumber() const { return buffData ? NumberOf(*buffData, buffData->Value) : 0; }

std::string ScoutBoostInfo::boostValue() const
{
    const ScoutBoostItem& item = *scoutBoostItem;
    if (!item.Form || !item.buffData || item.Form->BoostValues.empty()) return {};
    const List<float>& values = item.Form->BoostValues;
    const size_t place = isMissing ? values.size() - 1 : size_t(item.msIndex);
    return place < values.size() ? ScoutBoostItem::TextOfValue(*item.buffData, values[place]) : "";
}
