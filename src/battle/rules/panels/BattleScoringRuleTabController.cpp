#include "battle/rules/panels/BattleScoringRuleTabController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/panels/BattleRuleRow.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/text/Fraction.h"
#include "ui/text/Percent.h"

DESCRIBE(BattleScoringRuleTabController) { FIELDS(list, headingPattern, rowPattern) }

static Ptr<Quest_R46> QuestOf(const Chapter_R46& chapter, std::string_view id)
{
    if (const Ptr<QuestData>& active = PlayerInfoScript::State().CurrentActiveQuest; id.empty() && active) id = active->ID;
    const Ptr<Quest_R46> quest = chapter.FindQuest(id);
    return quest || chapter.Quests.empty() ? quest : chapter.Quests.front();
}

static std::string Number(int value) { return ZQXLocalization::GetFormattedNumber(value); }

void BattleScoringRuleTabController::Populate(const Chapter_R46& chapter, std::string_view questID)
{
    ClearLines(*list);
    const Ptr<Quest_R46> quest = QuestOf(chapter, questID);
    if (!quest) return;
    const BattleScore score(
        chapter, *quest, PVEUtils_R46::GetChapterProgressById(chapter.ChapterID, PlayerInfoScript::Player().GameDifficulty));

    AddLine(headingPattern, list).SetText(ZQXLocalization::Get("!!SCORE_PAGE_RULES"));
    for (const auto& [id, method] : score.BattleScoreDict) {
        const BattleScoreData& rule = *method->Form;
        BattleRuleRow& row = AddLine(rowPattern, list);
        row.Show(BattleScoreManager::GetMethodTitle(rule), "+" + Number(method->Score()));
        row.ShowShape(rule.isUniversal ? "Plus" : "Gem", rule.Color());
    }

    AddLine(headingPattern, list).SetText(ZQXLocalization::Get("!!SCORE_PAGE_GOALS"));
    for (int star = 1; float share : chapter.ScoringStar) {
        const int points = RoundUpBoosted(RoundHalfAway(share, 6) * score.maxScore);
        AddRow("Star", ZQXLocalization::Fill("!!SCORE_PAGE_STAR", star++), Number(points));
    }
    AddRow("Trophy", ZQXLocalization::Get("!!SCORE_PAGE_MAXIMUM"), Number(score.maxScore));
    AddRow("Coin", ZQXLocalization::Get("!!SCORE_PAGE_REWARD"), Number(score.maxCurrencyWin));
    if (score.enforcerRewardBoostVal > 0)
        AddRow("People", ZQXLocalization::Get("!!R49_ENFORCER_BONUS"),
            "+" + Fraction(score.enforcerRewardBoostVal * 100, "0.##") + PercentSign());
}

void BattleScoringRuleTabController::AddRow(std::string_view shape, std::string_view title, std::string_view value)
{
    BattleRuleRow& row = AddLine(rowPattern, list);
    row.Show(title, value);
    row.ShowShape(shape, GemType::Yellow);
}
