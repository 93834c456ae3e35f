/*
 * Checks the trainer table: which rows apply to a superstar at a given talent, which mentors can
 * be listed or equipped, and in which battle mode a mentor's bonus counts. Tests load rows with
 * Rows, add mentors to the owned superstars with Own, and then ask TrainerDataManager. Who trains
 * whom is held in two places, the trainee's Trainers and the mentor's traineeIds, and a test sets
 * the one it needs. The mode flags and the current book are shared state that also decides the
 * answer.
 */
#include "app/profile/GameStateData.h"
#include "battle/RulesFixture.h"
#include "campaign/Book_R46.h"
#include "campaign/PVEManager_R46.h"
#include "superstars/model/MentorItemData.h"
#include "superstars/model/Trainer.h"
#include "superstars/rows/TrainerData.h"

using TrainerType = TrainerData::TrainerType;

TEST_F(BattleRules, TiersBeginWhereABuffBeginsOrHasEnded)
{
    // Bands include both ends. A tier starts where a band starts or one past an end: coach spans
    // 15 to 17, so 18 starts a tier without it. early ends at 9 and late starts at 10, which gives
    // one tier, not two. No empty tier follows after 19, and foes is for the other side.
    Rows("TrainerDataManager", R"([{"ID": "late", "A": "SS_101", "B": 10, "C": 19}, {"ID": "early", "A": "SS_101", "B": 0, "C": 9},
        {"ID": "foes", "A": "SS_101", "B": 5, "C": 2147483647, "D": "AI"}, {"ID": "coach", "A": "SS_101", "B": 15, "C": 17, "Et": 1}])",
        "Trainer");
    TrainerDataManager& table = TrainerDataManager::Instance();
    auto written = [](const List<TrainerBuffs>& tiers) {
        std::string text;
        for (const TrainerBuffs& tier : tiers) {
            text += std::to_string(tier.Talent) + ":";
            for (const Ptr<BuffData>& buff : tier.Buffs) text += buff->BuffID + " ";
        }
        return text;
    };
    EXPECT_EQ(written(table.GetTrainerBuffList(*hero, TrainerType::User)), "0:early 10:late 15:coach late 18:late ");
    // Asking for coaches drops the tiers before 15 but keeps 18, where the coach has just gone.
    EXPECT_EQ(written(table.GetEntourageBuffList("SS_101", TrainerType::User, EntourageKind::Coach)), "15:coach late 18:late ");
    EXPECT_EQ(table.GetTrainerData(*hero, EntourageKind::Coach)->ID, "coach") << "also outside its band";
    EXPECT_FALSE(table.GetTrainerData(*hero, EntourageKind::Mentor));
}

TEST_F(BattleRules, AMentorBelowAllBandsIsListedWithItsLowest)
{
    Rows("TrainerDataManager", R"([{"ID": "high", "A": "SS_102", "B": 900000, "C": 999999, "Et": 2},
        {"ID": "low", "A": "SS_102", "B": 800000, "C": 999999, "Et": 2}])",
        "Trainer");
    TrainerDataManager& table = TrainerDataManager::Instance();
    // Owned, but below 800000, so neither band is reached yet. The row that starts lower is shown
    // although it is second in the table.
    Own("SS_1021B");
    const List<Ptr<MentorItemData>> mentors = table.GetAllMentor();
    ASSERT_EQ(mentors.Count(), 1);
    EXPECT_EQ(mentors[0]->trainerData->ID, "low");
    EXPECT_EQ(table.GetMentorData("SS_102", 950000)->ID, "high") << "of two that apply, the first of the table";
}

TEST_F(BattleRules, ATrainerHelpsOnlyWhomItsBuffsReach)
{
    const Ptr<WrestlerItem> trainer = Own("SS_1021B");
    // The hero's class is black, so Berserker_Perc helps with Black and not with Red. A row for
    // the AI side does not help the player.
    for (const auto& [buff, helps] : {std::pair(R"("E": "Gem_Dmg_Perc", "F": "Blue")", true), {R"("E": "Gem_Def_Perc")", true},
             {R"("E": "Gem_Def_Perc", "D": "AI")", false}, {R"("E": "HP_Abs", "F": "Black")", true},
             {R"("E": "HP_Abs", "F": "Loot")", false}, {R"("E": "Berserker_Perc", "F": "Black")", true},
             {R"("E": "Berserker_Perc", "F": "Red")", false}, {R"("E": "ReduceSubmissionDuration_Abs", "K": "Black")", true},
             {R"("E": "MoveGenerate_Opp_Abs", "F": "Strike")", false}, {R"("E": "Move_Dmg_Perc", "F": "Black")", true},
             {R"("E": "Move_Bleed_Perc")", false}}) {
        // The row carries just the buff of this case, so the answer shows the effect of that buff
        // alone.
        TableRows row(
            "TrainerDataManager", std::string(R"([{"ID": "t", "A": "SS_102", "C": 2147483647, "G": 0.5, )") + buff + "}]", "Trainer");
        EXPECT_EQ(TrainerDataManager::Instance().GetBuffEffectiveness(*trainer, *hero), helps) << buff;
    }
}

TEST_F(BattleRules, ACostOfBreakingAContractHasTwoPieces)
{
    // expected has two uses: -1 means that the text is refused, and it is also the amount then
    // written over the 0 set below. An unknown currency is no refusal: it leaves currency null and
    // still gives the 25.
    for (const auto& [text, isKnown, expected] : {std::tuple("SoftCurrency:25", true, 25), {"Gold:25", false, 25},
             {"SoftCurrency:x", true, 0}, {"SoftCurrency", false, -1}, {"SoftCurrency:1:2", false, -1}}) {
        Ptr<CurrencyData> currency;
        int amount = 0;
        EXPECT_EQ(TrainerData::ParseContractBreakCost(text, currency, amount), expected != -1) << text;
        EXPECT_EQ(std::pair(bool(currency), amount), std::pair(isKnown, expected)) << text;
    }
}

// None of these rows sets a lower bound. They differ in group and bonus, and coins is also tied to
// a class.
static const char* const kMentors = R"([
    {"ID": "showdown", "A": "SS_102", "C": 2147483647, "Et": 2, "E": "EM_Score_Showdown_Perc", "G": 0.25},
    {"ID": "coins", "A": "SS_103", "C": 2147483647, "Et": 2, "E": "EM_Currency_Perc", "F": "VSC", "K": "Red"},
    {"ID": "boss", "A": "SS_104", "C": 2147483647, "Et": 2, "E": "EM_Currency_Perc", "F": "BossShopCurrency"}])";

TEST_F(BattleRules, AMentorCountsInItsKindOfBattle)
{
    Rows("TrainerDataManager", kMentors, "Trainer");
    TrainerDataManager& table = TrainerDataManager::Instance();
    for (const auto& [mentor, mode, counts] : {std::tuple("showdown", BattleMode::PvP, true), {"showdown", BattleMode::Stipulation, false},
             {"coins", BattleMode::PvP, true}, {"coins", BattleMode::FactionBoss, false}, {"boss", BattleMode::FactionBoss, true},
             {"boss", BattleMode::PvE, false}, {"boss", BattleMode(5), false}})
        EXPECT_EQ(table.CanMentorAffectCurrentMatch(*hero, *table.GetData(mentor), mode), counts) << mentor << int(mode);
    // The mode would allow coins, as the loop above shows. This call also looks at the class, and
    // the hero is not red.
    EXPECT_FALSE(table.CanGainMentorBonus(*hero, *table.GetData("coins"), BattleMode::PvP)) << "for another class";

    const Ptr<WrestlerItem> mentor = Own("SS_1021B");
    hero->Trainers = List<Ptr<Trainer>>(5);
    // The mentor sits in the last of five places, and PlayerWrestlers has a null in its middle, so
    // the sum must step over gaps.
    hero->Trainers[4] = New<Trainer>("SS_1021B", 0, true, false);
    PlayerInfoScript::State().PlayerWrestlers = {hero, nullptr, foe};
    EXPECT_EQ(table.GetMentorBonus(TrainerData::MentorBoostType::ShowdownScore), 0);
    PlayerInfoScript::State().IsPVP = true;
    EXPECT_EQ(table.GetMentorBonus(TrainerData::MentorBoostType::ShowdownScore), 0.25f);
    EXPECT_EQ(table.GetMentorBonusInBattle(TrainerData::MentorBoostType::ShowdownScore), 0);

    EXPECT_TRUE(table.HaveEligibleMentorForPrematch(*foe, {hero, foe}));
    mentor->traineeIds = {std::string(hero->Form->ID)};
    EXPECT_FALSE(table.HaveEligibleMentorForPrematch(*foe, {hero, foe})) << "the only one is needed by the partner";
}

TEST_F(BattleRules, AMentorForTheCurrencyOfTheBookNeedsNoChapter)
{
    Rows("TrainerDataManager", kMentors, "Trainer");
    const Ptr<TrainerData> mentor = TrainerDataManager::Instance().GetData("coins");
    EXPECT_FALSE(TrainerDataManager::CanMentorAffectCurrentMatch(*hero, *mentor, BattleMode::Stipulation));

    // The campaign outlives this test, so the book and the current name are put back at the end.
    // The name goes first, so that it does not point to a removed book. The check before that is
    // an EXPECT, which does not return early and so cannot skip these steps.
    PVEManager_R46& campaign = PlayerInfoScript::Books();
    const Ptr<Book_R46> book = New<Book_R46>();
    book->RewardCurrency = "VSC";
    campaign.newPveDataR46->Books.Set("coins", book);
    const std::string before = std::exchange(campaign.currentBook, "coins");
    EXPECT_TRUE(TrainerDataManager::CanMentorAffectCurrentMatch(*hero, *mentor, BattleMode::Stipulation));
    campaign.currentBook = before;
    campaign.newPveDataR46->Books.Remove("coins");
}

TEST_F(BattleRules, MentorsToEquipBeginWithThePresentOne)
{
    Rows("TrainerDataManager", kMentors, "Trainer");
    const Ptr<WrestlerItem> weak = Own("SS_1021B"), strong = Own("SS_1043G");
    // Asked anew on each call, because a change of traineeIds changes the order: strong leads
    // until weak trains the hero.
    const auto first = [&] { return TrainerDataManager::Instance().GetAllMentorCanEquip(*hero, false)[0]->wrestler; };
    EXPECT_EQ(first(), strong);
    weak->traineeIds = {std::string(hero->Form->ID)};
    EXPECT_EQ(first(), weak);
}

TEST_F(BattleRules, MentorsAreListedOnce)
{
    Rows("TrainerDataManager", kMentors, "Trainer");
    TrainerDataManager& table = TrainerDataManager::Instance();
    const Ptr<WrestlerItem> mentor = Own("SS_1041B");
    Own("SS_1031B");
    const List<Ptr<MentorItemData>> all = table.GetAllMentor();
    // Three rows give three entries, the two owned ones first and the one for SS_102, which is not
    // owned, last.
    ASSERT_EQ(all.Count(), 3);
    EXPECT_EQ(all[0]->wrestler, mentor);
    EXPECT_EQ(all[2]->mentorState, MentorState::NotAvailable);
    EXPECT_FALSE(table.CheckNewMentor());
    EXPECT_EQ(table.GetAllMentorCanEquip(*hero, false).Count(), 1) << "owned, and for its class";
    EXPECT_TRUE(table.GetAllMentorForPrematch(*hero).empty());
    // The foe's group has no mentor row, and all[1] is the coins mentor, meant for another class,
    // so one of the three remains.
    EXPECT_EQ(table.GetMentorListToEquip(*hero, {foe, all[1]->wrestler, mentor}), List<Ptr<WrestlerItem>>{mentor});
    EXPECT_TRUE(table.IsDeployedMentorData("MaleSet"));
    EXPECT_FALSE(table.IsDeployedMentorData(""));
}
