#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "localserver/Answers.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/CashContractData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "store/vip/VIPLevelsData.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Legibility.h"
#include "tests/support/SharedClock.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

using Vip = HomeFixture;

// What was bought leads to the level that it brought, that to its prizes, and these back to the screen below.
TEST_F(Vip, APurchaseIsCelebratedWithAllThatFollowsFromIt)
{
    constexpr const char* kReveal = "frontEnd_reward_reveal_r25";
    const LKPlayerData& player = PlayerInfoScript::Player();
    EXPECT_EQ(player.vipLevel(), 0);
    LKIAPManager::Instance()->PurchaseProduct("cash_suitcase", "Cash_Suitcase", "Offer_Suitcase");
    ASSERT_TRUE(Until([&] { return player.vipLevel() == 1 && !LKIAPManager::Instance()->IsBusy(); }, 70));
    EXPECT_TRUE(player.isVIPActive());
    // First the suitcase, although no store was ever open; then the VIP level, and its prize.
    ASSERT_TRUE(Reaches(kReveal));
    EXPECT_FALSE(PlayerVipInfoManager::Instance()->CheckVipLevelUp()); // one at a time
    for (const char* part : {"Suitcase", "VipLevel", "VipPrize"}) {
        ASSERT_TRUE(Until([&] { return IsShown("Continue"); }, 40)) << part;
        Picture(part);
        Press("Continue");
        ASSERT_TRUE(Until([&] { return !IsShown("Continue"); })) << part;
    }
    ASSERT_TRUE(Until([&] { return TopScreen() != kReveal; }));
    Settle();
    EXPECT_EQ(player.lastVipLevel(), 1);
    EXPECT_FALSE(PlayerVipInfoManager::Instance()->isShowingAnimation);
    EXPECT_FALSE(PlayerVipInfoManager::Instance()->CheckVipLevelUp());
}

// Skipping shows everything at once; the back key leaves the gate open, too.
TEST_F(Vip, ACelebrationCanBeSkippedOrLeft)
{
    for (const bool skips : {true, false}) {
        RewardController_r25::Show("PurchaseOffer",
            {New<RewardEntry>("HardCurrency:5"), New<RewardEntry>("SoftCurrency:700"), New<RewardEntry>("HealthPack:2")}, "Offer_Suitcase");
        RewardController_r25::Show("Subscription", {New<RewardEntry>("SoftCurrency:1")}); // waits for the first
        ASSERT_TRUE(Until([&] { return IsShown("Skip"); }, 30));
        EXPECT_TRUE(PlayerVipInfoManager::Instance()->isShowingAnimation);
        if (skips) {
            Press("Skip");
            ASSERT_TRUE(Until([&] { return IsShown("All/List/Content/Row(Clone)"); }, 5));
            Seconds(3);
            Picture("Summary");
            Press("Continue");
            ASSERT_TRUE(Until([&] { return IsShown("Items/Title/Face/Member"); }, 5));
        }
        PressKey(Key::Escape);
        ASSERT_TRUE(Until([] { return !PlayerVipInfoManager::Instance()->isShowingAnimation; }));
        Settle();
        EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    }
}

TEST_F(Vip, LevelsHaveThresholdsAndPrizes)
{
    VIPLevelsDataManager& levels = VIPLevelsDataManager::Instance();
    const struct {
        int points, level, remaining;
        float percent;
    } cases[] = {{0, 0, 100, 0}, {99, 0, 1, 0.99f}, {100, 1, 400, 0}, {300, 1, 200, 0.5f}, {1500, 3, 1500, 0}, {999999, 8, INT32_MAX, 1}};
    for (const auto& c : cases) {
        const VipProgress progress = levels.GetVipLevelByVipPoint(c.points);
        EXPECT_EQ(progress.mCurrentVipLevel, c.level) << c.points;
        EXPECT_EQ(progress.mRemainingVipPointToVipLevelUp, c.remaining) << c.points;
        EXPECT_FLOAT_EQ(progress.mPercentThroughCurrentVipLevel, c.percent) << c.points;
    }
    const List<Ptr<RewardEntry>> prizes = levels.PrizesOfLevels(0, 3, true);
    ASSERT_EQ(prizes.Count(), 1);
    EXPECT_EQ(prizes[0]->Amount, 10 + 20 + 30);
}

// A subscription is sold, welcomes its member, opens the VIP room, and brings a bag that is claimed there.
TEST_F(Vip, ASubscriptionOpensTheRoomAndBringsBags)
{
    UIManager::Instance()->QueuePush(
        "frontEnd_subs_offer_details_r32", New<ScreenInfo>(ScreenInfo{{"sub_group_id", std::string("Bronze")}}));
    Seconds(1);
    Settle();
    Picture("Subscription");
    const int64_t coins = PlayerInfoScript::Resources().SoftCurrency();
    server.Fail("ic_billing/credit_purchase/", Fault::Cut, 1); // the receipt is sent again, and the gift told again
    Press("Panel/Buttons/1");
    ASSERT_TRUE(Until([&] { return PlayerInfoScript::Subscriptions().IsSubscriber("Bronze"); }, 70));
    EXPECT_EQ(PlayerInfoScript::Subscriptions().GetPlayerSubsData("Bronze")->GetUnclaimCount(), 1);
    ASSERT_TRUE(Reaches("frontEnd_reward_reveal_r25"));
    EXPECT_EQ(PlayerInfoScript::Resources().SoftCurrency(), coins + 5000);
    while (TopScreen() == "frontEnd_reward_reveal_r25") { // its gift, the VIP level, and the prizes of that
        if (IsShown("Continue")) Press("Continue");
        Seconds(0.5);
    }
    EXPECT_EQ(TopScreen(), "frontEnd_subs_offer_details_r32");
    Picture("Subscribed");
    Press("Panel/Close");
    Settle();
    EXPECT_TRUE(IsShown("Strip/Offer/Box")); // the home shows the ticket
    const std::vector<Value> payments = server.Reports("sys.payment");
    ASSERT_FALSE(payments.empty());
    EXPECT_EQ(payments.back()["subscription_name"], Value("Bronze")) << Json::Write(payments.back());
    EXPECT_EQ(payments.back()["subscription_duration_days"], Value(30));
    Picture("Member");

    Press("Vip");
    ASSERT_TRUE(Reaches("frontEnd_vip_room"));
    Settle();
    Seconds(2); // until the door stands open
    Press("Bubbles/Bags");
    ASSERT_TRUE(Reaches("frontEnd_subs_schedule_reward_details"));
    Settle();
    Picture("MembersBags");
    Press("Bag(Clone)/Claim");
    ASSERT_TRUE(Reaches("frontEnd_grabBag"));
    Settle();
    Picture("MembersBag");
    server.Fail("ic_billing/r32/claim_scheduled_rewards/", Fault::Cut, 1); // the player asks again, and opens it once
    Press("Buttons/OpenBag");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 70));
    SimplePopupController::Instance()->OnClickYes();
    EXPECT_TRUE(Until([&] { return PlayerInfoScript::Subscriptions().GetPlayerSubsData("Bronze")->GetUnclaimCount() == 0; }, 10));
}

static int KnownStatus() { return Preferences::GetInt("isVIPPlayer", -1); }

// Its timer stands still while the game is paused.
TEST_F(Vip, ItsEndIsNoticedWhenThePlayerComesBack)
{
    constexpr int kDays = 8;
    LKIAPManager::Instance()->PurchaseProduct("cash_suitcase", "Cash_Suitcase", "");
    ASSERT_TRUE(Until([] { return KnownStatus() == 1; }, 70));
    Seconds(2);
    App::SetPaused(true);
    server.GoAhead(kDays * 24);
    Clock::SetDevice(Clock::DeviceMicroseconds() + kDays * 86'400'000'000);
    App::SetPaused(false);
    EXPECT_TRUE(Until([] { return KnownStatus() == 0; }, 10));
}

// VIP of a suitcase, without any subscription.
TEST(VipAtTheStart, IsWatchedUntilItsEnd)
{
    const SharedClock clock;
    Game game("front end", ValueMap{{"vip", ValueMap{{"vip_point", 100}, {"vip_end", NowSeconds() + 60}}}});
    EXPECT_TRUE(game.Until([] { return KnownStatus() == 1; }));
    EXPECT_TRUE(game.Until([] { return KnownStatus() == 0; }, 90));
}

class FormerMember : public HomeFixture {
public:
    FormerMember()
        : HomeFixture(ValueMap{{"subscriptions",
              ValueList{ValueMap{{"store", "google"}, {"status", 1}, {"product_id", "subs_bronze_month"},
                  {"subscription_end", NowSeconds() - 60 * kSecondsPerDay},
                  {"scheduled_rewards",
                      ValueMap{{"Bronze_Bag",
                          ValueMap{{"unclaim_count", 0}, {"next_occurrences", ValueList{NowSeconds() - 60 * kSecondsPerDay}}}}}}}}}})
    {
    }
};

TEST_F(FormerMember, IsInvitedNoMoreOnceHeHasComeBack)
{
    Open("frontEnd_vip_health_pack_boost");
    LKIAPManager::Instance()->PurchaseSubscription("Bronze", BILLING_PERIOD::Monthly);
    ASSERT_TRUE(Until([] { return PlayerInfoScript::Subscriptions().IsSubscriber("Bronze"); }, 70));
    EXPECT_EQ(PlayerInfoScript::Subscriptions().GetPlayerSubsData("Bronze")->GetUnclaimCount(), 1);
    EXPECT_TRUE(Until([] { return TopScreen() != "frontEnd_vip_health_pack_boost"; }, 10));
}

TEST_F(Vip, AContractShowsWhatItsLastBagHolds)
{
    Open("frontEnd_cash_contract_details",
        {{"panel_mode", ContractDetailPanelMode::Buy}, {"contract_data", CashContractDataManager::Instance().GetData("Contract_Week")},
            {"offer_data", OffersDataManager::Instance().GetData("Offer_Contract")}});
    UIManager::Instance()->TopScreen()->GetComponentsBelow<RewardTileScript>().back()->OnClickButton();
    EXPECT_TRUE(Reaches("frontEnd_grabBag"));
    Settle();
    Picture("LastBag");
}

class VipInvitations : public HomeFixture, public testing::WithParamInterface<SystemLanguage> {
public:
    VipInvitations() : HomeFixture(GetParam()) {}
};

TEST_P(VipInvitations, CanBeReadAndLeft)
{
    PlayerInfoScript::Player().vipPoint = 600; // of a time that is over
    Preferences::SetInt("lastVipPoint", 600);  // and that was celebrated
    for (const std::string name :
        {"frontEnd_vip_loot_box_boost", "frontEnd_vip_health_pack_boost", "frontEnd_difficulty_skip_modal", "frontEnd_vip_inactive_r25",
            "frontEnd_vip_subscription_offer_detail", "frontEnd_subscription_result_r25", "frontEnd_cash_contract_details"}) {
        UIManager::Instance()->QueuePush(name, New<ScreenInfo>(ScreenInfo{{"panel_mode", ContractDetailPanelMode::Buy},
                                                   {"contract_data", CashContractDataManager::Instance().GetData("Contract_Week")},
                                                   {"offer_data", OffersDataManager::Instance().GetData("Offer_Contract")}}));
        ASSERT_TRUE(Reaches(name));
        Settle();
        Seconds(1);
        ExpectLegible(*this, name);
        UIManager::Instance()->TopScreen()->Back();
        ASSERT_TRUE(Until([&] { return TopScreen() != name; }, 10)) << name;
        Settle();
    }
}
INSTANTIATE_TEST_SUITE_P(Languages, VipInvitations, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& info) { return std::string(NameOf(info.param)); });
