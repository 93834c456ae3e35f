// WrestlerItem: what makes foes of the campaign stronger than their row.
#include "battle/rules/BossAttributeData.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/StatScalingData.h"
#include "campaign/QuestLoadoutData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"

void WrestlerItem::ResetScalingData()
{
    scaleMaxHP = scaleMoveDodge = scaleGemDodge = scaleGemCritHit = scaleMoveCritHit = scaleGemCritRate = scaleMoveCritRate = 0;
    scaleGemDmg = scaleGemDefFlatValue = scaleGemDefPercentValue = scaleMoveDefFlatValue = scaleMoveDefPercentValue = {};
}

void WrestlerItem::PopulteScalingData(const QuestLoadoutData& loadout)
{
    statScalingData = StatScalingDataManager_R46::Instance().GetData(loadout.StatScalingId());
    if (!statScalingData) return;
    ResetScalingData(); // every base below is the plain value
    const StatScalingData& row = *statScalingData;
    scaleMaxHP = row.CalculateScaleMaxHP(HP());
    PerGem<int> damage;
    for (GemType color : kColors) damage[color] = GetStatForGemType(color);
    damage[GemType::Loot] = 1;
    scaleGemDmg = row.CalculateScaleGemDmg(damage);
    row.CalculateGemDef(scaleGemDefFlatValue, scaleGemDefPercentValue);
    row.CalculateMoveDef(scaleMoveDefFlatValue, scaleMoveDefPercentValue);
    scaleGemDodge = row.CalculateScaleGemDodge(DodgeGemChance());
    scaleMoveDodge = row.CalculateScaleMoveDodge(DodgeMoveChance());
    scaleGemCritHit = row.CalculateScaleGemCritHit(CritGemDmg());
    scaleGemCritRate = row.CalculateScaleGemCritRate(CritGemChance());
    scaleMoveCritHit = row.CalculateScaleMoveCritHit(CritMoveDmg());
    scaleMoveCritRate = row.CalculateScaleMoveCritRate(CritMoveChance());
}

bool WrestlerItem::isStatScaling() const { return statScalingData && statScalingData->isScaling(); }

// What shows for all colours (rainbow) takes the increment that every colour has.
static void RaiseDefence(float& value, GemType color, bool percent, const PerGem<int>& flat, const PerGem<int>& percents)
{
    if (!(value > 0)) return;
    GemType entry = color == GemType::Rainbow ? GemType::None : color;
    if (percent) value += value * float(percents[entry]) / 100;
    else value += float(flat[entry]);
}
// A percent buff holds a fraction, so the increment adds percentage points.
static void RaiseDefence(BuffData& buff, const PerGem<int>& flat, const PerGem<int>& percents)
{
    GemType entry = buff.Gem == GemType::Rainbow ? GemType::None : buff.Gem;
    if (buff.ParamType == BuffParamType::Percent) buff.Value += float(percents[entry]) / 100;
    if (buff.ParamType == BuffParamType::Absolute) buff.Value += float(flat[entry]);
}
void WrestlerItem::ApplyScaleGemDefValue(float& value, GemType color, bool percent) const
{
    RaiseDefence(value, color, percent, scaleGemDefFlatValue, scaleGemDefPercentValue);
}
void WrestlerItem::ApplyScaleMoveDefValue(float& value, GemType color, bool percent) const
{
    RaiseDefence(value, color, percent, scaleMoveDefFlatValue, scaleMoveDefPercentValue);
}
void WrestlerItem::ApplyScaleGemDefValue(BuffData& buff) const { RaiseDefence(buff, scaleGemDefFlatValue, scaleGemDefPercentValue); }
void WrestlerItem::ApplyScaleMoveDefValue(BuffData& buff) const { RaiseDefence(buff, scaleMoveDefFlatValue, scaleMoveDefPercentValue); }

const List<Ptr<BossAttributeData>>& WrestlerItem::GetListBossAttributeData()
{
    if (m_bossAttributes) return *m_bossAttributes;
    List<Ptr<BossAttributeData>>& list = m_bossAttributes.emplace();
    if (!statScalingData) return list;
    auto add = [&](BossAttributeEnum attribute, GemType color, const ScalingData& scaling) {
        auto entry = New<BossAttributeData>();
        entry->attributeEnum = attribute;
        entry->gemType = color;
        entry->value = scaling.ToDataString();
        list.Add(entry);
    };
    auto one = [&](BossAttributeEnum attribute, const std::optional<ScalingData>& scaling) {
        if (scaling) add(attribute, GemType::None, *scaling);
    };
    auto perColor = [&](BossAttributeEnum attribute, const std::optional<StatScalingData::PerColor>& scaling) {
        for (GemType color :
            {GemType::Black, GemType::Red, GemType::Blue, GemType::Green, GemType::Yellow, GemType::Purple, GemType::Loot, GemType::None})
            if (scaling && (*scaling)[color].value != 0) add(attribute, color, (*scaling)[color]);
    };
    // What raises moves counts only for a foe that has such moves.
    const auto hasMove = [&](AbilityType type) {
        return AbilitySet.Any([&](const Ptr<AbilityItem>& move) { return move && move->Type == type; });
    };
    const bool bleeds =
        AbilitySet.Any([](const Ptr<AbilityItem>& move) { return move && move->Form->TriggerScript() == "ChanceToCauseBleed"; });
    const StatScalingData& row = *statScalingData;
    one(BossAttributeEnum::HP, row.allMaxHP());
    perColor(BossAttributeEnum::GemDmg, row.allGemDmg());
    if (hasMove(AbilityType::None)) perColor(BossAttributeEnum::MoveDmg, row.allMoveDmg());
    if (hasMove(AbilityType::Submission)) perColor(BossAttributeEnum::SubmissionDmg, row.allSubmissionDmg());
    if (hasMove(AbilityType::Finisher)) perColor(BossAttributeEnum::FinishingDmg, row.allFinisherDmg());
    if (bleeds) one(BossAttributeEnum::BleedDmg, row.allBleedDmg());
    one(BossAttributeEnum::MoveDodge, row.allDodgeMoveChance());
    one(BossAttributeEnum::GemDodge, row.allDodgeGemChance());
    one(BossAttributeEnum::GemCritHit, row.allCritGemDmg());
    one(BossAttributeEnum::MoveCritHit, row.allCritMoveDmg());
    one(BossAttributeEnum::GemCritRate, row.allCritGemChance());
    one(BossAttributeEnum::MoveCritRate, row.allCritMoveChance());
    perColor(BossAttributeEnum::GemDef, row.allGemDef());
    perColor(BossAttributeEnum::MoveDef, row.allMoveDef());
    return list;
}
