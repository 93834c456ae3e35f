/*
 * Builds the superstars a player meets, from campaign loadouts, server records or a plain list of
 * moves, and checks the stats, moves and trainers they end up with. Other tests read what
 * SaveToDictR50 tells a battle about a superstar, which depends on flags and the quest in the
 * shared GameStateData. Table rows are put in place before the objects that read them are made.
 * The constructor of the fixture adds a BoostController to the scene for all tests.
 */
#include "app/profile/GameStateData.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BossAttributeData.h"
#include "battle/rules/StatScalingData.h"
#include "campaign/CampaignRows.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/core/Json.h"
#include "factions/boss/BossBreakerItem.h"
#include "pvp/LKOpponentWrestlerData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/Trainer.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/SuperstarFixture.h"

class Opponents : public Superstars {
protected:
    Opponents() { SceneObject::Make("boosts").AddComponent<BoostController>(); }
    // Badges have the same shape as cards, an ID and a level, so this makes both.
    static Ptr<LKOpponentItemInfo> Card(std::string id, int level)
    {
        return New<LKOpponentItemInfo>(LKOpponentItemInfo{std::move(id), level});
    }
};

TEST_F(Opponents, FoesOfTheCampaignAreScaled)
{
    // SS_1111B at its first level: 900 health, 33 red damage, three moves.
    TableRows scaling("StatScalingDataManager_R46", R"([{"ID": "tough", "MaxHP": "101", "GemDmg": "0,10%,0,0,0,0,0,2", "GemDodge": "0",
        "MoveDmg": "0,50%,0,0,0,0,0,0", "SubmissionDmg": "0,0,0,0,0,0,0,1", "FinishingDmg": "0,7,0,0,0,0,0,0"}])",
        "StatScaling");
    // A1, A2 and A3 continue loadout A with one more move each. In A1 the talent "many" is no
    // number, so that trainer is left out. B1 has no move, which ends loadout B before the BearHug
    // of B2.
    TableRows loadouts("QuestLoadoutDataManager", R"([
        {"LoadoutID": "A", "A0": "SS_1111B", "A2": 4, "A3": "PianoDrop", "A5": "2", "B0": 1.5, "B2": -1, "C1": "SS_101:350", "D0": "Pyjamas_111",
            "D1": -3, "StatScalingId": "tough"},
        {"LoadoutID": "A1", "A3": "BearHug", "C1": "SS_1021B:many"}, {"LoadoutID": "A2", "A3": "Finisher111"}, {"LoadoutID": "A3", "A3": "JawJab"},
        {"LoadoutID": "B", "A0": "SS_1111B", "A3": "PianoDrop", "A4": 3}, {"LoadoutID": "B1"}, {"LoadoutID": "B2", "A3": "BearHug"}])",
        "QuestLoadouts");
    const Ptr<QuestLoadoutData> tough = QuestLoadoutDataManager::GetDataWithDifficulty("A", 0);
    // A row that continues another cannot be asked for by itself.
    EXPECT_FALSE(QuestLoadoutDataManager::GetDataWithDifficulty("A1", 0));
    EXPECT_EQ(tough->AIStatsFactors()[size_t(WrestlerStat::HP)], 1.5f);
    EXPECT_EQ(tough->AIStatsFactors()[size_t(WrestlerStat::PWR)], 1);

    const auto foe = New<WrestlerItem>(*tough, 0.5);
    // 900 + 101. With a StatScalingId the amounts of that row count, and the factor of 1.5 above
    // has no part in it.
    EXPECT_EQ(foe->HP(), 1001);
    EXPECT_EQ(foe->GetCurrentHP(), 500) << "a half goes to the even neighbour";
    // 10% of 33 is 3.3 and is rounded up to 4; the 2 comes from the last place of the list, which
    // holds for no particular colour.
    EXPECT_EQ(foe->PWR(), 33 + 4 + 2);
    EXPECT_EQ(foe->LOOT(), 3);
    ASSERT_EQ(foe->AbilitySet.Count(), 3);
    // The 50% for red is taken from the move's own 320.
    EXPECT_EQ(foe->AbilitySet[0]->Damage(), 320 + 160);
    EXPECT_EQ(foe->AbilitySet[0]->AbilityPriority, 2);
    EXPECT_EQ(foe->AbilitySet[1]->Damage(), 180);
    // For this move the scaling goes to the trigger value, and the damage of 180 stays.
    EXPECT_EQ(foe->AbilitySet[1]->TriggerVal1(), 40 + 1);
    EXPECT_EQ(foe->AbilitySet[2]->Damage(), 420 + 7);
    EXPECT_EQ(foe->EquipedSkinVisual->ID, "Pyjamas_111");
    // The loadout dresses the foe in a skin without making it an owned one.
    EXPECT_TRUE(foe->acquiredSkinIDs.empty());
    ASSERT_EQ(foe->GetTrainerCount(), 1);
    EXPECT_EQ(foe->GetTrainerWrestlerAt(0)->Form->ID, "SS_1011B") << "a group stands for its lowest superstar";

    List<std::string> shown;
    for (const Ptr<BossAttributeData>& attribute : foe->GetListBossAttributeData())
        shown.Add(NameOf(attribute->attributeEnum) + " " + NameOf(attribute->gemType) + " " + attribute->value);
    // Places that hold 0 in a list are left out, but GemDodge, whose whole text is a single 0, is
    // kept.
    EXPECT_EQ(shown, (List<std::string>{"HP None 101", "GemDmg Red 10%", "GemDmg None 2", "MoveDmg Red 50%", "SubmissionDmg None 1",
                         "FinishingDmg Red 7", "GemDodge None 0"}));

    const auto plain = New<WrestlerItem>(*QuestLoadoutDataManager::GetDataWithDifficulty("B", 0), 1.0);
    EXPECT_FALSE(plain->isStatScaling());
    EXPECT_EQ(plain->AbilitySet[0]->AbilityLevel(), 3);
    EXPECT_FALSE(plain->AbilitySet[2]) << "its moves end at the first gap";
}

TEST_F(Opponents, OthersSuperstarsComeAsTheServerDescribesThem)
{
    LKOpponentWrestlerData record;
    record.ID = "SS_KnucklesMcButter_2Star_Bronze";
    record.level = 2;
    // Covers a move that is known, one that is not, and a level far above what a move can have.
    record.cards = {Card("BearHug", 5), Card("NoSuchMove", 1), Card("WetTowel", 2'000'000'000)};
    record.badges.assign(9, Card("badge", 2));
    record.hp = 0;
    record.talent = 0;
    const auto rival = New<WrestlerItem>(record, 3, false, false);
    EXPECT_EQ(rival->Level(), 2);
    EXPECT_EQ(rival->StartedRarity, 2);
    // A health of 0 in the record does not count here, and the superstar starts at full health.
    EXPECT_EQ(rival->GetCurrentHP(), rival->HP());
    EXPECT_EQ(rival->AbilitySet[0]->AbilityLevel(), 5);
    // The unknown move keeps its place as an item without a row, so the move after it does not
    // slip forward. The last place is null because the record has three cards.
    EXPECT_FALSE(rival->AbilitySet[1]->Form);
    EXPECT_FALSE(rival->AbilitySet[3]);
    rival->AbilitySet[2]->ConvertLevelAndTPToTotalTP(2);
    // The points for such a level do not fit into an int, and the total stops at the largest one.
    EXPECT_EQ(rival->AbilitySet[2]->TotalXP, INT32_MAX);

    // The same record with the last argument true: now 0 health means defeated, a talent of 0 is
    // taken as it is, and the superstar's own moves stand in place of the cards.
    const auto defender = New<WrestlerItem>(record, 3, false, true);
    EXPECT_EQ(defender->Talent(), 0);
    EXPECT_TRUE(defender->isDefeatedFF());
    EXPECT_EQ(defender->AbilitySet[0]->GetID(), "JawJab");
    EXPECT_EQ(defender->AbilitySet[2]->GetID(), "Finisher101");
    EXPECT_FALSE(defender->AbilitySet[3]) << "its own fourth move opens at level 3";

    const Ptr<AbilityItem> foreign = New<AbilityItem>("BearHug", false);
    const auto bot = New<WrestlerItem>(rival->Form, List<Ptr<AbilityItem>>{New<AbilityItem>("PaperCut", false), nullptr, foreign}, 1);
    // PaperCut is one of its own moves, so the innate card is used and not the item passed in. A
    // null stays a gap, a foreign move is used as given, and the set is filled up to four places.
    EXPECT_EQ(bot->AbilitySet, (List<Ptr<AbilityItem>>{bot->InnateCards[3], nullptr, foreign, nullptr}));
}

TEST_F(Opponents, ABattleIsToldWhatItsKindNeeds)
{
    const Ptr<WrestlerItem> wrestler = Make("SS_1111B");
    wrestler->AbilitySet[2] = nullptr; // two of its three places hold moves
    wrestler->UniqueId = 7;
    wrestler->acquiredSkinIDs.resize(1);
    // The null trainer is left out of the record, unlike the null skin above, which is written as
    // null.
    wrestler->Trainers = {nullptr, New<Trainer>("SS_1021B", 350, false, true)};
    // The records are compared as text, so the order of the keys counts too.
    const std::string common = R"({"ID":"SS_1111B","UniqueID":7,"CurrentHP":900,"Xp":0,"StartedRarity":1,"StartedTier":"Bronze","Level":1,)"
                               R"("Loadout":["PianoDrop","BearHug","","",""],"SkinsOwned":[null],"AILevel":0,"MaxTrainerSlots":5,)";
    const std::string trainers = R"("PassiveAbility":"","Trainers":[{"ID":"SS_1021B","Talent":350}]})";
    GameStateData& state = PlayerInfoScript::State();
    EXPECT_EQ(Json::Write(wrestler->SaveToDictR50(false, true, 0)), common + trainers);
    state.IsFightCard = true;
    // A fight card adds the moves as "ID,level,-1", and an empty place still gets an entry, with
    // no ID.
    EXPECT_EQ(Json::Write(wrestler->SaveToDictR50(false, true, 0)),
        common + R"("AbilitySet":["PianoDrop,1,-1","BearHug,1,-1",",1,-1"],)" + trainers);
    // IsFightCard is still set, so this also shows that PVP goes first. It writes "ID:level" and
    // null for the empty place.
    state.IsPVP = true;
    EXPECT_EQ(
        Json::Write(wrestler->SaveToDictR50(false, true, 0)), common + R"("AbilityIDs":["PianoDrop:1","BearHug:1",null],)" + trainers);

    wrestler->InnateCards.resize(1);
    wrestler->InnateCards[0]->SetAbilityLevel(3);
    // With the two flags swapped the record lists innate cards and MP and has no trainers, even
    // though the PVP state is still on. The Xp of 45 is the total price of level 3, 15 + 30.
    EXPECT_EQ(Json::Write(wrestler->SaveToDictR50(true, false, 0)),
        common + R"("InnateCards":[{"ID":"PianoDrop","Xp":45}],"PassiveAbility":"","MP":[]})");
}

TEST_F(Opponents, AFoeStartsWithTheQuestsHealthThoughAnotherFoeIsUnknown)
{
    TableRows loadouts("QuestLoadoutDataManager", R"([{"LoadoutID": "A", "A0": "SS_1111B", "B0": 1.5}])", "QuestLoadouts");
    CampaignRows campaign("[]", R"([{"QuestID": "q", "B0": "nobody", "B1": "A"}])");
    PlayerInfoScript::State().CurrentActiveQuest = Quest("q");
    // The last argument picks the foe by its place in the quest, counted from 0, and the unknown
    // one at 0 must not shift it. Without a scaling row the factor counts: 900 * 1.5 = 1350.
    EXPECT_EQ(Make("SS_1111B")->SaveToDictR50(false, true, 1)["CurrentHP"], Value(1350));
    // The state outlasts the rows of this test, so it must not keep pointing at their quest.
    PlayerInfoScript::State().CurrentActiveQuest = nullptr;
}

TEST_F(Opponents, BossBreakersAreThoseOfTheStyle)
{
    // Column A is matched with the style, which leaves out "other". A first price of 0 opens a
    // breaker at level 1, unless it has a condition in F, as "waiting" does.
    TableRows breakers("BossBreakerDataManager", R"([{"ID": "free", "A": 2, "E": [0, 5]}, {"ID": "learnt", "A": 2, "E": [5]},
        {"ID": "other", "A": 1}, {"ID": "waiting", "A": 2, "E": [0], "F": [{"G1": 1, "G2": 4}]}])",
        "BossBreaker");
    const Value record = ValueMap{{"ID", "SS_1011B"}, {"BBEquip", "learnt"}, {"BB", R"([{"ID": "learnt", "level": 3}])"}};
    const auto aggressive = New<WrestlerItem>(record, true);
    // Lists the levels in the order of the set, with -1 for a breaker that is still locked.
    auto levels = [&] {
        List<int> found;
        for (const Ptr<BossBreakerItem>& breaker : aggressive->BossBreakerSet) found.Add(breaker->IsUnlocked ? breaker->Level : -1);
        return found;
    };
    EXPECT_EQ(levels(), (List<int>{1, 3, -1}));
    // Setting a level also unlocks the breaker.
    aggressive->UpdateBossBreaker("waiting", 2);
    EXPECT_EQ(levels(), (List<int>{1, 3, 2}));
    // Not in the set of this style, so the one equipped before stays.
    aggressive->EquipBossBreaker("other");
    const Value told = aggressive->SaveToDictR50(true, false, 0);
    EXPECT_EQ(told["BBID"], Value("learnt"));
    EXPECT_EQ(told["BBLV"], Value(3));

    const auto garbled = New<WrestlerItem>(Value(ValueMap{{"ID", "SS_1011B"}, {"BBEquip", "free"}, {"BB", "[{"}}), true);
    EXPECT_EQ(garbled->BossBreakerSet.Count(), 3) << "only the levels are lost";
    EXPECT_TRUE(garbled->equipedBossBreaker);
}

TEST_F(Opponents, BoostsOverACapAreNoted)
{
    // The boost is 50%, which lies between the two caps tried below.
    TableRows trainers("TrainerDataManager",
        R"([{"ID": "t", "A": "SS_102", "B": 0, "C": 2147483647, "D": "Both", "E": "Gem_Dmg_Perc", "F": "Red", "G": 0.5}])", "Trainer");
    const Ptr<WrestlerItem> foe = Make("SS_1013G", 10);
    foe->UpdateTrainerInfo({New<Trainer>("SS_1021B", 100, false, true)}, false);
    for (const auto& [cap, isReached] : {std::pair("20", true), {"60", false}}) {
        // Lives for one turn of the loop, so the second turn sees just the cap of 60.
        TableRows caps("BuffEffectCapDataManager",
            R"([{"ID": "GemDamage_Red_Buff", "BuffEffectType": "GemDamage", "CapType": "Percent", "CapValue": )" + std::string(cap) + "}]");
        BoostController::Instance()->SetPreviewBoosts(PlayerType::Opponent, {foe}, {}, false, nullptr);
        // Comes after the cap and the boosts are in place, as it compares the two. The foe is the
        // same in both turns, so the second must also clear what the first one noted.
        foe->UpdateWrestlerInfoBeforeCap(true);
        EXPECT_EQ(foe->IsBeenCap(), isReached) << cap;
    }
}
