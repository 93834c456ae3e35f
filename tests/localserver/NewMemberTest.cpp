#include "localserver/Answers.h"
#include "localserver/Call.h"
#include "localserver/SampleContent.h"

#include <gtest/gtest.h>

// Somebody new lacks much of what the sample player owns. Wherever that one gets an answer, he does, too.
TEST(NewMembers, AreAnsweredLikeOthers)
{
    const SampleContent content;
    const auto ask = [&](const std::string& path, Value player) -> std::string {
        player.Set("beginner", false);
        player.Set("faction", ValueMap{{"syndicate_id", "faction-3"}, {"role", "Recruit"}, {"joined_at", NowSeconds()}});
        Request request;
        request.body = "{}";
        try {
            Call call(request, player, content);
            FindAnswer("POST", path)->Run(call);
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    };
    int asked = 0;
    for (const std::string& path : AnsweredPosts()) {
        if (path.find("get_") == path.npos || !ask(path, content.NewPlayer()).empty()) continue;
        EXPECT_EQ(ask(path, content.NewBeginner()), "") << path;
        asked++;
    }
    EXPECT_GT(asked, 50);
}
