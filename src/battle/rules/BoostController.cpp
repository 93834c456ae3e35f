#include "battle/rules/BoostController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BoostController) {}

void BoostController::InitLegalBoosts() { NOT_BUILT(); }
void BoostController::SaveOneTimeBoosts(List<Ptr<BoostItem>>& boosts) { NOT_BUILT(); }
void BoostController::UpdateLegalBoosts() { NOT_BUILT(); }
void BoostController::UpdatePreviewBoosts(const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& opponentFlags)
{
    NOT_BUILT();
}
void BoostController::SetPreviewBoosts(
    PlayerType side, const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags)
{
    NOT_BUILT();
}
void BoostController::SetOpponentPreviewBuffR46(const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags) { NOT_BUILT(); }
void BoostController::UpdateFightBoosts() { NOT_BUILT(); }
void BoostController::UpdateBuffs_R39(Map<std::string, Ptr<BuffData>>& buffs, const BuffList& added, bool isOpponent) { NOT_BUILT(); }
std::optional<BuffList> BoostController::GetPreviewBuffs(PlayerType side, std::string_view groupID)
{
    NOT_BUILT();
    return {};
}
std::optional<BuffList> BoostController::GetCurrentBuffsInBattle(PlayerType side)
{
    NOT_BUILT();
    return {};
}
List<Ptr<BoostItem>> BoostController::GetWrestlerBoosts(
    WrestlerItem& wrestler, bool isFeudOrFightCard, bool isOpponent, const Ptr<FlagManager>& flags, int flagEffectType)
{
    NOT_BUILT();
    return {};
}
int BoostController::GetBoostCountOfWreslter(WrestlerItem& wrestler, bool isOpponent, bool usedInInvasion)
{
    NOT_BUILT();
    return {};
}
List<std::string> BoostController::GetFeudBoostIDs(WrestlerItem& wrestler, bool isOpponent)
{
    NOT_BUILT();
    return {};
}
List<std::string> BoostController::GetFightCardBoostIDs(WrestlerItem& wrestler)
{
    NOT_BUILT();
    return {};
}
std::string BoostController::GetBoostNameByID(std::string_view id)
{
    NOT_BUILT();
    return {};
}
Ptr<BuffData> BoostController::GetPlayerKickoutDmgIncBuff(PlayerType side)
{
    NOT_BUILT();
    return {};
}
Ptr<BuffData> BoostController::GetOpponentKickoutDmgDecBuff(PlayerType side)
{
    NOT_BUILT();
    return {};
}
Ptr<BuffData> BoostController::GetOpponentReduceModifiedGemStrengthBuff(const PlayerState& combatant, GemModifier modifier, bool findAll)
{
    NOT_BUILT();
    return {};
}
Ptr<BuffData> BoostController::GetOpponentReduceSubmissionMoveDurationhBuff(const PlayerState& combatant)
{
    NOT_BUILT();
    return {};
}
Ptr<BuffData> BoostController::GetSCGTurnChangeAfterOpponentBuff(const PlayerState& combatant, BuffEffectType effect)
{
    NOT_BUILT();
    return {};
}
bool BoostController::ApplyBleedImmunity(PlayerType side)
{
    NOT_BUILT();
    return {};
}
bool BoostController::ApplyStunImmunity(PlayerType side)
{
    NOT_BUILT();
    return {};
}
void BoostController::CheckProcbaseOnBeginTurn(PlayerType side, bool show) { NOT_BUILT(); }
void BoostController::UpdateBoosBreakerBuff(std::string_view step) { NOT_BUILT(); }
void BoostController::AddBossBreakerBuff(std::string_view step) { NOT_BUILT(); }
void BoostController::UpdateBossBreakerReduceDebuffEffect(std::string_view step) { NOT_BUILT(); }
int BoostController::GetBoostedTotalValue(WrestlerItem* wrestler, const BoostQuery& query)
{
    NOT_BUILT();
    return {};
}
BoostEffect BoostController::GetBoostPreviewEffectR15(const BuffList& buffs, const BoostQuery& query, int slot, bool* reducesTurns)
{
    NOT_BUILT();
    return {};
}
BoostEffect BoostController::GetBoostEffectR15(WrestlerItem& wrestler, const BuffList& buffs, const BoostQuery& query, bool withPerks,
    std::optional<GeneratePerkDetail>& detail, int slot, bool* reducesTurns)
{
    NOT_BUILT();
    return {};
}
bool BoostController::IsBoostPreviewActiveLose(const BuffList& buffs, const BoostQuery& query)
{
    NOT_BUILT();
    return {};
}
float BoostController::ApplyDamage(PlayerType side, float damage, int classAdvantage, BoostQuery query)
{
    NOT_BUILT();
    return {};
}
float BoostController::GetWrestlerDamageBoost(WrestlerItem& wrestler, float damage, int classAdvantage, bool isOpponent, BoostQuery query)
{
    NOT_BUILT();
    return {};
}
int BoostController::ApplyMoveDamage(PlayerType side, int damage, BoostQuery query)
{
    NOT_BUILT();
    return {};
}
float BoostController::ApplySubmissionDamage(PlayerType side, float damage, GemType color)
{
    NOT_BUILT();
    return {};
}
int BoostController::ApplyModTurnCount(PlayerType side, int turns, BoostQuery query)
{
    NOT_BUILT();
    return {};
}
float BoostController::ApplyInitialDropRate(WrestlerItem& wrestler, float weight, GemType color)
{
    NOT_BUILT();
    return {};
}
float BoostController::ApplyCapDropRate(PlayerType side, float weight, GemType color, WrestlerItem& wrestler)
{
    NOT_BUILT();
    return {};
}
int BoostController::ApplyAbilityCostReduce(const WrestlerData& wrestler, int cost)
{
    NOT_BUILT();
    return {};
}
std::array<int, 4> BoostController::ApplyModifyRestrictedRandomForPreview(
    const BuffList& buffs, std::array<int, 4> values, const BoostQuery& query)
{
    NOT_BUILT();
    return {};
}
int BoostController::GetWrestlerHealthBoost(WrestlerItem& wrestler, bool max, bool isOpponent, bool useFunction)
{
    NOT_BUILT();
    return {};
}
void BoostController::GetWrestlerHealthWithTrainerBuffR15(WrestlerItem& wrestler, int& current, int& maximum, bool viewOnly)
{
    NOT_BUILT();
}
