#include "app/home/MenuType.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/input/EventSystem.h"
#include "engine/input/InputModule.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tests/ui/StackTest.h"
#include "ui/popups/ReadingPause.h"
#include "ui/tweens/UITweenController.h"

#include <optional>

class PopupTest : public StackTest {
public:
    using Priority = SimplePopupController::PopupPriority;
    std::string Shown() { return Popup().IsActive() ? Popup().Title->GetText() : ""; }
    Callback<> Write(std::string what)
    {
        return [this, what] { answers += what + (Shown().empty() ? " " : "(" + Shown() + ") "); };
    }
    std::string answers;
};

TEST_F(PopupTest, PrioritiesQueueAndComeBack)
{
    Popup().ShowPrompt("buy?", "", Write("buy"), Write("no"));
    Popup().ShowMessage("news", "", Write("news"));
    Settle();
    EXPECT_EQ(Shown(), "buy?");
    Popup().ShowServerErrorMessage("lost", "", "500", Write("lost"));
    Settle();
    EXPECT_EQ(Shown(), "lost");
    Press("Ok");
    EXPECT_EQ(answers, "lost(buy?) "); // the next one is up before the answer is heard
    Press("Yes");
    Press("Ok");
    EXPECT_EQ(answers, "lost(buy?) buy(news) news ");
    EXPECT_EQ(Popup().GetPopupPriority(), Priority::None);
    EXPECT_FALSE(Popup().isInputLocked || InputLock::mLockInputBypass);

    for (const char* title : {"1", "2", "3"}) Popup().QueueMessage(title, "");
    EXPECT_EQ(Shown(), "");
    Settle();
    EXPECT_EQ(Shown(), "1");
}

// A popup that comes while an answered one still fades away neither asks the old question again nor is lost.
TEST_F(PopupTest, AnAnswerCountsOnce)
{
    Popup().ShowPrompt("buy?", "", Write("buy"), nullptr);
    Settle();
    Popup().OnClickYes();
    Popup().OnClickYes();
    Popup().ShowServerErrorMessage("lost", "", "500");
    Settle();
    EXPECT_EQ(Shown(), "lost");
    EXPECT_EQ(answers, "buy(lost) ");
    Press("Ok");
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(answers, "buy(lost) ");
}

// What the battle shows while it catches up answers nobody else's question.
TEST_F(PopupTest, TheSyncPopupAnswersNoOther)
{
    Popup().ShowPrompt("buy?", "", Write("buy"), Write("no"));
    Popup().ShowSyncDataPopup("sync", "");
    Settle();
    EXPECT_TRUE(Popup().YesButton->GetObject().IsActive());
    Popup().HideSyncDataPopup();
    Settle();
    EXPECT_EQ(Shown(), "buy?");
    Press("No");
    EXPECT_EQ(answers, "no ");

    Popup().ShowSyncDataPopup("sync", "");
    Settle();
    EXPECT_EQ(Shown(), "sync");
    EXPECT_FALSE(Popup().OkButton->GetObject().IsActive());
    Popup().ShowServerErrorMessage("lost", "", "500", Write("lost"));
    Settle();
    EXPECT_EQ(Shown(), "lost");
    Press("Ok");
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(answers, "no lost ");
}

TEST_F(PopupTest, TheSyncPopupPressesNothingOfTheReconnectPanel)
{
    Popup().ShowReconnectPopup("lost", "", 0, false, Write("leave"));
    Settle();
    Popup().ShowSyncDataPopup("sync", "");
    Settle();
    Popup().HideSyncDataPopup();
    Settle();
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(answers, "");
}

TEST_F(PopupTest, TheReconnectButtonRunsForItsOwnPanelOnly)
{
    Popup().ShowPrompt("buy?", "", Write("buy"), nullptr);
    Settle();
    Popup().OnClickYes();
    Popup().ShowReconnectPopup("lost", "", 0, false, Write("leave")); // while the answered popup fades
    Settle();
    EXPECT_EQ(answers, "buy ");
    Popup().OnClickedReconnectGreenButton();
    Seconds(1);
    EXPECT_EQ(answers, "buy leave ");

    Popup().ShowOptInNotiReward(nullptr);
    Settle();
    Press("Collect");
    EXPECT_EQ(answers, "buy leave ");
}

TEST_F(PopupTest, TextsAreAskedFor)
{
    Popup().ShowInput("name?", Write("named"), nullptr, Priority::Normal, "", "", SimplePopupController::InputFieldConfig{5, "Ann"});
    Settle();
    EXPECT_EQ(Popup().GetInputValue(), "Ann");
    Popup().InputField->Focus();
    Frames(2);
    Input::Type("a\U0001F600bc"); // no emoji, and five characters at most
    Frames(1);
    EXPECT_EQ(Popup().GetInputValue(), "Annab");
    Input::KeyDown(Key::Return);
    Frames(3);
    Input::KeyUp(Key::Return);
    Settle();
    EXPECT_EQ(answers, "named ");

    // This one stays until its owner is content; held keys ask once.
    Popup().ShowInputNoCancel("new name?", Write("asked"));
    Settle();
    Frames(62);
    EXPECT_TRUE(Popup().InputField->IsFocused());
    Input::Type("Bo");
    Frames(2);
    Input::KeyDown(Key::Return);
    Frames(5);
    Input::KeyUp(Key::Return);
    EXPECT_EQ(answers, "named asked(new name?) ");
    Press("Panel/Buttons/Ok");
    Popup().UpdateInputNameWarning("taken");
    Frames(2);
    EXPECT_TRUE(Popup().InputField->IsFocused()) << "who is refused types on";
    Popup().ClosePopupAfterSetupNameSuccess();
    Popup().ShowMessage("welcome", "");
    Settle();
    EXPECT_EQ(Shown(), "welcome");
}

TEST_F(PopupTest, WarningsHaveABoxToTick)
{
    bool ticked = false;
    Popup().ShowWarning("sure?", "", Write("yes"), nullptr, [&](bool on) { ticked = on; });
    Settle();
    Press("DontShowAgain");
    EXPECT_TRUE(ticked);
    PressBack(); // means no
    EXPECT_EQ(answers, "");
    EXPECT_EQ(Shown(), "");
}

TEST_F(PopupTest, MaintenanceCountsDown)
{
    Popup().ShowMessage("maintenance", std::to_string(TFUtils::EpochTime() + 3700), nullptr, Priority::ServerMaintenance);
    Settle();
    EXPECT_NE(Popup().Body->GetText().find(TFUtils::DurationToString(3700)), std::string::npos) << Popup().Body->GetText();
    Press("Ok");
    Popup().ShowMessage("maintenance", "Back soon", nullptr, Priority::ServerMaintenance);
    Settle();
    EXPECT_EQ(Popup().Body->GetText(), "Back soon");
}

TEST_F(PopupTest, AHiddenMessageBlocksNobody)
{
    Popup().ShowMessage("one", "");
    Popup().ShowMessage("two", "");
    Frames(20);
    Popup().panel->GetParent()->SetActive(false);
    Seconds(0.6);
    EXPECT_EQ(Shown(), "two");
    DestroyNow(&Popup().GetObject());
    EXPECT_FALSE(InputLock::mLockInputBypass);
}

TEST_F(PopupTest, TheReconnectPanelGivesUp)
{
    Popup().ShowReconnectPopup("lost", "wait", 30, true, Write("left"));
    Frames(1);
    EXPECT_EQ(Popup().reconnectTimer->GetText(), TFUtils::DurationToString(30));
    Seconds(32);
    EXPECT_EQ(Popup().reconnectTimer->GetText(), "0:00");
    Popup().ShowMessage("over it", "");
    Settle();
    EXPECT_FALSE(Popup().reconnectTimer->GetObject().IsActive());
}

TEST_F(PopupTest, MenusRunWhatWasChosen)
{
    Popup().ShowNewContext({0, 0, 0}, {{"One", Write("one")}, {"Two", nullptr}, {"Three", Write("three")}});
    Settle();
    Popup().OnNewContextCloseClicked();
    Settle();
    EXPECT_EQ(answers, "");
    Popup().ShowNewContext({0, 0, 0}, {{"One", Write("one")}, {"Two", nullptr}, {"Three", Write("three")}});
    Settle();
    Popup().NewContext_Root->GetObject().GetChild(2).GetComponent<Button>()->Click();
    Settle();
    EXPECT_EQ(answers, "three ");
}

TEST_F(PopupTest, AnAnswerIsHeardThoughItsTweenIsCutShort)
{
    Popup().ShowMessage("first", "", Write("first"));
    Popup().ShowMessage("second", "");
    Settle();
    Popup().OnClickYes();
    Frames(1);
    Popup().HideTween->StopAndReset();
    Settle();
    EXPECT_EQ(answers, "first(second) ");
    Press("Ok");
    EXPECT_FALSE(Popup().IsActive() || Popup().isInputLocked);
}

TEST_F(PopupTest, ClosingARewardAnswersNoQuestion)
{
    Popup().ShowPrompt("buy?", "", Write("buy"), Write("no"));
    Settle();
    Popup().ShowOptInNotiReward(nullptr);
    Settle();
    Press("Collect");
    EXPECT_EQ(Shown(), "buy?");
    Press("Yes");
    EXPECT_EQ(answers, "buy ");
    EXPECT_FALSE(Popup().isInputLocked);
}

TEST_F(PopupTest, TheBackKeyAsksBeforeItQuits)
{
    PressBack();
    EXPECT_EQ(Shown(), ZQXLocalization::Get("!!QUIT_GAME_TITLE"));
    PressBack();
    EXPECT_EQ(Shown(), "");
}

// The second tap of two quick ones lands where the first has opened a question.
TEST_F(PopupTest, NobodyAnswersWhatHeCouldNotReadYet)
{
    const auto answerAtOnce = [&] {
        const Vector2 yes = ToScreenPoint(*FindObject("Yes"));
        Input::TouchDown(0, yes);
        Frames(2);
        Input::TouchUp(0, yes);
        for (const Key key : {Key::Return, Key::Escape}) {
            Input::KeyDown(key);
            Frames(2);
            Input::KeyUp(key);
        }
    };
    Popup().ShowPrompt("leave?", "", Write("yes"), Write("no"));
    Frames(15);
    answerAtOnce();
    Settle();
    EXPECT_EQ(answers, "");
    answerAtOnce();
    Settle();
    EXPECT_EQ(answers, "yes ");
}

// Whoever has opened it by a press can only hit it by mistake where his finger already is.
TEST_F(PopupTest, AQuestionOfHisOwnIsAnsweredAtOnce)
{
    const auto ask = [&] { Popup().ShowPrompt("leave?", "", Write("yes"), Write("no")); };
    const auto tap = [](Vector2 place) {
        Input::TouchDown(0, place);
        Frames(2);
        Input::TouchUp(0, place);
        Frames(8);
    };
    ask();
    Settle();
    const Vector2 yes = ToScreenPoint(*FindObject("Yes")), no = ToScreenPoint(*FindObject("No"));
    Press("No");
    const Ref<SceneObject> opener = Instantiate(Template::Load("Kit/Button"), &Popup().GetObject());
    opener->GetRectTransform().SetAnchors({0, 0}, {1, 1}); // all over the screen
    opener->GetComponent<Button>()->clicked += [&] {
        opener->SetActive(false);
        ask();
    };
    for (const Vector2 place : {yes, yes, no}) tap(place);
    Settle();
    EXPECT_EQ(answers, "no no ");
}

TEST_F(PopupTest, WhatAKeyHasOpenedHearsTheOtherOnesAtOnce)
{
    const Ref<SceneObject> opener = Instantiate(Template::Load("Kit/Button"), &Popup().GetObject());
    opener->GetComponent<Button>()->clicked += [&] { Popup().ShowPrompt("leave?", "", Write("yes"), Write("no")); };
    Frames(1);
    for (const auto& [key, frames] : {std::pair(Key::Return, 20), {Key::Return, 2}, {Key::Escape, 2}}) {
        Input::KeyDown(key);
        Frames(frames);
        Input::KeyUp(key);
    }
    Settle();
    EXPECT_EQ(answers, "no ");
}

// What a press asks for often comes some frames later.
TEST_F(PopupTest, WhatHeHadToWaitForIsStillHisOwn)
{
    const struct {
        bool waits;
        double seconds;
        bool isHisOwn;
    } cases[] = {{true, 0.2, true}, {true, 3, false}, {false, 0.1, true}, {false, 0.2, false}};
    for (const auto& c : cases) {
        std::optional<InputLock::Hold> lock;
        if (c.waits) lock.emplace();
        ReadingPause::Follow({});
        Seconds(c.seconds);
        ReadingPause::Begin();
        EXPECT_NE(ReadingPause::IsForAll(), c.isHisOwn) << c.seconds;
    }
}

// A hasty finger may be on its way to what lay there before.
TEST_F(PopupTest, APriceIsReadWhereverTheFingerComes)
{
    const Vector2 elsewhere;
    const std::pair<const char*, bool> buttons[] = {
        {"Kit/Button", true}, {"Kit/ClaimButton", true}, {"Kit/BuyButton", false}, {"Kit/PriceButton", false}};
    for (const auto& [kind, hears] : buttons) {
        const Ref<SceneObject> button = Instantiate(Template::Load(kind), &Popup().GetObject());
        Frames(1);
        ReadingPause::Follow(elsewhere);
        ReadingPause::Begin();
        EXPECT_EQ(EventSystem::Current().GetModule().HearsPress(button, ToScreenPoint(*button)), hears) << kind;
        EXPECT_EQ(EventSystem::Current().GetModule().HearsKey(button), hears) << kind;
        DestroySoon(button);
    }
    ReadingPause::Follow(elsewhere);
    Popup().ShowHardCurrencyPurchasePromptV2("", 5, nullptr, 9, "buy?");
    EXPECT_TRUE(ReadingPause::IsForAll());
}

TEST_F(PopupTest, KeysPressButtons)
{
    const auto press = [&](Key key) {
        Input::KeyDown(key);
        Frames(2);
        Input::KeyUp(key);
        Settle();
    };
    const struct {
        std::vector<Key> keys;
        const char* answer;
    } cases[] = {
        {{Key::Return}, "yes "},
        {{Key::Space}, "yes "},
        {{Key::Tab, Key::Return}, "no "}, // from the left to the right
        {{Key::Tab, Key::Tab, Key::Space}, "yes "},
        {{Key::Escape}, "no "},
    };
    // A bar that slides in later waits beside the screen.
    const Ref<SceneObject> beside = Instantiate(Template::Load("Kit/Button"), &Popup().GetObject());
    beside->GetRectTransform().SetAnchoredPosition({0, 2000});
    for (const auto& c : cases) {
        answers.clear();
        Popup().ShowPrompt("leave?", "", Write("yes"), Write("no"));
        Settle();
        for (Key key : c.keys) {
            press(key);
            const auto isFrame = [](const Ref<Image>& image) { return image->GetObject().GetName() == "Outer"; };
            EXPECT_LE(std::ranges::count_if(FindEvery<Image>(), isFrame), 1) << "around what was chosen before, too";
        }
        EXPECT_EQ(answers, c.answer);
        Popup().OnClickNo();
        Settle();
    }
}
