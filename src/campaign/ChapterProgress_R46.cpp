#include "battle/rules/BattleScoreData.h"
#include "battle/rules/EnforcerSlot.h"
#include "campaign/Book_R46.h"

float ChapterProgress_R46::RewardBoost() const
{
    float boost = 0;
    for (const Ptr<EnforcerSlot>& slot : EnforcerSlots)
        if (slot->FinalBoost() > 0 && slot->FinalBoostType() != 0) boost += slot->FinalBoost();
    return boost;
}

Map<std::string, BoostByEnforcer> ChapterProgress_R46::ScoreBoostByEnforcers() const
{
    Map<std::string, BoostByEnforcer> boosts;
    for (const Ptr<EnforcerSlot>& slot : EnforcerSlots) {
        if (slot->FinalBoost() <= 0 || slot->FinalBoostType() != 0) continue;
        for (const Ptr<BattleScoreData>& rule : slot->Form->GetBattleScores()) {
            BoostByEnforcer& sum = boosts.Make(rule->ID);
            sum.boost += slot->FinalBoost();
            sum.wrestlers.Add(slot->equippedWrestler);
        }
    }
    return boosts;
}
