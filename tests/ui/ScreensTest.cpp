#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/Json.h"
#include "engine/core/Post.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "tests/ui/StackTest.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIScreenR42.h"
#include "ui/tweens/UITweenController.h"

// Screens that write down what happens to them. One class each, since a class has one live screen.
class NotedScreen : public UIScreen {
    COMPONENT(NotedScreen, UIScreen)
public:
    void Setup() override { Note("setup"); }
    Routine PushRoutine(Ptr<ScreenInfo> info) override
    {
        Note("push");
        if (info && info->TryGet<bool>("fail")) info->Get<int>("missing");
        co_await UIScreen::PushRoutine(info);
    }
    Routine PopRoutine() override
    {
        if (failsToGo) throw std::runtime_error("it cannot go");
        co_await UIScreen::PopRoutine();
    }
    void OnFocus() override
    {
        Note("focus");
        UIScreen::OnFocus();
    }
    void OnLostFocus() override
    {
        Note("covered");
        UIScreen::OnLostFocus();
    }
    void PostTween() override { Note("shown"); }
    void OnDestroyed() override { Note("gone"); }
    void OnClickClose() { CloseScreen(); }

    static inline std::string notes;
    bool failsToGo = false;

private:
    void Note(std::string_view what) { notes += (notes.empty() ? "" : " ") + std::string(GetClass().Name()) + ":" + std::string(what); }
};
DESCRIBE(NotedScreen) { BUTTONS(OnClickClose) }

#define NOTED_SCREEN(Name) \
    class Name : public NotedScreen { \
        COMPONENT(Name, NotedScreen) \
    }; \
    DESCRIBE(Name) {}
NOTED_SCREEN(A)
NOTED_SCREEN(B)
NOTED_SCREEN(C)
NOTED_SCREEN(D)
NOTED_SCREEN(E)
NOTED_SCREEN(F)
NOTED_SCREEN(G)
NOTED_SCREEN(H)
NOTED_SCREEN(I)
NOTED_SCREEN(J)

class SlidingScreen : public UIScreenLeftToRight {
    COMPONENT(SlidingScreen, UIScreenLeftToRight)
public:
    void PostTween() override { shown = true; }
    bool shown = false;
};
DESCRIBE(SlidingScreen) {}

class ScreensTest : public StackTest {
public:
    ScreensTest() { NotedScreen::notes.clear(); }
    std::string TakeNotes() { return std::exchange(NotedScreen::notes, {}); }
};

TEST_F(ScreensTest, TenScreensPopupsAndTheWayBack)
{
    SceneObject::Make("Tutorials").AddComponent<TutorialController>(); // without one no toast comes
    Popup();                                                           // made on first use
    const int before = ObjectCount();
    for (const char* name : {"A", "B", "C", "D", "E", "F", "G", "H", "I", "J"}) Push(name);
    EXPECT_EQ(Names(), "J I H G F E D C B A");

    for (const char* text : {"one", "two", "three"}) ToastController::ShowInformationalToast(text);
    int answers = 0;
    Popup().ShowMessage("One", "Answered by the key", [&] { answers += 1; });
    Settle();
    PressBack();
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(Stack().ScreenCount(), 10);
    Popup().ShowPrompt("Two", "Answered by a finger", [&] { answers += 10; }, [&] { answers += 100; });
    Settle();
    Press("Yes");
    EXPECT_EQ(answers, 11);
    EXPECT_FALSE(Popup().IsActive());

    PressBack();
    EXPECT_EQ(Names(), "I H G F E D C B A");
    Press("OnClickClose"); // a button of the default template
    EXPECT_EQ(Names(), "H G F E D C B A");
    for (int i = 0; i < 7; ++i) PressBack();
    EXPECT_EQ(Names(), "A");
    Stack().ClearStackImmediate();
    Seconds(10); // the toasts' time
    EXPECT_FALSE(ToastController::Instance()->description->GetObject().IsActive());
    EXPECT_EQ(ObjectCount(), before);
    EXPECT_FALSE(InputLock::IsLocked());
}

// Whoever is impatient taps again just when the page comes, and a hasty finger is still on its way to what lay on the last one.
TEST_F(ScreensTest, AnImpatientTapPaysNothingOnTheNextPage)
{
    const Vector2 finger(100, 100), elsewhere(300, 300);
    ReadingPause::Follow(finger);
    Push("A");
    for (const Vector2 place : {finger, elsewhere}) {
        EXPECT_FALSE(ReadingPause::HearsPress(place, /*costs=*/true));
        EXPECT_TRUE(ReadingPause::HearsPress(place, /*costs=*/false));
    }
    Seconds(0.4);
    EXPECT_TRUE(ReadingPause::HearsPress(finger, /*costs=*/true));

    Push("B");
    Seconds(1);
    Stack().QueuePop();
    Frames(4);
    EXPECT_EQ(Names(), "A");
    EXPECT_FALSE(ReadingPause::HearsPress(finger, /*costs=*/true)) << "the button that closed B may have lain there";
}

TEST_F(ScreensTest, AScreenLivesInThisOrder)
{
    Push("A");
    EXPECT_EQ(TakeNotes(), "A:setup A:push A:shown");
    Push("B");
    EXPECT_EQ(TakeNotes(), "B:setup B:push A:covered B:shown");
    Push("B"); // again: its parameters only
    EXPECT_EQ(TakeNotes(), "B:push");
    Push("A"); // comes up from below
    EXPECT_EQ(TakeNotes(), "A:focus A:push B:covered A:shown");
    EXPECT_EQ(Names(), "A B");

    Stack().QueuePop();
    Stack().QueuePop();
    EXPECT_FALSE(Stack().QueuePop());
    Settle();
    EXPECT_EQ(Stack().ScreenCount(), 0);
    TakeNotes();

    Push("A");
    Push("B");
    Push("C");
    Stack().QueuePopToScreen<A>();
    TakeNotes();
    Settle();
    EXPECT_EQ(Names(), "A");
    EXPECT_EQ(TakeNotes(), "C:gone A:focus B:gone A:shown");
}

TEST_F(ScreensTest, OverlaysLeaveTheScreenBelowAsItIs)
{
    Push("A");
    Push("B");
    Stack().TopScreen()->KeepUnderlyingScreen = true;
    TakeNotes();
    PressBack();
    EXPECT_EQ(TakeNotes(), "A:focus B:gone"); // without its intro
    EXPECT_FALSE(Stack().TopScreen()->PreventTweens);

    Ptr<ScreenInfo> info = New<ScreenInfo>();
    Stack().TopScreen()->GetComponent<Canvas>()->SetSortingOrder(7);
    Push("B", info, true);
    EXPECT_EQ(Stack().TopScreen()->GetComponent<Canvas>()->GetSortingOrder(), 8);
}

// Two fingers at once. What lies below the overlay would not fade in again when that goes.
TEST_F(ScreensTest, NothingFadesOutBelowAnOverlayThatIsStillToCome)
{
    Push("A");
    for (const char* name : {"B", "C"}) UITemplates::Register(name, name);
    const Ref<UIScreen> overlay = UITemplates::GetPrefabComponent<UIScreen>("B");
    overlay->KeepUnderlyingScreen = true;
    Stack().QueuePush("B");
    Stack().QueuePush("C");
    EXPECT_FALSE(Stack().isOutroTweenActive());
    Settle();
    overlay->KeepUnderlyingScreen = false;
    EXPECT_EQ(Names(), "C B A");
}

TEST_F(ScreensTest, APopupLiesOnTheScreenThatWasAskedForJustBefore)
{
    Push("A");
    for (const char* name : {"B", "C"}) UITemplates::Register(name, name);
    const Ref<UIScreen> overlay = UITemplates::GetPrefabComponent<UIScreen>("B");
    overlay->KeepUnderlyingScreen = true;
    Stack().QueuePush("C");
    EXPECT_TRUE(Stack().isOutroTweenActive());
    Stack().QueuePush("B");
    Settle();
    EXPECT_EQ(Names(), "B C A");
    PressBack();
    TakeNotes();
    PressBack();
    overlay->KeepUnderlyingScreen = false;
    EXPECT_EQ(TakeNotes(), "A:focus C:gone A:shown"); // with its intro
}

TEST_F(ScreensTest, WhatOpensOverAPopupIsNotHiddenByIt)
{
    const auto place = [&](int order) {
        const Ref<Canvas> canvas = Stack().TopScreen()->GetComponent<Canvas>();
        canvas->SetSortingLayer("UI Menus");
        canvas->SetSortingOrder(order);
        return canvas.get();
    };
    Push("A");
    const Canvas* const low = place(10);
    Push("B");
    place(250);
    Push("A");
    EXPECT_EQ(Canvas::InDrawingOrder().back(), low);

    Push("C"); // a page that comes late: the sheets wait for it to go
    EXPECT_TRUE(low->IsCovered());
    Stack().QueuePop();
    Settle();
    EXPECT_FALSE(low->IsCovered());
    EXPECT_EQ(Canvas::InDrawingOrder().back(), low);
}

TEST_F(ScreensTest, AScreenThatFailsLeavesTheGameAlive)
{
    Push("A");
    Ptr<ScreenInfo> bad = New<ScreenInfo>();
    bad->Add("fail", true);
    Push("B", bad);
    ExpectError("does not contain an entry for key: missing");
    EXPECT_EQ(Names(), "A");
    EXPECT_TRUE(Stack().IsIdle());
    EXPECT_FALSE(FindObject("B(Clone)"));
    Push("B");
    EXPECT_EQ(Names(), "B A");
    PressBack();
    EXPECT_EQ(Names(), "A");

    Stack().QueuePush("frontEnd_nothing", nullptr, false);
    ExpectError("frontEnd_nothing");
    EXPECT_TRUE(Stack().IsIdle());
}

TEST_F(ScreensTest, AScreenThatFailsToGoIsDropped)
{
    Push("A");
    Push("B");
    Stack().GetScreen<B>()->failsToGo = true;
    PressBack();
    ExpectError("it cannot go");
    EXPECT_EQ(Names(), "A");
    Push("C");
    EXPECT_EQ(Names(), "C A");
}

TEST_F(ScreensTest, APushOutlastsAnOutroThatNeverEnds)
{
    Push("A");
    UITemplates::Register("B", "B");
    Stack().QueuePush("B", nullptr, false);
    ASSERT_TRUE(Stack().isOutroTweenActive());
    Stack().TopScreen()->OutroTween->StopAndReset();
    Settle();
    EXPECT_EQ(Names(), "B A");

    Stack().QueuePush("A", nullptr, false);
    Stack().ClearStackImmediate();
    Settle();
    EXPECT_EQ(Names(), "") << "a push that waited is not for the next scene";
}

TEST_F(ScreensTest, PushesDuringAnOutro)
{
    Push("A");
    UITemplates::Register("B", "B");
    UITemplates::Register("C", "C");
    Stack().QueuePush("B");
    EXPECT_TRUE(Stack().isOutroTweenActive());
    Stack().QueuePush("C"); // takes the place of the first
    Settle();
    EXPECT_EQ(Names(), "C A");
    EXPECT_EQ(Stack().QueueCount(), 0);
}

// Where the reply that a screen needs is lost, the player is told and nothing stays behind.
TEST_F(ScreensTest, ScreensWaitForTheirDataButNotForEver)
{
    const Ref<SpindleStartUpScene> start = SpindleStartUpScene::Instance();
    UITemplates::Reset();
    UITemplates::Register("frontEnd_event", "A");
    start->ShouldWaitForPerkData = true;
    Stack().QueuePush("frontEnd_event");
    Seconds(2);
    EXPECT_EQ(Stack().ScreenCount(), 0);
    start->ShouldWaitForPerkData = false;
    Seconds(1);
    EXPECT_EQ(Names(), "frontEnd_event");

    start->ShouldWaitForPerkData = true;
    Stack().QueuePush("frontEnd_event");
    Seconds(41);
    EXPECT_TRUE(Popup().IsActive());
    PressBack();
    start->ShouldWaitForPerkData = false;
    TakeNotes();
    Settle();
    EXPECT_EQ(TakeNotes(), "");
}

TEST_F(ScreensTest, ScreensMayComeAndGoByAnimator)
{
    Push("SlidingScreen");
    Seconds(0.3); // animators lock no input
    EXPECT_TRUE(Stack().GetScreen<SlidingScreen>()->shown);
    Push("A");
    PressBack();
    PressBack();
    Seconds(0.3);
    EXPECT_EQ(Stack().ScreenCount(), 0);
}

TEST_F(ScreensTest, TheLastActiveGateChoosesTheTemplate)
{
    SpindleStartUpScene::Instance()->SetLoadingState(SpindleStartUpScene::LoadingState::BlueprintsLoaded, false);
    UITemplates::Reset();
    UITemplates::Read(Json::Parse(R"([
        {"one": "A", "title": "First", "gate": [{"gate_skin": "B"}, {"gate_rbe": "C"}]},
        {"two": "A", "gate": [{"gate_skin": "B"}, {"gate_unknown": "C"}, {"gate_rbe": ""}]},
        {"gate": [{"gate_skin": "B"}], "three": "A"}])"));
    UITemplates::UpdatePathsByGates();
    EXPECT_TRUE(UITemplates::GetPrefabComponent<C>("one"));
    EXPECT_TRUE(UITemplates::GetPrefabComponent<B>("two"));
    EXPECT_TRUE(UITemplates::GetPrefabComponent<A>("three"));
    EXPECT_EQ(UITemplates::GetTitle("one"), "First");
    EXPECT_FALSE(UITemplates::GetPrefab("four"));
}

TEST_F(ScreensTest, ParametersKeepTheirTypes)
{
    ScreenInfo info{{"count", 3}, {"text", "42"}, {"none", nullptr}, {"word", "many"}, {"ratio", 2.5f}};
    EXPECT_EQ(info.Get<int>("count"), 3);
    EXPECT_EQ(info.TryGet<int>("missing"), 0);
    EXPECT_THROW(info.Get<int>("missing"), ScreenInfoError);
    EXPECT_THROW(info.Get<int>("text"), WrongType);
    EXPECT_FALSE(info.Get<Ptr<ScreenInfo>>("none"));
    EXPECT_THROW(info.Add("count", 4), ScreenInfoError);
    EXPECT_THROW(info.Replace("missing", 4), ScreenInfoError);
    const std::pair<const char*, int64_t> numbers[] = {{"count", 3}, {"text", 42}, {"word", 0}, {"ratio", 2}, {"missing", 0}};
    for (auto& [key, number] : numbers) EXPECT_EQ(info.GetLong(key), number) << key;
}

TEST_F(ScreensTest, DefaultGatesMatchWholeNamesOnly)
{
    SpindleStartUpScene::Instance()->SetLoadingState(SpindleStartUpScene::LoadingState::BlueprintsLoaded, false);
    EXPECT_TRUE(UIManager::IsGateActive("gate_skin"));
    EXPECT_FALSE(UIManager::IsGateActive("gate"));
    EXPECT_EQ(UIManager::ParseLeanplumCommaDelimited(" a, b,,a ").Count(), 2);
}

// The push plays the outro that is just closing the screen once more, in a frame that is too long for tweens to end.
TEST_F(ScreensTest, AScreenClosesThoughAPushCutsItsOutroShort)
{
    Push("A");
    Push("B");
    UITemplates::Register("C", "C");
    Clock::StepBy(0.1);
    Stack().TopScreen()->CloseScreen();
    Frames(1);
    Post([this] { Stack().QueuePush("C"); });
    Frames(2);
    Clock::StepBy(1.0 / 60);
    Settle();
    while (Names() != "A") {
        const std::string before = Names();
        PressBack();
        ASSERT_NE(Names(), before) << "it refuses to close";
    }
}

// Somebody else takes it off the stack while its outro plays. It is kept, and shown again.
TEST_F(ScreensTest, AnOldOutroDoesNotCloseAScreenThatIsBack)
{
    Push("A");
    Push("B");
    const Ref<UIScreen> screen = Stack().TopScreen();
    screen->destroyOnPop = false;
    screen->CloseScreen();
    ASSERT_TRUE(screen->IsClosing());
    Stack().QueuePop(false);
    Settle();
    ASSERT_EQ(Names(), "A");
    Push("B");
    Settle();
    EXPECT_EQ(Names(), "B A");
    EXPECT_TRUE(screen->GetObject().IsActive());
}

// Whatever came after it: the player sees the popup, not the page behind it.
TEST_F(ScreensTest, TheBackKeyAnswersThePopupAboveALaterPage)
{
    std::string answers;
    Push("A");
    Popup().ShowPrompt("buy?", "", nullptr, [&] { answers += "no "; });
    Push("B");
    PressBack();
    EXPECT_EQ(answers, "no ");
    EXPECT_EQ(Names(), "B A");

    Popup().ShowConnectReward(nullptr);
    Settle();
    PressBack();
    EXPECT_FALSE(Popup().isInputLocked);
    EXPECT_EQ(Names(), "B A");
    PressBack();
    EXPECT_EQ(Names(), "A");
}
