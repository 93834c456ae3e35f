/*
 * Plays the newcomers' quests against the local server, from the lessons that introduce them to
 * the payment of a reward. The fixture prepares a player who lacks chosen lessons, so the home
 * starts teaching exactly those. Most tests act on the client and then wait for its quest records
 * to change, because progress is counted on the server and comes back with a reply. The last one
 * skips the client and hands deeds straight to the counting code.
 */
#include "localserver/Newcomers.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "localserver/Call.h"
#include "localserver/Deeds.h"
#include "localserver/SampleContent.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tests/app/HomeFixture.h"
#include "tests/app/InGerman.h"
#include "tests/support/Legibility.h"
#include "tests/support/SampleTables.h"
#include "tutorial/NewbieTorvoQuest_R33.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialState.h"
#include "ui/popups/SimplePopupController.h"

#include <algorithm>

// The quests of those who have just learned the game, with the server that counts them.
struct Newcomers : HomeFixture {
    using State = NewbieTorvoQuestState_R33;
    using Lessons = std::initializer_list<std::string_view>;
    // Static because it runs while the arguments for the HomeFixture base are worked out, before
    // any part of this object exists. The named lessons are taken out of those already done, and
    // then the quests are begun for the same player.
    static Value Newcomer(Lessons missed)
    {
        const SampleContent content;
        const Value player = content.NewPlayer();
        std::erase_if(
            player["tutorials_done"].List(), [&](const Value& lesson) { return std::ranges::find(missed, lesson.Text()) != missed.end(); });
        const Request request;
        Call call(request, player, content);
        BeginNewcomersQuests(call);
        return player;
    }
    explicit Newcomers(Lessons missed = {}) : HomeFixture(Newcomer(missed)) {}

    static Ptr<NewbieTorvoQuest_R33> Quest(const std::string& id) { return PlayerInfoScript::Instance()->AllTorvoQuestData.Get(id); }
    // Waits for a step to be on display instead of checking once. Between two steps there may be
    // no displayed state, which counts as not yet.
    static bool Teaches(const std::string& lesson)
    {
        return Until(
            [&] {
                const Ptr<TutorialState> shown = TutorialController::Instance()->DisplayedState();
                return shown && shown->ID == lesson;
            },
            20);
    }
};

// Bases are constructed from left to right, so the language is set before the home is built and
// fills its texts.
struct NewcomersFirstQuest : InGerman, Newcomers {
    NewcomersFirstQuest() : Newcomers({"Torvo_Quest_Intro_R33", "Torvo_Quest_First_R33", "Dialog_Tq_Win_Road"}) {}
    // The second lets the screen come to rest before its text is judged.
    void Look(const char* what)
    {
        Seconds(1);
        ExpectLegible(*this, what);
    }
};

TEST_F(NewcomersFirstQuest, IsShownAndLedTo)
{
    ASSERT_TRUE(Teaches("Torvo_Quest_Intro_R33_Tile"));
    Look("newcomer-tile");
    Tap("Torvo/Place/Tile/Main/Info");
    ASSERT_EQ(TopScreen(), "frontEnd_newbie_torvoquest_list_r33");
    Look("newcomer-list");
    // Help closes the list and returns to the main menu, where the dot marks the way to the quest:
    // on Fight, as it is about winning on the road, and not on Roster. From here on each tap
    // follows the dot just checked, down to the button that starts the fight.
    Tap("List/Content/frontEnd_newbie_torvoquest_tile_r33(Clone)/Main/Help");
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    EXPECT_TRUE(IsShown("Tabs/Fight/Guide/Dot"));
    EXPECT_FALSE(IsShown("Tabs/Roster/Guide/Dot"));
    Look("newcomer-led");
    Tap("Tabs/Fight");
    ASSERT_TRUE(Teaches("Dialog_Tq_Win_Road_Card"));
    Look("newcomer-fight");
    Tap("List/Road");
    EXPECT_TRUE(IsShown("C1/Tour/Guide/Dot"));
    Tap("C1/Tour");
    Look("newcomer-map");
    EXPECT_TRUE(IsShown("Panel/Buttons/Go/Guide/Dot"));
    Tap("Panel/Buttons/Go");
    EXPECT_TRUE(IsShown("Foot/Buttons/Fight/Guide/Dot"));
}

struct NewcomersFirstTraining : InGerman, Newcomers {
    NewcomersFirstTraining() : Newcomers({"Upgrade_SS_R33"}) {}
};

TEST_F(NewcomersFirstTraining, IsShownWhereItCanBePaid)
{
    PlayerInfoScript::Player().isWrestlerLevelUpdated = false;
    Tap("Tabs/Roster");
    // A tile may be empty or show a superstar the player does not own; both give no level data and
    // are passed over. The XP still needed is compared directly with the coins, so a match can be
    // paid for at once. The sample player must have at least one such tile, as the result of Find
    // is used right away.
    const auto canGrow = [](const Ref<WrestlerTileScript>& tile) {
        const Ptr<XPLevelData> level = tile->Wrestler && tile->Wrestler->IsPlayerHas() ? tile->Wrestler->GetLevelData() : nullptr;
        return level && level->mRemainingXPToLevelUp <= PlayerInfoScript::Resources().SoftCurrency();
    };
    FindOnStack<RosterInventoryController>()->GetComponentsBelow<WrestlerTileScript>().Find(canGrow)->OnClickPortrait();
    Settle();
    ASSERT_TRUE(Teaches("Upgrade_SS_R33_Page"));
    Seconds(1);
    ExpectLegible(*this, "newcomer-page");
    Press("Tabs/Details");
    ASSERT_TRUE(Teaches("Upgrade_SS_R33_Pay"));
    Seconds(1);
    ExpectLegible(*this, "newcomer-pay");
    Press("Improve/Go");
    // Progress can hold a fraction, so it is cut to whole steps before it is compared.
    EXPECT_TRUE(Until([] { return int(Quest("TQ_SS_UPGRAGE_STAT")->Progress) == 1; }));
    EXPECT_FALSE(TutorialController::Instance()->IsAnyTutorialActive());
}

// A quest pays once, even if the reply gets lost.
TEST_F(Newcomers, ArePaidForWhatTheyDo)
{
    // Reads the server's own count, which can run ahead of what the client shows when a reply is
    // lost.
    const auto packs = [&] { return server.Player()["currencies"]["HealthPack"].To<int>(); };
    const int before = packs();
    // One level at a time, each waited for: the progress must go 1, 2, 3, and the third step makes
    // the quest claimable. The quest for winning on the road must stay at 0 all the while.
    for (int level = 1; level <= 3; ++level) {
        Multiplayer::LevelUpWrestler(std::string(PlayerInfoScript::Resources().Wrestlers[0]->Form->ID), 1)->Execute();
        ASSERT_TRUE(Until([&] { return int(Quest("TQ_SS_UPGRAGE_STAT")->Progress) == level; }));
        if (level == 1) Picture("newcomer-toast");
    }
    EXPECT_EQ(Quest("TQ_SS_UPGRAGE_STAT")->State, State::Claimable);
    EXPECT_EQ(Quest("TQ_WIN_ROAD")->Progress, 0);
    Settle();
    Picture("newcomer-done");
    // The next claim is carried out, but its reply is cut off. The client therefore shows a popup
    // while the server has already added the two packs.
    server.Fail("lk_newbie/quest/claim_quest_reward/", Fault::Cut, 1);
    Tap("Torvo/Place/Tile/Main/Info");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->GetPopupPriority() != SimplePopupController::PopupPriority::None; }))
        << "nobody has answered";
    EXPECT_EQ(packs(), before + 2);
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    Tap("Torvo/Place/Tile/Main/Info"); // so the player tries again
    // The second claim brings the client to Claimed, yet the server still has only two packs more
    // than before. The client's own count must then agree with the server's.
    ASSERT_TRUE(Until([&] { return Quest("TQ_SS_UPGRAGE_STAT")->State == State::Claimed; }));
    EXPECT_EQ(PlayerInfoScript::Resources().HealthPack(), packs());
    EXPECT_EQ(packs(), before + 2);
    Seconds(1);
    Picture("newcomer-paid");
    EXPECT_TRUE(Until([] { return TextAt("Torvo/Place/Tile/Main/Row/Title") == "Next Door First"; }));
    Picture("newcomer-next");
}

TEST_F(Newcomers, AreCountedEveryDeedThatAQuestAsksFor)
{
    const SampleContent content;
    const Request request;
    // Counts one deed on the server's player and returns the quests it moved, such as "TQ_WIN_ROAD
    // 1 "; an empty text means none moved. The Call is new each time, so its messages tell of this
    // deed alone, while the player keeps the progress from one line to the next.
    const auto progress = [&](const Deed& deed) {
        std::string moved;
        server.Change([&](Value& player) {
            Call call(request, player, content);
            CountForNewcomers(call, deed);
            for (const Value& message : call.messages)
                for (const auto& [quest, state] : message[2].Map()) moved += quest + " " + state["progress"].To<std::string>() + " ";
        });
        return moved;
    };
    EXPECT_EQ(progress({"win", {"place:road"}}), "TQ_WIN_ROAD 1 ");
    // One win can serve two quests: the place moves the road quest to 2 and the class moves the
    // other to 1. The road quest is then full, so a third win there reports nothing.
    EXPECT_EQ(progress({"win", {"place:road", "class:better"}}), "TQ_WIN_ROAD 2 TQ_WIN_CLASS_ADVANTAGE 1 ");
    EXPECT_EQ(progress({"win", {"place:road"}}), "") << "it is done";
    EXPECT_EQ(progress({"win", {"place:tour"}}), "TQ_WIN_LT_TOUR 1 ");
    // Earning 500 moves the quest to 60, not to 500.
    EXPECT_EQ(progress({"earnTP", {}, 500}), "TQ_COLLECT_TP 60 ");
    EXPECT_EQ(progress({"openItem", {"item_id:Bag_Free", "free"}}), "TQ_COLLECT_DAILY_GRABBAG 1 ");
    EXPECT_EQ(progress({"openItem", {"item_id:Bag_Free"}}), "");
}
