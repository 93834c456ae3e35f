#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

static const char* const kProfile = "frontEnd_player_profile_r34";

class PlayerProfileTest : public HomeFixture {
public:
    std::string Page()
    {
        std::string shown;
        for (const char* page : {"Card", "Inventory", "Messages", "Rewards"})
            if (FindChild(UIManager::Instance()->TopScreen()->GetObject(), page)->IsActive()) shown += page;
        return shown;
    }
    void Open(Ptr<ScreenInfo> parameters)
    {
        UIManager::Instance()->QueuePush(kProfile, std::move(parameters));
        Settle();
    }
};

TEST_F(PlayerProfileTest, ShowsOneTabAtATime)
{
    Tap("Panel/Player");
    EXPECT_EQ(Page() + " " + TextAt("Card/Card/Face/Name"), "Card Robin");
    Picture("profile");
    for (const char* page : {"Inventory", "Messages", "Rewards"}) {
        Tap(page + std::string("Tab"));
        EXPECT_EQ(Page(), page);
        Picture(std::string("profile-") + page);
    }

    const auto tab = [](std::string name) { return New<ScreenInfo>(ScreenInfo{{"tab", name}}); };
    const std::pair<Ptr<ScreenInfo>, std::string> cases[] = {{tab("message"), "Messages"}, {nullptr, "Messages"},
        {New<ScreenInfo>(), "Card"}, {tab("reward"), "Rewards"}, {tab("settings"), "Card"}};
    for (const auto& [parameters, page] : cases) {
        Open(parameters);
        EXPECT_EQ(Page(), page);
    }

    for (const int count : {2, -3}) {
        StackCountManager::Instance()->Set(StackCountType::Stack_MailRewards, count);
        EXPECT_EQ(IsShown("RewardsTab/Count"), count > 0);
    }
    Tap("CloseProfile");
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}

TEST_F(PlayerProfileTest, ItsLeagueLeadsToTheHubOfTheLeague)
{
    Tap("Panel/Player");
    Tap("Figures/League");
    EXPECT_EQ(TopScreen(), "frontEnd_league_hub_screen");
}

TEST_F(PlayerProfileTest, TheMailButtonOfTheHomeOpensTheMessages)
{
    Tap("Left/Mail/Ball");
    EXPECT_EQ(Page(), "Messages");
}

TEST_F(PlayerProfileTest, ItsInventoryExplainsAndRecycles)
{
    Tap("Locker/Ball");
    Picture("inventory");
    Tap("Head/Back");
    Open(New<ScreenInfo>(ScreenInfo{{"tab", std::string("inventory")}}));
    Tap("HealthPack");
    Picture("item-health");
    EXPECT_TRUE(IsShown("Panel/Timer")); // as over the inventory's own screen
    Tap("Panel/Close");

    const int64_t coins = PlayerInfoScript::Resources().SoftCurrency();
    Tap("Recycle/Open");
    Picture("recycle");
    Tap("Panel/Recycle");
    EXPECT_EQ(TopScreen(), kProfile);
    EXPECT_EQ(PlayerInfoScript::Resources().SoftCurrency(), coins + 400);
    EXPECT_FALSE(IsShown("FairTicket") || IsShown("Inventory/Recycle"));

    for (const char* kind : {"Posters", "Tokens"}) {
        Tap("Bar/Kind");
        Picture("inventory-kinds");
        Tap(std::string("Kinds/") + kind);
        Picture(std::string("inventory-") + kind);
        FindFirst<InventoryTileScript>()->OnClickItem();
        Settle();
        Picture(std::string("item-") + kind);
        EXPECT_EQ(TopScreen(), "frontEnd_inventory_modal");
        Tap("Panel/Close");
    }
}

// What a person does in the first minutes, with nothing but presses.
TEST(PlayersRoad, WhatABagBroughtIsStillThereAfterARestart)
{
    const auto coinsShown = [] { return FindObject("Panel/Coins/Amount")->GetComponent<Text>()->GetText(); };
    const auto isHome = [] { return UIManager::Instance()->IsIdle() && UIManager::Instance()->ScreenCount() == 1; };
    Value player;
    std::string coins;
    Map<std::string, int64_t> purse;
    {
        Game game("front end");
        ASSERT_TRUE(game.Until(isHome));
        game.Run(4);
        const std::string coinsBefore = coinsShown();
        EXPECT_TRUE(coinsBefore.starts_with("50")) << coinsBefore;
        for (const char* path : {"Panel/Player", "InventoryTab", "CloseProfile", "Locker/Ball", "ChampionBagToken", "OpenBag"})
            game.Press(path);
        for (int tap = 0; tap < 4; tap++) game.Press("Continue"); // one unties it, and it holds three things
        ASSERT_TRUE(game.Until([] { return !FindObject("Body/Stage") && UIManager::Instance()->IsIdle(); }));
        EXPECT_FALSE(FindObject("ChampionBagToken"));
        game.Run(6); // news of a mission lie over the bar
        for (const char* path : {"Head/Back", "Right/FreeBag", "OpenBag"}) game.Press(path);
        for (int tap = 0; tap < 5; tap++) game.Press("Continue"); // the day's coins and poster come with it
        for (const char* path : {"Enough", "Button_Close"}) game.Press(path);
        ASSERT_TRUE(game.Until(isHome));
        game.Run(6);
        coins = coinsShown();
        EXPECT_NE(coins, coinsBefore);
        purse = PlayerInfoScript::Resources().CurrencyInventory();
        game.server.Settle();
        player = Json::Parse(Json::Write(game.server.Player()));
        EXPECT_EQ(game.server.Complaints(), std::vector<std::string>());
    }

    Game game("front end", player);
    ASSERT_TRUE(game.Until(isHome));
    game.Run(4);
    EXPECT_EQ(coinsShown(), coins);
    for (const auto& [id, amount] : purse) EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount(id), amount) << id;
    EXPECT_TRUE(FindObject("FreeBag/Glow")); // that of the day is gone, one that was kept is not
    for (const char* path : {"Locker/Ball", "GymBagToken"}) game.Press(path);
    EXPECT_FALSE(FindObject("ChampionBagToken"));
}
