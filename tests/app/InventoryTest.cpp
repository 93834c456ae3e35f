#include "app/profile/inventory/InventoryController.h"
#include "app/profile/inventory/InventoryMenuScript.h"
#include "app/profile/inventory/InventoryMenuTileScript.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/InventoryOpenController.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/inventory/RecyclePopup_r36.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "items/CurrencyData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "tests/support/SampleTables.h"
#include "tests/ui/StackTest.h"

class InventoryTest : public StackTest {
public:
    InventoryTest()
    {
        LoadSampleTables();
        SceneObject::Make("player").AddComponent<PlayerInfoScript>().lastRegenCurrency.Set(
            Currency("HealthPack"), TFUtils::ServerTimeUtc());
        SceneObject::Make("sprites").AddComponent<SharedSpriteLoader>();
        PlayerInfoScript::Resources().SetCurrencyInventory({{"HealthPack", 2}, {"GachaToken", 12}, {"HSF_Red", 0}, {"SoftCurrency", 5000},
            {"FreeBagLeagueToken", 1}, {"nobody knows", 3}});
        for (const Ptr<TokenData>& token : TokenDataManager::Instance().GetDatabase())
            PlayerInfoScript::Resources().Tokens.Set(token, ++m_count);
    }
    InventoryController& Open(InventoryType type)
    {
        Push("frontEnd_inventory_grid", New<ScreenInfo>(ScreenInfo{{"inventoryType", type}}));
        return *Stack().GetScreen<InventoryController>();
    }
    List<Ref<InventoryTileScript>> Tiles() { return Stack().TopScreen()->GetComponentsBelow<InventoryTileScript>(); }
    List<int64_t> Amounts()
    {
        List<int64_t> amounts;
        for (const Ref<InventoryTileScript>& tile : Tiles()) amounts.Add(tile->quantity);
        return amounts;
    }
    InventoryModalsScript& Modal() { return *Stack().GetScreen<InventoryModalsScript>(); }
    static Ptr<CurrencyData> Currency(std::string_view id) { return CurrencyDataManager::Instance().GetData(id); }

private:
    int m_count = 0;
};

TEST_F(InventoryTest, ShowsEachKindOfItems)
{
    const int tokens = TokenDataManager::Instance().GetDatabase().Count();
    const std::pair<InventoryType, int> cases[] = {
        {InventoryType::Loot, 2}, {InventoryType::StarFill, 0}, {InventoryType::Tokens, tokens}, {InventoryType::Posters, 0}};
    for (auto& [type, count] : cases) {
        Open(type);
        EXPECT_EQ(Tiles().Count(), count) << NameOf(type);
        PressBack();
    }
    EXPECT_EQ(Stack().ScreenCount(), 0);
}

TEST_F(InventoryTest, OneOfAKindIsNotNamedAsSeveral)
{
    const SampleTexts texts;
    PlayerInfoScript::Resources().SetCurrencyInventory({{"HealthPack", 2}, {"GachaToken", 1}});
    Open(InventoryType::Loot);
    for (const Ref<InventoryTileScript>& tile : Tiles())
        EXPECT_EQ(tile->ItemName->GetText(), tile->quantity == 1 ? "Loot Coin" : "Health Packs");
}

TEST_F(InventoryTest, TheMenuCountsEachKindAndOpensOne)
{
    UITemplates::Register("menu", "Prefabs/frontEnd_inventory_menu");
    Push("menu");
    const List<Ref<InventoryMenuTileScript>> tiles =
        Stack().TopScreen()->GetComponent<InventoryMenuScript>()->MenuGrid->GetComponentsBelow<InventoryMenuTileScript>();
    ASSERT_EQ(tiles.size(), 10u);
    EXPECT_EQ(tiles[0]->Amount->GetText(), "15"); // health packs, loot coins and bags, but no money
    tiles[4]->OnClickItem();
    tiles[0]->OnClickItem(); // a second tap
    Settle();
    EXPECT_EQ(Names(), "frontEnd_inventory_grid menu");
    EXPECT_EQ(Stack().GetScreen<InventoryController>()->currentInventoryType, InventoryType::Tokens);
}

TEST_F(InventoryTest, SortsAndOpensItems)
{
    InventoryController& inventory = Open(InventoryType::Tokens);
    const List<int64_t> first = Amounts();
    inventory.OnClickSortReverse();
    Settle();
    List<int64_t> reversed = Amounts();
    std::ranges::reverse(reversed);
    EXPECT_EQ(first, reversed);
    EXPECT_TRUE(std::ranges::is_sorted(first) || std::ranges::is_sorted(reversed));

    // Another kind, chosen from the list.
    Press("Kind");
    Seconds(0.3);
    inventory.OnClickDropDownItem(int(InventoryType::Loot));
    inventory.OnClickDropDownItem(int(InventoryType::Posters)); // while the list closes
    Settle();
    EXPECT_EQ(inventory.currentInventoryType, InventoryType::Loot);
    EXPECT_EQ(Tiles().Count(), 2);

    Tiles()[0]->OnClickItem();
    Settle();
    EXPECT_EQ(Names(), "frontEnd_inventory_modal frontEnd_inventory_grid");
    EXPECT_FALSE(Modal().ButtonGoRoster->IsActive());
    PressBack();
    EXPECT_EQ(Names(), "frontEnd_inventory_grid");
}

TEST_F(InventoryTest, TieBreakersRunAgainstTheirOrder)
{
    using Sort = InventoryController::SortType;
    auto poster = [](GemType color, int points) {
        auto entry = New<InventoryPosterData>();
        entry->poster = PosterDataManager::Instance().GetColorPoster(color);
        entry->tp = points;
        return New<InventoryController::ScrollerDataPoster>(entry);
    };
    const auto few = poster(GemType(2), 10), many = poster(GemType(2), 90);
    EXPECT_GT(InventoryController::Compare(*few, *many, {Sort::Alphabetical, Sort::TP}, true), 0);
    EXPECT_GT(InventoryController::Compare(*few, *many, {Sort::Alphabetical, Sort::TP}, false), 0);
    EXPECT_LT(InventoryController::Compare(*few, *many, {Sort::TP}, true), 0);
    EXPECT_GT(InventoryController::Compare(*few, *many, {Sort::TP}, false), 0);
    EXPECT_EQ(InventoryController::Compare(*few, *many, {}, true), 0);
}

// The screen is used again and again.
TEST_F(InventoryTest, TheModalKeepsNothingOfTheItemBefore)
{
    Open(InventoryType::Loot);
    auto shard = New<ShardData>();
    InventoryModalsScript::ShowShard(shard, 5);
    Settle();
    EXPECT_TRUE(Modal().shardFrame->IsActive());
    EXPECT_EQ(Modal().shardAmountText->GetText(), "5");
    PressBack();

    auto poster = New<InventoryPosterData>();
    poster->poster = PosterDataManager::Instance().GetColorPoster(GemType(2));
    poster->tp = 250;
    InventoryModalsScript::ShowPoster(poster);
    Settle();
    EXPECT_FALSE(Modal().shardFrame->IsActive());
    EXPECT_EQ(Modal().PosterTPAmount->GetText(), "250");
    EXPECT_TRUE(Modal().tpRoot->IsActive());
    PressBack();

    const struct {
        std::string_view currency;
        int64_t amount;
        Ref<SceneObject> InventoryModalsScript::* button;
    } cases[] = {{"StarFill_Striker", 4, &InventoryModalsScript::ButtonGoRoster}, {"OldTicket", 0, &InventoryModalsScript::UnavailableGO}};
    const auto ticket = New<CurrencyData>(*Currency("MomentCoin")); // for loot that is not on now
    ticket->CurrencyCategory = CurrencyCategoryEnum::GachaToken;
    for (auto& [id, amount, button] : cases) {
        InventoryModalsScript::ShowLoot(id == "OldTicket" ? ticket : Currency(id), amount);
        Settle();
        EXPECT_TRUE((Modal().*button)->IsActive()) << id;
        EXPECT_EQ(Modal().SquareItemAmountRoot->IsActive(), amount > 0) << id;
        EXPECT_FALSE(Modal().PosterGroup->IsActive());
        PressBack();
    }
    InventoryModalsScript::ShowLoot(Currency("MomentCoin"), 0);
    Settle();
    EXPECT_FALSE(Modal().UnavailableGO->IsActive()) << "money is always good for something";
    PressBack();
}

TEST_F(InventoryTest, TheModalKnowsHowManyTokensThePlayerHas)
{
    const Ptr<TokenData> token = TokenDataManager::Instance().GetDatabase()[0];
    PlayerInfoScript::Resources().Tokens.Set(token, 37);
    Open(InventoryType::Tokens);
    InventoryModalsScript::ShowToken(token, 5);
    Settle();
    EXPECT_TRUE(Modal().inventoryValue->GetText().ends_with(" 37")) << Modal().inventoryValue->GetText();
}

TEST_F(InventoryTest, RecyclingListsOnlyWhatItWasGiven)
{
    for (const char* id : {"GachaToken", "HealthPack"}) {
        Push("frontEnd_recycle_modal_r36", New<ScreenInfo>(ScreenInfo{{"recycleCurrencys", List<Ptr<CurrencyData>>{Currency(id)}}}));
        const Ref<RecyclePopup_r36> popup = As<RecyclePopup_r36>(Stack().TopScreen());
        EXPECT_EQ(popup->recycleList, List<std::string>{id});
        EXPECT_EQ(popup->scrollListContent->ChildCount(), 1);
        PressBack();
    }
}

// The list shows one kind after the other in the same tiles.
TEST_F(InventoryTest, TilesKeepNothingOfTheItemBefore)
{
    InventoryController& inventory = Open(InventoryType::Loot);
    const Ref<InventoryTileScript> tile = Tiles()[0];
    tile->Populate(Currency("HealthPack"), 2, nullptr);
    EXPECT_TRUE(tile->HealthPackTimerObject->IsActive());
    tile->Populate(Currency("FreeBagLeagueToken"), 1, nullptr);
    EXPECT_TRUE(tile->StackObjectRed->IsActive());
    EXPECT_FALSE(tile->HealthPackTimerObject->IsActive());
    tile->PopulateEvoTokens(TokenDataManager::Instance().GetDatabase()[0], 9000, nullptr);
    EXPECT_EQ(tile->label->GetText().substr(0, 14), "<color=@short>");
    tile->Populate(TokenDataManager::Instance().GetDatabase()[0], 3, nullptr);
    EXPECT_TRUE(tile->StackObjectBlack->IsActive());
    EXPECT_FALSE(tile->StackObjectRed->IsActive() || tile->label->GetObject().IsActive());
    inventory.Back();
    Settle();
}

TEST_F(InventoryTest, OpeningABagClosesItsDetailsAndLocksInputMeanwhile)
{
    UITemplates::Reset();
    for (const std::string name : {"frontEnd_inventory_grid", "frontEnd_inventory_modal", "frontEnd_profile_inventory_row_r50",
             "frontEnd_profile_inventory_section_r50"})
        UITemplates::Register(name, "Prefabs/" + name);
    UITemplates::Register("frontEnd_grabBag", "BaseUIScreen"); // whatever it looks like
    Open(InventoryType::Loot);
    InventoryModalsScript::ShowLoot(Currency("GachaToken"), 1);
    Settle();
    auto row = New<GrabBagData>();
    InventoryOpenController::GrabBag(New<GrabBag>(row, true), 0, false);
    InventoryOpenController::GrabBag(New<GrabBag>(row, true), 0, false); // they share one lock
    EXPECT_EQ(InputLock::lockInputCount(), 1);
    EXPECT_TRUE(Until([&] { return !InputLock::IsLocked(); }));
    Settle();
    EXPECT_EQ(Names(), "frontEnd_grabBag frontEnd_inventory_grid");
}
