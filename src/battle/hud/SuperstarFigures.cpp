/*
 * Collects the damage, critical, dodge, defence and health numbers of one superstar. The
 * constructor takes the base percentages, Add puts buffs on top one at a time, and Finish scales
 * the defences and then fills in damage from the one source that fits: the combatant in the ring,
 * a partner waiting, or a forecast before the battle. Finish belongs after the last Add and runs
 * once, because in a battle it adds to the defences already gathered. ReadHealth depends on
 * neither and can be repeated.
 */
#include "battle/hud/SuperstarFigures.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/RPS.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/core/Numbers.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UIManager.h"

// The wrestler must not be null. Members are initialized in the order of their declaration, so the
// percentages are read before the pointer is moved away; declaring m_wrestler above them would
// break that.
SuperstarFigures::SuperstarFigures(Ptr<WrestlerItem> wrestler, bool isOpponent)
    : critChance{wrestler->CritGemChance(), wrestler->CritMoveChance()},
      critDamage{wrestler->CritGemDmg(), wrestler->CritMoveDmg()},
      dodge{wrestler->DodgeGemChance(), wrestler->DodgeMoveChance()},
      m_wrestler(std::move(wrestler)),
      m_isOpponent(isOpponent)
{
}

Ptr<PlayerState> SuperstarFigures::Combatant() const
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!game) return nullptr;
    const Ptr<PlayerState> own = game->AllPlayers.Find([&](const Ptr<PlayerState>& one) { return one && one->Wrestler == m_wrestler; });
    // If no player has this very wrestler, the one in the ring on the same side stands in, so the
    // result may belong to another WrestlerItem. It can also be null during a battle.
    return own ? own : LKGame_R50::InRing(ToPlayerType(m_isOpponent));
}

// ---- Health

SuperstarFigures::Health SuperstarFigures::ReadHealth() const
{
    BoostController& boosts = *BoostController::Instance();
    // The quest's loadout changes the health of its opponents only, and not in a faction feud; for
    // others the factor is 1.
    const bool isFoeOfQuest = m_isOpponent && !m_wrestler->InFactionFeud;
    const float factor =
        isFoeOfQuest ? QuestLoadoutData::FactorOf(*m_wrestler, PlayerInfoScript::State().CurrentActiveQuest, WrestlerStat::HP) : 1;
    auto boosted = [&](bool max, bool useFunction) {
        return float(boosts.GetWrestlerHealthBoost(*m_wrestler, max, m_isOpponent, useFunction));
    };

    // Rounded up after the factor: a boosted 1001 with a factor of 1.5 is 1501.5 and becomes 1502.
    Health health{.full = ToInt(std::ceil(factor * boosted(true, false)))};
    const Ptr<PlayerState> combatant = Combatant();
    if (!combatant) {
        // Before a battle. The factor is left out for an own superstar because it is 1 there
        // anyway.
        health.now = ToInt(m_isOpponent ? std::ceil(factor * boosted(false, false)) : boosted(false, true));
        return health;
    }
    health.now = combatant->HP();
    // In a boss battle the opponent's full health is the combatant's MaxHP, and an own one is
    // capped by it: 5000 computed with a MaxHP of 4200 gives 4200. In other modes the computed
    // value stays.
    if (BattleConnectionManager_R50::IsBossBattleMode())
        health.full = m_isOpponent ? combatant->MaxHP : std::min(health.full, combatant->MaxHP);
    return health;
}

// ---- What buffs add

// Up to 1 it is a share, above it a number of points.
void SuperstarFigures::AddDefence(Defence& defence, const BuffData& buff)
{
    // Exactly 1 adds nothing, like zero and negative values. Otherwise 0.25 goes to percent and
    // 150 to flat, and a Rainbow buff adds to each of the six colours.
    if (buff.Value <= 0 || buff.Value == 1) return;
    for (GemType color : kColors)
        if (buff.Gem == color || buff.Gem == GemType::Rainbow) (buff.Value > 1 ? defence.flat : defence.percent)[color] += buff.Value;
}

void SuperstarFigures::Add(const BuffData& buff)
{
    // Comes before the test for a condition, so conditional buffs count here, unlike below. It is
    // assigned, not added: the last buff of a colour wins.
    if (buff.Effect == BuffEffectType::StartCharge) startCharge[buff.Gem] = buff.Value;
    if (buff.condition) return;
    if (buff.Type == BuffType::Debuff && buff.Effect == BuffEffectType::GemDamage) AddDefence(gems, buff);
    if (buff.Type == BuffType::Debuff && buff.Effect == BuffEffectType::MoveEffectImprove) AddDefence(moves, buff);

    Pair* chance = buff.Effect == BuffEffectType::CritChance    ? &critChance
                   : buff.Effect == BuffEffectType::CritDamage  ? &critDamage
                   : buff.Effect == BuffEffectType::DodgeChance ? &dodge
                                                                : nullptr;
    if (!chance) return;
    // Each buff is rounded to whole percent by itself, halves to the even number: 0.125 is 12.5
    // and becomes 12, so two such buffs add 24, not 25.
    const int percent = ToInt(RoundHalfEven(double(buff.Value) * 100));
    if (buff.buffTargetType == BuffTargetType::Gem) chance->gem += percent;
    if (buff.buffTargetType == BuffTargetType::Move) chance->move += percent;
}

void SuperstarFigures::Scale(Defence& defence, void (WrestlerItem::*scale)(float&, GemType, bool) const) const
{
    // The scale method changes the value in place; its last argument tells whether that value is a
    // percent or a flat one.
    for (GemType color : kColors) {
        ((*m_wrestler).*scale)(defence.flat[color], color, false);
        ((*m_wrestler).*scale)(defence.percent[color], color, true);
    }
}

void SuperstarFigures::Finish()
{
    // Scaling comes first, so that the bonuses ReadCombatant adds afterwards stay unscaled.
    Scale(gems, &WrestlerItem::ApplyScaleGemDefValue);
    Scale(moves, &WrestlerItem::ApplyScaleMoveDefValue);
    const Ptr<PlayerState> combatant = Combatant();
    // Tells the fighter in the ring from a partner in the corner. With a game but no combatant
    // nothing can be said, so isKnown turns false and damage stays unfilled; without a game the
    // figures are a forecast.
    if (combatant && combatant == LKGame_R50::InRing(combatant->Type)) ReadCombatant(combatant);
    else if (combatant) PromiseDamageOfPartner(*combatant);
    else if (LKGame_R50::Instance()) isKnown = false;
    else PromiseDamage();
}

// ---- In a battle

void SuperstarFigures::ReadCombatant(const Ptr<PlayerState>& inRing)
{
    const PlayerState& combatant = *inRing;
    // A sent value counts only above 0; a sent 0 with 12 computed gives 12.
    auto orElse = [](auto sent, auto computed) { return sent > 0 ? sent : computed; };
    // Must keep the order of kColors, since sent[i] is used for kColors[i].
    const int sent[] = {combatant.realtimeAtkVal, combatant.realtimePowVal, combatant.realtimeAgiVal, combatant.realtimeTecVal,
        combatant.realtimeResVal, combatant.realtimeChtVal};
    for (size_t i = 0; i < std::size(kColors); ++i) {
        const GemType color = kColors[i];
        damage[color] = sent[i] > 0 ? sent[i] : ToInt(PZGameBlockUI_R50::CalculateDamage(inRing, color, 1));
        const PlayerStatsModified& bonus = combatant.StatsBuffBonus;
        // Defences are added to what the buffs gave, whereas the critical and dodge values below
        // replace what Add summed up.
        gems.flat[color] += orElse(combatant.bonusDefGemFlat[color], bonus.GetDefFlat(color));
        gems.percent[color] += orElse(combatant.bonusDefGem[color], bonus.GetDefPercent(color));
        moves.flat[color] += orElse(combatant.bonusDefMoveFlat[color], bonus.GetDefMoveFlat(color));
        moves.percent[color] += orElse(combatant.bonusDefMove[color], bonus.GetDefMovePercent(color));
    }
    critChance = {orElse(combatant.realtimeCritGemVal, combatant.TotalCritGemChance()),
        orElse(combatant.realtimeCritMoveVal, combatant.TotalCritMoveChance())};
    critDamage = {orElse(combatant.realtimeCritDmgGemVal, combatant.TotalCritGemDmg()),
        orElse(combatant.realtimeCritDmgMoveVal, combatant.TotalCritMoveDmg())};
    dodge = {orElse(combatant.realtimeDodgeGemVal, combatant.TotalDodgeGemChance()),
        orElse(combatant.realtimeDodgeMoveVal, combatant.TotalDodgeMoveChance())};
}

// What it would do against the one in the ring now. The server tells nothing of who waits in the corner.
void SuperstarFigures::PromiseDamageOfPartner(const PlayerState& partner)
{
    // The negated type is the other side. With nobody in the ring there, the advantage is 0.
    const Ptr<PlayerState> foe = LKGame_R50::InRing(-partner.Type);
    const int advantage = ClassAdvantage(foe && RPS::IsStrongAgainst(m_wrestler, foe->Wrestler));
    for (const GemType color : kColors)
        damage[color] = ToInt(BoostController::Instance()->GetWrestlerDamageBoost(
            *m_wrestler, partner.GetStatForGemType(color), advantage, m_isOpponent, {.gem = color}));
}

// ---- Before one

// In percent.
int SuperstarFigures::ClassAdvantage(bool isStrong) const
{
    const List<Ptr<EraAndStableData>>& stables = m_wrestler->Form->Stables();
    // Just the first stable decides the bonus; with none, or a null one, it is 0.
    return isStrong && !stables.empty() && stables[0] ? ToInt(RPSDataManager::Instance().GetRPSBonus(stables[0]->ID)) : 0;
}

void SuperstarFigures::PromiseDamage()
{
    // Without a battle there is no foe to compare with, so the wrestler's own flag decides.
    const int advantage = ClassAdvantage(m_wrestler->HasRPSAdvantage);
    const Ref<PVEPrepScreenController> screen =
        UIManager::Instance() ? UIManager::Instance()->TryGetScreen<PVEPrepScreenController>() : nullptr;
    // Only an opponent gets the quest's factor, and only while the preparation screen is found.
    const Ptr<QuestData> quest = m_isOpponent && screen ? screen->m_Quest : nullptr;
    for (GemType color : kColors) {
        const WrestlerStat stat = PlayerState::GetWrestlerStatForGemType(color);
        // A penalty cannot push the base below zero: a stat of 100 with a bonus of -130 gives 0.
        float base = std::max(0.0f, float(m_wrestler->GetStat(stat)) + WrestlerItem::CalculateStatBonus(*m_wrestler, stat));
        // Rounded up before the boost is applied, so a base of 101 with a factor of 1.5 enters it
        // as 152, not 151.5.
        if (quest) base = std::ceil(base * QuestLoadoutData::FactorOf(*m_wrestler, quest, stat));
        damage[color] =
            ToInt(BoostController::Instance()->GetWrestlerDamageBoost(*m_wrestler, base, advantage, m_isOpponent, {.gem = color}));
    }
}
