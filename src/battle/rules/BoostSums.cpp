// BoostController: what the boosts make of a number.
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/BuffEffectCapData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/TriggerScriptData.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Numbers.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/flags/FlagData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"

namespace {

// What buffs add up to. Percentages are fractions.
struct Sum {
    // The plain pair is applied first and the new pair on top of its result, so a buff's
    // isNewFormula flag decides whether it compounds with the others or merely adds to them.
    double percent = 0, flat = 0;
    double newPercent = 0, newFlat = 0; // of the buffs that count on top of the others

    // Strengths of one kind are added up before anything is multiplied, so two buffs of 0.1 make
    // 0.2 and not 0.21, and the order of the list makes no difference here.
    void Add(const BuffData& buff, double value)
    {
        if (buff.ParamType == BuffParamType::Percent) (buff.isNewFormula ? newPercent : percent) += value;
        else (buff.isNewFormula ? newFlat : flat) += value;
    }
    // With base 100, percent 0.2, flat 10, newPercent 0.5 and newFlat 5, the plain buffs make 130,
    // the new percentage lifts that to 195 and the new flat part ends at 200. The new flat part is
    // itself never multiplied.
    double Raise(double base) const { return newFlat + (1 + newPercent) * ((1 + percent) * base + flat); }
    // Flat reductions come off before the percentages: 10 less 2 is 8, and a further 0.25 off
    // leaves 6. Each factor stops at zero by itself, since two negative factors would multiply
    // into a positive number.
    double Lower(double base) const { return std::max(0.0, base - flat - newFlat) * std::max(0.0, 1 - percent - newPercent); }
    double ApplyTo(const BoostQuery& query) const
    {
        // These two effects are stored as buffs with positive strengths although they help by
        // making the number smaller, so they have to go through Lower.
        const bool saves = query.effect == BuffEffectType::MoveCostReduce || query.effect == BuffEffectType::TagCounterReduce;
        return saves ? Lower(query.input) : Raise(query.input);
    }
};

// The cap under which a buff counts. Buffs for all colours share that of the colour in question, when it has one.
Ptr<BuffEffectCapData> CapOf(const BuffData& buff, const BoostQuery& query)
{
    BuffEffectCapDataManager& caps = BuffEffectCapDataManager::Instance();
    // A cap is used only if it is of the same kind as the buff, because a percentage and a flat
    // amount cannot draw on one allowance.
    auto find = [&](std::string_view target) {
        const Ptr<BuffEffectCapData> cap = caps.GetData(
            buff.Type == BuffType::Buff ? caps.GetBuffId(buff.Effect, target) : caps.GetDebuffId(buff.Effect, target, buff.ParamType));
        return cap && cap->CapType == buff.ParamType ? cap : nullptr;
    };
    // The cap of start charges is a share of the move's cost, which only the move knows.
    if (caps.GetDataCount() == 0 || buff.Effect == BuffEffectType::StartCharge) return nullptr;
    // Only a buff tied to neither a gem modifier nor a move looks for the cap of the colour asked
    // about, the gem's first and else the move's. If that colour has no fitting cap, the buff's
    // own target decides.
    const bool isByColor = buff.ModGemType == GemModifier::None && buff.Move == AbilityType::None;
    const Ptr<BuffEffectCapData> shared = isByColor ? find(NameOf(query.gem != GemType::None ? query.gem : query.moveColor)) : nullptr;
    return shared ? shared : find(caps.GetTarget(buff));
}

// Given the superstar who has the buffs, they stop at their caps, and it is told which caps were reached.
Sum SumOf(const BuffList& buffs, const BoostQuery& query, BuffType type, WrestlerItem* holder = nullptr)
{
    Sum sum;
    // Buffs with the same cap draw on one allowance in list order. With a limit of 0.5 and two
    // buffs of 0.3, the first counts in full, the second finds 0.2 left and counts as 0.2.
    Map<std::string, double> used; // by cap
    for (const Ptr<BuffData>& buff : buffs) {
        if (buff->Type != type || !buff->IsActiveFor(query)) continue;
        double value = buff->Strength();
        // Without a holder, or until the tutorial is complete, no cap is looked up and the
        // strengths count in full.
        if (const Ptr<BuffEffectCapData> cap = holder && TutorialController::IsFTUEComplete() ? CapOf(*buff, query) : nullptr) {
            // Rounding removes the binary remainder of the subtraction; otherwise a buff that
            // fills its cap exactly could seem to exceed it and be reported below.
            const double room = RoundHalfAway(cap->Limit() - used.Get(cap->ID), 6);
            // Noted only when something is really cut off, and an entry already there for this cap
            // is kept.
            if (value > room && !holder->effectCapDesDic.Contains(cap->ID)) holder->effectCapDesDic.Set(cap->ID, cap->FullDescription());
            value = std::min(value, room);
            used.Make(cap->ID) += value;
        }
        sum.Add(*buff, value);
    }
    return sum;
}

// The plain sum of another effect's buffs under the same conditions.
double TotalOf(const BuffList& buffs, BoostQuery query, BuffEffectType effect)
{
    // The query is a copy, so the caller's effect stays as it was. With no holder passed on, no
    // caps apply to this total.
    query.effect = effect;
    const Sum sum = SumOf(buffs, query, BuffType::Buff);
    return sum.percent + sum.flat + sum.newPercent + sum.newFlat;
}

// By how many turns the side's own buffs change its super-countdown gems.
int CountdownChange(const BuffList& buffs, const BoostQuery& query, bool* reduces)
{
    // The flag drops the reductions only; increases still count below.
    const int fewer = query.ignoreTurnReduction ? 0 : ToInt(TotalOf(buffs, query, BuffEffectType::ReduceMoveSCGTurn_Self));
    // The flag is only ever raised here, so a caller must clear it before asking.
    if (reduces && fewer > 0) *reduces = true;
    return ToInt(TotalOf(buffs, query, BuffEffectType::IncMoveSCGTurn_Self)) - fewer;
}

BoostEffect Preview(const BuffList& buffs, const BoostQuery& query, int slot, bool* reducesTurns, WrestlerItem* holder)
{
    // Buffs that raise the number are capped through the holder, while the debuffs summed further
    // down are not, since no holder is passed for them.
    double value = SumOf(buffs, query, BuffType::Buff, holder).ApplyTo(query);
    std::string token;
    if (query.script && query.script->IsSCGAbilityScript() && ShouldApplyColorForSCGTurn(query.script->TriggerScript(), slot, token))
        value += CountdownChange(buffs, query, reducesTurns);
    // The debuffs are not taken off the value but returned beside it, and only for gem damage.
    // Just their percentages are handed over; flat debuffs do not show in the preview.
    const Sum defence = query.effect == BuffEffectType::GemDamage ? SumOf(buffs, query, BuffType::Debuff) : Sum();
    return {.value = float(RoundUpBoosted(value)), .defence = float(defence.percent + defence.newPercent)};
}

BoostQuery From(BoostQuery query, PlayerType side, BuffEffectType effect, float input)
{
    // Attacker here means the side whose buffs count, even for health or costs; the negated side
    // is the one whose debuffs are asked for.
    query.attacker = side;
    query.defender = -side;
    query.effect = effect;
    query.input = input;
    return query;
}

WrestlerItem* InRing(PlayerType side)
{
    // The pointer is borrowed from the combatant's state, and is null when nobody stands on that
    // side.
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    return combatant ? combatant->Wrestler.get() : nullptr;
}

} // namespace

int BoostController::Boosted(WrestlerItem* wrestler, const BoostQuery& query, int classAdvantage)
{
    // First the attacker's buffs change the number, then the defender's debuffs of the same effect
    // lower the result. Each side is held to its own caps, and nothing is rounded until the end.
    Sum gain = SumOf(BuffsFor(query.attacker, wrestler), query, BuffType::Buff, wrestler);
    // The advantage comes in whole percent, so 20 adds 0.2. It joins the plain percentages after
    // the caps were applied, so it neither uses up a cap nor is cut by one.
    gain.percent += classAdvantage / 100.0;
    double value = gain.ApplyTo(query);
    if (!query.ignoreDamageReduction) {
        WrestlerItem* defender = InRing(query.defender);
        const double lowered = SumOf(BuffsFor(query.defender, defender), query, BuffType::Debuff, defender).Lower(value);
        // debuffReduction is the share of the loss that the attacker gets back: if 200 was lowered
        // to 150 and the share is 0.4, 20 of the lost 50 return and 170 remains.
        value = lowered + (value - lowered) * Of(query.attacker).debuffReduction;
    }
    return std::max(RoundUpBoosted(value), 0);
}

int BoostController::GetBoostedTotalValue(WrestlerItem* wrestler, const BoostQuery& query) { return Boosted(wrestler, query, 0); }

// ---- Previews

BoostEffect BoostController::GetBoostPreviewEffectR15(const BuffList& buffs, const BoostQuery& query, int slot, bool* reducesTurns)
{
    // No superstar is given, so the preview ignores caps and records none as reached.
    return Preview(buffs, query, slot, reducesTurns, nullptr);
}

BoostEffect BoostController::GetBoostEffectR15(WrestlerItem& wrestler, const BuffList& buffs, const BoostQuery& query, bool withPerks,
    std::optional<GeneratePerkDetail>& detail, int slot, bool* reducesTurns) const
{
    // Works on a copy, because buffs are removed or added for this one answer. Without perks just
    // the trainers' buffs stay; with them, the superstar's own boosts join unless the given list
    // already has their id, which would count them twice.
    BuffList all = buffs;
    if (!withPerks) {
        all.RemoveIf([](const Ptr<BuffData>& buff) { return buff->Source != BuffSource::Trainer; });
        return Preview(all, query, slot, reducesTurns, &wrestler);
    }
    // Asked as for an opponent: only what the superstar has on either side.
    for (const Ptr<BoostItem>& boost :
        GetWrestlerBoosts(wrestler, /*isFeudOrFightCard=*/false, /*isOpponent=*/true, nullptr, FlagEffectType::PVE))
        if (!buffs.Any([&](const Ptr<BuffData>& buff) { return buff->BuffID == boost->ID; })) all.Add(New<BuffData>(*boost));
    const float own = float(TotalOf(all, query, BuffEffectType::MoveGenerateBuffSelf));
    const float other = float(TotalOf(all, query, BuffEffectType::MoveGenerateBuffOpp));
    // Left untouched when both totals are zero, so the caller should pass it in empty.
    if (own != 0 || other != 0) detail = GeneratePerkDetail{own != 0, own, other != 0, other};
    return Preview(all, query, slot, reducesTurns, &wrestler);
}

bool BoostController::IsBoostPreviewActiveLose(const BuffList& buffs, const BoostQuery& query)
{
    BoostQuery damage = query;
    damage.effect = BuffEffectType::GemDamage;
    // Type is not looked at, so a debuff on gem damage also makes this true.
    return buffs.Any([&](const Ptr<BuffData>& buff) { return buff->IsActiveFor(damage); });
}

std::array<int, 4> BoostController::ApplyModifyRestrictedRandomForPreview(
    const BuffList& buffs, std::array<int, 4> values, BoostQuery query)
{
    constexpr int kMostAtOneEdge = 7;
    // With no buffs the counts go back as they came, without being held to the limit below.
    if (buffs.empty()) return values;
    query.effect = BuffEffectType::ModifyRestrictedRandom;
    for (size_t edge = 0; edge < values.size(); ++edge) {
        int64_t count = values[edge];
        for (const Ptr<BuffData>& buff : buffs)
            if (buff->restrictedRandomOffsets && buff->Type == BuffType::Buff && buff->IsActiveFor(query))
                count += (*buff->restrictedRandomOffsets)[edge];
        // Clamped once, after all offsets are in, so their order does not matter: 6 with +3 and -2
        // gives 7, while clamping at each step would give 5.
        values[edge] = int(std::clamp<int64_t>(count, 0, kMostAtOneEdge));
    }
    return values;
}

// ---- Gems and moves

float BoostController::ApplyDamage(PlayerType side, float damage, int classAdvantage, BoostQuery query)
{
    // A hit does at least 1 damage, however strong the defender's debuffs are.
    // GetWrestlerDamageBoost has no such floor and can return 0.
    return float(std::max(1, Boosted(InRing(side), From(query, side, BuffEffectType::GemDamage, damage), classAdvantage)));
}

float BoostController::GetWrestlerDamageBoost(WrestlerItem& wrestler, float damage, int classAdvantage, bool isOpponent, BoostQuery query)
{
    // The superstar need not be the one in the ring, but the debuffs still come from whoever
    // stands there for the other side.
    return float(Boosted(&wrestler, From(query, ToPlayerType(isOpponent), BuffEffectType::GemDamage, damage), classAdvantage));
}

int BoostController::ApplyMoveDamage(PlayerType side, int damage, BoostQuery query)
{
    return GetBoostedTotalValue(InRing(side), From(query, side, BuffEffectType::MoveEffectImprove, float(damage)));
}

float BoostController::ApplySubmissionDamage(PlayerType side, float damage, GemType color)
{
    const BoostQuery query{.moveColor = color, .moveType = AbilityType::Submission};
    return float(GetBoostedTotalValue(InRing(side), From(query, side, BuffEffectType::MoveSubmissionDamage, damage)));
}

int BoostController::ApplyModTurnCount(PlayerType side, int turns, BoostQuery query)
{
    query = From(query, side, BuffEffectType::GemEffectImprove, float(turns));
    double boosted = GetBoostedTotalValue(InRing(side), query);
    // The change in turns is added after the boosts, so percentages do not scale it.
    if (query.modifier == GemModifier::SuperCountdown) boosted += CountdownChange(BuffsFor(side, InRing(side)), query, nullptr);
    // At least one turn stays: 3 turns with a change of -4 give 1.
    return std::max(1, ToInt(boosted));
}

float BoostController::ApplyInitialDropRate(WrestlerItem& wrestler, float weight, GemType color)
{
    return float(GetBoostedTotalValue(&wrestler, From({.gem = color}, PlayerType::User, BuffEffectType::StartDroprate, weight)));
}

float BoostController::ApplyCapDropRate(PlayerType side, float weight, GemType color, WrestlerItem& wrestler)
{
    return float(GetBoostedTotalValue(&wrestler, From({.gem = color}, side, BuffEffectType::Droprate, weight)));
}

int BoostController::ApplyAbilityCostReduce(WrestlerItem& wrestler, PlayerType side, int cost, GemType moveColor)
{
    // Outside a battle there are no sides to ask, so the overload for the table row works the cost
    // out from the boosts alone.
    if (!LKGame_R50::HasInstance()) return ApplyAbilityCostReduce(*wrestler.Form, cost, moveColor);
    return GetBoostedTotalValue(&wrestler, From({.moveColor = moveColor}, side, BuffEffectType::MoveCostReduce, float(cost)));
}

int BoostController::ApplyAbilityCostReduce(const WrestlerData& wrestler, int cost, GemType moveColor)
{
    // The user's side is looked at first, which matters when both sides field the same superstar.
    // The two overloads call each other, so InRing has to find nobody while there is no battle, or
    // the calls would not end.
    for (PlayerType side : {PlayerType::User, PlayerType::Opponent})
        if (WrestlerItem* fighter = InRing(side); fighter && fighter->Form && fighter->Form->ID == wrestler.ID)
            return ApplyAbilityCostReduce(*fighter, side, cost, moveColor);
    // With no such fighter in the ring, just the legal boosts for the superstar's group count,
    // without caps.
    BuffList buffs;
    for (const Ptr<BoostItem>& boost : legal_boosts)
        if (boost->groupID == wrestler.GroupID()) buffs.Add(New<BuffData>(*boost));
    const BoostQuery query{.effect = BuffEffectType::MoveCostReduce, .input = float(cost), .moveColor = moveColor};
    return ToInt(GetBoostPreviewEffectR15(buffs, query).value);
}

// ---- Health

int BoostController::GetWrestlerHealthBoost(WrestlerItem& wrestler, bool max, bool isOpponent, bool useFunction)
{
    const int full = wrestler.HP();
    int health = full;
    // The stored health may not exceed the unboosted full health, because the boosts are applied
    // to it afterwards.
    if (!max) health = std::min(useFunction ? wrestler.GetCurrentHP() : wrestler.CurrentHP, full);
    if (isOpponent && health < full && PlayerInfoScript::State().IsFactionFeud) return health; // as the last fight left it
    // Keeps the other side's debuffs out of it, so health depends on the superstar's own buffs.
    const BoostQuery query{.ignoreDamageReduction = true};
    return GetBoostedTotalValue(&wrestler, From(query, ToPlayerType(isOpponent), BuffEffectType::Health, float(health)));
}

void BoostController::GetWrestlerHealthWithTrainerBuffR15(WrestlerItem& wrestler, int& current, int& maximum, bool viewOnly)
{
    const BuffList entourage = TrainerDataManager::Instance().GetActiveBuff(wrestler, TrainerDataManager::Order::OfTable);
    BuffList buffs = TrainerDataManager::GetFilteredBuff(entourage, TrainerData::TrainerType::User);
    buffs.AddAll(BeltRuneManager_R39::GetBeltRuneBuffs(wrestler, !wrestler.IsPlayerOwned));
    // One uncapped sum serves both numbers, so they grow alike: with 0.1 in all, 250 of 1000
    // becomes 275 of 1100.
    const Sum gain = SumOf(buffs, {.effect = BuffEffectType::Health}, BuffType::Buff);
    current = RoundUpBoosted(gain.Raise(viewOnly ? wrestler.CurrentHP : wrestler.GetCurrentHP()));
    maximum = RoundUpBoosted(gain.Raise(wrestler.HP()));
}
