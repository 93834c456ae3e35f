#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/BuffEffectCapData.h"
#include "battle/rules/GemNames.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Numbers.h"
#include "superstars/TrainerData.h"
#include "superstars/WrestlerData.h"
#include "superstars/WrestlerItem.h"
#include "tutorial/TutorialController.h"
#include <cmath>

// What numbers become by buffs. A sum takes what is added in percent and flat; whole buffs of one effect and target are capped together.

static bool Applies(const BuffData& buff, const BoostQuery& query)
{
    if (buff.Effect != query.effect || buff.Source == BuffSource::RPS) return false; // the class advantage comes with the question
    if (buff.durationNumb > 0 && buff.durationLeftInBattle <= 0) return false;
    const GemType color = query.moveColor != GemType::None ? query.moveColor : query.gem;
    if (buff.Gem != GemType::None && !Overlap(buff.Gem, color)) return false;
    if (buff.Move != AbilityType::None && !Overlap(buff.Move, query.moveType)) return false;
    if (!IsMatchedGemModCondition(query.modifier, buff.ModGemType)) return false;
    return (!buff.OnlyForGemCreatedBySnowfall || query.snowfall) && (!buff.OnlyForGemCreatedBySmoke || query.smoke);
}

namespace {
struct Sum {
    float percent = 0, flat = 0;
};
}
// With a superstar, sums stop at their caps, and it learns which they were.
static Sum Add(const BuffList& buffs, const BoostQuery& query, BuffType type, WrestlerItem* capped)
{
    BuffEffectCapDataManager* caps = capped && TutorialController::IsFTUEComplete() ? &BuffEffectCapDataManager::Instance() : nullptr;
    Map<std::string, Sum> byCap;
    for (const Ptr<BuffData>& buff : buffs) {
        if (buff->Type != type || !Applies(*buff, query)) continue;
        std::string cap;
        if (caps) {
            const std::string target = BuffEffectCapDataManager::GetTarget(*buff);
            cap = type == BuffType::Buff ? BuffEffectCapDataManager::GetBuffId(buff->Effect, target)
                                         : BuffEffectCapDataManager::GetDebuffId(buff->Effect, target, buff->ParamType);
        }
        if (!byCap.Contains(cap)) byCap.Set(cap, {});
        (buff->ParamType == BuffParamType::Percent ? byCap[cap].percent : byCap[cap].flat) += buff->Value;
    }
    Sum total;
    for (auto& [id, sum] : byCap) {
        if (const Ptr<BuffEffectCapData> cap = caps ? caps->GetData(id) : nullptr) {
            float& limited = cap->CapType == BuffParamType::Percent ? sum.percent : sum.flat;
            if (limited > cap->Limit()) {
                limited = cap->Limit();
                if (!capped->effectCapDesDic.Contains(id)) capped->effectCapDesDic.Set(id, cap->FullDescription());
            }
        }
        total.percent += sum.percent;
        total.flat += sum.flat;
    }
    return total;
}

// Sums of floats such as 0.1 + 0.2 must not lift a whole number to the next one.
static float RoundUp(float value) { return float(std::ceil(RoundHalfAway(double(value), 3))); }

float BoostController::Boosted(WrestlerItem* wrestler, const BoostQuery& query, float addedPercent)
{
    const Sum gain = Add(BuffsFor(query.attacker, wrestler), query, BuffType::Buff, wrestler);
    float value = query.input * (1 + gain.percent + addedPercent) + gain.flat;
    if (!query.ignoreDamageReduction) {
        const Sum loss = Add(BuffsFor(query.defender, InRing(query.defender)), query, BuffType::Debuff, nullptr);
        value = (value - loss.flat) * (1 - std::min(loss.percent, 1.0f));
    }
    return std::max(RoundUp(value), 0.0f);
}
int BoostController::GetBoostedTotalValue(WrestlerItem* wrestler, const BoostQuery& query) { return ToInt(Boosted(wrestler, query, 0)); }

BoostEffect BoostController::GetBoostPreviewEffectR15(const BuffList& buffs, const BoostQuery& query, int, bool* reducesTurns)
{
    const Sum gain = Add(buffs, query, BuffType::Buff, nullptr);
    BoostEffect effect{.value = RoundUp(query.input * (1 + gain.percent) + gain.flat)};
    if (query.effect == BuffEffectType::GemDamage) effect.defence = Add(buffs, query, BuffType::Debuff, nullptr).percent;
    if (reducesTurns && query.modifier == GemModifier::SuperCountdown && !query.ignoreTurnReduction)
        *reducesTurns = std::any_of(buffs.begin(), buffs.end(), [](const Ptr<BuffData>& buff) { return buff->Effect == BuffEffectType::ReduceMoveSCGTurn_Self; });
    return effect;
}
BoostEffect BoostController::GetBoostEffectR15(WrestlerItem& wrestler, const BuffList& buffs, const BoostQuery& query, bool withPerks,
    std::optional<GeneratePerkDetail>& detail, int slot, bool* reducesTurns)
{
    BuffList all = buffs;
    for (const Ptr<BoostItem>& boost : GetWrestlerBoosts(wrestler, false, query.attacker == PlayerType::Opponent, nullptr, 0)) {
        const bool known = std::any_of(buffs.begin(), buffs.end(), [&](const Ptr<BuffData>& buff) { return buff->BuffID == boost->ID; });
        if (!known) all.Add(New<BuffData>(*boost));
    }
    if (withPerks) {
        auto sum = [&](BuffEffectType effect) {
            BoostQuery perk = query;
            perk.effect = effect;
            const Sum gain = Add(all, perk, BuffType::Buff, nullptr);
            return gain.percent + gain.flat;
        };
        const float own = sum(BuffEffectType::MoveGenerateBuffSelf), other = sum(BuffEffectType::MoveGenerateBuffOpp);
        if (own != 0 || other != 0) detail = GeneratePerkDetail{own != 0, own, other != 0, other};
    }
    return GetBoostPreviewEffectR15(all, query, slot, reducesTurns);
}
bool BoostController::IsBoostPreviewActiveLose(const BuffList& buffs, const BoostQuery& query)
{
    BoostQuery damage = query;
    damage.effect = BuffEffectType::GemDamage;
    return std::any_of(buffs.begin(), buffs.end(), [&](const Ptr<BuffData>& buff) { return Applies(*buff, damage); });
}

// ---- For the battle

static BoostQuery From(BoostQuery query, PlayerType side, BuffEffectType effect, float input)
{
    query.attacker = side;
    query.defender = -side;
    query.effect = effect;
    query.input = input;
    return query;
}
float BoostController::ApplyDamage(PlayerType side, float damage, int classAdvantage, BoostQuery query)
{
    return std::max(1.0f, Boosted(InRing(side), From(query, side, BuffEffectType::GemDamage, damage), float(classAdvantage) / 100));
}
float BoostController::GetWrestlerDamageBoost(WrestlerItem& wrestler, float damage, int classAdvantage, bool isOpponent, BoostQuery query)
{
    const PlayerType side = isOpponent ? PlayerType::Opponent : PlayerType::User;
    return Boosted(&wrestler, From(query, side, BuffEffectType::GemDamage, damage), float(classAdvantage) / 100);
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
    return std::max(1, GetBoostedTotalValue(InRing(side), From(query, side, BuffEffectType::GemEffectImprove, float(turns))));
}
float BoostController::ApplyInitialDropRate(WrestlerItem& wrestler, float weight, GemType color)
{
    return float(GetBoostedTotalValue(&wrestler, From({.gem = color}, PlayerType::User, BuffEffectType::StartDroprate, weight)));
}
float BoostController::ApplyCapDropRate(PlayerType side, float weight, GemType color, WrestlerItem& wrestler)
{
    return float(GetBoostedTotalValue(&wrestler, From({.gem = color}, side, BuffEffectType::Droprate, weight)));
}

int BoostController::ApplyAbilityCostReduce(const WrestlerData& wrestler, int cost)
{
    BuffList buffs;
    for (PlayerType side : {PlayerType::User, PlayerType::Opponent}) {
        const WrestlerItem* fighter = SceneFlowManager::InBattleScene() ? InRing(side) : nullptr;
        if (fighter && fighter->Form && fighter->Form->ID == wrestler.ID) buffs = GetCurrentBuffsInBattle(side).value_or(BuffList());
    }
    if (buffs.empty())
        for (const Ptr<BoostItem>& boost : legal_boosts)
            if (boost->groupID.empty() || boost->groupID == wrestler.GroupID()) buffs.Add(New<BuffData>(*boost));
    const Sum saved = Add(buffs, {.effect = BuffEffectType::MoveCostReduce, .gem = GemType::Rainbow}, BuffType::Buff, nullptr);
    return std::max(0, ToInt(RoundUp(float(cost) * (1 - saved.percent) - saved.flat)));
}

std::array<int, 4> BoostController::ApplyModifyRestrictedRandomForPreview(const BuffList& buffs, std::array<int, 4> values, const BoostQuery& query)
{
    BoostQuery wanted = query;
    wanted.effect = BuffEffectType::ModifyRestrictedRandom;
    for (const Ptr<BuffData>& buff : buffs)
        if (buff->restrictedRandomOffsets && buff->Type == BuffType::Buff && Applies(*buff, wanted))
            for (size_t i = 0; i < values.size(); ++i) values[i] = std::clamp(values[i] + (*buff->restrictedRandomOffsets)[i], 0, 7);
    return values;
}

// ---- Health

int BoostController::GetWrestlerHealthBoost(WrestlerItem& wrestler, bool max, bool isOpponent, bool useFunction)
{
    const int full = wrestler.HP();
    const int health = max ? full : std::min(useFunction ? wrestler.GetCurrentHP() : wrestler.CurrentHP, full);
    if (!max && isOpponent && health < full && PlayerInfoScript::State().IsFactionFeud) return health; // as the feud left it
    BoostQuery query = From({}, isOpponent ? PlayerType::Opponent : PlayerType::User, BuffEffectType::Health, float(health));
    query.ignoreDamageReduction = true;
    return GetBoostedTotalValue(&wrestler, query);
}
void BoostController::GetWrestlerHealthWithTrainerBuffR15(WrestlerItem& wrestler, int& current, int& maximum, bool viewOnly)
{
    maximum = wrestler.HP();
    current = viewOnly ? wrestler.CurrentHP : wrestler.GetCurrentHP();
    const BuffList buffs = TrainerDataManager::GetFilteredBuff(
        TrainerDataManager::Instance().GetActiveBuff(wrestler, TrainerDataManager::Order::OfTable), TrainerData::TrainerType::User);
    for (int* health : {&current, &maximum})
        *health = ToInt(GetBoostPreviewEffectR15(buffs, {.effect = BuffEffectType::Health, .input = float(*health)}).value);
}
