#include "app/home/TopMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "core/IgnoreButtonInput.h"
#include "core/InputLock.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "localserver/SampleContent.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"
#include "tests/support/SecondsOfWork.h"
#include "tutorial/guide/TutorialButtonLocks.h"
#include "tutorial/lessons/LessonCourse.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

static constexpr const char* kLessons = R"x([
        {"State": "A1", "Block": "A", "Target": "Floating", "Text": "One", "ActorPrefab": "Torvo"},
        {"State": "A2", "Target": "TapObject", "Text": "Two", "StartDelay": 0.5, "EntryFunctionCall": "ForceTapButton(Tabs/Roster, TapEnhancedTopToBottom)"},
        {"State": "A3", "Target": "PointObject", "Text": "Three", "EntryFunctionCall": "AttachHandToObject(Bar/Home)", "EndState": true},
        {"State": "B1", "Block": "B", "PrerequisiteBlocks": "A", "Target": "Floating", "ShouldStartFunctionCall": "IsPlayerNameSet", "ShouldAdvanceFunctionCall": "IsUIScreenExist(frontEnd_roster_default)"},
        {"State": "B2", "Target": "TapObject", "EntryFunctionCall": "ForceTapButton(Nowhere)", "EndState": true},
        {"State": "C1", "Block": "C", "ShouldStartFunctionCall": "IsNobodyKnown", "Target": "Floating", "EndState": true},
        {"State": "D1", "Block": "D", "Target": "PointObject", "Text": "Four", "ActorPrefab": "Torvo", "ActorAngle": 180, "PopupY": -500, "EntryFunctionCall": "AttachHandToObject(Modes/Career); SetTapObjectOffset(0, 40); ShowShade(0, 200, 16800, 6800); ShowArrow(Nowhere); ShowArrow(Tabs/Roster, 0, 10, 20)"},
        {"State": "D2", "Target": "Floating", "Text": "Five", "ActorPrefab": "Torvo", "EntryFunctionCall": "HideArrows; HideShade; SetCenterHighlightTextForDefaultLog; ShowShadeHD(0, 400, 800, 300); ShowShadeDisableRaycast2(0, -400, 800, 300)"},
        {"State": "D3", "Target": "Floating", "EndState": true}])x";

// At home, with lessons of the test's own.
class Lessons : public HomeSuite {
public:
    void SetUp() override
    {
        HomeSuite::SetUp();
        m_rows.emplace("TutorialDataManager", kLessons);
        ShipSampleTables(); // for the tables that the home reads later
    }
    void TearDown() override
    {
        The().ReleaseCurrentTutorial();
        m_rows.reset();
        ShipSampleTables();
    }
    static TutorialController& The() { return *TutorialController::Instance(); }
    static testing::AssertionResult Shows(const std::string& state, double seconds = 5)
    {
        if (Until([&] { return The().DisplayedState() && The().DisplayedState()->ID == state; }, seconds))
            return testing::AssertionSuccess();
        const Ptr<TutorialState> now = TutorialController::GetActiveState();
        return testing::AssertionFailure() << "not " << state << ", but " << (now ? now->ID : "nothing");
    }

private:
    std::optional<TableRows> m_rows;
};

TEST_F(Lessons, LeadFromPressToPress)
{
    EXPECT_FALSE(The().StartTutorialBlock("B")) << "A comes first";
    EXPECT_FALSE(The().StartTutorialBlock("C")) << "nobody knows its condition";
    EXPECT_FALSE(The().StartTutorialBlock("Gone"));
    ASSERT_TRUE(The().StartTutorialBlock("A"));
    EXPECT_FALSE(The().StartTutorialBlock("A")) << "one at a time";
    ASSERT_TRUE(Shows("A1"));
    Picture("lesson-one");
    Press("Tabs/Store"); // a tap anywhere goes on, and does nothing else
    ASSERT_TRUE(Shows("A2"));
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    Picture("lesson-two");
    Press("Tabs/Store");
    Seconds(1);
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root") << "only the roster can be opened";
    Press("Tabs/Roster");
    ASSERT_TRUE(Until([] { return TopScreen() != "frontEnd_main_menu_root"; }));
    ASSERT_TRUE(Shows("A3"));
    Seconds(2);
    Picture("lesson-three");
    Press("Bar/Home");
    ASSERT_TRUE(Until([] { return !The().IsAnyTutorialActive(); }));
    EXPECT_NE(TopScreen(), "frontEnd_main_menu_root");
    EXPECT_TRUE(The().IsBlockComplete("A"));
    Settle();
    Tap("Bar/Home");
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root") << "everything can be pressed again";

    ASSERT_TRUE(The().StartTutorialBlock("A")); // once more
    ASSERT_TRUE(Shows("A1"));
    The().StopTutorial();
    EXPECT_FALSE(The().IsTutorialComplete("A1"));
    EXPECT_FALSE(InputLock::IsLocked());
}

TEST_F(Lessons, LockNobodyInForATargetThatDoesNotCome)
{
    The().CompleteBlock("A");
    EXPECT_FALSE(The().StartTutorialBlock("B")) << "it is for players with a name";
    PlayerInfoScript::Player().MultiplayerPlayerName = "Robin";
    ASSERT_TRUE(The().StartTutorialBlock("B"));
    ASSERT_TRUE(Shows("B1"));
    The().AdvanceTutorialState();
    Seconds(5);
    EXPECT_TRUE(InputLock::IsLocked());
    Seconds(28);
    EXPECT_FALSE(InputLock::IsLocked());
    Tap("Tabs/Roster");
    EXPECT_NE(TopScreen(), "frontEnd_main_menu_root");
    EXPECT_TRUE(The().IsStateActive("B2")) << "it goes on looking";
}

TEST_F(Lessons, EndWhenAPageCoversWhatIsToBePressed)
{
    ASSERT_TRUE(The().StartTutorialBlock("A"));
    ASSERT_TRUE(Shows("A1"));
    The().AdvanceTutorialState();
    ASSERT_TRUE(Shows("A2"));
    UIManager::Instance()->QueuePush("frontEnd_player_profile_r34");
    Seconds(7);
    EXPECT_FALSE(TutorialController::GetActiveState());
    Tap("CloseProfile");
    Seconds(1);
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    EXPECT_TRUE(The().StartTutorialBlock("A")) << "another time";
}

// What a row says in numbers goes before the places that a lesson finds by itself.
TEST_F(Lessons, StandWhereTheirRowsPutThem)
{
    const auto placeOf = [](const Ref<SceneObject>& object) { return Vector2(object->GetTransform().GetLocalPosition()); };
    ASSERT_TRUE(The().StartTutorialBlock("D"));
    ASSERT_TRUE(Shows("D1"));
    Seconds(1);
    Picture("lesson-by-numbers");
    const LessonScreen& screen = *The().course->screen;
    EXPECT_EQ(placeOf(screen.shade), Vector2(0, 200));
    EXPECT_EQ(FindBelow(*screen.place, "Speech")->GetRectTransform().GetAnchoredPosition(), Vector2(0, -500));
    List<Ref<SceneObject>> arrows;
    for (int i = 0; i < screen.GetObject().ChildCount(); ++i)
        if (SceneObject& child = screen.GetObject().GetChild(i); child.GetName() == "Arrow(Clone)") arrows.Add(&child);
    ASSERT_EQ(arrows.size(), 2u) << "one to the target, one of its own; none to what is not there";
    const Vector2 career = ToLocalPoint(screen.GetObject(), MiddleOnScreen(*FindObject("Modes/Career")));
    EXPECT_TRUE(arrows.Any([&](const Ref<SceneObject>& arrow) { return (placeOf(arrow) - career - Vector2(0, 40)).Length() < 1; }));

    Press("Collider");
    ASSERT_TRUE(Shows("D2"));
    EXPECT_FALSE(screen.shade->IsActive());
    EXPECT_FALSE(IsShown("Cover2")) << "it comes a moment later";
    Seconds(1.5);
    Picture("lesson-covers");
    EXPECT_TRUE(IsShown("Cover1") && IsShown("Cover2"));
    EXPECT_FALSE(IsShown("Speeches/Speech/Panel/Window")) << "nobody stands beside the speech";
    Press("Collider");
    ASSERT_TRUE(Shows("D3"));
    EXPECT_TRUE(IsShown("Cover1")) << "until somebody takes it away";
    Press("Collider");
    ASSERT_TRUE(Until([] { return !The().IsAnyTutorialActive(); }));
    EXPECT_FALSE(IsShown("Cover1")) << "or the lesson ends";
}

TEST_F(Lessons, AskAndSayWhatTheirRowsWant)
{
    const auto holds = [](const char* condition) { return LessonWords::Ask(condition) == LessonWords::Answer::Yes; };
    EXPECT_FALSE(holds("IsFrontEndMenuActive(frontEnd_main_menu_root)"));
    EXPECT_TRUE(holds("IsFrontEndMenuActive(frontEnd_roster_default)"));
    EXPECT_FALSE(holds("IsBottomMenuAnimationFinished"));
    EXPECT_FALSE(holds("IsAbilityCharged(0, ABL_1)") || holds("IsOpponentPinned(1)")) << "there is no battle";
    EXPECT_TRUE(holds("IsValidPlayerName(Gwenda)"));
    EXPECT_FALSE(holds("IsValidPlayerName") || holds("IsValidPlayerName(Гвенда)"));
    const auto told = [] {
        const auto popup = SimplePopupController::Instance()->currentPopupData();
        return SimplePopupController::Instance()->IsActive() && popup ? popup->Body : "";
    };
    LessonWords::Do(The(), "ShowMessageRoutine(Tea break, Back in ten minutes, or so)");
    ASSERT_TRUE(Until([&] { return told() == "Back in ten minutes, or so"; }));
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    LessonWords::Do(The(), "ShowASCIIWarningAfterDelay");
    ASSERT_TRUE(Until([&] { return !told().empty(); }));
    Seconds(1);
    SimplePopupController::Instance()->OnClickYes();
    ASSERT_TRUE(Until([] { return IsShown("Input/First"); }, 5)) << "and the name is asked for again";
    LessonWords::Do(The(), "ShowNameTakenNoticeAfterDelay");
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->warningObject->IsActive(); }, 5));
    SimplePopupController::Instance()->ClosePopupAfterSetupNameSuccess();
    Settle();
}

TEST_F(Lessons, CostNothingWhileThereIsNone)
{
    constexpr int kFrames = 2000;
    double best = 1e9;
    for (int round = 0; round < 20; ++round) {
        const double begin = SecondsOfWork();
        for (int i = 0; i < kFrames; ++i) The().OnFrame();
        best = std::min(best, (SecondsOfWork() - begin) / kFrames);
    }
    EXPECT_LT(best, 10e-6);
}

TEST_F(Lessons, LockButtonsThatComeUpMeanwhile)
{
    TopMenuController& menu = *TopMenuController::Instance();
    menu.SetActiveRBEButtonState(false);
    InputLock::LockButtonInput();
    menu.SetActiveRBEButtonState(true); // the contests have been asked for, and are there now
    Frames(2);
    const Ref<IgnoreButtonInput> contests = FindObject("Top/Contest")->GetComponent<IgnoreButtonInput>();
    ASSERT_TRUE(contests);
    EXPECT_TRUE(contests->Lock);
    InputLock::StopButtonLockInList();
    Frames(2);
    EXPECT_FALSE(contests->Lock);
    menu.UpdateRBE();
}

// ---- In a match. The buttons for speed and auto-play have a lesson each, in two matches.

static Value PlayerWhoKnowsOnlyTheHome()
{
    Value player = SampleContent().NewPlayer();
    std::erase_if(player["tutorials_done"].List(), [](const Value& block) { return block.Text().ends_with("R58"); });
    return player;
}

class MatchLessons : public HomeFixture {
public:
    MatchLessons() : HomeFixture(PlayerWhoKnowsOnlyTheHome()) {}
    static bool IsTaught(const std::string& block)
    {
        return TutorialController::Instance() && TutorialController::Instance()->IsBlockComplete(block);
    }
    static bool Speaks(const std::string& block)
    {
        return TutorialController::Instance() && TutorialController::Instance()->GetDisplayedBlock() == block;
    }
    // A button that waits for the lesson.
    static Button& Waiting(const std::string& lesson)
    {
        SceneObject& object = SceneObject::Make("waiting");
        object.SetActive(false);
        Button& button = object.AddComponent<Button>();
        object.AddComponent<LockButtonBeforeTutorialFinish>().tutorialBlockId = {lesson};
        object.SetActive(true);
        return button;
    }
    void Fight()
    {
        server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
        if (TopScreen() != "frontEnd_event") Tap("Panel/Buttons/Go");
        Press("Foot/Buttons/Fight");
        WaitForBattle();
    }
    void Win()
    {
        ASSERT_NO_FATAL_FAILURE(PlayMatch());
        ASSERT_TRUE(Until([] { return IsShown("Bar/Big"); }, 60));
        Seconds(2);
        Press("Bar/Big");
        ASSERT_TRUE(Until([] { return SceneFlowManager::InFrontEnd() && TopScreen() == "frontEnd_event_info"; }, 60)) << TopScreen();
        Settle();
    }
};

TEST_F(MatchLessons, TeachSpeedInOneMatchAndAutoPlayInTheNext)
{
    for (const char* path : {"Tabs/Fight", "List/Road", "C1/Tour"}) Tap(path);
    EXPECT_TRUE(Waiting("AutoplayR58").IsInteractable()) << "this is no battle";
    Fight();
    ASSERT_TRUE(Until([] { return Speaks("SpeedupR58"); }, 60));
    EXPECT_TRUE(Waiting("SpeedupR58").IsInteractable());
    EXPECT_FALSE(Waiting("AutoplayR58").IsInteractable());
    Seconds(1);
    Picture("lesson-speed");
    const float before = BattleHudControllerUI_R50::Instance()->speedupUI->curSpeed;
    Press("SpeedUpUI_R58_IconButton");
    ASSERT_TRUE(Until([] { return IsTaught("SpeedupR58"); }));
    EXPECT_GT(BattleHudControllerUI_R50::Instance()->speedupUI->curSpeed, before);
    ASSERT_NO_FATAL_FAILURE(Win());
    EXPECT_FALSE(IsTaught("AutoplayR58")) << "one lesson is enough for a match";

    Fight();
    ASSERT_TRUE(Until([] { return Speaks("AutoplayR58"); }, 60));
    Picture("lesson-auto");
    Press("AutoPlayUI_R58_IconButton");
    ASSERT_TRUE(Until([] { return IsTaught("AutoplayR58"); }));
    EXPECT_TRUE(LKGame_R50::Instance()->isAutoPlay);
    ASSERT_NO_FATAL_FAILURE(Win());
    EXPECT_EQ(server.Player()["tutorials_done"].List().size(), SampleContent().NewPlayer()["tutorials_done"].List().size());
}

// Whoever the first steps keep from losing gets up again, and nobody asks him to pay for it.
struct MatchThatCannotBeLost : HomeFixture {};
TEST_F(MatchThatCannotBeLost, GoesOnAfterADefeat)
{
    server.NextBattle(R"({"seed": 7, "health": [1, 100], "marker": 1, "level": 5, "quest": "Q_QXN_012"})");
    for (const char* path : {"Tabs/Fight", "List/Next", "Panel/Buttons/Go"}) Tap(path);
    Press("Foot/Buttons/Fight");
    WaitForBattle();
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    LKGame_R50::InRing(PlayerType::User)->cantLose = true;
    const auto play = [&] {
        const Ref<BattleConnectionManager_R50> session = BattleConnectionManager_R50::Instance();
        if (!std::exchange(game->isAutoPlay, true) && session->MayPlayForUser() && session->isFinishedProcessAllAction)
            session->SendEventMessage(UserActions::UseAutoPlay, std::string());
        return game->Teams[0].resurrectCount > 0;
    };
    ASSERT_TRUE(Until(play, 200));
    EXPECT_NE(TopScreen(), "battle_resurrection_popup");
    EXPECT_FALSE(game->isMatchOver);
    EXPECT_FALSE(LKGame_R50::InRing(PlayerType::User)->isDefeated);
}
