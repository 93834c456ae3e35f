#include "battle/rules/BuffData.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "localserver/battle/BattleSetup.h"
#include "localserver/battle/Match.h"
#include "localserver/SampleContent.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

struct Damage {
    int ofThree = 0; // red gems, to the opponent
    int told = 0;    // of one, on the superstar's page
};
static Damage Hit(const std::string& plates)
{
    static const SampleContent content;
    const auto superstar = [](const char* id) { return ValueMap{{"ID", id}, {"Level", 3}, {"Loadout", ValueList{"JawJab"}}}; };
    const Value battle = ValueMap{{"randomSeed", 7}, {"playerWrestlersList", ValueList{superstar("SS_1011B")}},
        {"opponentWrestlersList", ValueList{superstar("SS_1021B")}}, {"currentBeltRuneBuffDict", ValueMap{{"SS_1011B", plates}}}};
    BattleServer::Match match(content, battle, BattleServer::BattleSetup::Read(R"({"board": ["KRBGYPKR", "BGYPKRBG", "YPKRBGYP", "KRBGYPKR",
        "BGYPKRBG", "YPKRBGYP", "KRBGYPKR", "RRGRKRBG"]})"));
    Damage damage;
    const BattleServer::Frame begin = match.Begin();
    for (const BattleAction& action : begin.data.battleaction())
        for (const BattleStep& step : action.battlestep())
            if (Steps(step.step()) == Steps::GetPlayerStats && step.data().starts_with("0,"))
                damage.told = std::atoi(Split(step.data(), ',')[2].c_str()); // after the side and black ones
    match.Answer(UserActions::SwapGems, "2,7,3,7");
    damage.ofThree = match.InRing(BattleServer::kOpponent).maximum - match.InRing(BattleServer::kOpponent).health;
    return damage;
}

TEST(PlatesInBattle, HitAsMuchHarderAsTheySay)
{
    TestRun run;
    LoadSampleTables();
    const RuneItem_R39 plate(Json::Parse(R"({"Level": 15, "Star": 2, "PriEffID": "Effect_Gem", "SecEffIDs": ["Effect_Gem:1:0.1"]})"));
    std::string plates;
    double promised = 1;
    for (const Ptr<BuffData>& buff : plate.data->GetBuffDatas(plate.Level, plate.Type, plate.ID)) {
        plates += Format("{0}0,{1},{2},", plates.empty() ? "" : ";", buff->BuffID, buff->Value);
        const std::string text = plate.data->PrimaryEffect()->ValueText(buff->Value); // "+12%"
        promised += std::atof(text.c_str() + 1) / 100;
    }
    EXPECT_GT(promised, 1.1);
    const Damage plain = Hit(""), more = Hit(plates);
    ASSERT_GT(plain.ofThree, 0);
    EXPECT_NEAR(more.ofThree, plain.ofThree * promised, plain.ofThree * 0.02 + 3); // the damage of each gem is rounded
    EXPECT_NEAR(more.told, plain.told * promised, 1.5);
}
