#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "tests/support/Game.h"

// The sample player has reached the first milestone of the week's contest.
class PrizesOfContests : public testing::TestWithParam<Fault::Kind>, public Game {
public:
    static constexpr const char* kClaim = "lk_rules_events/claim_milestone_reward/";

    PrizesOfContests() : Game("front end") {}
    int64_t Coins() { return Json::Parse(server.PlayerAsJson())["currencies"]["SoftCurrency"].To<int64_t>(); }
};

TEST_P(PrizesOfContests, ArePaidOnceWhateverBecomesOfTheAnswer)
{
    constexpr const char* kButton = "frontEnd_rbe_runing_tile/Claim/Button";
    Seconds(2);
    Press("Contests");
    ASSERT_TRUE(Until([&] { return bool(FindObject(kButton)); }));
    Seconds(1);
    const int64_t before = Coins();
    server.Fail(kClaim, GetParam(), 3);
    // As long as nothing comes of it, the button works.
    for (int press = 0; press < 4 && FindObject(kButton); ++press) {
        Press(kButton);
        Seconds(100);
        if (FindObject("Buttons/Ok")) Press("Buttons/Ok"); // "No Connection"
        Seconds(1);
    }
    EXPECT_EQ(Coins(), before + 500);
    EXPECT_TRUE(RBEManager::Instance()->lastRBEUserData[0]->ClaimableMilestones.empty());
}
INSTANTIATE_TEST_SUITE_P(AfterEachFault, PrizesOfContests, testing::Values(Fault::NoReply, Fault::Closed, Fault::Cut));
