#include "app/startup/ICWaitIndicator.h"
#include "core/InputLock.h"
#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"
#include "net/ICMultiplayer.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Spoil.h"

// Whatever the server answers to what the start and the home ask: the game goes on, and good answers mend it.
TEST_F(HomeFixture, OutlivesHostileReplies)
{
    ExpectError(""); // a word in the log for all that cannot be read
    WaitForLeague();
    server.Settle();
    const SampleContent content;
    server.player.Set("faction", ValueMap{{"syndicate_id", "faction-7"}, {"role", "Officer"}});
    std::vector<std::string> replies;
    for (const std::string& path : AnsweredPosts()) {
        const bool isAsked = server.CountRequests(path) > 0;
        if (!isAsked && path.find("/get_") == path.npos) continue;
        const Request request = isAsked ? server.LastRequestAsSent(path) : Request::Read("POST", path, {}, "");
        Call call(request, server.player, content);
        try {
            FindAnswer("POST", path)->Run(call);
        } catch (const std::exception&) {
            continue; // without fields this one has no answer
        }
        call.Finish();
        const Value reply = Json::Parse(call.reply.body);
        if (reply.IsMap() && reply.Contains("data") && reply["data"].IsList()) replies.push_back(call.reply.body);
    }
    EXPECT_GT(replies.size(), 50u);

    const auto give = [](const std::string& body) {
        ICMultiplayer::AddMultiplayerCallback(nullptr, Json::Parse(body)["data"], true);
        Frames(1);
    };
    for (const std::string& reply : replies)
        for (const Spoilt how : kAllSpoilt) {
            if (std::getenv("SHOW")) std::fprintf(stderr, "H %d %.90s\n", int(how), reply.c_str());
            give(SpoilReply(reply, how));
        }
    Seconds(2);
    for (const std::string& reply : replies) give(reply);
    Seconds(2);
    EXPECT_FALSE(ICWaitIndicator::Instance()->Shown());
    EXPECT_FALSE(InputLock::IsLocked());
}
