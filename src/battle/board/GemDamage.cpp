// How much a gem would hurt, for displays. The battle server decides; its own figure goes first.
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/RPS.h"
#include "battle/session/LKGame_R50.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"

std::string PZGameBlockUI_R50::GetDamageString(const Ptr<PlayerState>& player) const
{
    if (gemType == GemType::Rainbow) return "???";
    return std::to_string(realtimeGemDamage >= 1 ? realtimeGemDamage : ToInt(CalculateDamage(player)));
}

float PZGameBlockUI_R50::CalculateDamage(const Ptr<PlayerState>& player) const
{
    return CalculateDamage(player, gemType, GetMultiplier(), 0, gemModifier, false, createdBySnowfall, createdBySmoke);
}

// What the class of the superstar brings against that of the other one in the ring, in percent.
static int ClassAdvantage(const PlayerState& player)
{
    const Ptr<PlayerState> other = LKGame_R50::InRing(-player.Type);
    if (!other || !player.Wrestler || !RPS::IsStrongAgainst(player.Wrestler, other->Wrestler)) return 0;
    const List<Ptr<EraAndStableData>>& stables = player.Wrestler->Form->Stables();
    return stables.empty() || !stables[0] ? 0 : ToInt(RPSDataManager::Instance().GetRPSBonus(stables[0]->ID));
}

// Whoever is pinned hits harder the more health is left.
static float PinnedDamage(const PlayerState& player, float damage)
{
    const MiscParams& params = MiscParams::Instance();
    const float health = float(player.HPAndShield()), most = float(player.MaxHP);
    if (health >= params.HighHealthDamageMultiplierThreshold * most) damage *= params.DamageMultiplierHighHealth;
    else if (health >= params.MedHealthDamageMultiplierThreshold * most) damage *= params.DamageMultiplierMedHealth;
    else if (health >= params.LowHealthDamageMultiplierThreshold * most) damage *= params.DamageMultiplierLowHealth;
    return damage + damage * float(player.GetDamageBonusWhilePinned()) * 0.01f;
}

static float KickoutDamage(const PlayerState& player, const BoostController& boosts, float damage)
{
    const Ptr<BuffData> more = boosts.GetPlayerKickoutDmgIncBuff(player.Type), less = boosts.GetOpponentKickoutDmgDecBuff(player.Type);
    const int percent = ToInt((more ? more->Value : 0) - (less ? less->Value : 0));
    const float change = float(RoundHalfEven(damage * float(std::abs(percent)) / 100));
    return percent >= 1 ? damage + change : damage - change;
}

float PZGameBlockUI_R50::CalculateDamage(const Ptr<PlayerState>& player, GemType type, int multiplier, int additionalDamageBoostPercent,
    GemModifier modifier, bool ignoreGemDamageReduction, bool createdBySnowfall, bool createdBySmoke)
{
    if (!player) return 0;
    const Ref<BoostController> boosts = BoostController::Instance();
    float damage = player->GetStatForGemType(type);
    if (boosts) {
        damage = boosts->ApplyDamage(player->Type, damage, ClassAdvantage(*player),
            {.gem = type,
                .modifier = modifier,
                .ignoreDamageReduction = ignoreGemDamageReduction,
                .snowfall = createdBySnowfall,
                .smoke = createdBySmoke});
    }
    if (player->pinned) damage = PinnedDamage(*player, damage);
    damage *= float(multiplier);
    if (const Ref<LKGame_R50> battle = LKGame_R50::Instance()) damage += damage * battle->GetTagOvercharge(player->GetPlayerIndex());
    damage += damage * float(player->CalculateDamageBoostPercent(type) + additionalDamageBoostPercent) * 0.01f;
    if (player->pinned && boosts) damage = KickoutDamage(*player, *boosts, damage);
    return player->CalculateDamagePlusBerserkerBonus(damage);
}
