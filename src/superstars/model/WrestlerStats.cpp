#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/Boost.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include <cmath>

// Levels, stats and talent. Players compare these numbers with the server's, so each step keeps its precision and order.

int WrestlerItem::Level() const
{
    const Ptr<XPTableData> curve = Form ? Form->XpTable() : nullptr;
    return curve ? curve->GetCurrentLevel(Xp, Form->MaxLevelAfterEvo()) : 1;
}
int WrestlerItem::MaxLevel() const { return Form->MaxLevelAfterEvo(); }
Ptr<XPLevelData> WrestlerItem::GetLevelDataAt(int64_t xp) const
{
    const Ptr<XPTableData> curve = Form ? Form->XpTable() : nullptr;
    return curve ? curve->GetLevelData(xp, Form->MaxLevelAfterEvo()) : nullptr;
}

float WrestlerItem::LevelPct() const
{
    int maxLevel = Form->MaxLevelAfterEvo();
    return maxLevel < 2 ? 1 : float(Level() - 1) / float(maxLevel - 1);
}
float WrestlerItem::ExpCurve() const { return float(std::pow(2.0, double(LevelPct())) - 1); }
double WrestlerItem::LevelGrowth() const
{
    const float straight = LevelPct(), curve = ExpCurve();
    return double(curve + (straight - curve) * Form->GrowthFactor());
}
double WrestlerItem::EvoFactor() const
{
    return Form->Rarity() == StartedRarity ? 1 : double(EvoParams::Instance().EvoModifier(StartedRarity, Form->Rarity()));
}

int WrestlerItem::GetStat(WrestlerStat stat) const
{
    const WrestlerData::Range range = Form->GetRange(stat);
    int value = ToInt(std::ceil(EvoFactor() * (LevelGrowth() * double(range.max - range.min))) + range.min);
    switch (stat) {
    case WrestlerStat::HP: return value + scaleMaxHP;
    case WrestlerStat::ATK: return value + scaleGemDmg[GemType::Black];
    case WrestlerStat::PWR: return value + scaleGemDmg[GemType::Red];
    case WrestlerStat::AGI: return value + scaleGemDmg[GemType::Blue];
    case WrestlerStat::TEC: return value + scaleGemDmg[GemType::Green];
    case WrestlerStat::RES: return value + scaleGemDmg[GemType::Yellow];
    case WrestlerStat::CHT: return value + scaleGemDmg[GemType::Purple];
    case WrestlerStat::CritGemChance: return value + scaleGemCritRate;
    case WrestlerStat::CritMoveChance: return value + scaleMoveCritRate;
    case WrestlerStat::CritGemDmg: return value + scaleGemCritHit;
    case WrestlerStat::CritMoveDmg: return value + scaleMoveCritHit;
    case WrestlerStat::DodgeGemChance: return value + scaleGemDodge;
    case WrestlerStat::DodgeMoveChance: return value + scaleMoveDodge;
    default: return value; // 0 for what no row has
    }
}
int WrestlerItem::GetStatForGemType(GemType color) const { return GetStat(StatOfColor(color)); }
int WrestlerItem::LOOT() const { return scaleGemDmg[GemType::Loot] + 1; }

int WrestlerItem::TalentScoreStats() const
{
    if (!Form) return 0;
    const int lowest = Form->MinTalentScoreStats();
    return lowest + ToInt(EvoFactor() * (LevelGrowth() * double(Form->MaxTalentScoreStats() - lowest)));
}
int WrestlerItem::TalentScoreCards() const
{
    int score = 0;
    for (const Ptr<AbilityItem>& move : AbilitySet)
        if (move) score += move->TalentScoreAbility();
    return score;
}
int WrestlerItem::Talent() const
{
    if (mInvasionTalent >= 0) return mInvasionTalent;
    const MiscParams& settings = MiscParams::Instance();
    return ToInt(
        float(TalentScoreStats() + TalentScoreCards() + settings.TalentStatsAbilityAddition) / settings.TalentStatsAbilityMultiplier);
}

void WrestlerItem::SetMaxTalentOnWrestler()
{
    for (const Ptr<AbilityItem>& move : AbilitySet)
        if (move && move->Form) move->SetAbilityLevel(move->Form->MaxLevel());
    if (const Ptr<XPTableData>& curve = Form->XpTable()) Xp = curve->GetXpToReachLevel(Form->MaxLevel());
}

int WrestlerItem::ESBonus() const
{
    const Ref<PlayerInfoScript>& player = PlayerInfoScript::Instance();
    const Ptr<BeltRuneManager_R39> belts = player ? player->Resources().GetBeltRuneManager() : nullptr;
    const Ptr<BeltItem_R39> belt = belts ? belts->GetSsBelt(*this) : nullptr;
    if (!belt) return 0;
    int bonus = 0;
    for (const Ptr<BuffData>& buff : belt->GetBuffData(/*includeRuneSet*/ false, /*includeRune*/ false))
        if (buff->Effect == BuffEffectType::MultiEntourageEquip) bonus += ToInt(buff->Value);
    return bonus;
}

void WrestlerItem::UpdateActiveBuffs()
{
    BoostController& boosts = *BoostController::Instance();
    std::optional<BuffList> buffs = SceneFlowManager::InBattleScene() ? boosts.GetCurrentBuffsInBattle(PlayerType::Opponent)
                                                                      : boosts.GetPreviewBuffs(PlayerType::Opponent, Form->GroupID());
    ActiveBuffs = buffs.value_or(BuffList());
    ActivePerks.clear();
    for (const Ptr<BuffData>& buff : ActiveBuffs) {
        if (buff->Source == BuffSource::Trainer) continue;
        bool runsOut = buff->Effect == BuffEffectType::ReduceModifiedGemStrength;
        std::string benefit =
            runsOut ? buff->UpdateDescForModGemReudceStrengthBuff(buff->originalTrainerBuffDesc, buff->durationLeftInBattle) : buff->Desc;
        ActivePerks.Add(
            New<Boost>(buff->IconName, benefit, buff->TrainerRarity, buff->TrainerTier, runsOut && buff->durationLeftInBattle < 1));
    }
}

float WrestlerItem::CalculateStatBonus(const WrestlerItem& wrestler, WrestlerStat stat)
{
    float bonus = 0;
    for (const Ptr<BadgeItem>& badge : wrestler.BadgeSet)
        if (badge) bonus += badge->GetStatBonus(stat);
    return bonus;
}

// The results are dropped: asking for them notes the caps that they reach, and the description leaves boosted values on the move.
void WrestlerItem::PreviewMoveEffect(AbilityItem& move, bool isOpp, const BuffList* buffs)
{
    const PlayerType side = isOpp ? PlayerType::Opponent : PlayerType::User;
    const BoostQuery effect{.attacker = side,
        .defender = -side,
        .effect = BuffEffectType::MoveEffectImprove,
        .input = float(move.Damage()),
        .gem = move.Form->CType(),
        .moveColor = move.Form->CType(),
        .moveType = move.Type};
    BoostController::Instance()->GetBoostedTotalValue(this, effect);
    move.ReplaceTokensR15({}, buffs, *this);
}
void WrestlerItem::UpdatePerkEffect(bool isOpp)
{
    const std::optional<BuffList> buffs =
        BoostController::Instance()->GetPreviewBuffs(isOpp ? PlayerType::Opponent : PlayerType::User, Form->GroupID());
    for (const Ptr<AbilityItem>& move : AbilitySet)
        if (move && move->Form) PreviewMoveEffect(*move, isOpp, buffs ? &*buffs : nullptr);
}
void WrestlerItem::UpdateHealthInfo(bool isOpp) { BoostController::Instance()->GetWrestlerHealthBoost(*this, true, isOpp, false); }
