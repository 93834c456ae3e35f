#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/system/Device.h"
#include "sdk/messages/InAppMessageApi.h"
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
    EXPECT_TRUE(Reaches("frontEnd_career_popup"));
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

    const std::string screen = TopScreen();
    InAppMessageManager::Instance()->TriggerMessage("MANAGE"); // the SDK draws this one
    ASSERT_TRUE(Until([] { return IsShown("newsSafeArea"); }));
    GoBack();
    EXPECT_FALSE(IsShown("newsSafeArea"));
    EXPECT_EQ(TopScreen(), screen);
}

TEST_F(HomeFixture, AMessageIsChosenByItsRulePressedCappedAndReported)
{
    const auto message = [](const char* id, int priority, const char* rules) {
        const char* canvas = R"({"canvas": [{"version": "1.0.0", "content": [{"type": "button", "content":
            "{\"transform\": {\"anchors\": [\"0.3\", \"0.3\", \"0.3\", \"0.3\"]}, \"size\": [\"300\", \"200\"], \"button_type\": \"Generic\",
            \"button_id\": \"go\", \"action\": \"larkspur://dat.Action.career\"}"}]}]})";
        return ValueMap{{"id", id}, {"name", id}, {"placements", ValueList{"MANAGE"}}, {"type", "RICH_MESSAGE"}, {"templateId", "t"},
            {"priority", priority}, {"rules", rules}, {"properties", ValueMap{{"render_code", ReplaceAll(canvas, "\n", "")}}},
            {"freqOptions", ValueList{Value(ValueMap{{"impressions", 1}, {"unit", "DAY"}, {"period", 1}})}}};
    };
    const ValueList messages{message("others", 1, "Device:OSName = \"toaster\""), message("ours", 2, "Device:OSName != \"toaster\"")};
    const auto ask = [] {
        InAppMessageManager::Instance()->TriggerMessage("NOWHERE");
        Seconds(1);
    };
    ask();
    for (const std::string& path : server.RequestedPaths()) // one for each player and language
        if (path.starts_with("services/messaging/")) server.Answer(path, "!" + Json::Write(ValueMap{{"messages", messages}}));
    ask();

    InAppMessageManager::Instance()->TriggerMessage("MANAGE");
    EXPECT_FALSE(IsShown("othersSafeArea"));
    Tap("oursSafeArea/Button");
    EXPECT_TRUE(Reaches("frontEnd_career_popup"));
    GoBack();
    InAppMessageManager::Instance()->TriggerMessage("MANAGE");
    Seconds(3);
    EXPECT_FALSE(IsShown("oursSafeArea")) << "once a day";

    std::string reported;
    for (const Value& event : server.Reports("sys.ui"))
        if (event["screen_id"] == Value("ours")) reported += event["interaction_type"].To<std::string>() + " ";
    EXPECT_EQ(reported, "load load tap "); // the canvas, the impression, the press
}
