/*
 * Asks CanMentorAffectCurrentMatch which mentors are worth bringing to a quest, and compares the
 * answer as one string of IDs. The fixture loads four mentor rows, and UsefulIn makes a quest the
 * active one before it tries each mentor against the hero. The tests then change one source of
 * reward at a time: the first win, the drop tables, a fight card, the open book or the battle
 * mode. All of that is state outside the fixture, so it must be in place before UsefulIn is
 * called.
 */
#include "app/profile/GameStateData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "battle/RulesFixture.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "data/tables/GachaWeightsProtobuf.pb.h"
#include "engine/scene/SceneObject.h"
#include "gacha/GachaWeightDataManager.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/cards/FightCardRewardsData.h"
#include "superstars/rows/TrainerData.h"
#include "tests/campaign/CampaignRows.h"

namespace {

// One mentor for each of three currencies, and one who raises a score.
struct MentorRewards : BattleRules {
    MentorRewards()
    {
        Rows("TrainerDataManager", R"([{"ID": "soft", "Et": 2, "F": "SoftCurrency"}, {"ID": "hard", "Et": 2, "F": "HardCurrency"},
            {"ID": "tickets", "Et": 2, "F": "FightCardTicket"}, {"ID": "score", "Et": 2, "E": "EM_Score_Feud_Perc"}])",
            "Trainer");
    }

    // The mentors who count in that quest, with blanks between.
    std::string UsefulIn(std::string_view questID, BattleMode mode = BattleMode::PvE) const
    {
        PlayerInfoScript::State().CurrentActiveQuest = Quest(questID);
        std::string ids;
        // The IDs come in the order of GetDatabase, not of the rows above: "hard soft" is expected
        // although soft is listed first.
        for (const Ptr<TrainerData>& mentor : TrainerDataManager::Instance().GetDatabase())
            if (TrainerDataManager::CanMentorAffectCurrentMatch(*hero, *mentor, mode))
                ids += (ids.empty() ? "" : " ") + std::string(mentor->ID);
        return ids;
    }
};

} // namespace

TEST_F(MentorRewards, TheRewardOfAFirstWinCountsUntilTheQuestHasAStar)
{
    EXPECT_EQ(UsefulIn("no such quest"), "");
    EXPECT_EQ(UsefulIn("Q_QXN_002"), "soft");
    EXPECT_EQ(UsefulIn("Q_QXN_009"), "hard");

    const Value progress = PlayerInfoScript::Progress().GetQuestDictInStatusList(0, Quest("Q_QXN_002"), true);
    // No stars yet must count like no entry at all. A check that only asks whether the quest has
    // an entry would fail here.
    progress.Set(LKPVEProgressionData::STAR_COUNT_KEY, 0);
    EXPECT_EQ(UsefulIn("Q_QXN_002"), "soft") << "tried, but not won";
    progress.Set(LKPVEProgressionData::STAR_COUNT_KEY, 1);
    EXPECT_EQ(UsefulIn("Q_QXN_002"), "");
}

TEST_F(MentorRewards, WhatAQuestCanDropCountsAtEveryWin)
{
    GachaWeightsProto weights;
    GachaWeightsDataRaw& coins = *weights.add_items();
    coins.set_itemid("SoftCurrency");
    coins.add_itemlist("Loot_Road");
    Rows("GachaWeightDataManager", weights.SerializeAsString());
    GachaWeightDataManager::ParseData();
    // The weights can be asked only once they are parsed, so the test waits, and stops if that
    // never happens.
    ASSERT_TRUE(Until([] { return GachaWeightDataManager::Instance().IsParsedData(); }));
    // Hard is the reward of the first win, soft comes from the drops. The star set next takes away
    // the first and leaves the second.
    EXPECT_EQ(UsefulIn("Q_QXN_009"), "hard soft");
    PlayerInfoScript::Progress().GetQuestDictInStatusList(0, Quest("Q_QXN_009"), true).Set(LKPVEProgressionData::STAR_COUNT_KEY, 1);
    EXPECT_EQ(UsefulIn("Q_QXN_009"), "soft");
}

TEST_F(MentorRewards, AFightCardPaysByTheTalentOfItsLineUp)
{
    Rows("FightCardRewardsDataManager", R"([
        {"RewardTierID": "low", "MaxTalent": 9, "RewardTable_1": "SoftCurrency:5", "RewardTable_2": "HardCurrency:5"},
        {"RewardTierID": "high", "MinTalent": 10, "MaxTalent": 999999, "RewardTable_1": "HardCurrency", "RewardTable_2": "FightCardTicket"}])");
    const auto card = New<FightCard>();
    card->Data = New<FightCardData>();
    card->Data->ChapterID = "C1";
    card->Chapter = Chapter("C1");
    card->Rewards = FightCardRewardsDataManager::Instance().GetDatabase();
    card->Wrestlers = {nullptr, hero};
    SceneObject::Make("fight cards").AddComponent<FightCardManager>().CurrentFightCards = {card};

    // The card takes the place of the quest's own reward, which would be soft. The line-up, with
    // its empty place, reaches the high tier, and quest 002 reads RewardTable_2 there: the ticket.
    // With 9 locked below, the same column of the low tier gives hard.
    EXPECT_EQ(UsefulIn("Q_QXN_002"), "tickets");
    EXPECT_EQ(UsefulIn("Q_QXN_003"), "") << "the tier has no third reward, and that is none for the mentor without a currency";
    EXPECT_EQ(UsefulIn("Q_HRB_002"), "soft") << "another chapter";
    card->LockedTotalTalent = 9;
    EXPECT_EQ(UsefulIn("Q_QXN_002"), "hard");
    card->LockedTotalTalent = 1000000;
    EXPECT_EQ(UsefulIn("Q_QXN_002"), "") << "beyond all tiers";
}

TEST_F(MentorRewards, AStipulationPaysWhatItsBookSays)
{
    // The empty second reward must not match the score mentor, who has no currency either.
    const Value quest = ValueMap{{"n1", "Q_QXN_002"}, {"n9", ValueList{"HardCurrency:10", ""}}};
    const Value chapter = ValueMap{{"c1", "C1"}, {"c12", ValueList{quest}}};
    PVEManager_R46& campaign = PlayerInfoScript::Books();
    campaign.newPveDataR46->Books.Set(
        "cup", Book_R46::Read(ValueMap{{"b1", "cup"}, {"b4", "FightCardTicket"}, {"ch0", ValueList{chapter}}}));
    EXPECT_EQ(UsefulIn("Q_QXN_002", BattleMode::Stipulation), "") << "no book is open";

    campaign.currentBook = "cup";
    EXPECT_EQ(UsefulIn("Q_QXN_002", BattleMode::Stipulation), "hard tickets");
    // This quest is not in the book's chapter, so only the book's own ticket counts.
    EXPECT_EQ(UsefulIn("Q_QXN_003", BattleMode::Stipulation), "tickets");
    EXPECT_EQ(UsefulIn("no such quest", BattleMode::Stipulation), "tickets");
    // The campaign belongs to the player's profile, not to this test, so the book is closed and
    // removed again.
    campaign.currentBook.clear();
    campaign.newPveDataR46->Books.Remove("cup");
}

TEST_F(MentorRewards, WithoutATourneyOrAFeudThereIsNoContest)
{
    EXPECT_EQ(UsefulIn("Q_QXN_002", BattleMode::PvP), "");
    EXPECT_EQ(UsefulIn("Q_QXN_002", BattleMode::FactionFeud), "score");
}
