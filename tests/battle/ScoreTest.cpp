#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/EnforcerSlot.h"
#include "battle/RulesFixture.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/Chapter_R46.h"
#include "engine/scene/SceneObject.h"

TEST_F(BattleRules, AnEnforcerGivesWhatItQualifiesFor)
{
    EnforcerSlot slot("Enforcer_Striker", -1, {.BaseBuff = 0.1f, .EnhancedBuff = 0.3f});
    const struct {
        Ptr<WrestlerItem> enforcer;
        int difficulty;
        float boost;
    } cases[] = {{nullptr, 0, 0}, {foe, 0, 0}, {Own("SS_1021G"), 0, 0.1f}, {hero, 0, 0.3f}, {hero, 2, 0.1f}};
    for (const auto& [enforcer, difficulty, boost] : cases) {
        slot.equippedWrestler = enforcer;
        slot.Diff = difficulty;
        EXPECT_EQ(slot.FinalBoost(), boost);
    }
    slot.SetEnforcerData(slot.Form, hero->Talent());
    EXPECT_TRUE(slot.isEnhancedBoostActive());
    EXPECT_EQ(EnforcerSlotDataManager::Instance().GetData("Enforcer_Striker")->boosts.BaseBuff, 0) << "the chapter has a copy";

    for (const auto& [name, rules] : {std::pair("Destroyer", 3), {"GemDestroyed", 2}, {"Score_Doubles", 1}, {"", 0}})
        EXPECT_EQ(EnforcerSlotData{.boosts = {name}}.GetBattleScores().Count(), rules) << name;
}

TEST_F(BattleRules, StepsOfTheServerAddUpToTheScore)
{
    const auto progress = New<ChapterProgress_R46>();
    for (const EnforcerSlotData::Boosts& boosts :
        {EnforcerSlotData::Boosts{"Score_RedGems", 0.1f, 0, 0.1f, 0}, {"GemDestroyed", 0.2f, 0, 0.2f, 0}, {"", 0.05f, 1, 0.05f, 1}}) {
        progress->EnforcerSlots.Add(New<EnforcerSlot>("Enforcer_Striker", "SS_101", -1));
        progress->EnforcerSlots.back()->SetEnforcerData(EnforcerSlot("Enforcer_Striker", -1, boosts).Form, -1);
    }
    Chapter_R46 chapter;
    chapter.ScoringRules = {"Score_RedGems", "Unknown"};
    const Ref<BattleScoreManager> scores = SceneObject::Make("scores").AddComponent<BattleScoreManager>();
    const auto score = scores->currentBattleScore = New<BattleScore>(chapter, Quest_R46(), progress);
    EXPECT_EQ(score->enforcerRewardBoostVal, 0.05f);

    int answered = 0;
    const List<std::string> steps{"Score_RedGems,2", "Score_RedGems, 1", "Score_Win,1", "Score_Doubles,5", "Score_Win", "Score_Win,x", ""};
    for (const std::string& step : steps) scores->ApplyScore_R50(step, [&] { answered++; });
    EXPECT_EQ(answered, steps.Count()) << "the battle waits for each";
    const BattleScoreItem& red = *score->BattleScoreDict["Score_RedGems"];
    EXPECT_EQ(red.Score(), 20) << "15 and 30 %, rounded up";
    EXPECT_EQ(red.TotalPointNoBoost(), 45);
    EXPECT_EQ(red.wrestlers.Count(), 2);
    EXPECT_EQ(score->TotalPoint(), 160);

    BeginBattle();
    EXPECT_FALSE(scores->currentBattleScore) << "the next battle is none for points";
}

TEST_F(BattleRules, ScoringRulesAreReadLeniently)
{
    Rows("BattleScoreDataManager", R"([{"ID": "a", "Rule": "GemModCreated", "GemModifierParam": "STRIKE", "Universal": 2},
        {"ID": "a"}, {"Group": "Dancer", "Rule": "Dance", "GemColorParam": "Pink"}])",
        "BattleScore");
    BattleScoreDataManager& rules = BattleScoreDataManager::Instance();
    EXPECT_EQ(rules.GetDataCount(), 3);
    EXPECT_EQ(rules.GetData("a")->GemModifierParam, GemModifier::Strike);
    EXPECT_TRUE(rules.GetData("a")->IsMeetRequirementForRosterFilter());
    EXPECT_FALSE(rules.GetData("")->Group);
    EXPECT_FALSE(rules.GetData("")->IsMeetRequirementForRosterFilter());
    EXPECT_EQ(BattleScoreManager::GetMethodTitle(*rules.GetData("")), "");
}
