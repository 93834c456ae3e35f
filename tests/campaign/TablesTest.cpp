#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Random.h"
#include "engine/system/Clock.h"
#include "items/flags/FlagManager.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "tests/campaign/CampaignRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

struct CampaignTables : HomeFixture {};

TEST(ChapterTimes, WeekdaysMonthsAndDatesOpenAndAnnounce)
{
    TestRun run;
    run.ExpectError("[bad time]");
    Clock::SetDevice(DateTime(2021, 3, 15, 9).ToUnix() * 1'000'000); // a Monday
    const int preview = std::exchange(MiscParams::Instance().SpecialQuestPreviewHours, 2);
    const struct {
        const char* columns;
        bool isOpen;
        int64_t seconds;
    } cases[] = {
        {R"("StartTime2": "1", "EndTime2": "2")", true, 0}, // without a first time the others are not read
        {R"("StartTime1": "15,8:30", "EndTime1": "15,18:00")", true, 9 * 3600},
        {R"("StartTime1": "15,10:40", "EndTime1": "20")", false, 100 * 60},
        {R"("StartTime1": "15,11:30", "EndTime1": "20")", false, 0}, // too far ahead to be announced
        {R"("StartTime1": "14", "EndTime1": "2")", false, 0}, {R"("StartTime1": "sunday", "EndTime1": "Tuesday,1:00")", true, 16 * 3600},
        {R"("StartTime1": "Monday", "EndTime1": "Friday")", true, 4 * 86400 - 9 * 3600},
        {R"("StartTime1": "Thursday", "EndTime1": "Monday,23:00")", true, 14 * 3600}, // since last week
        {R"("StartTime1": "2021-01-01", "EndTime1": "2021-01-02", "StartTime2": "2021-03-15", "EndTime2": "2021-03-16")", true, 15 * 3600},
        {R"("StartTime1": "2021-03-10", "EndTime1": "2021-02-16")", true, 15 * 3600}, // its end moves on by a month
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.columns);
        const CampaignRows rows(R"([{"ID": "bad time", "QuestLine": "Event", "StartTime1": "someday", "EndTime1": "2"},
            {"ID": "bad line", "QuestLine": "Side"}, {"ID": "tour", "QuestLine": "event", )" +
                                std::string(one.columns) + "}]");
        EXPECT_EQ(ChapterDataManager::Instance().GetDataCount(), 1);
        EXPECT_EQ(Chapter("tour")->CheckChapterAvailability(), one.seconds);
        EXPECT_EQ(Chapter("tour")->Active(), one.isOpen);
    }
    MiscParams::Instance().SpecialQuestPreviewHours = preview;
}

TEST_F(CampaignTables, QuestsJoinTheChapterNamedLast)
{
    const CampaignRows rows(R"([{"ID": "A", "QuestLine": "Main"}, {"ID": "B", "QuestLine": "Main"}])",
        R"([{"QuestID": "q1", "A0": "A"}, {"QuestID": "q2"}, {"QuestID": "q3", "A0": "PVP"}, {"QuestID": "q4"}, {"QuestID": "q5", "A0": "B"}])",
        R"([{"QuestID": "q1"}])");
    EXPECT_THAT(Ids(Chapter("A")->Quests()), ElementsAre("q1", "q2"));
    EXPECT_FALSE(Quest("q4")->Chapter());
    EXPECT_THAT(Ids(Chapter("B")->QuestsWithDifficulty(1)), ElementsAre("q1"));
    EXPECT_FALSE(Quest("q1", 2));
    EXPECT_EQ(Quest("q1")->MatchType(), SpecialMatchType::None) << "what a row lacks has a default";
}

TEST_F(CampaignTables, AQuestBringsItsFoesTheirFlagsAndItsDemands)
{
    const CampaignRows rows("[]", R"([
        {"QuestID": "pair", "A2": "TagTeam", "B0": "L_Q_QXN_005_1", "B2": "nobody", "B3": "L_Q_QXN_005_2", "G0": "L_Q_QXN_001_1", "C5": "SS_1171B",
         "R5": "any,any,any", "F1": ["Flag_Laundry", "Flag_Unknown", "Flag_Laundry"], "F2": [1, 1]}])");
    const Ptr<QuestData> quest = Quest("pair");
    ASSERT_EQ(quest->Flags().Count(), 1);
    EXPECT_TRUE(quest->Flags()[0]->IsThisFlag("Flag_Laundry"));

    GameStateData& state = PlayerInfoScript::State();
    state.SetActiveQuest(quest, nullptr);
    PlayerInfoScript::Instance()->UpdateOpponentWrestler();
    const List<Ptr<WrestlerItem>> foes = state.OpponentWrestlers;
    ASSERT_TRUE(foes[0] && !foes[1] && foes[2]);
    EXPECT_EQ(quest->GetRecommendedTalentScore(true), (foes[0]->Talent() + foes[2]->Talent()) / 2);

    const LKResourceData& owned = PlayerInfoScript::Resources();
    const Ptr<WrestlerItem> wanted = owned.GetWrestlerBySSGroupID("SS_117"), other = owned.GetWrestlerBySSGroupID("SS_114");
    EXPECT_THAT(quest->QuestRequirements(), ElementsAre("SS_1171B", ""));
    EXPECT_TRUE(quest->CanFightThisMatch({other, wanted}));
    EXPECT_FALSE(quest->CanFightThisMatch({wanted})) << "one superstar fills one slot";
    EXPECT_FALSE(quest->CanFightThisMatch({other, other}));

    PlayerInfoScript::Instance()->SwitchGenderType();
    EXPECT_EQ(quest->SetLoadout()->ID, "L_Q_QXN_001_1");
    EXPECT_FALSE(state.OpponentWrestlers[2]);
    EXPECT_THAT(quest->QuestRequirements(), ElementsAre("", ""));
}

TEST_F(CampaignTables, MapsAreDrawnByWeight)
{
    const CampaignRows rows(R"([{"ID": "A", "QuestLine": "Main", "MapNodeTemplateID0": "C1;3|broken|C2;many| C2 ; 1",
        "MapNodeTemplateID1": "C1;0|C2;0", "MapNodeTemplateID2": "nowhere"}])");
    ChapterManager& maps = *ChapterManager::Instance();
    Random::Seed(1);
    Map<std::string, int> drawn;
    for (int start = 0; start < 400; ++start) {
        maps.Initiate();
        ++drawn.Make(maps.GetChapterMapTemplateID("A", 0));
    }
    EXPECT_NEAR(drawn.Get("C1"), 300, 30);
    EXPECT_EQ(drawn.Get("C1") + drawn.Get("C2"), 400);
    for (int difficulty : {1, 2, 3}) EXPECT_FALSE(maps.GetChapterMapTemplateData("A", difficulty));
}

TEST_F(CampaignTables, ToursAreListedWhileTheyAreOpen)
{
    const CampaignRows rows(R"([
        {"ID": "daily", "QuestLine": "Daily", "HomeHubType": 1, "MapNodeTemplateID0": "C1", "MinLeague": [7]},
        {"ID": "over", "BookID": "Fair", "QuestLine": "Event", "StartTime1": "2001-01-01", "EndTime1": "2001-01-02"},
        {"ID": "first", "BookID": "Fair", "QuestLine": "Event", "HomeHubType": 2},
        {"ID": "second", "BookID": "Fair", "QuestLine": "Event", "HomeHubType": 2, "VipReq": 2},
        {"ID": "mine", "BookID": "Mine", "QuestLine": "Event", "StartTime1": "2001-01-01", "EndTime1": "2001-01-02"},
        {"ID": "road", "BookID": "Road", "QuestLine": "Main"}])",
        R"([{"QuestID": "Q_QXN_002", "A0": "DailyLeague"}])");
    ChapterManager::Instance()->Initiate();
    ChapterDataManager& chapters = ChapterDataManager::Instance();
    EXPECT_THAT(Ids(chapters.GetActiveLTEEvents(true, HomeHubType::None)), ElementsAre("daily", "first"));
    EXPECT_THAT(Ids(chapters.GetActiveLTEEvents(false, HomeHubType::Events)), ElementsAre("first", "second"));
    EXPECT_THAT(Ids(chapters.GetActiveLTEEvents(false, HomeHubType::None, 7)), ElementsAre("daily"));
    EXPECT_THAT(Ids(chapters.GetPVEBooks()), ElementsAre("road"));
    EXPECT_EQ(chapters.HasPremiumLTPvE(), Chapter("second"));

    ChapterDataManager::SetQuestDataToChapter(*Chapter("daily"));
    EXPECT_THAT(Ids(Chapter("daily")->Quests()), ElementsAre("Q_QXN_002")) << "from its map, and once";

    Chapter("mine")->IsLeagueTrigger = true;
    PlayerInfoScript::League().listTriggerLTT = {{"Mine", TFUtils::EpochTime(), TFUtils::EpochTime() + 60}};
    EXPECT_EQ(Chapter("mine")->CheckChapterAvailability(), 60);
}
