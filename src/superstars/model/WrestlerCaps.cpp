#include "battle/BattleReports.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/BuffEffectCapData.h"
#include "battle/rules/GemData.h"
#include "battle/rules/RPS.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "factions/boss/BossBreakerItem.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"
#include <cmath>

// Before a battle, screens mark superstars whose boosts reach a cap. To find out, stats, gem weights and moves go through the
// boosts just as in battle. Their results are dropped: the boosts themselves note in effectCapDesDic which caps they meet.

void WrestlerItem::UpdateWrestlerInfoBeforeCap(bool isOpp)
{
    effectCapDesDic.clear();
    UpdateHealthInfo(isOpp);
    UpdateGemInfoCap(isOpp);
    UpdateMoveCap(isOpp);
    UpdateRainbowCap();
    UpdateDebuffAndModGemCap(isOpp);
}

// The quest whose battle is being prepared.
static Ptr<QuestData> PreparedQuest()
{
    const Ref<PVEPrepScreenController> screen =
        UIManager::HasInstance() ? UIManager::Instance()->TryGetScreen<PVEPrepScreenController>() : nullptr;
    return screen ? screen->m_Quest : nullptr;
}

void WrestlerItem::UpdateGemInfoCap(bool isOpp)
{
    BoostController& boosts = *BoostController::Instance();
    const PlayerType side = isOpp ? PlayerType::Opponent : PlayerType::User;
    const Ptr<EraAndStableData>& firstStable = Form->Stables()[0];
    const int advantage = HasRPSAdvantage && firstStable ? ToInt(RPSDataManager::Instance().GetRPSBonus(firstStable->ID)) : 0;
    const Ptr<QuestData> quest = isOpp ? PreparedQuest() : nullptr;
    for (GemType color : kColors) {
        WrestlerStat stat = StatOfColor(color);
        float damage = std::max(0.0f, float(GetStat(stat)) + CalculateStatBonus(*this, stat));
        if (quest) damage = std::ceil(damage * QuestLoadoutData::FactorOf(*this, quest, stat));
        boosts.GetWrestlerDamageBoost(*this, damage, advantage, isOpp, {.gem = color});
    }
    for (GemType type : All<GemType>()) {
        Ptr<GemData> row = type == GemType::Rainbow ? nullptr : GemDataManager::Instance().GetDataByGemType(type);
        if (!row) continue;
        float weight = float(row->NormalWeight());
        boosts.ApplyInitialDropRate(*this, weight, type);
        boosts.ApplyCapDropRate(side, weight, type, *this);
    }
}

void WrestlerItem::UpdateMoveCap(bool isOpp)
{
    BoostController& boosts = *BoostController::Instance();
    const PlayerType side = isOpp ? PlayerType::Opponent : PlayerType::User;
    const std::optional<BuffList> buffs = boosts.GetPreviewBuffs(side, Form->GroupID());
    if (!buffs) return;
    auto forEachMove = [&](int pass, auto visit) {
        for (const Ptr<AbilityItem>& move : AbilitySet) {
            if (move && move->Form) visit(*move);
            else
                LKAnalyticsManager::TrackBattleActionEvent(
                    "nre_in_game", Format("WrestlerItem.UpdateMoveCap{0}: wID:{1} - isOpp: {2}", pass, Form->ID, isOpp ? "True" : "False"));
        }
    };
    forEachMove(1, [&](AbilityItem& move) { PreviewMoveEffect(move, isOpp, &*buffs); });

    BuffEffectCapDataManager& caps = BuffEffectCapDataManager::Instance();
    const Ptr<BuffEffectCapData> cap = caps.GetStartChargeCapData();
    forEachMove(2, [&](AbilityItem& move) {
        GemType color = move.Form->CType();
        int cost = boosts.ApplyAbilityCostReduce(*Form, move.Cost1());
        int start =
            boosts.GetBoostedTotalValue(this, {.attacker = side, .defender = -side, .effect = BuffEffectType::StartCharge, .gem = color});
        if (!cap || !TutorialController::IsFTUEComplete()) return;
        std::string id = BuffEffectCapDataManager::GetBuffId(BuffEffectType::StartCharge, NameOf(color));
        if (float(start) / float(cost) * 100 > caps.GetStartChargeCapValue() && !effectCapDesDic.Contains(id))
            effectCapDesDic.Set(id, cap->FullDescription());
    });
}

void WrestlerItem::UpdateRainbowCap()
{
    const Map<std::string, std::string> recorded = effectCapDesDic; // it grows meanwhile
    for (const auto& [id, description] : recorded) BuffEffectCapDataManager::Instance().SetBuffRainbowAndNoneCap(*this, id);
}

void WrestlerItem::UpdateDebuffAndModGemCap(bool isOpp)
{
    const std::optional<BuffList> buffs =
        BoostController::Instance()->GetPreviewBuffs(isOpp ? PlayerType::Opponent : PlayerType::User, Form->GroupID());
    if (!buffs) return;
    Map<std::string, float> sums;
    for (const Ptr<BuffData>& buff : *buffs) {
        std::string target = BuffEffectCapDataManager::GetTarget(*buff);
        if (buff->Type == BuffType::Debuff)
            sums.Make(BuffEffectCapDataManager::GetDebuffId(buff->Effect, target, buff->ParamType)) += buff->Value;
        else if (buff->ModGemType != GemModifier::None) sums.Make(BuffEffectCapDataManager::GetBuffId(buff->Effect, target)) += buff->Value;
    }
    for (const auto& [id, sum] : sums) {
        Ptr<BuffEffectCapData> cap = BuffEffectCapDataManager::Instance().GetData(id);
        if (!cap || effectCapDesDic.Contains(id)) continue;
        float limit = cap->CapType == BuffParamType::Percent ? cap->CapValue / 100 : cap->CapValue;
        if (sum > limit) effectCapDesDic.Set(id, cap->FullDescription());
    }
}

void WrestlerItem::UpdateBossBreaker(std::string_view bossBreakerID, int level)
{
    for (const Ptr<BossBreakerItem>& breaker : BossBreakerSet)
        if (breaker->GetID() == bossBreakerID) breaker->UpdateLevel(level);
}
void WrestlerItem::EquipBossBreaker(std::string_view bossBreakerID)
{
    Ptr<BossBreakerItem> breaker = BossBreakerSet.Find([&](const Ptr<BossBreakerItem>& one) { return one->GetID() == bossBreakerID; });
    if (breaker) equipedBossBreaker = breaker;
}
