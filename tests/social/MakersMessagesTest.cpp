#include "engine/system/Device.h"
#include "social/InAppMessageManager.h"
#include "social/SimpleInAppMessagePopup.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"

// A day later the makers have something to say, see localserver/content/messages.
class MakersMessages : public HomeFixture {
public:
    MakersMessages() : HomeFixture(SystemLanguage::English, 24) {}
    static bool IsOpen(const std::string& placement)
    {
        return Until([&] { return InAppMessageManager::Instance()->IsShowing(placement); }, 3);
    }
};

TEST_F(MakersMessages, ComeOnceADayAndLeadOn)
{
    ASSERT_TRUE(IsOpen("HOME"));
    Tap("Panel/Buttons/Primary");
    EXPECT_TRUE(Until([] { return TopScreen() == "frontEnd_career_popup"; })) << TopScreen();
    GoBack();
    EXPECT_FALSE(IsOpen("HOME"));

    int closed = 0;
    InAppMessageManager::Instance()->TriggerMessage("ROSTER", {[&] { ++closed; }});
    ASSERT_TRUE(IsOpen("ROSTER"));
    Tap("Panel/Buttons/Primary"); // one message leads to the next
    ASSERT_TRUE(IsOpen("INTERVIEW"));
    EXPECT_EQ(closed, 1);
    SimplePopupController::Instance()->isInputLocked = true; // something more important begins
    Frames(2);
    EXPECT_FALSE(InAppMessageManager::Instance()->IsShowing("INTERVIEW"));
    SimplePopupController::Instance()->isInputLocked = false;

    InAppMessageManager::Instance()->TriggerMessage("GACHA");
    ASSERT_TRUE(IsOpen("GACHA"));
    GoBack(); // the device's key closes it, not the game
    EXPECT_FALSE(InAppMessageManager::Instance()->IsShowing("GACHA"));
    EXPECT_FALSE(SimplePopupController::Instance()->isInputLocked);
}
