#include "engine/core/Json.h"
#include "net/ICMultiplayer.h"
#include "net/LKNotification.h"
#include "net/SQSettings.h"
#include "tests/support/Game.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

static std::vector<std::string> Ids(const ICMultiplayer& hub)
{
    std::vector<std::string> ids;
    for (const Ptr<LKNotification>& record : hub.notifications()) ids.push_back(record->id);
    return ids;
}

TEST(Notifications, AreListedByAgeAndAcknowledgedTogether)
{
    Game game;
    SQSettings::Init();
    ICMultiplayer& hub = SceneObject::Make("Hub").AddComponent<ICMultiplayer>();
    const auto receive = [&](const std::string& entries) {
        hub.UpdateMessagesHandler(R"([2060, 0, {"ts": 5000000000, "user_notifies": [)" + entries + R"(], "broadcasts": []}])");
    };
    const auto acknowledged = [&] {
        game.Run(1);
        const Value request = game.server.LastRequest("lk_tournament/r6/notify/ack/");
        return request.IsNull() ? "" : request["mail_ids"].Text();
    };
    const std::string change = R"("notify_id": "LeagueChange", "tourney": "t", "prev_league": "a", "league": "b", "promoted": 1)";

    receive(R"({"notify_id": "GeneralReward", "id": "unseen", "ts": 1})");
    EXPECT_EQ(acknowledged(), ""); // a batch without anything to show
    receive("{" + change + R"(, "id": "old", "ts": 1})");
    EXPECT_EQ(acknowledged(), R"(["old"])");
    receive("{" + change + R"(, "id": "ten", "ts": 10}, {)" + change + R"(, "id": "twelve", "ts": 12}, {"notify_id": "Nonsense", "id": "x"},
        {"notify_id": "LeagueChange", "id": "half"}, {"notify_id": "FactionFeudReward", "id": "nothing in it"},
        {"notify_id": "LeaderboardReward", "id": "far", "ts": 4000000000, "tourney": "t", "league": "a"},
        {"notify_id": "FactionGift", "id": "gift", "ts": 11, "rewards": ["a:1"]})");
    EXPECT_THAT(Ids(hub), ElementsAre("gift", "twelve", "far"));
    EXPECT_EQ(acknowledged(), R"(["ten","twelve","gift"])");

    hub.ExecuteAcknowledgeNotification("far");
    hub.ExecuteAcknowledgeNotification("far");
    EXPECT_THAT(Ids(hub), ElementsAre("gift", "twelve"));
    EXPECT_EQ(acknowledged(), R"(["far"])");
    hub.RetrieveNotifications(nullptr)->Execute();
    game.Run(1);
    EXPECT_EQ(game.server.LastRequest("lk_tournament/r6/notify/get/")["user_ts"].To<int64_t>(), 5000000000);
}

TEST(Notifications, EachKindHasItsRecord)
{
    TestRun run;
    const Value raw =
        Json::Parse(R"({"tourney": "t", "season": "s", "quest": "q", "start": "2024-05-01 7:00:00", "end": "2024-05-02 17:00:00",
        "prev_league": "a", "league": "b", "promoted": 0, "fame_req": 5, "event_id": "e", "rank": 3})");
    using Kind = LKNotification::NotifyType;
    const auto create = [&](Kind kind) {
        raw.Set("notify_id", NameOf(kind));
        return LKNotification::Create(raw);
    };
    for (const Kind kind : All<Kind>()) EXPECT_EQ(bool(create(kind)), kind < Kind::FactionFeudReward) << NameOf(kind) << " without rewards";
    raw.Set("rewards", ValueList{"Cash:5"});
    for (const Kind kind : All<Kind>()) EXPECT_EQ(create(kind)->notifyType, kind);
    EXPECT_EQ(dynamic_cast<LKAnnouncementNewTournament&>(*create(Kind::NewTournament)).start.Hour(), 7);
    EXPECT_EQ(dynamic_cast<LKNotificationPVELeaderboardReward&>(*create(Kind::PvELeaderboardReward)).myRank, 3);
    EXPECT_EQ(dynamic_cast<LKNotificationRBEMilestoneReward&>(*create(Kind::RBEMilestoneReward)).pointsRequired, 0);
    raw.Set("ts", "99999999999999999999");
    EXPECT_FALSE(create(Kind::FactionGift));
}
