#include "app/home/FightModeSelectController.h"
#include "app/home/MainMenuController.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/ChapterManager.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/MapNodeTemplateData.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "tests/app/HomeFixture.h"
#include "tests/campaign/CampaignRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct CampaignProgress : HomeFixture {
    using Data = LKPVEProgressionData;
    Data& progress = PlayerInfoScript::Progress();
    const List<char> offered = MiscParams::Instance().DifficultyAvailabilityPVEMain;

    ~CampaignProgress() override { MiscParams::Instance().DifficultyAvailabilityPVEMain = offered; }

    void Refresh()
    {
        progress.RefreshPVEProgress(nullptr);
        Settle();
    }
    // The server knows these stars of the first chapter's quests, in their order.
    void Win(std::initializer_list<int> stars)
    {
        Value quests = ValueMap();
        for (int earned : stars) quests.Set("Q_QXN_00" + std::to_string(quests.size() + 1), earned);
        server.Change({{"quests", quests}});
        Refresh();
    }
    int Stars(std::string_view quest, int difficulty = 0) const
    {
        int stars = 0;
        return progress.GetQuestStarCount(difficulty, Quest(quest, difficulty), stars) ? stars : kClosed;
    }
    void RecordAll(std::string_view chapter, int difficulty, int stars)
    {
        for (const Ptr<QuestData>& quest : Chapter(chapter)->QuestsWithDifficulty(difficulty))
            progress.AddQuestToCompList(difficulty, quest, stars);
    }
    static constexpr int kClosed = -2;
};
} // namespace

TEST_F(CampaignProgress, TheFightTabFollowsThePlayerAlongTheRoad)
{
    EXPECT_FALSE(SpindleStartUpScene::Instance()->ShouldWaitForPVEData);
    EXPECT_EQ(Stars("Q_QXN_001"), -1) << "open and never played";
    EXPECT_EQ(Stars("Q_QXN_002"), kClosed);
    EXPECT_EQ(FightModeSelectController::FindNextQuest_R33(), Quest("Q_QXN_001"));

    Win({3, 2});
    EXPECT_EQ(progress.totalTheRoadStars, 5);
    PlayerInfoScript::Player().SelectedDifficulty = 2; // looked at in another tour, and locked here
    EXPECT_EQ(WhereLeads("/BottomMenuController/Bar/Tabs/Fight"), "frontEnd_battle");
    Picture("fight");
    EXPECT_EQ(TextAt("List/Road/Stars/Count"), "5 / 486");
    EXPECT_EQ(TextAt("List/Next/Quest"), "THE LONG ROAD - THE VILLAGE GYM (NORMAL)");
    EXPECT_THAT(TextAt("List/Next/Opponent"), testing::EndsWith(" 3 - THE CARETAKER'S BROOM"));
    EXPECT_NE(WhereLeads("List/Next"), "frontEnd_battle") << "to the map, or to a word that it is not there yet";
    EXPECT_FALSE(InputLock::IsLocked());
}

TEST_F(CampaignProgress, TheNextQuestIsFoundFromTheOnePlayedLast)
{
    const auto next = [&](const char* last) {
        progress.LastActiveQuestMain = last;
        return FightModeSelectController::FindNextQuest_R33()->ID;
    };
    Win({3, 0});
    EXPECT_EQ(next("Q_QXN_001"), "Q_QXN_002");
    EXPECT_EQ(next("Q_QXN_002"), "Q_QXN_002") << "played, but without a star";
    EXPECT_EQ(next("gone"), "Q_QXN_001");
    EXPECT_EQ(FightModeSelectController::FindFurthestQuest(nullptr)->ID, "Q_QXN_003");
    EXPECT_EQ(progress.FindFurthestChapter(0), Chapter("C1"));

    progress.AddQuestToCompList(0, "Q_QXN_009", 1);
    EXPECT_EQ(next("Q_QXN_009"), "Q_HRB_001");
    EXPECT_EQ(Stars("Q_HRB_001"), -1) << "the first quest of an open chapter opens";
    EXPECT_EQ(progress.FindFurthestChapter(0), Chapter("C2"));
    EXPECT_EQ(progress.FindLastQuest(0)->ID, "Q_CAP_009");
    const Ptr<MapNodeClass> last = ChapterManager::Instance()->GetChapterMapTemplateData("C2", 0)->MapNodesAssignDict()["Q9"];
    EXPECT_TRUE(last->IsBoss && last->Row == 36 && last->Quest == Quest("Q_HRB_009"));
}

TEST_F(CampaignProgress, WithAllStarsTheNextChapterComesBeforeAHarderRoadWhichBeginsAtItsStart)
{
    MiscParams::Instance().DifficultyAvailabilityPVEMain = {true, true, true};
    PlayerInfoScript::League().currentPlayerLeague->UpdateLeagueLevel(3, false);
    RecordAll("C1", 0, 3);
    progress.LastActiveQuestMain = "Q_QXN_009";
    EXPECT_EQ(FightModeSelectController::FindWithoutAllStars(0)->ID, "Q_HRB_001");
    EXPECT_EQ(FightModeSelectController::FindNextQuest_R33()->ID, "Q_HRB_001");

    int& difficulty = PlayerInfoScript::Player().SelectedDifficulty;
    difficulty = 1;
    progress.AddQuestToCompList(1, "Q_QXN_001", -1); // as the server opens it
    EXPECT_EQ(FightModeSelectController::FindNextQuest_R33()->ID, "Q_QXN_001");
    difficulty = 0;
}

TEST_F(CampaignProgress, ResultsOpenTheNextChapterAndTheNextDifficulty)
{
    MiscParams::Instance().DifficultyAvailabilityPVEMain = {true, true, true};
    PlayerInfoScript::League().currentPlayerLeague->UpdateLeagueLevel(3, false); // which hard asks for
    for (int stars : {0, 3, 1, -1}) progress.AddQuestToCompList(0, "Q_QXN_001", stars);
    EXPECT_EQ(Stars("Q_QXN_001"), 3);

    RecordAll("C1", 0, 2);
    EXPECT_TRUE(progress.IsChapterUnlocked(0, "C2"));
    EXPECT_EQ(progress.GetUnlockFeature(Data::UNLOCK_LEAGUE_KEY), "C2");
    EXPECT_FALSE(progress.IsChapterUnlocked(1, "C1"));

    RecordAll("C1", 0, 3);
    EXPECT_TRUE(progress.IsChapterUnlocked(1, "C1"));
    EXPECT_TRUE(progress.IsKeyExistInNewList(1, "Main", "C1", Data::NEW_LABEL_KEY));
    std::string opened;
    EXPECT_EQ(progress.GetUnlockFeature(Data::UNLOCK_DIFFICULTY_KEY, opened), "C1");
    EXPECT_EQ(opened, "1");

    const Ptr<CircuitTileCell> tile = Chapter("C1")->GetCircuitTileCell();
    MainMenuController::Instance()->GetStarProgress(*tile);
    EXPECT_EQ(tile->Progress.CurrentStars, 27);
    EXPECT_EQ(tile->Progress.TotalStars, 3 * 162);
    EXPECT_TRUE(tile->ProgressInfo["1"].Unlocked && !tile->ProgressInfo["2"].Unlocked);

    const char* const save = "ic_multiplayer/set_client_data/";
    const int saves = server.CountRequests(save);
    for (int time = 0; time < 2; ++time) {
        progress.ClearAllUnlockFeatures();
        Frames(5);
    }
    EXPECT_EQ(server.CountRequests(save), saves + 1) << "only when there was something to clear";
}

TEST_F(CampaignProgress, HarderDifficultiesTakeAllStarsOrAVip)
{
    const CampaignRows rows(
        R"([{"ID": "A", "QuestLine": "Main", "MinLeague": [1, 1, 1]}, {"ID": "late", "QuestLine": "Main", "MinLeague": [9]}])",
        R"([{"QuestID": "q", "A0": "A"}])", R"([{"QuestID": "q"}])", R"([{"QuestID": "q"}])");
    LKPlayerData& player = PlayerInfoScript::Player();
    player.vipPoint = 500;
    const int hellLevel = std::exchange(MiscParams::Instance().VIPToUnlockHellMode, 2);
    const struct {
        int normal, hard;
        bool isVip, hardOpens, hellOpens;
    } cases[] = {{2, 3, false, false, true}, {3, 2, false, true, false}, {3, 3, false, true, true}, {3, 0, true, true, true}};
    for (const auto& one : cases) {
        progress.DeserializePVEProgress(ValueMap());
        progress.AddUnlockedChapter(2, "A"); // the server has opened all three
        progress.AddQuestToCompList(0, "q", one.normal);
        progress.AddQuestToCompList(1, "q", one.hard);
        player.vipEndTime = one.isVip ? TFUtils::EpochTimeUint() + 60 : 0;
        EXPECT_EQ(progress.IsChapterUnlocked(1, "A"), one.hardOpens) << &one - cases;
        EXPECT_EQ(progress.IsChapterUnlocked(2, "A"), one.hellOpens) << &one - cases;
    }
    progress.AddUnlockedChapter(0, "late");
    EXPECT_FALSE(progress.IsChapterUnlocked(0, "late")) << "the league is too low";
    MiscParams::Instance().VIPToUnlockHellMode = hellLevel;
}

TEST_F(CampaignProgress, ADailyTourIsCompletedClaimedAndForgotten)
{
    const CampaignRows rows(R"([{"ID": "day", "BookID": "Daily", "QuestLine": "Daily", "HomeHubType": 1, "MapNodeTemplateID0": "C1"}])",
        R"([{"QuestID": "Q_QXN_001"}, {"QuestID": "Q_QXN_002"}])");
    ChapterManager::Instance()->Initiate();
    const Value record = Json::Parse(R"({"books": {"Daily": {"difficulties": {"nightmare": {}, "normal": {"leagues": {"day":
        {"quests": {"Q_QXN_001": {"stars": 1}, "Q_QXN_002": {"stars": 0}}}}}}}}, "last_active_quest": [],
        "archive": {"Daily": {"normal": {"Q_QXN_001": 3}}}})");
    for (int time = 0; time < 2; ++time) progress.DeserializePVEProgress(record);
    EXPECT_THAT(progress.StarDailyTour["Daily"]["0"], ElementsAre(1, 0)) << "a full record replaces the one before";
    EXPECT_EQ(progress.pveAmbushData.Count(), 1);
    EXPECT_FALSE(progress.IsLeagueComplete(0, Chapter("day")));

    EXPECT_TRUE(progress.HasNewLTEBook());
    Preferences::SetText(ChapterData::kViewedPreference, "damaged");
    Chapter("day")->SaveViewedChapter();
    EXPECT_FALSE(progress.HasNewLTEBook());

    progress.AddQuestToCompList(0, "Q_QXN_002", 1);
    EXPECT_EQ(progress.GetUnlockFeature(Data::CLEAR_DAILY_LEAGUE_KEY), "day");
    for (const auto& [seconds, isKept] : {std::pair(6 * 86400, true), {1, false}}) {
        Clock::SetDevice(Clock::DeviceMicroseconds() + seconds * 1'000'000ll);
        progress.ClearLimitedTimeChapterProgress();
        EXPECT_EQ(progress.ChapterUnlocked(0, Chapter("day")), isKept);
    }
}

TEST_F(CampaignProgress, AChainThatLoopsEnds)
{
    const CampaignRows rows(R"([{"ID": "A", "QuestLine": "Main"}, {"ID": "B", "QuestLine": "Main"}])",
        R"([{"QuestID": "Q_QXN_001", "A0": "A", "C9": "true", "C7": "B"}, {"QuestID": "back", "A0": "B", "C9": "TRUE", "C7": "A"}])");
    EXPECT_EQ(progress.FindLastQuest(0)->ID, "back");
}

TEST_F(CampaignProgress, BadRepliesCostAsLittleAsTheyCan)
{
    Win({3});
    server.Answer("pve/progress/", "[3150, 0, \"nothing\"]");
    Refresh();
    EXPECT_TRUE(SpindleStartUpScene::Instance()->PVEDataError);
    EXPECT_EQ(Stars("Q_QXN_001"), 3);

    ExpectError("the progress in C1");
    server.Answer("pve/progress/", R"([3150, 0, {"books": {"odd": 5, "Default": {"difficulties": {"normal": {"leagues":
        {"C1": {"wrestler_ids": 7}, "C2": {"new": ["Q_HRB_002"], "quests": {"Q_HRB_001": {"stars": 2}, "Q_HRB_002": {"stars": 3}}}}}}}}}])");
    Refresh();
    EXPECT_FALSE(SpindleStartUpScene::Instance()->PVEDataError);
    EXPECT_EQ(Stars("Q_HRB_001"), 2);
    EXPECT_EQ(Stars("Q_HRB_002"), -1);
}

TEST_F(CampaignProgress, TheTitleBarShowsTheStarsOfTheQuest)
{
    Win({3, 2, 1});
    Push("frontEnd_battle");
    PlayerInfoScript::State().SetActiveQuest(Quest("Q_QXN_002"), Chapter("C1"));
    TopMenuTitleBarController& bar = *TopMenuTitleBarController::Instance();
    bar.ShowDifficulty(true, true, true);
    Settle();
    Picture("difficulty");
    EXPECT_EQ(TextAt("Bar/Difficulty/Name"), "Normal");
    EXPECT_EQ(TextAt("Bar/Difficulty/Tally/Count"), "0/0") << "no screen has a chapter in focus";
    EXPECT_EQ(FindObject("Bar/Difficulty/Match/Second/Fill")->GetComponent<Image>()->GetColor(), (Color{1, 1, 1, 1}));
    EXPECT_EQ(FindObject("Bar/Difficulty/Match/Third/Fill")->GetComponent<Image>()->GetColor(), (Color{0, 0, 0, 1}));
}
