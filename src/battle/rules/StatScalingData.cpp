#include "battle/rules/StatScalingData.h"
#include "data/FlatTable.h"
#include "data/tables/StatScaling_generated.h"

FLAT_TABLE(0, StatScalingDataManager_R46, "db_StatScaling.bin", StatScalingFlatBuffer, ID)

std::optional<ScalingData> StatScalingData::allMaxHP() const
{
    NOT_BUILT();
    return {};
}
std::optional<ScalingData> StatScalingData::allBleedDmg() const
{
    NOT_BUILT();
    return {};
}
std::optional<ScalingData> StatScalingData::allDodgeGemChance() const
{
    NOT_BUILT();
    return {};
}
std::optional<ScalingData> StatScalingData::allDodgeMoveChance() const
{
    NOT_BUILT();
    return {};
}
std::optional<ScalingData> StatScalingData::allCritGemDmg() const
{
    NOT_BUILT();
    return {};
}
std::optional<ScalingData> StatScalingData::allCritMoveDmg() const
{
    NOT_BUILT();
    return {};
}
std::optional<ScalingData> StatScalingData::allCritGemChance() const
{
    NOT_BUILT();
    return {};
}
std::optional<ScalingData> StatScalingData::allCritMoveChance() const
{
    NOT_BUILT();
    return {};
}
std::optional<StatScalingData::PerColor> StatScalingData::allGemDmg() const
{
    NOT_BUILT();
    return {};
}
std::optional<StatScalingData::PerColor> StatScalingData::allMoveDmg() const
{
    NOT_BUILT();
    return {};
}
std::optional<StatScalingData::PerColor> StatScalingData::allSubmissionDmg() const
{
    NOT_BUILT();
    return {};
}
std::optional<StatScalingData::PerColor> StatScalingData::allFinisherDmg() const
{
    NOT_BUILT();
    return {};
}
std::optional<StatScalingData::PerColor> StatScalingData::allGemDef() const
{
    NOT_BUILT();
    return {};
}
std::optional<StatScalingData::PerColor> StatScalingData::allMoveDef() const
{
    NOT_BUILT();
    return {};
}
bool StatScalingData::isScaling() const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScaleMaxHP(int base) const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScaleGemDodge(int base) const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScaleMoveDodge(int base) const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScaleGemCritHit(int base) const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScaleGemCritRate(int base) const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScaleMoveCritHit(int base) const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScaleMoveCritRate(int base) const
{
    NOT_BUILT();
    return {};
}
PerGem<int> StatScalingData::CalculateScaleGemDmg(const PerGem<int>& bases) const
{
    NOT_BUILT();
    return {};
}
void StatScalingData::CalculateGemDef(PerGem<int>& flat, PerGem<int>& percent) const { NOT_BUILT(); }
void StatScalingData::CalculateMoveDef(PerGem<int>& flat, PerGem<int>& percent) const { NOT_BUILT(); }
int StatScalingData::CalculateScalingMoveDmg(GemType color, int damage) const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScalingFinisherbDmg(GemType color, int damage) const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScalingSubmissionbDmg(GemType color, int firstValue) const
{
    NOT_BUILT();
    return {};
}
int StatScalingData::CalculateScaleBleedDmg(int secondValue) const
{
    NOT_BUILT();
    return {};
}

std::string ScalingData::ToDataString() const
{
    NOT_BUILT();
    return {};
}
