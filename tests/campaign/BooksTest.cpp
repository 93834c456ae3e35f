#include "app/home/MainMenuController.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/results/RewardManager.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/EnforcerSlot.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/CampaignRequests.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "items/RewardEntry.h"
#include "net/TFServerOp.h"
#include "tests/app/HomeFixture.h"
#include "tests/campaign/CampaignRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
constexpr const char* kRows = "lk_modular_pve/get_leaderboard/";
constexpr const char* kRanks = "lk_modular_pve/get_leaderboard_ranks_in_book/";

struct ServerBooks : HomeFixture {
    PVEManager_R46& manager = PlayerInfoScript::Books();
    ServerBooks() { WaitForLeague(); } // the home has heard of its own books by then

    // Times are written as PAST, SOON (in five seconds) and LATER.
    void Receive(std::string messages)
    {
        for (const auto& [word, seconds] : {std::pair("PAST", -100), {"SOON", 5}, {"LATER", 1000}})
            messages = ReplaceAll(messages, word, std::to_string(TFUtils::EpochTime() + seconds));
        server.Answer("lk_modular_pve/get_new_pve_progress/", messages);
        Multiplayer::GetNewPVEProgress({})->Execute();
        Frames(5);
    }
    // A reward as the server writes it into a message.
    static std::string Reward(const char* id, int amount, const char* convertedTo = "", int convertedAmount = 0)
    {
        return Json::Write(Json::Write(ValueMap{{"item_id", id}, {"amount", amount}, {"drop_level", -1}, {"balance", 0},
            {"poster_usage", 2}, {"converted_to", convertedTo}, {"converted_to_amount", convertedAmount}}));
    }
    static std::string Shown(const List<Ptr<RewardEntry>>& rewards)
    {
        std::string text;
        for (const Ptr<RewardEntry>& reward : rewards) text += reward ? Format("{0}:{1} ", reward->itemID, reward->Amount) : "none ";
        return std::string(Trim(text));
    }
    // Opens the chapter "C1" of a book "B" with a leaderboard, which ends in five seconds.
    Ptr<Chapter_R46> OpenRankedChapter()
    {
        Receive(R"([46000, 0, [{"b1": "B", "b5": PAST, "b6": SOON, "b7": LATER, "ch0": [{"c1": "C1", "c7": "board", "c11": LATER},
            {"c1": "C2", "c7": "closed"}], "ch2": [{"c1": "C1"}]}]])");
        manager.currentBook = "B";
        return manager.currentChapter = PVEUtils_R46::GetChapterById("C1", 0);
    }
    static StarProgress StarsOf(const char* book)
    {
        const Ptr<CircuitTileCell> tile = Chapter("C1")->GetCircuitTileCell();
        tile->UniqueBookID = book;
        MainMenuController::Instance()->GetStarProgress(*tile);
        return {tile->Progress.TotalStars - 486, tile->Progress.CurrentStars}; // beside those of the tables
    }
};
} // namespace

TEST_F(ServerBooks, ArriveWithTheirProgressAndFreeEntries)
{
    for (const char* damaged : {"[C1]", "[now]", "[a book of the campaign]"}) ExpectError(damaged);
    Receive(R"([46000, 0, [
        {"b1": "now", "b3": 1, "b5": PAST, "b6": LATER, "b7": LATER, "b8": {"League": [1, 3]}, "b12": 1, "ch0": [
            {"c1": "C1", "c2": true, "c4": 2, "c6": "free", "c9": ["Enforcer_Striker", "Enforcer_Striker"], "c13": [10],
             "c10": [{"BaseBuff": 0.1, "BaseBuffType": 0, "EnhancedBuff": 0.2, "EnhancedBuffType": 0}, {}],
             "c12": [{"n1": "Q_QXN_001", "n3": ["L_Q_HRB_001_1"]}, {"n1": "Q_QXN_002"}]}, 7]},
        {"b1": "now"}, {"b1": "soon", "b5": SOON, "b6": LATER, "b7": LATER, "b8": {"VIP": true}, "ch0": [{"c1": "C2", "c4": 1}]}]])");
    EXPECT_THAT(PVEUtils_R46::GetActiveBookIds(), ElementsAre("now"));
    EXPECT_THAT(PlayerInfoScript::Player().ListBossFightBookIDs, ElementsAre("now"));
    EXPECT_TRUE(PVEUtils_R46::GetBookById("now")->Segmentation.IncludesPlayer());
    EXPECT_FALSE(PVEUtils_R46::GetBookById("soon")->Segmentation.IncludesPlayer());
    EXPECT_TRUE(manager.IsFreeTicketAvailableForChapter("now", "C1"));

    manager.currentBook = "now";
    manager.currentChapter = PVEUtils_R46::GetChapterById("C1", 0);
    ASSERT_EQ(manager.currentChapter->EnforcerSlots.Count(), 1);
    EXPECT_EQ(manager.currentChapter->EnforcerSlots[0]->TalentRequire(), 10);
    EXPECT_TRUE(TopMenuTitleBarController::Instance()->CanShowChapterScore());

    Receive(R"([46001, 0, [{"ID": "now", "Chapters": {"C1": {"Joined": true, "FreeEntry": 1, "Open": ["Q_QXN_001"],
        "CurrentProgress": {"Q_QXN_001": {"Passed": 1}}, "Quests": {"Q_QXN_001": {"Stars": 2}}}}, "Chapters_1": {"C1": {"IsLegitUnlock": 1}}}]])");
    EXPECT_EQ(PVEUtils_R46::GetChapterProgressById("C1", 0)->Quests["Q_QXN_001"]->ProgressionStatus, MapProgression::Completed);
    EXPECT_TRUE(PVEUtils_R46::GetBookProgress()->IsChapterUnlocked(1, "C1"));
    EXPECT_FALSE(PVEUtils_R46::GetBookProgress()->IsChapterUnlocked(2, "C1"));
    EXPECT_EQ(StarsOf("now").TotalStars, 6);
    EXPECT_EQ(StarsOf("now").CurrentStars, 2);

    EXPECT_FALSE(manager.IsFreeTicketAvailableForBook("now")) << "joining has used it";
    EXPECT_FALSE(manager.IsFreeTicketAvailableForBook("soon"));
    Seconds(6);
    EXPECT_TRUE(manager.IsFreeTicketAvailableForBook("soon")) << "it has begun";
    EXPECT_TRUE(manager.IsFreeTicketAvailable());

    Receive(R"([46002, 0, {"ID": "now", "Chapters": {"C1": {"Quests": {"Q_QXN_001": {"Stars": 3}}}}}])");
    EXPECT_EQ(StarsOf("now").CurrentStars, 3);

    const CampaignRows rows(R"([{"ID": "C1", "QuestLine": "Event", "IsTicketedEvent": 1}])",
        R"([{"QuestID": "Q_QXN_001", "A0": "C1", "B0": "L_Q_QXN_001_1"}])");
    EXPECT_EQ(Quest("Q_QXN_001")->SetLoadout()->ID, "L_Q_HRB_001_1") << "the book names the foes";
}

TEST_F(ServerBooks, AGrandTourCountsItsQualificationFirst)
{
    server.Answer(kRows, R"([46300, 0, {"unique_id": "grand", "chapter_id": "first", "current_player_data": {"rank": 4}}])");
    Receive(R"([46000, 0, [{"b1": "grand", "b13": 1, "b5": PAST, "b6": LATER, "b7": LATER, "ch0": [
        {"c1": "final", "c22": LATER, "c23": LATER, "c12": [{"n1": "a"}, {"n1": "b"}]},
        {"c1": "first", "c22": PAST, "c23": SOON, "c24": SOON, "c12": [{"n1": "c"}]},
        {"c1": "middle", "c22": SOON, "c23": LATER, "c12": [{"n1": "d"}]}], "ch1": [{"c1": "first"}]}]])");
    const Ptr<Book_R46> book = PVEUtils_R46::GetBookById("grand");
    EXPECT_EQ(book->GrandTourFinalRound->ChapterID, "final");
    EXPECT_EQ(book->CapQualifiedPlayer(), 4);
    Frames(5);
    EXPECT_TRUE(book->GrandTourIsQualifiedForTournamentRound()) << "it asks for the rank by itself";
    EXPECT_EQ(book->GetChapterByType(1)["first"]->Rank, 4) << "one leaderboard for all difficulties";
    EXPECT_EQ(book->GetChapterByType(1)["first"]->GetChapterState(*book), ChapterState::ACTIVE);
    EXPECT_EQ(StarsOf("grand").TotalStars, 3);
    Seconds(6);
    EXPECT_EQ(StarsOf("grand").TotalStars, 9);
}

TEST_F(ServerBooks, EnforcersCountByTheBoostsAndTheDifficultyOfTheirChapter)
{
    const TableRows slots("EnforcerSlotDataManager", R"([{"ID": "slot", "TalentsReq": [1, 1, 999999]}])", "EnforcerSlot");
    const std::string chapter = R"([{"c1": "C1", "c9": ["slot"],
        "c10": [{"BaseBuff": 0.25, "BaseBuffType": 1, "EnhancedBuff": 0.5, "EnhancedBuffType": 1}]}])";
    const std::string progress = R"({"C1": {"Enforcers": [{"slot": "SS_117"}]}})";
    Receive(R"([46000, 0, [{"b1": "B", "ch0": )" + chapter + R"(, "ch2": )" + chapter + "}]]");
    Receive(R"([46001, 0, [{"ID": "B", "Chapters": )" + progress + R"(, "Chapters_2": )" + progress + "}]]");
    manager.currentBook = "B";
    for (const auto& [difficulty, boost] : {std::pair(0, 0.5f), {2, 0.25f}}) {
        const BattleScore score(
            *PVEUtils_R46::GetChapterById("C1", difficulty), Quest_R46(), PVEUtils_R46::GetChapterProgressById("C1", difficulty));
        EXPECT_EQ(score.enforcerRewardBoostVal, boost) << difficulty;
    }
}

TEST_F(ServerBooks, RanksAndRowsAreAskedForOnlyWhenTheyAreOld)
{
    const Ptr<Chapter_R46> chapter = OpenRankedChapter();
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    server.Answer(kRanks, R"([46302, 0, [7, {"UniqueID": "gone"}, {"UniqueID": "B", "ChapterID": "C1", "Rank": 5},
        {"UniqueID": "B", "ChapterID": "C1", "Difficulty": 5, "Rank": 9}]])");
    for (int time = 0; time < 2; ++time) book->CheckAndGetLeaderboardState();
    Frames(5);
    EXPECT_EQ(server.CountRequests(kRanks), 1);
    EXPECT_EQ(server.LastRequest(kRanks)["chapter_list"].Text(), R"({"0":["C1"],"1":[],"2":[]})");
    EXPECT_EQ(chapter->Rank, 5);
    EXPECT_EQ(book->GetChapterByType(2)["C1"]->Rank, 9) << "an unknown difficulty is the hardest";

    const int asked = server.CountRequests(kRows); // by the home, for its grand tour
    server.Answer(
        kRows, R"([46300, 0, {"unique_id": "B", "chapter_id": "C1", "leaderboard_data": [{}], "current_player_data": {"rank": 2}}])");
    for (int time = 0; time < 2; ++time) {
        chapter->GetLeaderBoardData();
        Frames(5);
    }
    EXPECT_EQ(server.CountRequests(kRows), asked + 1);
    EXPECT_EQ(chapter->Rank, 2);

    Seconds(6);
    for (const auto& [answer, requests] : {std::pair("[46302, -1]", 2), {"[46302, 0, []]", 3}, {"[46302, 0, []]", 3}}) {
        server.Answer(kRanks, answer);
        PVEUtils_R46::GetLeaderBoardStateIfEnd();
        Frames(5);
        EXPECT_EQ(server.CountRequests(kRanks), requests) << "the final ranks are asked for until they have come";
    }
}

TEST_F(ServerBooks, ARankEarnsItsTierOnceTheBookHasEnded)
{
    const Ptr<Chapter_R46> chapter = OpenRankedChapter();
    Receive(R"([46001, 0, [{"ID": "B"}]])");
    EXPECT_TRUE(chapter->ShouldRequestLBRewardData());
    Receive(R"([46304, 0, [{"UniqueID": "B", "ChapterID": "C1", "Rank": 1, "CanClaimRewards": true, "Segmentation": "All", "Rewards": [
        {"Min": 1, "Max": 3, "Reward": "HardCurrency:100,odd,SoftCurrency:5"}, {"Min": 4, "Max": 10, "Reward": "HardCurrency:50"}]}]])");
    EXPECT_FALSE(chapter->ShouldRequestLBRewardData());
    EXPECT_EQ(chapter->Rank, -1) << "an entry with rewards has no rank";
    for (const auto& [rank, earned] : {std::pair(-1, ""), {3, "HardCurrency:100 SoftCurrency:5"}, {4, "HardCurrency:50"}, {11, ""}}) {
        chapter->Rank = rank;
        EXPECT_EQ(Shown(chapter->GetRewardEntriesByCurrentRank()), earned);
    }

    EXPECT_FALSE(manager.IsAnyBookHasLeaderboardReward());
    Seconds(6);
    EXPECT_TRUE(manager.IsAnyBookHasLeaderboardReward());
    int claims = 0;
    ICMultiplayerEvent::OnClaimLeaderboardReward += [&] { claims++; };
    Receive(R"([46301, 0, true, {"unique_id": "B", "chapter_id": "C1"}, "HardCurrency:50"])");
    ICMultiplayerEvent::OnClaimLeaderboardReward.Clear();
    EXPECT_EQ(claims, 1);
    EXPECT_EQ(chapter->LeaderboardState, LeaderboardStateR46::CLAIMED);
    EXPECT_FALSE(manager.IsAnyBookHasLeaderboardReward());
}

TEST_F(ServerBooks, TheResultOfAMatchIsReadFromItsEnd)
{
    const Ptr<Chapter_R46> chapter = OpenRankedChapter();
    const Ref<PostMatchPanelLoader> loader = SceneObject::Make("results").AddComponent<PostMatchPanelLoader>();
    const Ref<PostMatchController_r16> panel = loader->theController = loader->GetObject().AddComponent<PostMatchController_r16>();
    const RewardManager::QuestRewards& won = RewardManager::mQuestRewards;
    server.Answer(kRows, "[46300, 0, {}]");
    const int asked = server.CountRequests(kRows);
    Receive(Format("[46101, 0, true, [], [{0}, {1}, {2}, 40, {3}, {4}, 2], 0]", Reward("Token_Red", 1), Reward("SoftCurrency", 2),
        Reward("SoftCurrency", 9), Reward("HardCurrency", 3), Reward("Poster_1011B", 1, "Shard_101", 20)));
    Frames(5);
    EXPECT_TRUE(panel->isVictory && PlayerInfoScript::State().isPopulatedEndMatchDataR46);
    EXPECT_EQ(won.XP, 40);
    EXPECT_EQ(Shown(won.OneTimeRewardR46), "Shard_101:20 HardCurrency:3");
    EXPECT_EQ(Shown({won.BattleCurrencyRewardR46, won.BattleCurrencyRewardByEnforcer}), "SoftCurrency:9 SoftCurrency:2");
    EXPECT_EQ(Shown(won.ItemLooted), "Token_Red:1");
    EXPECT_EQ(server.CountRequests(kRows), asked + 1);

    chapter->Rank = 150;
    Receive("[46101, 0, false, null, [2000000000]]");
    EXPECT_FALSE(panel->isVictory);
    EXPECT_EQ(won.XP, 0);
    EXPECT_EQ(server.CountRequests(kRows), asked + 1) << "that rank is not on the leaderboard";
}

TEST_F(ServerBooks, QuestsClearedWithTicketsBringTheirRewards)
{
    const std::string token = Reward("Token_Red", 1), coins = Reward("SoftCurrency", 7);
    const struct {
        std::string message, guaranteed, loot;
    } cases[] = {
        {"[3180, 0, [" + token + ", \"{}\", " + token + ", \" HardCurrency :5\"], {}]", "HardCurrency:5", "Token_Red:1 Token_Red:1"},
        {"[3180, 0, [\"HardCurrency:many\"]]", "HardCurrency:1", ""},
        {"[3180, 0, [" + token + ", \":5\"]]", "none", "Token_Red:1"},
        {"[46102, 0, [" + token + ", " + coins + "]]", "SoftCurrency:7", "Token_Red:1 SoftCurrency:7"},
        {"[46102, 0, []]", "none", ""},
    };
    std::string told;
    ICMultiplayerEvent::onUseAmbush += [&](bool, const List<Ptr<RewardEntry>>& loot) { told = Shown(loot); };
    for (const auto& one : cases) {
        told = "nothing";
        Receive(one.message);
        EXPECT_EQ(Shown({RewardManager::mQuestRewards.GuaranteedRewardEntry}), one.guaranteed) << one.message;
        EXPECT_EQ(told, one.loot) << one.message;
    }
    ICMultiplayerEvent::onUseAmbush.Clear();
}

TEST_F(ServerBooks, RulesAreExplainedWhereAQuestHasSome)
{
    const TableRows scaling("StatScalingDataManager_R46", R"([{"ID": "tough", "MaxHP": "50%"}])", "StatScaling");
    const TableRows foes("QuestLoadoutDataManager",
        R"([{"LoadoutID": "L1", "A0": "SS_1011B"}, {"LoadoutID": "L2", "A0": "SS_1011B", "StatScalingId": "tough"}])", "QuestLoadouts");
    const CampaignRows rows(R"([{"ID": "A", "QuestLine": "Main"}, {"ID": "card", "QuestLine": "FightCard", "IsFightCard": "true"}])",
        R"([{"QuestID": "boss", "A0": "A", "B0": "L1", "B1": "nobody", "B2": "L2"}, {"QuestID": "plain", "B0": "L1"},
            {"QuestID": "survival", "A3": "Survival"}, {"QuestID": "underCard", "A0": "card", "B0": "L2"}])");
    for (const auto& [quest, hasRules] : {std::pair("boss", true), {"survival", true}, {"underCard", false}, {"plain", false}}) {
        PlayerInfoScript::State().SetActiveQuest(Quest(quest), nullptr);
        EXPECT_EQ(manager.CanActiveRulePopup(true), hasRules) << quest;
    }
    manager.currentChapter = New<Chapter_R46>();
    manager.currentChapter->ActiveScoring = true;
    EXPECT_TRUE(manager.CanActiveRulePopup(true));
    EXPECT_FALSE(manager.CanActiveRulePopup(false));
}
