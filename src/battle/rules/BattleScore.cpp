/*
 * Counts how often each rule has scored and turns the counts into points. The constructor gathers
 * the rules with their enforcers' boosts, ApplyScore_R50 raises a count and tells the HUD, and the
 * totals are worked out anew on each call. A rule's boost goes into the price of a single score,
 * while the mentor bonus is applied once, to the sum.
 */
#include "battle/rules/BattleScore.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/BuffData.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/Chapter_R46.h"
#include "engine/core/Numbers.h"
#include "superstars/rows/TrainerData.h"

// Rounding the share first strips the noise of the float: 0.1f is really about 0.10000000149,
// which would lift 100 points slightly above 110 before they are rounded up.
static int Raised(int points, float share) { return RoundUpBoosted(points * (1 + RoundHalfAway(share, 6))); }

BattleScoreItem::BattleScoreItem(Ptr<BattleScoreData> row, float boost, List<Ptr<WrestlerItem>> enforcers)
    : Form(std::move(row)), BoostVal(boost), wrestlers(std::move(enforcers))
{
}

int BattleScoreItem::Score() const { return Raised(Form->Point, BoostVal); }
// Multiplies the already rounded price: 100 points with a boost of 0.25 make 125, and a count of 3
// makes 375.
int BattleScoreItem::TotalPoint() const { return ToInt(double(Count) * Score()); }
int BattleScoreItem::TotalPointNoBoost() const { return ToInt(double(Count) * Form->Point); }

BattleScore::BattleScore(const Chapter_R46& chapter, const Quest_R46& quest, Ptr<ChapterProgress_R46> progress)
    : isActiveScoringRule(chapter.ActiveScoring), maxScore(quest.MaxScore), maxCurrencyWin(quest.MaxRewardWin), newChapterProgress(progress)
{
    Map<std::string, BoostByEnforcer> boosts;
    if (progress) {
        progress->GetEnforcerSlots(chapter.EnforcerSlots);
        boosts = progress->ScoreBoostByEnforcers();
        enforcerRewardBoostVal = progress->RewardBoost();
        if (const Ptr<QuestProgress_R46> played = progress->Quests.Get(quest.QuestID)) lastBestScore = played->Best;
    }
    auto add = [&](const Ptr<BattleScoreData>& rule) {
        const BoostByEnforcer boost = boosts.Get(rule->ID);
        // The first entry stays, so a universal rule that the chapter also lists is counted once.
        if (!BattleScoreDict.Contains(rule->ID)) BattleScoreDict.Set(rule->ID, New<BattleScoreItem>(rule, boost.boost, boost.wrestlers));
    };
    BattleScoreDataManager& rules = BattleScoreDataManager::Instance();
    for (const std::string& id : chapter.ScoringRules)
        if (const Ptr<BattleScoreData> rule = rules.GetData(id)) add(rule);
    for (const Ptr<BattleScoreData>& rule : rules.GetDatabase())
        if (rule->isUniversal) add(rule);
}

void BattleScore::ApplyScore_R50(std::string_view methodID, int count)
{
    const Ptr<BattleScoreItem> method = BattleScoreDict.Get(methodID);
    if (!method) return;
    method->Count = ToInt(double(method->Count) + count);
    // The HUD gets only what this step adds, with the rule's boost but without the mentor bonus.
    if (const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance())
        hud->AddScore(ToInt(double(count) * method->Score()), method->Form->isUniversal);
}

int BattleScore::TotalPointWithoutMentorBonus() const
{
    double total = 0;
    for (const auto& [id, method] : BattleScoreDict) total += method->TotalPoint();
    return ToInt(total);
}

int BattleScore::TotalPoint() const
{
    return Raised(TotalPointWithoutMentorBonus(), TrainerDataManager::Instance().GetMentorBonusForStipulation());
}
