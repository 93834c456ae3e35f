/*
 * Walks a faction member through the merchandise shop by its buttons and compares screens, tiles,
 * balances and requests. The fixture puts things of chosen ages into the player's record on the
 * server and taps the faction tab; from there EnterShop leads to the shelves and Choose to the
 * details of one thing. Balances are read from the client while the server counts requests, so a
 * double payment shows on either side.
 */
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/MerchStoreItemController.h"
#include "factions/home/FactionManager_r47.h"
#include "gacha/GrabBagModalScript.h"
#include "localserver/Answers.h"
#include "store/shops/FactionShopController_r47.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

static int64_t Own(const char* currency) { return PlayerInfoScript::Resources().GetCurrencyAmount(currency); }

// A member in front of two things of his own and one of an event.
class MerchandiseTest : public HomeFixture {
public:
    // more is pasted in behind the closed faction object, so it must be empty or start with a
    // comma. OldCoinsTest puts its 150 old coins beside the faction this way.
    explicit MerchandiseTest(const std::string& more = "")
        : HomeFixture(Json::Parse(R"({"faction": {"syndicate_id": "faction-7", "role": "Recruit"})" + more + "}"))
    {
        WaitForLeague();
        const int64_t now = NowSeconds();
        const auto thing = [&](int id, int64_t age) { return ValueMap{{"id", id}, {"quantity", 1}, {"add_time", now - age}}; };
        // Thing 1 came 200 seconds ago, after the last view an hour ago, and is tagged New. Thing
        // 4 lacks 30 seconds to twelve hours, which IsTakenAwayInTime relies on. The tests expect
        // no tile for thing 99.
        server.Change(
            {{"merchandise", ValueMap{{"user_store", ValueList{thing(1, 200), thing(2, 24 * 3600), thing(99, 0)}},
                                 {"faction_store", ValueList{}}, {"user_lo_store", ValueList{thing(4, 12 * 3600 - 30)}},
                                 {"last_view_store", now - 3600}, {"day", now / kSecondsPerDay}, {"week", now / kSecondsPerDay / 7}}}});
        Tap("/BottomMenuController/Bar/Tabs/Factions");
    }
    void EnterShop()
    {
        EXPECT_TRUE(Reaches("frontEnd_allianceMain"));
        Tap("Doors/Shop");
        Tap("Tabs/Merch");
    }
    // Writes each tile as its ID, the text of its tag if that is active, and a space, as in "1New
    // " or "1 ". The tiles come in the order they are found, so a comparison checks the sequence
    // as well.
    static std::string Tiles()
    {
        std::string tiles;
        for (const Ref<MerchStoreItemController>& tile : FindEvery<MerchStoreItemController>()) {
            const Ref<SceneObject> tag = FindBelow(tile->GetObject(), "Tag");
            tiles +=
                std::to_string(tile->MerchStoreItemData->ID) + (tag->IsActive() ? tag->GetComponentBelow<Text>()->GetText() : "") + " ";
        }
        return tiles;
    }
    // An ID without a tile clicks nothing, and the check of the top screen then fails.
    static void Choose(int id)
    {
        for (const Ref<MerchStoreItemController>& tile : FindEvery<MerchStoreItemController>())
            if (tile->MerchStoreItemData->ID == id) tile->OnClickButtonBuy();
        Settle();
        EXPECT_EQ(TopScreen(), "frontEnd_faction_merch_store_item_details");
    }
};

TEST_F(MerchandiseTest, TheShopIsMarkedAsSoonAsItHasNewThings)
{
    const auto isMarked = [] { return BadgingSystemManager_R48::Instance()->GetBadgeState(BadgeGroup::Faction, "FactionShopRefreshed"); };
    // A mark left from before would let the test pass without a refresh, so it is cleared first.
    BadgingSystemManager_R48::Instance()->SetBadgeState(BadgeGroup::Faction, "FactionShopRefreshed", false);
    FactionManager_r47::SetNextShopRefreshTime(TFUtils::EpochTime() + 3);
    EXPECT_FALSE(isMarked());
    EXPECT_TRUE(Until(isMarked, 10));
}

// After a match everything is loaded anew, and he stands in front of his faction without having pressed its button.
TEST_F(MerchandiseTest, TheShelvesAreNotEmptyAfterAMatch)
{
    ASSERT_TRUE(Reaches("frontEnd_allianceMain"));
    GoBack();
    ASSERT_TRUE(Reaches("frontEnd_main_menu_root"));
    DestroyNow(FactionManager::Instance()->GetObject());
    Settle();
    UIManager::Instance()->QueuePush("frontEnd_allianceMain");
    EnterShop();
    EXPECT_EQ(Tiles(), "1New 2Best 4Deal ");
}

TEST_F(MerchandiseTest, IsBoughtWithCoinsOrCash)
{
    EnterShop();
    EXPECT_EQ(Tiles(), "1New 2Best 4Deal ");
    Picture("merch-shop");
    const int64_t coins = Own("R47_FactionCurrency");
    Choose(1);
    Picture("merch-thing");
    server.Fail("lk_enterprise/buy_user_item/", Fault::Cut, 1); // whoever asks again pays once
    Press("Buttons/Buy");
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 5));
    // Yes sends the purchase again. At a price of 5, paying twice would leave coins - 10.
    SimplePopupController::Instance()->OnClickYes();
    EXPECT_TRUE(Reaches("frontEnd_faction_shops_r47", 15));
    EXPECT_EQ(Own("R47_FactionCurrency"), coins - 5);
    EXPECT_EQ(Tiles(), "2Best 4Deal ");
    EXPECT_FALSE(InputLock::IsLocked());

    // A bag opens at once, and its shelf is empty afterwards.
    PlayerInfoScript::Resources().SetCurrency("R47_FactionCurrency", 10);
    // Thing 2 costs 12 coins, as the next test shows, so 10 are too few and 6 of the cash go
    // instead. Client and server each keep a balance, hence both are set.
    server.Change([&](Value& player) { player["currencies"].Set("R47_FactionCurrency", 10); });
    const int64_t cash = Own("HardCurrency"), bags = Own("GymBagToken");
    Choose(2);
    Picture("merch-cash");
    Press("Buttons/Buy");
    EXPECT_TRUE(Reaches("frontEnd_grabBag", 15));
    // The bought bag is used up at once, so the tokens end where they began. That would also hold
    // before anything happened, which is why the request is counted too.
    EXPECT_TRUE(Until([&] { return server.CountRequests("lk_grabbag/open_bag/") == 1 && Own("GymBagToken") == bags; }, 5));
    EXPECT_EQ(Own("HardCurrency"), cash - 6);
    EXPECT_EQ(Own("R47_FactionCurrency"), 10);
}

// The screen of the bag sells it, too.
TEST_F(MerchandiseTest, CanBeLookedIntoFirst)
{
    EnterShop();
    const int64_t coins = Own("R47_FactionCurrency");
    Choose(2);
    Press("Buttons/Look");
    EXPECT_TRUE(Reaches("frontEnd_grabBag"));
    Settle();
    Picture("merch-inside");
    for (int press = 0; press < 2; ++press) Press("Buttons/Merch"); // a hasty second one
    const auto isRevealed = [] { return UIManager::Instance()->GetScreen<GrabBagModalScript>()->IsRevealing(); };
    EXPECT_TRUE(Until(isRevealed, 10));
    EXPECT_EQ(Own("R47_FactionCurrency"), coins - 12);
    EXPECT_EQ(server.CountRequests("lk_enterprise/buy_user_item/"), 1);
    // The condition does work of its own: whenever it is asked, it presses Continue if that is
    // shown, until the shop is on top again.
    EXPECT_TRUE(Until(
        [] {
            if (IsShown("Stage/Continue")) Press("Stage/Continue");
            return TopScreen() == "frontEnd_faction_shops_r47";
        },
        60))
        << TopScreen();
    EXPECT_FALSE(InputLock::IsLocked());
}

TEST_F(MerchandiseTest, IsTakenAwayInTime)
{
    EnterShop();
    Choose(4);
    // 40 seconds carry thing 4 past its last 30. Its details close by themselves, and thing 1 has
    // lost its New and stands behind thing 2.
    Seconds(40);
    EXPECT_EQ(TopScreen(), "frontEnd_faction_shops_r47");
    EXPECT_EQ(Tiles(), "2Best 1 ");
    server.GoAhead(24); // the next van comes while one looks on
    EXPECT_TRUE(Until([] { return Tiles().find("New") != std::string::npos; }, 20)) << Tiles();
}

// The old coins are in the record before the base fixture taps the tab, so the conversion screen
// comes up first.
struct OldCoinsTest : MerchandiseTest {
    OldCoinsTest() : MerchandiseTest(R"(, "old_faction_coins": 150)") {}
};
TEST_F(OldCoinsTest, BecomeNewOnes)
{
    EXPECT_TRUE(Reaches("frontEnd_faction_currency_conversion_r47"));
    Picture("old-coins");
    EXPECT_EQ(TextAt("Sum/Amount"), "x150");
    Press("Buttons/Ok");
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_allianceMain");
    EXPECT_EQ(PlayerInfoScript::Player().OldFactionCredit(), 0);

    // Where more of them come from
    Open("frontEnd_faction_currency_details");
    Picture("coin-places");
    Press("Places/CoinPlace(Clone)/Go");
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_allianceMain");
}
