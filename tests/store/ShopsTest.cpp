#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "store/shops/AdvancedShopController_r47.h"
#include "store/shops/AdvancedShopItemUIScript_r47.h"
#include "store/shops/AdvancedShopPoolItemsData_r47.h"
#include "store/shops/FactionShopController_r47.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/GlobalMentorDeeplinkData.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/text/CountdownController_R44.h"

using Shop = AdvancedShopController_r47;
using Tile = AdvancedShopItemUIScript_r47;

static constexpr const char *kGet = "ic_syndicate/get_battle_shop/", *kBuy = "ic_syndicate/buy_item_battle_shop/",
                            *kPopup = "frontEnd_advanced_shop_item_popup_r47", *kWarning = "frontEnd_advanced_shop_popup_warning_r47";

class RotatingShops : public HomeFixture {
public:
    void SetUp() override { Own("CupChip", 1000); }

    static Ref<Shop> Open()
    {
        UIManager::Instance()->QueuePush(
            Shop::BATTLE_SHOP_PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{Shop::BATTLE_SHOP_EVENT_CURRENCY_ID, std::string("CupChip")}}));
        Reaches(Shop::BATTLE_SHOP_PREFAB_NAME);
        Settle();
        Seconds(0.5);
        return UIManager::Instance()->TryGetScreen<Shop>();
    }
    static List<Ref<Tile>> Tiles(const Ref<Shop>& shop) { return shop->itemContainer->GetComponentsBelow<Tile>(); }

    void Own(std::string_view currency, int64_t amount)
    {
        server.Change([&](Value& player) { player["currencies"].Set(currency, amount); });
        PlayerInfoScript::Resources().SetCurrency(currency, amount);
    }
    static int64_t Owned(std::string_view currency) { return PlayerInfoScript::Resources().GetCurrencyAmount(currency); }
    static void Look(const Ref<Tile>& tile)
    {
        tile->OnClickTile();
        ASSERT_TRUE(Reaches(kPopup));
        Settle();
    }
    static void AnswerYes()
    {
        ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }));
        SimplePopupController::Instance()->OnClickYes();
        Settle();
        Seconds(0.5);
    }
};

TEST_F(RotatingShops, SellEachThingOnceAndRemember)
{
    Ref<Shop> shop = Open();
    ASSERT_EQ(Tiles(shop).Count(), 9);
    Picture("Shop");
    const Ref<Tile> tile = Tiles(shop)[0];
    const std::string item = tile->shopItem->ID;
    Look(tile);
    Picture("ShopItem");
    server.Fail(kBuy, Fault::Cut, 1); // paid for, but nobody has heard of it: the same purchase is asked for again
    Press("Buttons/Buy");
    AnswerYes();
    EXPECT_TRUE(tile->isPurchased);
    EXPECT_EQ(Owned("CupChip"), 1000 - tile->shopItem->Price);
    ASSERT_TRUE(Reaches(Shop::BATTLE_SHOP_PREFAB_NAME)); // the popup leaves by itself
    tile->OnClickTile();
    Seconds(0.5);
    EXPECT_EQ(TopScreen(), Shop::BATTLE_SHOP_PREFAB_NAME);

    shop->Back();
    Settle();
    shop = Open();
    EXPECT_EQ(Tiles(shop)[0]->shopItem->ID, item);
    EXPECT_TRUE(Tiles(shop)[0]->isPurchased);

    const int64_t cash = Owned("HardCurrency");
    const int price = shop->refreshCost;
    shop->OnClickRefreshButton();
    AnswerYes();
    EXPECT_EQ(Owned("HardCurrency"), cash - price);
    EXPECT_EQ(shop->refreshCost, 2 * price);
    EXPECT_FALSE(Tiles(shop).Any([](const Ref<Tile>& one) { return one->isPurchased; }));
}

TEST_F(RotatingShops, SayWhyTheyRefuse)
{
    const Ref<Shop> shop = Open();
    const struct {
        int code;
        const char* shows; // on top afterwards
    } cases[] = {{-47203, kWarning}, {-47217, "popup"}, {-47208, "popup"}, {-47202, "popup"}, {-47209, Shop::BATTLE_SHOP_PREFAB_NAME}};
    for (const auto& c : cases) {
        Look(Tiles(shop)[0]);
        server.Answer(kBuy, "[47252, " + std::to_string(c.code) + "]");
        Press("Buttons/Buy");
        Seconds(1);
        const std::string shown = SimplePopupController::Instance()->IsActive() ? "popup" : TopScreen();
        if (shown == "popup") SimplePopupController::Instance()->OnClickYes();
        Seconds(2);
        if (shown == kWarning) {
            EXPECT_EQ(TopScreen(), kWarning); // the item's popup below it has not closed it
            UIManager::Instance()->TopScreen()->Back();
            Seconds(2);
        }
        EXPECT_EQ(std::string(c.shows), shown == kPopup ? TopScreen() : shown) << c.code;
        EXPECT_FALSE(Tiles(shop)[0]->isPurchased);
        EXPECT_TRUE(Reaches(Shop::BATTLE_SHOP_PREFAB_NAME)) << c.code;
    }
}

TEST_F(RotatingShops, ReadTheirShelves)
{
    server.Answer(
        kGet, R"([47250, 0, {"shop_id": "Shop_Cup", "automatic_refresh_in": 60, "items": ["Cup_Coins", "Cup_Coins", "unknown", ""],
        "pools": ["Cabinet_Shelf", "Cabinet_Top"], "item_quantity": [0, "x", 2], "prices": [5]}])");
    const Ref<Shop> shop = Open();
    const List<Ref<Tile>> tiles = Tiles(shop);
    ASSERT_EQ(tiles.Count(), 2);
    EXPECT_EQ(shop->shopItems.Count(), 3);
    EXPECT_TRUE(tiles[0]->isPurchased && tiles[1]->isPurchased);
    EXPECT_EQ(tiles[0]->shopItem->Price, 5);
    EXPECT_EQ(tiles[1]->shopItem->Price, 0);
    EXPECT_FALSE(shop->refreshButton->IsActive()); // none is left
}

TEST_F(RotatingShops, AreWhereSomeSuperstarsCanBeFound)
{
    PlayerLeagueConfigDataManager::Instance().LeagueLevelToUnlockStipulation = 1;
    const auto clive = New<WrestlerItem>(WrestlerDataManager::Instance().FindRung("SS_140", 3), 0);
    GlobalMentorDeeplinkDataManager::Instance().RedirectToSSSource(clive); // without a faction, the second place
    EXPECT_TRUE(Reaches(Shop::BATTLE_SHOP_PREFAB_NAME));
}

TEST_F(RotatingShops, OfFactionsStandSideBySide)
{
    server.Change({{"faction", ValueMap{{"syndicate_id", "f"}}}});
    Own("R47_FactionCurrency", 200);
    UIManager::Instance()->QueuePush(FactionShopController_r47::PREFAB_NAME);
    ASSERT_TRUE(Reaches(FactionShopController_r47::PREFAB_NAME));
    Settle();
    Seconds(1);
    const Ref<FactionShopController_r47> host = UIManager::Instance()->TryGetScreen<FactionShopController_r47>();
    const Ref<Shop> own = host->standardFactionShopController, boss = host->standardFactionBossShopController;
    ASSERT_TRUE(own->shopData);
    EXPECT_EQ(own->shopData->ID, "Shop_Faction");
    Picture("FactionShop");
    const Ref<Tile> tile = Tiles(own)[0];
    const int price = tile->shopItem->Price;
    Look(tile);
    Press("Buttons/Buy"); // is there for those who can pay
    EXPECT_TRUE(Until([&] { return Owned("R47_FactionCurrency") == 200 - price; })) << Owned("R47_FactionCurrency");
    ASSERT_TRUE(Reaches(FactionShopController_r47::PREFAB_NAME));
    Settle();
    host->OnClickFactionBossShopTab();
    Seconds(1);
    ASSERT_TRUE(boss->shopData);
    EXPECT_EQ(boss->shopData->ID, "Shop_Boss");
    EXPECT_EQ(own->shopData->ID, "Shop_Faction");
    EXPECT_EQ(host->currentCurrencyID, "BossShopCurrency");
    Picture("BossShop");
    const int end = own->countdownTimer->EndTime;
    host->OnClickFactionShopTab();
    EXPECT_EQ(own->countdownTimer->EndTime, end) << "the clock begins anew with each look";
}
