#include "app/home/BottomMenuController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/signin/CheckNewPlayerManager_R49.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "localserver/SampleContent.h"
#include "tests/app/HomeFixture.h"
#include "tests/app/InGerman.h"
#include "tests/app/StartFixture.h"
#include "tests/support/Legibility.h"
#include "tutorial/GuidedTargets.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/NewbieModularFTUEData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/text/Grouped.h"

using Guide = NewbieModularFTUEController;
using Happened = ModularFTUEAction;

struct FirstSteps : StartTest {
    bool byKeys = false;

    static Guide& TheGuide() { return *Guide::Instance(); }
    static int Step() { return TheGuide().currentNewbieModularFTUEStep; }
    static bool WaitsForPlayer() { return TheGuide().currentModularFTUEState == Guide::ModularFTUEState::EXIT; }
    static void Tell(Happened what, const std::string& parameter = "") { TheGuide().CallModularFTUEAction(what, parameter); }

    void BeginAsNewPlayer()
    {
        server.Change(SampleContent().NewBeginner().Map());
        Begin();
        ASSERT_TRUE(ShowsScreen(CheckNewPlayerManager_R49::kShortName));
        Press("First");
        ASSERT_TRUE(Until([] { return Step() == 1 && WaitsForPlayer(); }, 60));
    }
    // As if the match had been won.
    void WinTheMatch()
    {
        server.Change({{"battle_result", ValueMap{{"victory", true}, {"stars", 3}, {"loot_gems", 0}}}});
        Tell(Happened::onScreenLoad, "Victory_Cinematic"); // before all has been said
        Tell(Happened::onButtonTap, "BTN_VICTORY_CONTINUE");
    }

    void PressTarget(const std::string& name)
    {
        ASSERT_TRUE(Until([&] { return bool(FindGuidedTarget(name)); }, 20)) << name << " in step " << Step();
        PressOrReturn(FindGuidedTarget(name)->GetPath());
    }
    // By keys the game has to know itself what is meant.
    void PressOrReturn(const std::string& name)
    {
        if (!byKeys) return Press(name);
        ASSERT_TRUE(Until([] { return !InputLock::IsLocked(); }, 20));
        Seconds(1);
        HomeControls::PressKey(Key::Return);
    }
    void ChooseName(std::string_view name)
    {
        ASSERT_TRUE(Until([] { return bool(FindObject("Input/First")); }, 30));
        Press("Input/First");
        Input::Type(name);
        Frames(2);
        Press("Buttons/Ok");
    }
    void WatchTheTicket()
    {
        ASSERT_TRUE(Until([] { return FindObject("TapArea") && !InputLock::IsLocked(); }, 20));
        for (; FindObject("TapArea"); Seconds(0.2)) PressOrReturn("TapArea");
        ASSERT_TRUE(Until([] { return bool(FindObject("Tap/Words")); }, 20)); // of the superstar's entrance
        PressOrReturn("Root/Tap");
    }
    // Does what the step on screen asks for.
    void Obey()
    {
        const int step = Step();
        if (step == 7 || step == 12) ASSERT_TRUE(ReachesHome()); // nothing lies over it any more
        const Ptr<NewbieModularFTUEData> row = TheGuide().currentNewbieModularFTUEData;
        if (!WaitsForPlayer()) {
            if (row->EntryCondition == Happened::onWrestlerRecruitFinish) WatchTheTicket();
            EXPECT_TRUE(Until([] { return WaitsForPlayer(); }, 30)) << "step " << step << " has not begun";
            return;
        }
        if (row->ExitParam == "BTN_NAMEINPUT_OKAY") {
            ChooseName("Ella ");
        } else if (row->ExitCondition == Happened::onTap) {
            EXPECT_TRUE(Until([] { return TheGuide().canCallExitAction; }));
            PressOrReturn("Collider");
        } else {
            PressTarget(row->ExitParam);
        }
        EXPECT_TRUE(Until([&] { return Step() != step || Guide::IsModularFTUECompleted(); }, 30)) << "after step " << step;
    }
    // All that was promised is there, once.
    void ExpectAllPaid()
    {
        ASSERT_TRUE(Until([] { return Guide::IsModularFTUECompleted(); }, 30));
        ASSERT_TRUE(ReachesHome());
        EXPECT_EQ(server.Player()["posters"]["Poster_1411B"].To<int>(), 1);
        EXPECT_EQ(server.Player()["currencies"]["SoftCurrency"].To<int>(), 700) << "the first match has paid";
        EXPECT_EQ(server.Player()["currencies"]["GachaToken"].To<int>(), 0);
        const auto next = [] { return BottomMenuController::FindNextQuest_R33(); };
        EXPECT_TRUE(Until([&] { return next() && next()->ID == "Q_QXN_002"; }, 10)) << "and is won on the road";
    }
};

// ---- The match

// The first swap is shown, and nothing else can be done; a move is full then, and wins. What was still to be said is left out.
TEST_F(FirstSteps, TheMatchIsWonByDoingWhatIsShown)
{
    server.Change(SampleContent().NewBeginner().Map());
    server.Change([&](Value& player) { player["first_match"].Set("health", ValueList{100, 40}); });
    Begin();
    ASSERT_TRUE(ShowsScreen(CheckNewPlayerManager_R49::kShortName));
    Press("First");
    ASSERT_TRUE(Until([] { return Step() == 1 && WaitsForPlayer(); }, 60));
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    ASSERT_TRUE(Until([&] { return puzzle->GetPuzzleState() == PuzzleState::Play && board->IsDoneDroppingBlocks(); }, 20));
    const auto swipe = [&](int column1, int row1, int column2, int row2) {
        const auto from = board->GetGridCell(column1, row1);
        puzzle->OnGridCellPress(from, true, 0);
        puzzle->OnGridCellDrag(from, 0);
        puzzle->OnGridCellDragOver(from, board->GetGridCell(column2, row2), 0);
        puzzle->OnGridCellPress(from, false, 0);
    };
    swipe(0, 0, 0, 1);
    Seconds(3); // in the middle of the showing
    EXPECT_EQ(Step(), 1) << "another swap does not count";
    swipe(4, 4, 4, 3);
    ASSERT_TRUE(Until([] { return Step() == 2 && WaitsForPlayer(); }, 30)) << "step " << Step();
    Obey();
    ASSERT_EQ(Step(), 3);
    Obey();
    ASSERT_TRUE(Until([] { return Step() == 5 && WaitsForPlayer(); }, 60)) << "step " << Step();
    EXPECT_FALSE(LKGame_R50::tutorialPause);
    Obey();
    ASSERT_TRUE(Until([] { return Step() == 6 && WaitsForPlayer(); }, 60)) << "step " << Step();
}

TEST_F(FirstSteps, AMatchThatBreaksOffBeginsAnew)
{
    ASSERT_NO_FATAL_FAILURE(BeginAsNewPlayer());
    Tell(Happened::onSwipeGem);
    Tell(Happened::onPlayerTurnStart, "2");
    ASSERT_TRUE(Until([] { return Step() == 2 && WaitsForPlayer(); }));
    Seconds(1); // nothing but the move can be pressed
    server.DropSockets();
    ASSERT_TRUE(Until([] { return IsAsked(); }));
    AnswerPopup();
    EXPECT_TRUE(Until([] { return Step() == 1 && WaitsForPlayer(); }, 60));
}

// ---- What is said fits, also on a small screen

struct FirstStepsInGerman : InGerman, FirstSteps {
    void Look()
    {
        Seconds(1);
        ExpectLegible(*this, "first-steps-" + std::to_string(Step()));
    }
};

TEST_F(FirstStepsInGerman, CanBeRead)
{
    ASSERT_NO_FATAL_FAILURE(BeginAsNewPlayer());
    Look();
    Tell(Happened::onSwipeGem);
    Tell(Happened::onPlayerTurnStart, "2");
    Look();
    Tell(Happened::onButtonTap, "BTN_ABILITY_BUTTON");
    Tell(Happened::onButtonTap, "BTN_USE");
    Tell(Happened::onAbilityAnimDone);
    ASSERT_EQ(Step(), 4);
    Look();
    WinTheMatch();
    ASSERT_TRUE(Until([] { return Step() == 6 && WaitsForPlayer(); }, 60));
    while (Step() < 12 && !HasFailure()) {
        if (WaitsForPlayer()) Look();
        Obey();
    }
    Look();
}

// ---- The home

TEST_F(FirstSteps, WhoeverComesBackInTheMiddleGoesOnThereAndIsPaidOnce)
{
    ASSERT_NO_FATAL_FAILURE(BeginAsNewPlayer());
    server.Change({{"battle_result", ValueMap{{"victory", true}, {"stars", 3}, {"loot_gems", 0}}}});
    Tell(Happened::onScreenLoad, "Victory_Cinematic");
    BeginAgain();
    ASSERT_TRUE(Until([] { return Step() == 6 && WaitsForPlayer(); }, 60)) << "the match need not be won again";
    int latest = 6; // of the steps that were reached
    while (!Guide::IsModularFTUECompleted() && !HasFailure()) {
        if (Step() > latest) { // the game ends there, once
            latest = Step();
            BeginAgain();
            ASSERT_TRUE(Until([] { return Guide::IsModularFTUECompleted() || (Step() >= 7 && WaitsForPlayer()); }, 60)) << latest;
            if (Guide::IsModularFTUECompleted()) break; // the end was on its way already
            EXPECT_EQ(FindObject("Coins/Amount")->GetComponent<Text>()->GetText(), Grouped(PlayerInfoScript::Resources().SoftCurrency()))
                << latest;
        }
        Obey();
    }
    ExpectAllPaid();
}

TEST_F(FirstSteps, TheReturnKeyLeadsToTheEnd)
{
    ASSERT_NO_FATAL_FAILURE(BeginAsNewPlayer());
    WinTheMatch();
    ASSERT_TRUE(Until([] { return Step() == 6 && WaitsForPlayer(); }, 60));
    byKeys = true;
    while (Step() < 12 && !HasFailure()) Obey();
    Obey();
    ExpectAllPaid();
}

TEST_F(FirstSteps, EveryReplyMayGetLostOnce)
{
    for (const char* path : {"lk_battle/", "lk_newbie/tutorial/", "lk_newbie/", "lk_userdata/get_user_data_r43/",
             "lk_userdata/get_player_state_r43/", "lk_userdata/get_client_setting/", "lk_scs/", "pve/", "ic_multiplayer/superstars/",
             "ic_multiplayer/check_and_set_player_name/"})
        server.Fail(path, Fault::Cut, 1);
    server.Change(SampleContent().NewBeginner().Map());
    const auto comes = [&](const std::function<bool()>& goal) { // whoever is told that nobody answers tries again
        return Until([&] { return IsAsked() ? AnswerPopup(), false : goal(); }, 120);
    };
    Begin();
    ASSERT_TRUE(comes([] { return bool(FindObject("First")); }));
    Press("First");
    ASSERT_TRUE(comes([] { return Step() == 1 && WaitsForPlayer(); }));
    WinTheMatch();
    ASSERT_TRUE(Until([] { return Step() == 6 && WaitsForPlayer(); }, 60));
    ChooseName("Ella ");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->warningObject->IsActive(); }, 90)) << "says that nobody has answered";
    Press("Buttons/Ok");
    ASSERT_TRUE(Until([] { return Step() == 7; }, 30)) << "the name is the player's own by now";
    EXPECT_EQ(server.Player()["name"].Text(), "Ella") << "without the space that the keyboard has added";
    while (Step() < 12 && !HasFailure()) Obey();
    Obey();
    ASSERT_TRUE(comes([] { return Guide::IsModularFTUECompleted(); }));
    ExpectAllPaid();
}

TEST_F(FirstSteps, NoLostReplyEndsTheWay)
{
    ASSERT_NO_FATAL_FAILURE(BeginAsNewPlayer());
    WinTheMatch();
    constexpr const char *kName = "ic_multiplayer/check_and_set_player_name/", *kEnd = "lk_newbie/tutorial/reset_user_from_tutorial/";
    server.Fail(kName, Fault::NoReply);
    ChooseName("Gwendolyn "); // who exists
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->warningObject->IsActive(); }, 90)) << "says that nobody has answered";
    Press("Buttons/Ok");
    ASSERT_TRUE(Until(
        [] { return IsAsked() && FindObject("Buttons/Ok") && SimplePopupController::Instance()->GetInputValue() == "Gwendolyn2"; }, 90))
        << PopupBody();
    Press("Buttons/Ok");
    ASSERT_TRUE(Until([] { return Step() == 7; }));
    while (Step() < 12 && !HasFailure()) Obey();
    server.Fail(kEnd, Fault::Closed);
    ASSERT_TRUE(Until([] { return TheGuide().canCallExitAction; }, 30));
    Press("Collider");
    for (int i = 0; i < 3 && !Guide::IsModularFTUECompleted(); ++i) {
        ASSERT_TRUE(Until([] { return IsAsked() || Guide::IsModularFTUECompleted(); }, 90));
        if (IsAsked()) AnswerPopup();
    }
    ExpectAllPaid();
}

// ---- The device

TEST_F(FirstSteps, SomebodyElseBeginsAtTheStart)
{
    ASSERT_NO_FATAL_FAILURE(BeginAsNewPlayer());
    TheGuide().currentNewbieModularFTUEStep = 7;
    TheGuide().SaveProgress();
    TheGuide().SavePVERewards("Q_1", "SoftCurrency", 100);
    EXPECT_EQ(Guide::LoadProgress(), 7);
    EXPECT_FALSE(TheGuide().ShouldSavePVERewards("Q_1"));
    EXPECT_TRUE(TheGuide().ShouldSavePVERewards("SoftCurrency"));
    Preferences::SetText("SAVE_FTUE_PLAYER", "another");
    EXPECT_EQ(Guide::LoadProgress(), 0);
    EXPECT_TRUE(TheGuide().ShouldSavePVERewards("Q_1"));
    TheGuide().SavePVERewards("Q_2", "SoftCurrency", 100);
    EXPECT_TRUE(TheGuide().ShouldSavePVERewards("Q_1")) << "what the other has won is forgotten";
}
