#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/input/EventSystem.h"
#include "engine/input/InputModule.h"
#include "engine/input/ScreenKeyboard.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/chat/FactionMessageTile.h"
#include "factions/chat/FactionRecruitmentLogChannel_R47.h"
#include "factions/chat/LogAndRecruitTrackingScreenController_R47.h"
#include "factions/feud/FactionFeudChatController.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionRequests.h"
#include "social/ChatChannelManager.h"
#include "social/ChatScrollerController.h"
#include "social/FactionChatChannel.h"
#include "social/LRUIChatController.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "tutorial/lessons/LessonTargets.h"
#include "tutorial/TutorialState.h"
#include "ui/stack/UIManager.h"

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
    Tap("Chat/Ball");
    server.Publish(Chat().channelName(), Json::Write(ValueMap{{"UDID", "person-92"}, {"UserName", "Ida"}, {"Message", "Who is there?"},
                                             {"Type", "Chat"}, {"TimestampSubmissionMS", TFUtils::EpochTimeMillis()}}));
    EXPECT_TRUE(Until([] { return IsShown("Tabs/News"); }));
    Picture("chat-everybody");
    Tap("Tabs/Faction");
    EXPECT_FALSE(IsShown("Tabs/News"));
    FindObject("frontEnd_chat(Clone)/Column/Foot/Write/Field")->GetComponent<InputField>()->SetText("Hello!");
    Press("Foot/Write/Send");
    EXPECT_TRUE(Until([] { return LastLine() == "Hello!"; }));
    EXPECT_TRUE(Until([] { return LastLine() != "Hello!"; }, 20)) << "somebody answers";
    Frames(2);
    EXPECT_FALSE(IsShown("Tabs/News")) << "it is being read";
    Picture("chat-faction");
    const ChatChannel& everybody = *ChatChannelManager::Instance()->GetChannel(ChatChannelType::GLOBAL);
    EXPECT_FALSE(everybody.chatEntries().Any([](const Ptr<ChatEntryInfo>& entry) { return entry->Message == "Hello!"; }));
    Tap("Tabs/Everybody");
    EXPECT_TRUE(IsShown("Column/Body/Lines/List"));
    EXPECT_FALSE(IsShown("Column/Body/Faction"));
    GoBack();
    BottomMenuController::Instance()->ShowChatMenu(BottomMenuController::ChatTab::Alliance);
    Settle();
    const Ref<LRUIChatController> chat = FindFirst<LRUIChatController>();
    EXPECT_FALSE(chat->chatScrollerController->loadMore) << "nobody sees the list of the others";
    Tap("Tabs/Everybody");
    EXPECT_TRUE(chat->chatScrollerController->loadMore);
    GoBack();
    Open("frontEnd_faction_chat_popup");
    Tap("Tabs/Log");
    Seconds(1);
    const Ref<SceneObject> lines = FindObject("frontEnd_faction_chat_popup(Clone)/Column/Body/Log/Lines/List/Container");
    EXPECT_GT(lines->ChildCount(), 5) << "the log tells of the last days";
    EXPECT_FALSE(FindObject("frontEnd_faction_chat_popup(Clone)/Column/Foot"));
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

TEST_F(FactionChatTest, MembersShowWhatTheyHave)
{
    const auto say = [&](ValueMap message) {
        for (const auto& [key, value] :
            ValueMap{{"UDID", "person-92"}, {"UserName", "Ida"}, {"TimestampSubmissionMS", TFUtils::EpochTimeMillis()}})
            message.Set(key, value);
        server.Publish(Chat().channelName(), Json::Write(message));
    };
    say({{"Type", "TrainerBuilds_v2"}, {"SSID", "SS_1321B"}, {"Message", "SS_1321B:2,SS_nobody:1,:,x"}});
    say({{"Type", "MileStone_RosterSize"}, {"Message", "!!MILESTONE_ROSTER"}, {"RosterSize", 25}, {"TextureName", "none"}});
    say({{"Type", "MileStone_PVE"}, {"Message", "!!MILESTONE_PVE"}, {"SSID", "SS_1321B"}, {"SSID_list", "SS_1321B"},
        {"SSID_list_Player", "SS_1321B,"}});
    FactionChatPopupController::Open();
    Settle();
    const auto isLast = [](const Ptr<ChatEntryInfo>& entry) { return entry->Type == ChatEntryInfo::EType::MileStone_PVE; };
    EXPECT_TRUE(Until([&] { return std::ranges::any_of(Chat().chatEntries(), isLast); }));
    Seconds(1);
    Picture("shown");
}

// Who asks to come in stands at the bottom until somebody has decided.
TEST_F(FactionChatTest, LogsTellWhoComesAndGoes)
{
    const std::string channel = std::string(FactionRecruitmentLogChannel_R47::CHANNEL_KEY) + "faction-3";
    const auto tell = [&](RecruitmentLogDataType type, const char* who) {
        server.Publish(
            channel, Json::Write(ValueMap{{"type", int(type)},
                         {"data", ValueMap{{"UDID", who}, {"UserName", who}, {"member_name_by", "Ada"},
                                      {"TargetAlliance", "Basement Bouncers"}, {"TimestampSubmissionMS", TFUtils::EpochTimeMillis()}}}}));
    };
    Tap("/BottomMenuController/Bar/Tabs/Factions");
    ASSERT_TRUE(Reaches("frontEnd_allianceMain"));
    Settle();
    Tap("Doors/Log");
    Picture("log");
    Tap("Tabs/Recruitment");
    using enum RecruitmentLogDataType;
    tell(MEMBER_REQUEST_TO_JOIN, "person-901");
    tell(MEMBER_REQUEST_TO_JOIN, "person-902");
    tell(MEMBER_KICKED, "person-93");
    const auto rows = [] {
        return FindObject("frontEnd_faction_log_recruit_r47(Clone)/Column/Body/Recruitment/Lines/List")
            ->GetComponent<ChatScrollerController>()
            ->GetData();
    };
    const auto last = [&] { return As<FactionMessageTileData>(rows().back())->chatInfo->UDID; };
    ASSERT_TRUE(Until([&] { return !rows().empty() && last() == "person-902"; }));
    Seconds(1);
    Picture("recruits");
    tell(MEMBER_REVOKED, "person-902");
    tell(MEMBER_ACCEPT, "person-901");
    EXPECT_TRUE(Until([&] { return last() == "person-901" && rows().back() != rows().front(); }));
    Seconds(2);
    Picture("decided");
    UIManager::Instance()->QueuePush("frontEnd_faction_chat_helpinfo");
    Settle();
    Picture("helpinfo");
    UIManager::Instance()->QueuePush("frontEnd_blocked_user_list");
    Settle();
    Picture("blocked");
}

TEST_F(FactionChatTest, HastyPressesOpenOneSofa)
{
    Press("/BottomMenuController/Bar/Tabs/Factions");
    ASSERT_TRUE(Reaches("frontEnd_allianceMain"));
    Settle();
    for (int i = 0; i < 4; ++i) {
        Press("Doors/Chat");
        Frames(i);
    }
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_faction_chat_popup");
    EXPECT_EQ(UIManager::Instance()->GetAllScreens().Count(), 3) << "the sofa, the clubhouse, the home";
    GoBack();
    if (TopScreen() == "frontEnd_faction_chat_popup") GoBack(); // the last press has met a line, whose menu has closed
    EXPECT_EQ(TopScreen(), "frontEnd_allianceMain");
    server.Fail("ic_syndicate/get_heal_request_data/", Fault::NoReply);
    Press("Doors/Chat");
    EXPECT_TRUE(Reaches("frontEnd_faction_chat_popup", 70)) << "a lost answer shuts nobody out";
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
    server.Change({{"help_calls", mates}});
    for (const Value& each : mates) server.Publish(Chat().channelName(), Json::Write(ValueList{4000, 0, each, now()}));
    FactionChatPopupController::Open();
    ASSERT_TRUE(Until([] { return IsShown("Foot/All/HelpAll") && UIManager::Instance()->IsIdle(); }));
    for (const char* button : {"Foot/All/HelpAll", "Container/ChatEntry/Help/Help"}) {
        const Ref<SceneObject> help = FindObject(button);
        EXPECT_FALSE(EventSystem::Current().GetModule().HearsPress(help, ToScreenPoint(*help))) << button << " costs plasters";
    }
    Settle();
    Seconds(1);
    Picture("calls");
    const auto tokens = [] { return PlayerInfoScript::Resources().GetCurrencyAmount("FactionToken"); };
    ASSERT_EQ(tokens(), 5) << "a few are free each day";

    Press("Container/ChatEntry/Help/Info");
    Seconds(0.5);
    Picture("call-for-help");
    GoBack();                               // the bubble
    Press("Container/ChatEntry/Help/Help"); // hastily twice
    Press("Container/ChatEntry/Help/Help");
    EXPECT_TRUE(Until([&] { return tokens() == 4; }));
    Seconds(1);
    EXPECT_EQ(server.CountRequests("lk_healtask/accept_heal_request/"), 1);
    Press("Foot/All/HelpAll");
    EXPECT_TRUE(Until([&] { return tokens() == 2; }));
    Settle();
    EXPECT_TRUE(Until([&] { return Chat().GetActiveHelpEntryCount() == 0; })) << "the chat hears of it a moment later";
    EXPECT_EQ(server.Player()["help_calls"][2]["progressCurrent"].To<int>(), 1);

    // The player asks for one of his own.
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().Wrestlers[0];
    superstar->HPInjuredTime = uint32_t(now());
    Press("Places/Place(Clone)/Empty");
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_faction_ss_heal_request");
    Picture("who");
    TutorialState lesson;
    lesson.Target = TutorialState::TargetEnum::InjuredSS;
    EXPECT_TRUE(LessonTargets::Find(lesson)) << "somebody may point at him";
    Press("Grid/Superstar(Clone)");
    ASSERT_TRUE(Until([&] { return player.HealRequestedSS.Count() == 1; }));
    Settle();
    Picture("asked");
    const std::string id = superstar->GetOriginalWrestlerID();
    EXPECT_TRUE(FactionChatChannel::IsHelpRequested(id));
    LKPlayerData::HealRequestedData& own = player.HealRequestedSSData.Make(id);
    const auto help = [&](int progress) {
        server.Publish(Chat().channelName(),
            Json::Write(ValueList{4001, 0,
                ValueMap{{"UserId", player.ID}, {"helperPlayerId", "person-91"}, {"wrestlerId", id},
                    {"timeSubmission", own.timeSubmission.ToUnix()}, {"progressCurrent", progress}, {"progressMax", 5}},
                ValueMap(), now()}));
        Seconds(0.5);
    };
    help(4);
    help(1); // the chat tells again of what was before
    EXPECT_GE(own.progressCurrent, 4);
    EXPECT_TRUE(Until([&] { return superstar->HPInjuredTime == 0; }, 600)) << "others help him back on his feet";
    Settle();
    Picture("healed");
    EXPECT_FALSE(FactionChatChannel::IsHelpRequested(superstar->GetOriginalWrestlerID()));
}

TEST_F(FactionChatTest, WhoHasNoPlasterLeftTradesCashForOne)
{
    const int64_t now = TFUtils::EpochTime();
    const Value call(ValueMap{{"UserId", "person-91"}, {"playerName", "person-91"}, {"wrestlerId", "SS_1321B"}, {"timeSubmission", now},
        {"timeExpire", now + 600}, {"progressCurrent", 1}, {"progressMax", 5}});
    server.Change({{"help_calls", ValueList{call}}});
    server.Change([](Value& player) { player["currencies"].Set("FactionToken", 0); });
    Chat().Clear(); // of calls that have been answered
    server.Publish(Chat().channelName(), Json::Write(ValueList{4000, 0, call, now}));
    FactionChatPopupController::Open();
    Settle();
    Seconds(1);
    LKResourceData& resources = PlayerInfoScript::Resources();
    resources.SetCurrency("FactionToken", 0);
    const int64_t cash = resources.HardCurrency();
    const int helped = server.CountRequests("lk_healtask/accept_heal_request/");
    Press("Container/ChatEntry/Help/Help");
    Settle();
    Picture("plaster");
    Press("Panel/Buy");
    EXPECT_TRUE(Until([&] { return server.CountRequests("lk_healtask/accept_heal_request/") == helped + 1; }));
    EXPECT_LT(resources.HardCurrency(), cash);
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
