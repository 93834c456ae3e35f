#include "battle/rules/BuffData.h"
#include "engine/core/NotBuilt.h"

BuffData::BuffData(const TrainerData& row) { NOT_BUILT(); }
BuffData::BuffData(const BoostItem& boost, std::optional<float> value) { NOT_BUILT(); }
BuffData::BuffData(const LinkBonusItem& link) { NOT_BUILT(); }
BuffData::BuffData(const Ptr<BuffRuneEffectData>& effect, float value) { NOT_BUILT(); }
BuffData::BuffData(const Ptr<NonBuffRuneEffectData>& effect, float multiplier, std::string_view conditionID, std::string_view iconPath)
{
    NOT_BUILT();
}
BuffData::BuffData(const RPSData& advantage) { NOT_BUILT(); }
void BuffData::RegisterBuffData_BeltRuneR39(
    std::string_view script, float p1, std::string_view p2, std::string_view p3, std::string_view p4, float multiplier, BuffSource source)
{
    NOT_BUILT();
}
void BuffData::RegisterCondition_R41(const Ptr<NonBuffRuneEffectData>& effect, std::string_view id) { NOT_BUILT(); }
float BuffData::GetTruncatedNumber(float value)
{
    NOT_BUILT();
    return {};
}
bool BuffData::ShouldAppendDescriptionForTooltip() const
{
    NOT_BUILT();
    return {};
}
std::string BuffData::UpdateDescForModGemReudceStrengthBuff(std::string_view text, int turns) const
{
    NOT_BUILT();
    return {};
}
std::string BuffData::GetEntourageBonusAnalytic_R49(std::string_view currencyTarget) const
{
    NOT_BUILT();
    return {};
}
bool BuffData::ShouldShowBoostIconBattle_R41() const
{
    NOT_BUILT();
    return {};
}
int BuffData::GetCurrentTurnLeft_R41(PlayerType side) const
{
    NOT_BUILT();
    return {};
}
std::string BuffData::BoostIconTitleBattle_R41()
{
    NOT_BUILT();
    return {};
}
