#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "social/FactionChatChannel.h"
#include "social/GlobalChatChannel.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// A chat that hears what a test says, without a service.
template <class Channel>
struct Heard : Channel {
    bool Say(const std::string& json) { return this->MessageHandler(json, DateTime()); }
    bool SayEarlier(const std::string& json, int64_t time)
    {
        return Say(R"({"message": )" + json + R"(, "timetoken": )" + std::to_string(time) + "}");
    }
    void LoadsPage(int direction) { this->loadMoreDirection = direction; }
    bool IsComplete() const { return this->isStartReached; }
    std::string Lines() const
    {
        std::string lines;
        for (const Ptr<ChatEntryInfo>& entry : this->chatEntries()) lines += (lines.empty() ? "" : " ") + entry->Message;
        return lines;
    }
};

std::string Line(const std::string& who, const std::string& text, int64_t seconds = 1000, const std::string& more = "")
{
    return R"({"UDID": ")" + who + R"(", "UserName": ")" + who + R"(", "Message": ")" + text + R"(", "TimestampSubmissionMS": )" +
           std::to_string(seconds * 1000) + more + "}";
}

struct ChatEntriesTest : testing::Test, TestRun {
    ChatEntriesTest()
    {
        SceneObject::Make("player").AddComponent<PlayerInfoScript>();
        SceneObject::Make("counts").AddComponent<StackCountManager>();
        PlayerInfoScript::Player().ID = "me";
        now = TFUtils::ServerTimeUtc().ToUnix();
    }
    static int CountOf(StackCountType type) { return StackCountManager::Instance()->Get(type); }

    SampleTexts texts;
    int64_t now;
};

} // namespace

TEST_F(ChatEntriesTest, ReadsWhatSystemAndPlayersSay)
{
    LoadSampleTables();
    const char* by = R"(, "CustomData": {"by": "Ada", "new_rank": "Officer", "faction_level": 4}, "TargetAlliance": "Socks")";
    const struct {
        std::string message, more, shown;
    } cases[] = {
        {"Hello!", "", "Hello!"},
        {"!!FACTION_SYS_MES_KICKED", by, "Bo was shown the door."},
        {"!!FACTION_SYS_MES_JOINED", by, "Bo has joined Socks."},
        {"!!FACTION_SYS_MES_TRANSFER", by, "Ada hands over to Bo."},
        {"!!FACTION_SYS_MES_TRANSFER", "", "member hands over to Bo."},
        {"!!FACTION_SYS_MES_LEVELUP", "", " has reached level 1!"},
        {"!!WHATEVER", "", "!!WHATEVER"},
    };
    for (const auto& c : cases) {
        ChatEntryInfo entry;
        entry.Deserialize(Json::Parse(Line("Bo", c.message, 1000, c.more)));
        EXPECT_EQ(entry.Message, c.shown);
        EXPECT_FALSE(entry.isUser);
    }
    ChatEntryInfo sent, read;
    sent.UDID = "me";
    sent.Message = "\"Quotes\" & {0}";
    sent.Type = ChatEntryInfo::EType::MOTD;
    read.Deserialize(Json::Parse(sent.Serialize()));
    EXPECT_TRUE(read.Equals(sent));
    EXPECT_TRUE(read.isUser);
    EXPECT_EQ(read.Type, ChatEntryInfo::EType::MOTD);

    const std::pair<int, const char*> ages[] = {
        {-5, "just now"}, {59, "just now"}, {61, "1 min ago"}, {2 * 3600 + 300, "2 hours ago"}, {27 * 3600, "1 day ago"}};
    for (const auto& [seconds, text] : ages) EXPECT_EQ(ChatEntryInfo::GetTimeAgo(TFUtils::ServerTimeUtc().AddSeconds(-seconds)), text);
}

TEST_F(ChatEntriesTest, EarlierLinesFindTheirPlace)
{
    const auto chat = New<Heard<GlobalChatChannel>>();
    EXPECT_TRUE(chat->Say(Line("a", "now")));
    EXPECT_FALSE(chat->Say(Line("a", "now"))) << "it came twice";
    chat->LoadsPage(-1);
    for (const auto& [text, time] : {std::pair("third", 30), {"first", 10}, {"second", 20}}) chat->SayEarlier(Line("a", text), time);
    EXPECT_EQ(chat->Lines(), "first second third now");

    // Some pages bring no line of their own, and still there may be more behind them.
    std::optional<int64_t> start, end;
    chat->SayEarlier(Line("a", "now"), 5);
    chat->GetStartEndTimes(start, end);
    EXPECT_EQ(start, 5);
}

TEST_F(ChatEntriesTest, TheBadgeCountsNewsOfOthersOnce)
{
    const auto chat = New<Heard<GlobalChatChannel>>();
    PlayerInfoScript::Player().BlockedUsers.Set("rude", "Rude");
    chat->Say(Line("me", "mine", now - 50));
    chat->Say(Line("rude", "grr", now - 40));
    EXPECT_EQ(CountOf(StackCountType::stack_GlobalChat), 0);
    chat->Say(Line("a", "old", now - 45));
    EXPECT_EQ(CountOf(StackCountType::stack_GlobalChat), 0);
    chat->Say(Line("a", "from tomorrow", now + 86400));
    EXPECT_EQ(CountOf(StackCountType::stack_GlobalChat), 1);
    Seconds(2);
    chat->Say(Line("a", "after all", now + 2));
    EXPECT_EQ(CountOf(StackCountType::stack_GlobalChat), 2) << "a clock that is ahead silences nobody";
}

TEST_F(ChatEntriesTest, NobodyReadsWhatWasSaidBeforeHeJoined)
{
    const auto chat = New<Heard<FactionChatChannel>>();
    const std::string joined = Line("me", "!!FACTION_SYS_MES_JOINED", 1000, R"(, "Type": "Management", "TargetAlliance": "Socks")");
    chat->LoadsPage(-1);
    chat->SayEarlier(Line("a", "welcome"), 30);
    chat->SayEarlier(joined, 20);
    EXPECT_TRUE(chat->IsComplete());
    chat->SayEarlier(Line("a", "secret"), 10);
    EXPECT_EQ(chat->Lines(), "me has joined Socks. welcome");

    const auto later = New<Heard<FactionChatChannel>>();
    later->Say(Line("a", "secret"));
    later->Say(joined);
    later->Say(Line("a", "welcome"));
    EXPECT_EQ(later->Lines(), "me has joined Socks. welcome");
}

// ---- Calls for help

template <class Record>
static Ptr<Record> Read(const std::string& who, int time, const std::string& more)
{
    const auto record = New<Record>();
    record->Deserialize(
        Json::Parse(R"({"UserId": ")" + who + R"(", "wrestlerId": "SS_1321B", "timeSubmission": )" + std::to_string(time) + more + "}"));
    return record;
}

TEST_F(ChatEntriesTest, HelpMayComeBeforeItsCall)
{
    const auto chat = New<Heard<FactionChatChannel>>();
    const std::string open = R"(, "progressMax": 3, "progressCurrent": 1, "timeExpire": )" + std::to_string(now + 600);
    const auto help = [](const char* helper, int progress) {
        return R"(, "progressMax": 3, "helperPlayerId": ")" + std::string(helper) + R"(", "progressCurrent": )" + std::to_string(progress);
    };
    chat->AddAllianceUpdate(Read<AllianceHelpUpdate>("a", 5, help("me", 2)));
    const auto call = Read<AllianceHelpChat>("a", 5, open);
    chat->AddAllianceHelp(call);
    EXPECT_EQ(call->ProgressCurrent, 2);
    EXPECT_FALSE(call->CanClick()) << "the player has helped";

    const auto second = Read<AllianceHelpChat>("b", 6, open), own = Read<AllianceHelpChat>("me", 7, open);
    int told = 0;
    chat->OnAllianceHelpUpdate += [&](const Ptr<AllianceHelpChat>&) { ++told; };
    FactionChatChannel::requestingHelp = true;
    for (const Ptr<AllianceHelpChat>& each : {second, own, own}) chat->AddAllianceHelp(each);
    EXPECT_FALSE(FactionChatChannel::requestingHelp);
    EXPECT_TRUE(second->CanClick());
    EXPECT_TRUE(chat->HasPendingHelpRequest("SS_1321B"));
    EXPECT_EQ(chat->chatEntries().Count(), 4);

    chat->AddAllianceHelpRemove(Read<AllianceHelpRemove>("me", 7, ""));
    EXPECT_FALSE(chat->HasPendingHelpRequest("SS_1321B"));
    chat->AddAllianceUpdate(Read<AllianceHelpUpdate>("b", 6, help("c", 3)));
    chat->AddAllianceUpdate(Read<AllianceHelpUpdate>("b", 6, help("d", 2))); // of an older page
    EXPECT_TRUE(second->IsComplete());
    EXPECT_EQ(told, 3);
}
