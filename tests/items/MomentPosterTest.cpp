#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "engine/core/Json.h"
#include "items/EquipmentRequests.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/Game.h"
#include "tests/support/SampleTables.h"

static Ptr<MomentPosterItem> Owned(std::string_view id)
{
    return PlayerInfoScript::Resources().MomentPosters.Find([&](const Ptr<MomentPosterItem>& poster) { return poster->ID == id; });
}

TEST(MomentPosters, ABoostRisesEvenlyWithinEachBand)
{
    TestRun run;
    TableRows bands("MomentPosterRarityDataManager",
        R"([{"ID": "1", "A0": 1, "A1": 10}, {"ID": "2", "A0": 2, "A1": 20}, {"ID": "3", "A0": 3, "A1": 30}])", "MomentPosterRarity");
    const MomentPosterBoostData boost{.MinValues = {1, 5}, .MaxValues = {4, 10}};
    for (const auto& [level, value] : {std::pair(1, 1.0), {10, 4}, {11, 5.5}, {20, 10}, {25, 0}, {31, 0}})
        EXPECT_DOUBLE_EQ(boost.CalculateBoostValue(level), value) << level;
    EXPECT_EQ(MomentPosterBoostData::CalculateLevelPct({.Rarity = 1, .MaxLevel = 1}, 1), 0) << "a band without width";
    EXPECT_EQ(MomentPosterRarityDataManager::Instance().GetMaxRarity(), 3);
    EXPECT_EQ(MomentPosterRarityDataManager::Instance().GetMaxLevel(), 30);
}

TEST(MomentPosters, OpponentsBringThoseThatAreKnown)
{
    TestRun run;
    LoadSampleTables();
    const Value levels = ValueMap{{"Moment_Breakfast", "3"}, {"Nonsense", 1}, {"Moment_Ladder", "many"}};
    const MomentPosterItem::Boosts boosts = MomentPosterItem::GetOpponentBoosts(levels, MomentPosterGameMode::FACTION_FEUD);
    ASSERT_EQ(boosts.Count(), 1);
    EXPECT_DOUBLE_EQ(boosts[0]->BoostVal, 0.04);
    EXPECT_DOUBLE_EQ(boosts[0]->CalculateBoostLevel(6), 8);
    EXPECT_EQ(boosts[0]->buffData->Source, BuffSource::MomentPoster);
    EXPECT_EQ(boosts[0]->MomentPosterItem()->ID, "Moment_Breakfast");
    EXPECT_EQ(MomentPosterItem::GetOpponentBoosts(levels, MomentPosterGameMode::VERSUS).Count(), 2);
}

TEST(MomentPosters, TheyAreUnlockedActivatedAndLevelled)
{
    Game game("front end");
    PlayerInfoScript::Resources().GetMomentPosters();
    game.Run(1);
    const Ptr<MomentPosterItem> breakfast = Owned("Moment_Breakfast"), ladder = Owned("Moment_Ladder");
    ASSERT_TRUE(breakfast && ladder);
    EXPECT_EQ(breakfast->State(), MomentPosterState::Active);
    EXPECT_EQ(ladder->State(), MomentPosterState::ReadyToUnlock);
    EXPECT_TRUE(breakfast->CanLevelUp());
    const Value shards = ValueMap();
    for (const std::string& group : breakfast->WrestlerIDs()) {
        const Ptr<WrestlerItem> giver = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group);
        shards.Set(std::string(giver->Form->ID), giver->GetAmountOfShard());
    }

    Multiplayer::LevelUpMomentPoster(breakfast->ID, shards)->Execute();
    Multiplayer::UnlockMomentPoster(ladder->ID)->Execute();
    game.Run(1);
    EXPECT_EQ(std::pair(breakfast->previousLevel, breakfast->Level), std::pair(2, 3));
    EXPECT_DOUBLE_EQ(breakfast->BoostItem()[0]->BoostVal, 0.04);
    EXPECT_EQ(PlayerInfoScript::Resources().GetWrestlerBySSGroupID("SS_101")->GetAmountOfShard(), 0);
    EXPECT_EQ(ladder->State(), MomentPosterState::Active) << "its superstars qualified already";

    ladder->Activated = false;
    game.server.Fail("lk_mp/update_seen_poster/", Fault::NoReply);
    ladder->ActiveMomentPoster();
    EXPECT_TRUE(ladder->Activated);
    game.Run(61);
    EXPECT_FALSE(ladder->Activated);
}
