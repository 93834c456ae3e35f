#include "app/home/MainMenuController.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/EnforcerSlot.h"
#include "campaign/Book_R46.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "net/requests/CampaignRequests.h"
#include "net/TFServerOp.h"
#include "tests/app/HomeFixture.h"
#include "tests/campaign/CampaignRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct ServerBooks : HomeFixture {
    PVEManager_R46& manager = *PlayerInfoScript::Instance()->SaveData->PVEManager_R46;

    // Times are written as PAST, SOON (in five seconds) and LATER.
    void Receive(std::string messages)
    {
        for (const auto& [word, seconds] : {std::pair("PAST", -100), {"SOON", 5}, {"LATER", 1000}})
            messages = ReplaceAll(messages, word, std::to_string(TFUtils::EpochTime() + seconds));
        server.Answer("lk_modular_pve/get_new_pve_progress/", messages);
        Multiplayer::GetNewPVEProgress({})->Execute();
        Frames(5);
    }
    static StarProgress StarsOf(const char* book)
    {
        const Ptr<CircuitTileCell> tile = Chapter("C1")->GetCircuitTileCell();
        tile->UniqueBookID = book;
        MainMenuController::Instance()->GetStarProgress(*tile);
        return {tile->Progress.TotalStars - 54, tile->Progress.CurrentStars}; // beside those of the tables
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

    EXPECT_FALSE(manager.IsFreeTicketAvailable()) << "joining has used it";
    Seconds(6);
    EXPECT_TRUE(manager.IsFreeTicketAvailable()) << "the other book has begun";

    Receive(R"([46002, 0, {"ID": "now", "Chapters": {"C1": {"Quests": {"Q_QXN_001": {"Stars": 3}}}}}])");
    EXPECT_EQ(StarsOf("now").CurrentStars, 3);

    const CampaignRows rows(R"([{"ID": "C1", "QuestLine": "Event", "IsTicketedEvent": 1}])",
        R"([{"QuestID": "Q_QXN_001", "A0": "C1", "B0": "L_Q_QXN_001_1"}])");
    EXPECT_EQ(Quest("Q_QXN_001")->SetLoadout()->ID, "L_Q_HRB_001_1") << "the book names the foes";
}

TEST_F(ServerBooks, AGrandTourCountsItsQualificationFirst)
{
    Receive(R"([46000, 0, [{"b1": "grand", "b13": 1, "b5": PAST, "b6": LATER, "b7": LATER, "ch0": [
        {"c1": "final", "c22": LATER, "c23": LATER, "c12": [{"n1": "a"}, {"n1": "b"}]},
        {"c1": "first", "c22": PAST, "c23": SOON, "c24": SOON, "c12": [{"n1": "c"}]},
        {"c1": "middle", "c22": SOON, "c23": LATER, "c12": [{"n1": "d"}]}], "ch1": [{"c1": "first"}]}]])");
    const Ptr<Book_R46> book = PVEUtils_R46::GetBookById("grand");
    EXPECT_EQ(book->GrandTourFinalRound->ChapterID, "final");
    EXPECT_EQ(book->CapQualifiedPlayer(), 4);
    EXPECT_EQ(book->GetChapterByType(1)["first"]->GetChapterState(*book), ChapterState::ACTIVE);
    EXPECT_EQ(StarsOf("grand").TotalStars, 3);
    Seconds(6);
    EXPECT_EQ(StarsOf("grand").TotalStars, 9);
}
