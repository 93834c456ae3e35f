#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "events/contests/RBEBroadcastingController_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventListController.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

// What a player does with his contests.
class ContestRoads : public HomeFixture {
public:
    static Ptr<RBEUser> Find(RBE_STATUS status) // the big one of this week, or of the last
    {
        const auto suits = [status](const Ptr<RBEUser>& one) {
            return one->Event() && one->Event()->EventStatus() == status && !one->ClaimableMilestones.empty();
        };
        Ptr<RBEUser> found;
        EXPECT_TRUE(Until([&] { return bool(found = RBEManager::Instance()->lastRBEUserData.Find(suits)); }));
        return found;
    }
    int64_t Cash() { return Json::Parse(server.PlayerAsJson())["currencies"]["HardCurrency"].To<int64_t>(); }
};

TEST_F(ContestRoads, LeadOutOfAnEndedOneWhateverBecomesOfItsPrizes)
{
    constexpr const char *kClaim = "frontEnd_rbe_broadcasting_r44(Clone)/Panel/Buttons/Claim",
                         *kAnswer = "lk_rules_events/claim_all_rewards/";
    const int64_t before = Cash();
    const std::string id = Find(RBE_STATUS::ENDED)->EventID;
    EXPECT_TRUE(RBEBroadcastingController_R44::IsAnythingLeft(*Find(RBE_STATUS::ENDED)));
    RBEBroadcastingController_R44::ShowAllEndedRBEBroadcasting({Find(RBE_STATUS::ENDED)});
    Settle();
    EXPECT_FALSE(IsShown("Panel/Close"));
    server.Fail(kAnswer, Fault::NoReply, 2);
    Press(kClaim);
    ASSERT_TRUE(Until([] { return IsShown("Panel/Close"); }, 100)) << "nobody is locked in";
    Seconds(2);
    Picture("contest-claim-failed");
    while (IsShown("Buttons/Ok")) Tap("Buttons/Ok");
    ASSERT_EQ(TopScreen(), "frontEnd_rbe_broadcasting_r44");
    if (IsShown(kClaim)) Tap(kClaim);
    else Tap("Panel/Close");
    Seconds(3);
    EXPECT_EQ(Cash(), before + 30);
    EXPECT_FALSE(RBEBroadcastingController_R44::IsAnythingLeft(*RBEManager::Instance()->GetRBEUser(id)));
    EXPECT_FALSE(UIManager::Instance()->TryGetScreen<RBEBroadcastingController_R44>());
}

TEST_F(ContestRoads, LeadToItsSuperstarAndItsPrizes)
{
    const Ptr<RBEEventData> event = Find(RBE_STATUS::RUNING)->Event();
    RBEEventListController::OnOpenEvent(event);
    Settle();
    Tap("Doors/Prizes");
    EXPECT_EQ(TopScreen(), "frontEnd_rbe_rewards");
    Tap("Tabs/Ranks");
    EXPECT_TRUE(IsShown("Body/Ranks/List"));
    GoBack();
    const int superstars = Json::Parse(server.PlayerAsJson())["superstars"].Count();
    Tap("frontEnd_rbe_info_free_ss_row/Claim");
    ASSERT_TRUE(Until([&] { return Json::Parse(server.PlayerAsJson())["superstars"].Count() == superstars + 1; }, 5));
    EXPECT_TRUE(Until([&] { return RBEManager::Instance()->GetRBEUser(event->ID)->ClaimedSS; }, 10));
}
