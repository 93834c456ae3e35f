/*
 * Shows warning popups built from a config and checks their buttons, sounds, countdown and frame.
 * Show pushes the popup onto the screen stack and waits until it has settled; the tests then press
 * buttons by name and look at the stack and at heard, where callbacks write what happened. Configs
 * are shared pointers that a test may change and show again. The last part uses an empty screen of
 * its own to see how content is set into a popup frame.
 */
#include "engine/audio/AudioClip.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "tests/ui/StackTest.h"
#include "ui/ClickSound.h"
#include "ui/popups/PopupContentScreen.h"
#include "ui/popups/PopupFrameController.h"
#include "ui/popups/WarningPopup_R53.h"

// Has no behaviour of its own. It is pushed by its name, once as a cover for the warning and once
// as content for the frame.
class FramedScreen : public PopupContentScreen {
    COMPONENT(FramedScreen, PopupContentScreen)
};
DESCRIBE(FramedScreen) {}

class WarningPopupTest : public StackTest {
public:
    // The config travels in the ScreenInfo under the key "config". The returned reference belongs
    // to a screen on the stack, so it is good only while that popup is open.
    WarningPopup_R53& Show(const Ptr<WarningPopupConfig>& config)
    {
        Stack().QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
        Settle();
        return *Stack().GetScreen<WarningPopup_R53>();
    }
    // The callback appends the button's name to heard, so heard shows both which buttons answered
    // and in what order. It keeps the pointer, not the text, so name must outlive the button; the
    // tests pass literals.
    Ptr<WarningPopupButtonConfig> Button(const char* name, bool closes = true)
    {
        return New<WarningPopupButtonConfig>(
            WarningPopupButtonConfig{.text = name, .callback = [this, name] { heard += name; }, .closeScreenOnClick = closes});
    }
    std::string heard;
};

TEST_F(WarningPopupTest, ButtonsAnswer)
{
    Ptr<WarningPopupConfig> config = New<WarningPopupConfig>();
    config->title = "Leave?";
    // The left button doesn't close the popup, which is why the right one can still be pressed
    // after it.
    config->buttonLeftConfig = Button("stay", false);
    config->buttonRightConfig = Button("go");
    config->closeScreenCallback = [this] { heard += "closed"; }; // gives way to the button's
    Show(config);
    Press("Left");
    EXPECT_EQ(heard, "stay");
    Press("Right");
    EXPECT_EQ(heard, "staygo");
    EXPECT_EQ(Stack().ScreenCount(), 0);

    config->ignoreBackButton = true;
    // A button without a config must not be found at all. With the back key ignored as well, three
    // presses leave the popup where it is.
    config->buttonRightConfig = nullptr;
    Show(config);
    EXPECT_FALSE(FindObject("Right"));
    for (int i = 0; i < 3; ++i) PressBack();
    EXPECT_EQ(Stack().ScreenCount(), 1);
}

TEST_F(WarningPopupTest, AConsentSoundsOtherwise)
{
    const auto heardOf = [](const char* button) { return FindObject(button)->GetComponent<ClickSound>()->clip->GetName(); };
    const Ptr<WarningPopupConfig> config = New<WarningPopupConfig>();
    config->buttonLeftConfig = Button("stay");
    config->buttonRightConfig = Button("go");
    // The other sound comes first, so the pass with None also checks that the right button is back
    // to the usual click.
    for (const auto sound : {WarningPopup_R53::AudioClipType::OK_Repopulate, WarningPopup_R53::AudioClipType::None}) {
        config->buttonRightConfig->audioClipAlternative = sound;
        Show(config);
        EXPECT_EQ(heardOf("Left"), "Sounds/Click");
        EXPECT_EQ(heardOf("Right"), sound == WarningPopup_R53::AudioClipType::None ? "Sounds/Click" : "Sounds/Confirm");
    }
}

// The time runs out while another screen covers the popup: that one must stay.
TEST_F(WarningPopupTest, ACoveredCountdownWaits)
{
    Ptr<WarningPopupConfig> config = New<WarningPopupConfig>();
    config->timeRemaining = 2;
    Show(config);
    Push("FramedScreen");
    Seconds(3);
    // The names run from the top down. The time ended a second ago, yet the popup is still there
    // beneath its cover.
    EXPECT_EQ(Names(), "FramedScreen warning_popup_r53");
    // This press removes only the cover. The popup then closes by itself, as its time is already
    // up.
    PressBack();
    Frames(2);
    Settle();
    EXPECT_EQ(Stack().ScreenCount(), 0);

    config->timeEndCallback = [this] { heard += "over"; };
    Show(config);
    Seconds(3);
    // Compared as a whole, so a callback that came twice would fail as "overover".
    EXPECT_EQ(heard, "over");
}

TEST_F(WarningPopupTest, ASecondWarningKeepsNothingOfTheFirst)
{
    const Ptr<WarningPopupConfig> first = New<WarningPopupConfig>();
    first->timeRemaining = 60;
    // The toggle appears because there is someone to tell of its changes; what the callback does
    // is of no matter here.
    first->onToggleChangedValue = [](bool) {};
    Show(first);
    EXPECT_TRUE(FindObject("Panel/Timer") && FindObject("Panel/Toggle"));
    // Shown without closing the first one, and with a default config that asks for neither timer
    // nor toggle.
    Show(New<WarningPopupConfig>());
    EXPECT_FALSE(FindObject("Panel/Timer") || FindObject("Panel/Toggle"));
}

TEST_F(WarningPopupTest, ContentGetsAFrame)
{
    Push("FramedScreen");
    FramedScreen& screen = *Stack().GetScreen<FramedScreen>();
    // Has to be an ASSERT, since the lines below reach through the frame.
    ASSERT_TRUE(screen.popupFrame);
    // The screen's content is moved into the frame, so it ends up beneath the frame's own content
    // root.
    EXPECT_TRUE(screen.contentRoot->IsBelow(*screen.popupFrame->contentRoot));
    EXPECT_FALSE(screen.popupFrame->buttonYes->GetObject().IsActive());
    screen.popupFrame->buttonPurchase->GetObject().SetActive(true);
    screen.popupFrame->PopulatePurchaseButton("Unlock", "250", "Currency/UI_Curreny_Hard");
    Frames(1); // the popup grows by the button
    Press("Close");
    EXPECT_EQ(Stack().ScreenCount(), 0);
}

TEST_F(WarningPopupTest, TheCrossClosesWhereTheKeyDoesNot)
{
    Ptr<WarningPopupConfig> config = New<WarningPopupConfig>();
    // ignoreBackButton concerns the key alone; the cross must still close the popup.
    config->ignoreBackButton = config->showCloseButton = true;
    Show(config);
    Press("Close");
    EXPECT_EQ(Stack().ScreenCount(), 0);
}
