#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/Text.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "social/ChatScrollerController.h"
#include "tests/app/HomeFixture.h"

namespace {

struct GlobalChatTest : HomeSuite {
    static ChatChannel& Chat() { return *ChatChannelManager::Instance()->GetChannel(ChatChannelType::GLOBAL); }
    static std::string LastLine() { return Chat().chatEntries().empty() ? "" : Chat().chatEntries().back()->Message; }
    static bool Reads(const std::string& text)
    {
        return Until([&] { return LastLine() == text; });
    }
    static void Write(const std::string& text)
    {
        FindObject("frontEnd_chat(Clone)/Column/Foot/Write/Field")->GetComponent<InputField>()->SetText(text);
        Press("Foot/Write/Send");
    }
    static std::string Typed() { return FindObject("frontEnd_chat(Clone)/Column/Foot/Write/Field")->GetComponent<InputField>()->GetText(); }
};

} // namespace

TEST_F(GlobalChatTest, TalksWithOthers)
{
    ASSERT_TRUE(Until([] { return ChatChannelManager::Instance()->IsSubscribedTo(ChatChannelType::GLOBAL); }));
    Tap("Chat/Ball");
    EXPECT_EQ(TopScreen(), "frontEnd_chat");
    ASSERT_TRUE(Until([] { return Chat().chatEntries().Count() >= 9; })) << "people have talked before";
    Seconds(1);
    const ChatScrollerController& list = *FindObject("frontEnd_chat(Clone)/Column/Body/Lines/List")->GetComponent<ChatScrollerController>();
    EXPECT_NEAR(list.GetScrollerPos(), list.myScroller->GetScrollSize(), 1) << "the newest lines are in view";
    EXPECT_GT(list.myScroller->GetScrollSize(), 0) << "only a full page can be pulled down, for earlier lines";
    EXPECT_FALSE(IsShown("Lines/Back"));

    server.Fail("publish/", Fault::WithStatus(500), 1);
    Write("Darnit, that was close!");
    Frames(3);
    EXPECT_EQ(Typed(), "******, that was close!") << "what nobody has heard can be sent again at once";
    Press("Foot/Write/Send");
    EXPECT_TRUE(Reads("******, that was close!"));
    EXPECT_TRUE(Chat().chatEntries().back()->isUser);
    Seconds(1.1);
    Write("And");
    EXPECT_EQ(Typed(), "");
    Write("again");
    Seconds(1);
    const auto said = [](const char* text) { return Chat().chatEntries().Any([=](const auto& entry) { return entry->Message == text; }); };
    EXPECT_TRUE(said("And"));
    EXPECT_FALSE(said("again")) << "the second came too soon";
    EXPECT_TRUE(Until([] { return !Chat().chatEntries().back()->isUser; }, 20)) << "somebody answers";
}

TEST_F(GlobalChatTest, WhoIsBlockedIsHeardNoMore)
{
    const std::string rude = R"({"UDID": "rude-1", "UserName": "Rudi", "Message": "Grr", "TimestampSubmissionMS": 1000, "Type": "Chat"})";
    const auto& blocked = PlayerInfoScript::Player().BlockedUsers;
    ASSERT_TRUE(Until([] { return ChatChannelManager::Instance()->IsSubscribedTo(ChatChannelType::GLOBAL); }));
    Tap("Chat/Ball");
    server.Publish(Chat().channelName(), rude);
    ASSERT_TRUE(Reads("Grr"));
    Frames(2);
    const auto rudeLine = [] {
        const auto cells =
            FindObject("frontEnd_chat(Clone)/Column/Body/Lines/List")->GetComponent<ChatScrollerController>()->GetActiveCells();
        return cells.Find([](const auto& cell) { // somebody else may have spoken after it
            return cell->template GetComponentsBelow<Text>().Any([](const Ref<Text>& text) { return text->GetText() == "Grr"; });
        });
    };
    const auto open = [&] {
        rudeLine()->SetName("Rude line");
        Press("Rude line");
        Seconds(0.5);
    };
    server.Fail("ic_multiplayer/report_chat/", Fault::NoReply);
    open();
    FindObject("Menu/Panel")->GetChild(1).SetName("Report");
    Press("Menu/Panel/Report");
    Seconds(65);
    EXPECT_TRUE(blocked.empty()) << "nobody has heard the report";
    Press("Modal/Panel/Buttons/Yes");
    ASSERT_TRUE(Until([&] { return blocked.Contains("rude-1"); }));
    EXPECT_EQ(server.LastRequest("ic_multiplayer/report_chat/")["chat_content"].Text(), "Grr");
    Seconds(1);
    Settle();
}
