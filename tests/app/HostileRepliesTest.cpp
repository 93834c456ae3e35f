#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/InputLock.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"
#include "net/ICMultiplayer.h"
#include "tests/app/HastyPlayer.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Spoil.h"

// Whatever the server answers to what the start and the home ask, and to what other pages do: the game goes on.
struct HostileReplies : HomeFixture {
    explicit HostileReplies(int daysAhead = 0) : HomeFixture(SystemLanguage::English, 24 * daysAhead)
    {
        ExpectError("");       // a word in the log for all that cannot be read
        comparesPurse = false; // spoilt answers name any amounts
        LogError("From here on the server is hostile.");
        WaitForLeague();
        server.Settle();
        server.Change({{"faction", ValueMap{{"syndicate_id", "faction-7"}, {"role", "Officer"}}}});
        const SampleContent content;
        for (const std::string& path : AnsweredPosts()) {
            const bool isAsked = server.CountRequests(path) > 0;
            if (!isAsked && path.find("/get_") == path.npos) continue;
            const Request request = isAsked ? server.LastRequestAsSent(path) : Request::Read("POST", path, {}, "");
            Call call(request, server.Player(), content);
            Value reply;
            try {
                FindAnswer("POST", path)->Run(call);
                call.Finish();
                reply = Json::Parse(call.reply.body);
                if (reply.IsNull()) reply = SpindleLoadingUtils::FlexToDict(call.reply.body); // the books
            } catch (const std::exception&) {
                continue; // without fields this one has no answer
            }
            if (reply.IsMap() && reply.Contains("data") && reply["data"].IsList()) replies.push_back(Json::Write(reply));
        }
        EXPECT_GT(replies.size(), 50u);
    }
    static void Give(const std::string& body)
    {
        ICMultiplayer::AddMultiplayerCallback(nullptr, Json::Parse(body)["data"], true);
        Frames(1);
    }
    void GiveAll() const
    {
        for (const std::string& reply : replies)
            for (const Spoilt how : kAllSpoilt) Give(SpoilReply(reply, how));
        Seconds(2);
        for (const std::string& reply : replies) Give(reply);
        Seconds(2);
        EXPECT_FALSE(ICWaitIndicator::Instance()->Shown());
        EXPECT_FALSE(InputLock::IsLocked());
    }

    std::vector<std::string> replies; // good ones
};

TEST_F(HostileReplies, AreReadAsFarAsTheyGo) { GiveAll(); }

// Each day of the week has events, and answers, of its own.
struct HostileWeek : HostileReplies, testing::WithParamInterface<int> {
    HostileWeek() : HostileReplies(GetParam()) {}
};
TEST_P(HostileWeek, SLOW_IsReadAsFarAsItGoes) { GiveAll(); }
INSTANTIATE_TEST_SUITE_P(DaysAhead, HostileWeek, testing::Range(1, 7));

TEST_F(HostileReplies, SLOW_LetAPlayerLookAround)
{
    const char* const seed = std::getenv("HASTY_SEED");
    Random::Seed(seed ? uint64_t(std::atoi(seed)) : 1);
    HastyPlayer player;
    for (int act = 0; act < 1500 && !App::IsQuitting(); act++) {
        player.Act();
        if (act % 5 == 0) Give(SpoilReply(replies[Random::Below(replies.size())], kAllSpoilt[Random::Below(std::size(kAllSpoilt))]));
    }
    player.Rest();
    if (App::IsQuitting()) return;
    SpindleStartUpScene::Instance()->ReloadGame();
    EXPECT_TRUE(Reaches("frontEnd_main_menu_root", 60));
}
