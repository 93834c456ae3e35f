#include "analytics/LKAdsManager.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/GameConstants.h"
#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "engine/system/Services.h"
#include "items/AsReceived.h"
#include "items/RewardEntry.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreMain.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

class StoreScreen : public HomeFixture {
public:
    static constexpr const char *kBuy = "offers/purchase/", *kCredit = "ic_billing/credit_purchase/";

    void Open()
    {
        Press("Tabs/Store");
        ASSERT_TRUE(Until([] { return StoreMain::IsShown() && !StoreMain::Instance()->GetScrollerDatas().empty(); }, 600));
        Settle();
    }
    // Taps it, and confirms.
    void Buy(const char* offer)
    {
        StoreMain::Instance()->OnClickOfferTileCallback(StoreMain::Instance()->GetActiveOfferInfo(offer));
        ASSERT_TRUE(Until([&] { return IsShown("Panel/Buy"); }, 60)) << offer;
        EXPECT_GE(StoreConfirmModals::Instance()->storeOrder, 0) << "its row, for the reports";
        Press("Panel/Buy");
        const auto isOver = [] { return !LKIAPManager::Instance()->IsBusy() && LKIAPManager::Instance()->currentAltOfferID.empty(); };
        const SimplePopupController& popup = *SimplePopupController::Instance();
        const auto isAsked = [&] { return popup.GetPopupPriority() != SimplePopupController::PopupPriority::None; }; // whether to ask again
        ASSERT_TRUE(Until([&] { return isOver() || isAsked(); }, 70));
        if (isAsked()) SimplePopupController::Instance()->OnClickYes();
        ASSERT_TRUE(Until(isOver, 70));
        Settle();
        if (TopScreen() == "frontEnd_reward_reveal_r25") UIManager::Instance()->TopScreen()->Back(); // what was bought
        Settle();
    }
    static int64_t Owned(std::string_view currency) { return PlayerInfoScript::Resources().GetCurrencyAmount(currency); }
};

TEST_F(StoreScreen, SellsForCoinsAndForMoneyOnce)
{
    Open();
    Picture("Store");
    const int64_t coins = Owned("SoftCurrency"), cash = Owned("HardCurrency");
    Buy("Offer_Breakfast");
    EXPECT_EQ(Owned("SoftCurrency"), coins - 1000);
    EXPECT_EQ(Owned("HardCurrency"), cash + 10);
    EXPECT_EQ(StoreMain::Instance()->GetActiveOfferInfo("Offer_Breakfast")->Stock(), 0);

    Buy("Offer_Suitcase");
    EXPECT_EQ(Owned("HardCurrency"), cash + 220); // ten for a new VIP level
    EXPECT_EQ(Owned("SoftCurrency"), coins + 4000);
}

// Before and after he has paid: a new face, or shards of one whom he knows.
TEST_F(StoreScreen, PortraitsSayWhatTheyBring)
{
    const auto posterOf = [](bool isOwned) {
        for (const Ptr<PosterData>& poster : PosterDataManager::Instance().GetDatabase()) {
            const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
            const Ptr<WrestlerItem> owned = recruit ? PlayerInfoScript::Resources().GetWrestlerFromGroupId(recruit->GroupID()) : nullptr;
            if (recruit && bool(owned) == isOwned && !(owned && owned->CanFuse(*poster))) return poster;
        }
        return Ptr<PosterData>();
    };
    const Ptr<PosterData> known = posterOf(true), unknown = posterOf(false);
    const Ptr<RewardEntry> shards = AsReceived(New<RewardEntry>(known->ID, 2));
    EXPECT_TRUE(shards->IsShard());
    EXPECT_EQ(shards->Amount, 2 * known->TrainingPoint());
    EXPECT_TRUE(AsReceived(New<RewardEntry>(unknown->ID, 1))->IsSSPoster());
    EXPECT_EQ(
        AmountReceived(RewardEntry("Poster_TP_1_Red:3")), 3 * PosterDataManager::Instance().GetData("Poster_TP_1_Red")->TrainingPoint());
}

// What it shows below, and in the other tab.
TEST_F(StoreScreen, HasAPlaceForCashAndOneForSubscriptions)
{
    Open();
    StoreMain::Instance()->StartRoutine(StoreMain::Instance()->ScrollToCashOrCoinSection(true));
    Settle();
    Picture("StoreCash");
    EXPECT_EQ(StoreMain::Instance()->GetActiveOfferInfo("Offer_Purse")->storeData->ID, "Cash_Purse");
    const int64_t cash = Owned("HardCurrency");
    StoreMain::Instance()->OnClickOfferTileCallback(StoreMain::Instance()->GetActiveOfferInfo("Offer_Purse")); // at once
    EXPECT_TRUE(Until([&] { return Owned("HardCurrency") >= cash + 450; }, 600));
    Settle();
    StoreMain::Instance()->OnClickSubscriptionTab();
    Settle();
    Picture("StorePasses");
}

TEST_F(StoreScreen, TellsTheLeagueAlsoWhenItComesLate)
{
    Open(); // before the game has asked for it
    ASSERT_TRUE(Until([] { return TextAt("Offers/League/Title") == "League 3 Store"; }, 30)) << TextAt("Offers/League/Title");
    server.Push(Json::Parse(R"([42050, 0, {"league_id": 4}])"));
    EXPECT_TRUE(Until([] { return TextAt("Offers/League/Title") == "League 4 Store"; }, 5)) << TextAt("Offers/League/Title");
}

// Whatever is lost on the way, money and goods change hands once.
TEST_F(StoreScreen, ALostAnswerNeverTakesOrGivesTwice)
{
    Open();
    for (const Fault fault : {Fault::NoReply, Fault::Cut}) {
        const int64_t cash = Owned("HardCurrency"), leather = Owned("StrapCurrency");
        server.Fail(kBuy, fault, 1);
        Buy("Offer_Leather");
        EXPECT_EQ(Owned("HardCurrency"), cash - 40);
        EXPECT_EQ(Owned("StrapCurrency"), leather + 300);
    }
    const int64_t cash = Owned("HardCurrency");
    server.Fail(kCredit, Fault::Cut, 1);
    Buy("Offer_Suitcase");
    LKIAPManager::Instance()->Init(); // as at the next start
    Seconds(2);
    EXPECT_EQ(Owned("HardCurrency"), cash + 210);
    EXPECT_TRUE(Services::Get().purchases.Uncredited().empty());
}

TEST_F(StoreScreen, AnOfferMayHoldOthers)
{
    Open();
    StoreMain::Instance()->OnClickOfferTileCallback(StoreMain::Instance()->GetActiveOfferInfo("Offer_Cupboard"));
    ASSERT_TRUE(Reaches("frontEnd_store_v2_nested_offer"));
    Settle();
    Picture("StoreNested");
    const int64_t coins = Owned("SoftCurrency");
    Buy("Offer_Shelf1");
    EXPECT_EQ(Owned("SoftCurrency"), coins - 1500);
    Buy("Offer_Floor"); // free
    EXPECT_EQ(Owned("SoftCurrency"), coins - 1000);
    EXPECT_EQ(StoreMain::Instance()->GetActiveOfferInfo("Offer_Floor")->Stock(), 0);
    EXPECT_EQ(TopScreen(), "frontEnd_store_v2_nested_offer");
    Picture("StoreNestedBought");
    GoBack();
    EXPECT_TRUE(StoreMain::IsShown());
}

TEST_F(StoreScreen, AnOfferForSubscribersLeadsToTheirSubscription)
{
    Open();
    StoreMain::Instance()->OnClickOfferTileCallback(StoreMain::Instance()->GetActiveOfferInfo("Offer_Cellar"));
    ASSERT_TRUE(Until([] { return IsShown("Panel/Subscribe"); }, 60));
    const int64_t coins = Owned("SoftCurrency");
    Press("Panel/Subscribe");
    EXPECT_TRUE(Reaches("frontEnd_subs_offer_details_r32"));
    EXPECT_EQ(Owned("SoftCurrency"), coins);
}

class Films : public testing::Test, public Game, public HomeControls {
public:
    Films() { GameConstants::norvaneSDKInited = false; } // what an earlier game of this process had started is gone
};

TEST_F(Films, HaveTheirRowInTheStoreWhileThereAreSome)
{
    Services::Get().adverts.hasAdverts = true;
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(Until([] { return MainMenuStackRoot::isTop(); }, 60));
    Settle();
    LKAdsManager::Instance()->LoadRewardedVideo(LKAdsPlacementType::Store, "store", [] {});
    ASSERT_TRUE(Until([] { return LKAdsManager::Instance()->isVideoLoaded(); }, 60));
    Press("Tabs/Store");
    ASSERT_TRUE(Until([] { return StoreMain::IsShown() && !StoreMain::Instance()->GetScrollerDatas().empty(); }, 600));
    Settle();
    StoreMain::Instance()->StartRoutine(StoreMain::Instance()->ScrollToCashOrCoinSection(true));
    Settle();
    Picture("StoreFilms");
    EXPECT_TRUE(IsShown("frontEnd_store_v2_row_video_offer"));
}
