#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/input/EventSystem.h"
#include "items/RewardEntry.h"
#include "store/offers/ActiveOfferInfo.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/OffersManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "store/screen/shortage/NotEnoughCurrencyPopupController.h"
#include "store/screen/shortage/TokenUpsellPopup.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StorePackOfferPopup.h"
#include "store/vip/VIPLevelsData.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

// Whoever lacks something is offered it, and then does what he wanted.
class Shortage : public HomeSuite {
public:
    void Push(const char* screen, ScreenInfo info)
    {
        UIManager::Instance()->QueuePush(screen, New<ScreenInfo>(std::move(info)), true);
        ASSERT_TRUE(Reaches(screen, 300));
        Settle();
    }
    static int64_t Owned(std::string_view currency) { return PlayerInfoScript::Resources().GetCurrencyAmount(currency); }
    void GoOn(const std::function<bool()>& isDone) // through all that is celebrated until then
    {
        const auto isOver = [&] { return isDone() && TopScreen() != "frontEnd_reward_reveal_r25"; };
        for (int i = 0; i < 20 && !isOver(); ++i)
            if (Until([&] { return IsShown("Continue") || isOver(); }, 30) && !isOver()) Press("Continue"), Seconds(0.5);
    }
};

TEST_F(Shortage, AnOfferOfWhatIsMissingIsBoughtAndTheWishComesTrue)
{
    bool isDone = false;
    ContextualUpsellPopupController_R45::Open("HardCurrency", [&] { isDone = true; });
    ASSERT_TRUE(Reaches(ContextualUpsellPopupController_R45::templateName, 300));
    ASSERT_TRUE(Until([&] { return IsShown("Foot/Buy"); }, 600));
    Settle();
    Picture("Upsell");
    const int64_t cash = Owned("HardCurrency");
    Press("Foot/Buy");
    // What was bought is shown first.
    ASSERT_TRUE(Reaches("frontEnd_reward_reveal_r25", 600));
    EXPECT_FALSE(isDone);
    GoOn([] { return true; });
    EXPECT_TRUE(Until([&] { return isDone; }, 60));
    EXPECT_GT(Owned("HardCurrency"), cash);
}

// An empty list would look as if he had bought nothing.
TEST_F(Shortage, TheListClosesOnceItsLastOfferIsBought)
{
    PlayerInfoScript::Resources().SetCurrency("SoftCurrency", 50000);
    server.Change([](Value& player) { player["currencies"].Set("SoftCurrency", 50000); });
    ContextualUpsellPopupController_R45::Open("CupTicket", nullptr);
    ASSERT_TRUE(Until([&] { return IsShown("Foot/Buy"); }, 600));
    Settle();
    Press("Foot/Buy");
    ASSERT_TRUE(Reaches("frontEnd_reward_reveal_r25", 600));
    Settle();
    UIManager::Instance()->TopScreen()->Back();
    EXPECT_TRUE(Until([] { return !UIManager::Instance()->TryGetScreen<ContextualUpsellPopupController_R45>(); }, 60));
    EXPECT_EQ(Owned("CupTicket"), 1);
}

TEST_F(Shortage, WhistlesAreFoundInTheStoreLikeMoney)
{
    ASSERT_TRUE(Until([] { return OffersDataManager::Instance().ContainsKey("Offer_Whistles"); }, 600));
    for (const char* id : {"Token_Bronze", "HealthPack", "SoftCurrency"}) {
        const UpsellTargetItem missing(UpsellTargetItem::ItemType::Currency, id);
        EXPECT_FALSE(OffersManager::GetListOffersInUpsell(missing, false).empty()) << id;
    }
}

TEST_F(Shortage, CoinsForMissingCashAreBoughtOnce)
{
    constexpr int64_t kCash = 40;
    server.Change([&](Value& player) { player["currencies"].Set("HardCurrency", kCash); });
    PlayerInfoScript::Resources().SetCurrency("HardCurrency", kCash);
    const Ptr<OffersData> jar = OffersDataManager::Instance().GetData("Offer_Jar"),
                          purse = OffersDataManager::Instance().GetData("Offer_Purse");
    const int levelBefore = PlayerInfoScript::Player().vipLevel();
    const int64_t coins = Owned("SoftCurrency"), cash = StoreDataManager::Instance().GetData(purse->hardCurrencyPackageID)->CurrencyCountTo;
    Push(NotEnoughCurrencyPopupController::templateName, {{"Gold", 1500}});
    const auto popup = As<NotEnoughCurrencyPopupController>(UIManager::Instance()->TopScreen());
    popup->OfferConfirmOfferModalCallback(true, jar); // costs more cash than there is
    Settle();
    popup->OnClickOfferTileCallback(ActiveOfferInfo::WithProduct(purse));
    GoOn([&] { return Owned("SoftCurrency") > coins; }); // a new VIP level comes first
    ASSERT_GT(Owned("SoftCurrency"), coins);
    EXPECT_TRUE(Until([] { return TopScreen() != NotEnoughCurrencyPopupController::templateName; }, 300));
    Seconds(3);
    int64_t gifts = 0;
    for (const Ptr<RewardEntry>& gift :
        VIPLevelsDataManager::Instance().PrizesOfLevels(levelBefore, PlayerInfoScript::Player().vipLevel(), false))
        if (gift->itemID == "HardCurrency") gifts += gift->Amount;
    EXPECT_EQ(Owned("HardCurrency"), kCash + cash + gifts - jar->AlternativeCostAmount);
    EXPECT_EQ(Owned("SoftCurrency"), coins + jar->AmountOf("SoftCurrency"));
}

// Small offers of one kind share a row, as in the store.
TEST_F(Shortage, AllThatWouldHelpIsShown)
{
    ASSERT_TRUE(Until([] { return OffersDataManager::Instance().ContainsKey("Offer_SwapGold"); }, 600));
    Push(NotEnoughCurrencyPopupController::templateName, {{"Cash", 15}});
    const Ref<SceneObject> offers = As<NotEnoughCurrencyPopupController>(UIManager::Instance()->TopScreen())->root;
    EXPECT_EQ(offers->ChildCount(), 1);
    EXPECT_EQ(offers->GetComponentsBelow<StoreOfferTileR37>().Count(), 2);
    Picture("ShortageOfLittle");
    UIManager::Instance()->TopScreen()->Back();
    EXPECT_TRUE(Until([] { return TopScreen() != NotEnoughCurrencyPopupController::templateName; }, 300));
    Settle();
}

TEST_F(Shortage, TheSmallestPackThatSufficesIsOffered)
{
    List<PackOffer> packs(3);
    packs[0].currencyCount = 1200;
    packs[1].currencyCount = 80;
    packs[2].currencyCount = 500;
    EXPECT_EQ(StorePackOfferPopup::Choose(packs, 300), &packs[2]);
    EXPECT_EQ(StorePackOfferPopup::Choose(packs, 2000), nullptr);
}

TEST_F(Shortage, EachPopupShowsWhatItSells)
{
    ASSERT_TRUE(Until([] { return OffersDataManager::Instance().ContainsKey("Offer_Suitcase"); }, 600));
    const struct {
        const char* screen;
        ScreenInfo info;
    } cases[] = {
        {NotEnoughCurrencyPopupController::templateName, {{"Cash", 90}}},
        {NotEnoughCurrencyPopupController::templateName, {{"Gold", 1500}}},
        {TokenUpsellPopup::templateName, {{"TOKEN_ID", std::string("Token_Gold")}, {"TOKEN_COST", 12}, {"ACTION", Callback<>()}}},
        {StorePackOfferPopup::templateName,
            {{"type", StorePackOfferPopup::Type::Cash}, {"amountReq", 300}, {"title", std::string("!!WARNING_NOTENOUGH_HARDCURRENCY")}}},
        {"frontEnd_sales_offer", {{"offer", OffersDataManager::Instance().GetData("Offer_Suitcase")}}},
        {"frontEnd_currency_purchase", {{"isOverlay", true}}},
    };
    int number = 0;
    for (const auto& c : cases) {
        Push(c.screen, c.info);
        Picture("Shortage" + std::to_string(++number));
        UIManager::Instance()->TopScreen()->Back();
        ASSERT_TRUE(Until([&] { return TopScreen() != c.screen; }, 300)) << c.screen;
        Settle();
    }
}

TEST_F(Shortage, TheStoreIsSeenAlsoWhenASheetLeadsThere)
{
    UIManager::Instance()->QueuePush("frontEnd_player_profile_r34", New<ScreenInfo>());
    Settle();
    Push(NotEnoughCurrencyPopupController::templateName, {{"Cash", 90}});
    As<NotEnoughCurrencyPopupController>(UIManager::Instance()->TopScreen())->OpenStore();
    ASSERT_TRUE(Reaches("frontEnd_store", 300));
    Settle();
    Picture("StoreFromSheet");
    const auto front = [] { return EventSystem::Current().RayCast({270, 480}).object->GetRoot().GetName(); };
    EXPECT_NE(front(), "frontEnd_player_profile_r34(Clone)");
    UIManager::Instance()->TopScreen()->Back();
    ASSERT_TRUE(Reaches("frontEnd_player_profile_r34", 300));
    Settle();
    Picture("SheetAgain");
    EXPECT_EQ(front(), "frontEnd_player_profile_r34(Clone)");
}
