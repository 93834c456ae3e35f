#include "battle/rules/PlayerState.h"
#include "battle/rules/AbilityState.h"
#include "engine/core/NotBuilt.h"

Ptr<PlayerState> PlayerState::Create(PlayerType side, int index, bool firstInTeam)
{
    NOT_BUILT();
    return {};
}
void PlayerState::Init(PlayerType side, Ptr<WrestlerItem> wrestler, const Ptr<BossItem>& boss) { NOT_BUILT(); }
void PlayerState::InitForPreview(PlayerState& state, PlayerType side, Ptr<WrestlerItem> wrestler) { NOT_BUILT(); }
void PlayerState::Reset(bool keepHealth) { NOT_BUILT(); }
void PlayerState::SetHP(int hp) { NOT_BUILT(); }
int PlayerState::TotalCritGemChance() const
{
    NOT_BUILT();
    return {};
}
int PlayerState::TotalCritMoveChance() const
{
    NOT_BUILT();
    return {};
}
int PlayerState::TotalCritGemDmg() const
{
    NOT_BUILT();
    return {};
}
int PlayerState::TotalCritMoveDmg() const
{
    NOT_BUILT();
    return {};
}
int PlayerState::TotalDodgeGemChance() const
{
    NOT_BUILT();
    return {};
}
int PlayerState::TotalDodgeMoveChance() const
{
    NOT_BUILT();
    return {};
}
Ptr<AbilityState> PlayerState::GetAbilityState(std::string_view moveID) const
{
    NOT_BUILT();
    return {};
}
int PlayerState::GetFinisherAbilityIndex() const
{
    NOT_BUILT();
    return {};
}
bool PlayerState::HasDefensiveAbility() const
{
    NOT_BUILT();
    return {};
}
bool PlayerState::IsAbilityEligible(const AbilityState& move) const
{
    NOT_BUILT();
    return {};
}
bool PlayerState::CanUseAbility(const AbilityState& move) const
{
    NOT_BUILT();
    return {};
}
void PlayerState::AddDamageBoostR50(GemType color, float percent, int turns) { NOT_BUILT(); }
void PlayerState::AddSuppresion(std::string_view moveID, const Ptr<BuffData>& buff) { NOT_BUILT(); }
void PlayerState::SetShieldToZero() { NOT_BUILT(); }
int PlayerState::GetAbilityLevelBonus(GemType color) const
{
    NOT_BUILT();
    return {};
}
float PlayerState::GetStatForGemType(GemType color) const
{
    NOT_BUILT();
    return {};
}
WrestlerStat PlayerState::GetWrestlerStatForGemType(GemType color)
{
    NOT_BUILT();
    return {};
}
int PlayerState::GetDamageBonusWhilePinned() const
{
    NOT_BUILT();
    return {};
}
float PlayerState::CalculateDamageBoostPercent(GemType color) const
{
    NOT_BUILT();
    return {};
}
float PlayerState::CalculateDamagePlusBerserkerBonus(float damage) const
{
    NOT_BUILT();
    return {};
}
int PlayerState::CalculateSubmissionMoveDurationAfterReduce(int turns, const BuffData& buff)
{
    NOT_BUILT();
    return {};
}
int PlayerState::CalculateMoveSCGTurnAfterChange(int turns, const BuffData& buff)
{
    NOT_BUILT();
    return {};
}
