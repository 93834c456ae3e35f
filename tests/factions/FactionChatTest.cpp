#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/input/ScreenKeyboard.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/feud/FactionFeudChatController.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionRequests.h"
#include "social/ChatChannelManager.h"
#include "social/ChatScrollerController.h"
#include "social/FactionChatChannel.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"

namespace {

// The player is a member of a faction of others.
struct FactionChatTest : HomeSuite {
    void SetUp() override
    {
        HomeSuite::SetUp();
        if (!AllianceManager::IsInFaction()) Multiplayer::JoinAlliance("faction-3")->Execute();
        ASSERT_TRUE(Until([] { return FactionChatChannel::IsSubscribed(); }));
        Settle();
    }
    static FactionChatChannel& Chat() { return *FactionChatChannel::Find(); }
    static std::string LastLine() { return Chat().chatEntries().empty() ? "" : Chat().chatEntries().back()->Message; }
};

} // namespace

TEST_F(FactionChatTest, MembersTalk)
{
    FactionChatPopupController::Open();
    Settle();
    FindObject("frontEnd_faction_chat_popup(Clone)/Column/Foot/Write/Field")->GetComponent<InputField>()->SetText("Hello!");
    Press("Foot/Write/Send");
    EXPECT_TRUE(Until([] { return LastLine() == "Hello!"; }));
    EXPECT_TRUE(Until([] { return LastLine() != "Hello!"; }, 20)) << "somebody answers";
    Tap("Tabs/Log");
    Seconds(1);
    const Ref<SceneObject> lines = FindObject("frontEnd_faction_chat_popup(Clone)/Column/Body/Log/Lines/List/Container");
    EXPECT_GT(lines->ChildCount(), 5) << "the log tells of the last days";
    EXPECT_FALSE(IsShown("Foot/Write"));
}

TEST_F(FactionChatTest, MakesRoomForAKeyboard)
{
    FactionChatPopupController::Open();
    Settle();
    const auto field = FindObject("frontEnd_faction_chat_popup(Clone)/Column/Foot/Write/Field");
    const auto lowest = [&] { return ToScreenPoint(*field, field->GetRectTransform().GetLocalCorners().bottomLeft).y; };
    const float before = lowest();
    ScreenKeyboard::SetSupported(true);
    field->GetComponent<InputField>()->Focus();
    ScreenKeyboard::SetHeight(400);
    Frames(4);
    EXPECT_NEAR(lowest(), 400, 1);
    EXPECT_FALSE(IsShown("Foot/All"));
    Picture("typing");
    ScreenKeyboard::SetHeight(0);
    Frames(2);
    EXPECT_NEAR(lowest(), before, 1);
    EXPECT_TRUE(IsShown("Foot/All"));
    ScreenKeyboard::SetSupported(false);
}

TEST_F(FactionChatTest, MembersHealEachOther)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const auto now = [] { return TFUtils::EpochTime(); };
    const auto call = [&](const std::string& who, int progress) {
        return Value(ValueMap{{"UserId", who}, {"playerName", who}, {"wrestlerId", "SS_1321B"}, {"timeSubmission", now()},
            {"timeExpire", now() + 600}, {"progressCurrent", progress}, {"progressMax", 5}});
    };
    const ValueList mates{call("person-91", 1), call("person-92", 2), call("person-93", 0)};
    server.player.Set("help_calls", mates);
    for (const Value& each : mates) server.Publish(Chat().channelName(), Json::Write(ValueList{4000, 0, each, now()}));
    FactionChatPopupController::Open();
    Settle();
    Seconds(1);
    Picture("calls");
    const auto tokens = [] { return PlayerInfoScript::Resources().GetCurrencyAmount("FactionToken"); };
    ASSERT_EQ(tokens(), 5) << "a few are free each day";

    Press("Container/ChatEntry/Help/Help"); // hastily twice
    Press("Container/ChatEntry/Help/Help");
    EXPECT_TRUE(Until([&] { return tokens() == 4; }));
    Seconds(1);
    EXPECT_EQ(server.CountRequests("lk_healtask/accept_heal_request/"), 1);
    Press("Foot/All/HelpAll");
    EXPECT_TRUE(Until([&] { return tokens() == 2; }));
    Settle();
    EXPECT_EQ(Chat().GetActiveHelpEntryCount(), 0);
    EXPECT_EQ(server.player["help_calls"][2]["progressCurrent"].To<int>(), 1);

    // The player asks for one of his own.
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().Wrestlers[0];
    superstar->HPInjuredTime = uint32_t(now());
    Press("Places/Place(Clone)/Empty");
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_faction_ss_heal_request");
    Picture("who");
    Press("Grid/Superstar(Clone)");
    ASSERT_TRUE(Until([&] { return player.HealRequestedSS.Count() == 1; }));
    Settle();
    Picture("asked");
    EXPECT_TRUE(FactionChatChannel::IsHelpRequested(superstar->GetOriginalWrestlerID()));
}

TEST_F(FactionChatTest, ATeamOfAFeudTalksInItsCorner)
{
    SceneObject& canvas = *FindObject("MainMenuController");
    const Ref<FactionFeudChatController> corner =
        Instantiate(ZQXResourceManager::LoadTemplate("Prefabs/Chat/Drawer"), &canvas)->GetComponent<FactionFeudChatController>();
    const Ptr<ChatChannel> channel = ChatChannelManager::Instance()->GetChannel(ChatChannelType::FACTION_FEUD);
    Frames(3);
    EXPECT_EQ(channel->channelName(), "Chatfaction-3_$FactionFeud");
    corner->ShowChatPopup();
    const int64_t now = TFUtils::EpochTime();
    const auto say = [&](const char* type, const std::string& message, const char* team) {
        server.Publish(channel->channelName(), Json::Write(ValueMap{{"UDID", "person-91"}, {"UserName", "Bo"}, {"Message", message},
                                                   {"Type", type}, {"TeamID", team}, {"TimestampSubmissionMS", now * 1000}}));
    };
    say("Chat", "ours", "");
    say("Chat", "of another team", "t2");
    say("FactionFeud_Ending", std::to_string(now - 5), "");
    say("FactionFeud_Ending", std::to_string(now + 3700), "");
    say("FactionFeud_Ending", "soon", "");
    ASSERT_TRUE(Until([&] { return channel->chatEntries().Count() >= 5; }));
    Seconds(1);
    EXPECT_EQ(corner->chatScrollerController->GetData().Count(), 2);
    Picture("corner");
    FindBelow(corner->GetObject(), "Field")->GetComponent<InputField>()->SetText("  ");
    corner->OnClickSend();
    FindBelow(corner->GetObject(), "Field")->GetComponent<InputField>()->SetText("Now!");
    corner->OnClickSend();
    EXPECT_TRUE(Until([&] { return channel->chatEntries().back()->Message == "Now!"; }));
    DestroyNow(&corner->GetObject());
}
