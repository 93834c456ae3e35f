/*
 * Sends hand-written quest histories through the test server and checks what the profile, its
 * event and the badge make of them. Receive sets the reply, runs the request and lets a few frames
 * pass, after which the profile's records can be read. Each reply builds on the records that
 * earlier ones left, so the order of replies within a test matters.
 */
#include "app/profile/PlayerInfoScript.h"
#include "events/SeasonEvents.h"
#include "net/TFServerOp.h"
#include "tests/app/HomeFixture.h"
#include "tests/campaign/CampaignRows.h"
#include "tutorial/NewbieRequests.h"
#include "tutorial/NewbieTorvoQuest_R33.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"
#include "tutorial/NewbieTorvoQuestData_R33.h"

struct NewbieQuests : HomeFixture {
    // Members are initialised in the order they are declared, so this wait is over before `rows`
    // puts its own quest table in place.
    const bool knowsLeague = (WaitForLeague(), true); // the home has read its own tables by then
    void Receive(const std::string& quests)           // {quest: its record}
    {
        server.Answer("lk_newbie/quest/get_quest_history/", "[33204, 0, " + quests + "]");
        Multiplayer::GetNewbieTorvoQuestHistory()->Execute();
        Frames(5);
    }
    PlayerInfoScript& profile = *PlayerInfoScript::Instance();
    TableRows rows{"NewbieTorvoQuestDataManager_R33",
        "ID,Reward,CompletionValue,Badges\nTQ_WIN_ROAD,\"SoftCurrency:1,b,c:2:3,HardCurrency:4\",3,\"MapGoButton,CityNode\"\n"};
};

TEST_F(NewbieQuests, OnlyWholeStepsAreToldOf)
{
    List<std::string> told;
    const auto note = [&](const std::string& quest) { told.Add(quest); };
    ICMultiplayerEvent::onUpdateDataNewbieTorvoQuest += note;
    Receive(R"({"TQ_WIN_ROAD": {"state": "InProgress", "progress": 0.4, "order": "2"}, "odd": {"state": "Lost"}})");
    EXPECT_FALSE(profile.IsAllQuestDone);
    EXPECT_EQ(profile.AllTorvoQuestData.Count(), 1);
    Receive(R"({"TQ_WIN_ROAD": {"state": "InProgress", "progress": 0.9, "order": 5}})");
    EXPECT_EQ(told.Count(), 0);
    // Progress 0.4 and 0.9 are both 0 whole steps, so the first call comes at 1. The order stays
    // 2, although the second reply said 5 and this one names none.
    Receive(R"({"TQ_WIN_ROAD": {"state": "InProgress", "progress": 1}})");
    EXPECT_EQ(told.Count(), 1);
    EXPECT_EQ(profile.AllTorvoQuestData.Get("TQ_WIN_ROAD")->Order, 2);
    Receive(R"({"TQ_WIN_ROAD": {"state": "Claimed", "progress": 3}})");
    EXPECT_EQ(told.Count(), 2);
    EXPECT_TRUE(profile.IsAllQuestDone);
}

TEST_F(NewbieQuests, ABadgeLeadsToWhatTheChosenQuestNeeds)
{
    // Of the four pieces between the commas, `b` has no amount and `c:2:3` has one too many, so
    // only SoftCurrency and HardCurrency remain.
    EXPECT_EQ(NewbieTorvoQuestDataManager_R33::Instance().GetData("TQ_WIN_ROAD")->Rewards.Count(), 2);
    NewbieTorvoQuestBadgeManager_R33& badge = SceneObject::Make("spot").AddComponent<NewbieTorvoQuestBadgeManager_R33>();
    badge.QuestBadge = NewbieTorvoQuestBadge::CityNode;
    badge.mObjBadge = &SceneObject::Make("badge");
    profile.isDoneNewbieTutorial = true;
    profile.SetSelectedTorvoQuestId("TQ_WIN_ROAD");
    const auto isLit = [&](bool preCondition) {
        badge.Populate(preCondition);
        return badge.mObjBadge->IsActiveItself();
    };
    EXPECT_FALSE(isLit(true)) << "the player does not have the quest yet";
    Receive(R"({"TQ_WIN_ROAD": {"state": "InProgress"}})");
    EXPECT_TRUE(isLit(true));
    EXPECT_FALSE(isLit(false));
    Receive(R"({"TQ_WIN_ROAD": {"state": "Claimable"}})");
    EXPECT_FALSE(isLit(true));
    // Populate leaves a claimable quest's badge dark even when its condition holds; this separate
    // call lights it.
    badge.ShowWhenQuestClaimable();
    EXPECT_TRUE(badge.mObjBadge->IsActiveItself());
}
