#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/SuperstarFixture.h"

class GemTables : public Superstars {
protected:
    LKGame_R50& StartBattle()
    {
        LKGame_R50& battle = SceneObject::Make("battle").AddComponent<LKGame_R50>();
        for (PlayerType side : {PlayerType::User, PlayerType::Opponent}) {
            battle.Players.Add(PlayerState::Create(side, int(side), true));
            battle.Players.back()->Wrestler = Make(side == PlayerType::User ? "SS_1011B" : "SS_1021B");
        }
        battle.AllPlayers = battle.Players;
        return battle;
    }
};

TEST_F(GemTables, WeightsHaveBonusesInBattleAlone)
{
    ExpectError("Mauve");
    TableRows badges("BadgeDataManager",
        R"([{"BadgeID": "magnet", "EffectScript1": "GemWeight", "EffectType1": "Red", "EffectMax1": 2, "ScriptType1": "GemWeight"}])");
    TableRows gems("GemDataManager", R"([{"GemID": "m", "BlockColor": "Mauve"}, {"GemID": "r", "BlockColor": "Red", "NormalWeight": 30},
        {"GemID": "r2", "BlockColor": "Red", "NormalWeight": 1}])");
    GemDataManager& table = GemDataManager::Instance();
    EXPECT_FALSE(table.GetData("m")) << "a bad row costs itself alone";
    const Ptr<GemData> red = table.GetDataByGemType(GemType::Red);
    red->SetAlternatedWeight(20);
    table.SetWeightBonusPercentage(GemType::Red, 50);
    EXPECT_EQ(red->NormalWeight(), 30);

    LKGame_R50& battle = StartBattle();
    EXPECT_EQ(red->NormalWeight(), 45);
    EXPECT_EQ(red->AlternatedWeight(), 35);
    table.AddWeightBonusPercentage(GemType::Red, -250);
    EXPECT_EQ(red->NormalWeight(), 0);
    table.ClearWeightBonus(GemType::Red);
    battle.Players[1]->BadgeSet = {nullptr, New<BadgeItem>("magnet", 1)};
    EXPECT_EQ(red->NormalWeight(), 32);
}

TEST_F(GemTables, AModifierKnowsWhomItAffects)
{
    const struct {
        AffectedPlayer affected;
        std::array<const char*, 3> pictures; // for the owners -1, 0 and 1
        std::array<bool, 3> affectsPlayer;
    } cases[] = {
        {AffectedPlayer::Both, {"a3", "a3", "a3"}, {true, true, true}},
        {AffectedPlayer::Owner, {"", "a3", "b"}, {false, true, false}},
        {AffectedPlayer::Opponent, {"", "b", "a3"}, {false, false, true}},
        {AffectedPlayer::Custom, {"", "a3", ""}, {false, true, true}},
    };
    GemModifierData modifier;
    modifier.TexturePath1 = "a<multiplier>";
    modifier.TexturePath2 = "b";
    for (const auto& c : cases) {
        modifier.affectedPlayer = c.affected;
        for (int owner = -1; owner <= 1; ++owner) {
            EXPECT_EQ(modifier.GetTexturePath(owner, 3), c.pictures[size_t(owner + 1)]) << NameOf(c.affected) << owner;
            EXPECT_EQ(modifier.AffectsPlayer(0, owner), c.affectsPlayer[size_t(owner + 1)]) << NameOf(c.affected) << owner;
        }
    }

    ExpectError("Everybody");
    TableRows rows("GemModifierDataManager",
        R"([{"GemModifierID": "Trap", "AffectedPlayer": "Everybody"}, {"GemModifierID": "Blast", "ValidGemIDs": " RED_GEM,,BLUE_GEM "}])");
    EXPECT_FALSE(GemModifierDataManager::Instance().GetData("Trap"));
    const Ptr<GemModifierData> blast = GemModifierDataManager::Instance().GetData("Blast");
    EXPECT_TRUE(blast->IsValidGemType(GemType::Blue));
    EXPECT_FALSE(blast->IsValidGemType(GemType::Green));
    EXPECT_FALSE(blast->IsValidGemType(GemType::Rainbow));
}

TEST_F(GemTables, DescriptionsReadTheGemOnTheBoard)
{
    TableRows scripts("TriggerScriptDataManager", R"([{"ID": "boom", "A1": "Boom", "B2": "10", "B3": "30"},
        {"ID": "echo", "A1": "<GetTriggerScriptParam(GemModifierParam2,Description)><GetTriggerScriptParam(GemModifierParam2,Description)>"}])",
        "AbilityTriggerScript");
    PZGameBlockUI_R50& gem = SceneObject::Make("gem").AddComponent<PZGameBlockUI_R50>();
    gem.ownerPlayerIndex = 1;
    gem.counter = 3;
    gem.originalModGemStrength = 5;
    gem.gemModifierParam1 = std::string("boom");
    gem.gemModifierParam2 = std::string("echo");
    const GemModifierData modifier;
    EXPECT_EQ(modifier.ParseDescription(gem, "<Counter>", 0), "<Counter>") << "outside a battle";

    const LKGame_R50& battle = StartBattle();
    auto script = [](const std::string& names) { return "<GetTriggerScriptParam(" + names + ")>"; };
    const std::string error = "[GetTriggerScriptParam error - ";
    const std::pair<std::string, std::string> cases[] = {
        {"<Counter> <GemModifierParam1> <InterpolatedParams>", "3(5) boom <InterpolatedParams>"},
        {"<OwnerWrestlerName>", battle.Players[1]->Wrestler->Form->Name()},
        {script("GemModifierParam1, val2") + " of " + script("GemModifierParam1,TriggerMaxVal2"), "20 of 30"},
        {script("GemModifierParam1,Description"), "Boom"},
        {script("GemModifierParam2,Description") + "!", "!"},
        {script("GemModifierParam1"), error + "too few parameters (requires 2)]"},
        {script("GemModifierParam3,val1"), error + "invalid parameter 1: GemModifierParam3]"},
        {script("GemModifierParam1,TriggerMinVal7"), error + "invalid parameter 2: TriggerMinVal7]"},
        {")>" + script("GemModifierParam1,val2"), ")>" + script("GemModifierParam1,val2")},
    };
    for (const auto& [text, result] : cases) EXPECT_EQ(modifier.ParseDescription(gem, text, 0.5f), result) << text;

    gem.gemModifierParam2 = SuperCountdownParameter{.onTurnTriggerScript = "boom"};
    EXPECT_EQ(modifier.ParseDescription(gem, script("GemModifierParam3,TriggerMaxVal2") + script("GemModifierParam2,val2"), 0), "30");
}
