#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "engine/core/NotBuilt.h"
#include "superstars/AbilityItem.h"

AbilityState::AbilityState(Ptr<AbilityItem> item, const Ptr<PlayerState>& owner, bool isUsedForEffectChanceCreateGemMod) { NOT_BUILT(); }
void AbilityState::SetTotalSuppressionEffected(int count) { NOT_BUILT(); }
int AbilityState::GetLinkBasedCost()
{
    NOT_BUILT();
    return {};
}
int AbilityState::GetMaxFillAmount()
{
    NOT_BUILT();
    return {};
}
int AbilityState::ClampCostFilled(int filled)
{
    NOT_BUILT();
    return {};
}
void AbilityState::FillAbilityMeter(int points) { NOT_BUILT(); }
bool AbilityState::CanBeUsed()
{
    NOT_BUILT();
    return {};
}
void AbilityState::Use() { NOT_BUILT(); }
void AbilityState::DeductLimitSuppression() { NOT_BUILT(); }
bool AbilityState::IsFinisher() const
{
    NOT_BUILT();
    return {};
}
void AbilityState::SetupBossDebuffMP(const List<std::string>& step) { NOT_BUILT(); }
