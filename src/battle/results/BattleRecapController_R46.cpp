#include "battle/results/BattleRecapController_R46.h"

#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/panels/BattleRuleRow.h"
#include "campaign/Chapter_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/text/Percent.h"

static const ScreenFacts s_facts(
    "frontEnd_battle_recap_r46", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(BattleRecapController_R46)
{
    TEMPLATE("Prefabs/frontEnd_battle_recap_r46");
    FIELDS(title, headingPattern, list, rowPattern)
}

static std::string Number(int value) { return ZQXLocalization::GetFormattedNumber(value); }

Routine BattleRecapController_R46::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool won = info && info->TryGet<int>("win") != 0;
    Write(title, ZQXLocalization::Get(won ? "!!BATTLE_RECAP_WON" : "!!BATTLE_RECAP_LOST"));
    if (BattleScoreManager::Score()) Populate();
    else UIManager::Instance()->QueuePop<BattleRecapController_R46>(); // nothing was counted
    return UIScreen::PushRoutine(std::move(info));
}

// What a method has scored, and who has raised it.
static std::string Describe(const BattleScoreItem& method)
{
    std::string helpers;
    for (const Ptr<WrestlerItem>& one : method.wrestlers)
        if (one && one->Form) helpers += (helpers.empty() ? "" : ", ") + ZQXLocalization::Get(one->Form->Name());
    const std::string name = BattleScoreManager::GetMethodTitle(*method.Form);
    return helpers.empty() || method.BoostVal <= 0
               ? name
               : Format("{0} (+{1}{2}: {3})", name, Fraction(method.BoostVal * 100, "0.##"), PercentSign(), helpers);
}

void BattleRecapController_R46::Populate()
{
    ClearLines(*list);
    const Ptr<BattleScore> score = BattleScoreManager::Score();
    for (const auto& [id, method] : score->BattleScoreDict) {
        const BattleScoreData& rule = *method->Form;
        BattleRuleRow& row = AddLine(rowPattern, list);
        row.Show(Describe(*method), Format("{0} x {1}", method->Count, Number(method->Score())));
        row.ShowShape(rule.isUniversal ? "Plus" : "Gem", rule.Color());
    }
    AddRow("Trophy", ZQXLocalization::Get("!!BATTLE_RECAP_TOTAL"), Number(score->TotalPoint()));

    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapter();
    if (!chapter || chapter->ScoringStar.empty()) return;
    AddLine(headingPattern, list).SetText(ZQXLocalization::Get("!!SCORE_PAGE_GOALS"));
    for (int star = 1; const float share : chapter->ScoringStar)
        AddRow(
            "Star", ZQXLocalization::Fill("!!SCORE_PAGE_STAR", star++), Number(RoundUpBoosted(RoundHalfAway(share, 6) * score->maxScore)));
}

void BattleRecapController_R46::AddRow(std::string_view shape, std::string_view name, std::string_view value)
{
    BattleRuleRow& row = AddLine(rowPattern, list);
    row.Show(name, value);
    row.ShowShape(shape, GemType::Yellow);
}
