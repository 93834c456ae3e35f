/*
 * Builds reward, token, prize, poster, skin and superstar tiles from their prefabs, fills them
 * with sample data and checks the texts, sizes and objects that result. The fixture loads the
 * tables and creates the player and the shared sprites; a test then calls Make for a tile under
 * the canvas, sets its mode, calls Populate and reads its fields. Several tests fill one tile more
 * than once, because a tile has to replace or hide what an earlier filling left behind.
 */
#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "events/missions/MissionRewardTile.h"
#include "factions/invasion/InvasionEnums.h"
#include "items/CurrencyData.h"
#include "items/posters/BoostTileController_R57.h"
#include "items/posters/MomentPosterItem.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "items/tiles/RewardTileScript.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "items/tiles/TokenTileScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/SkinTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tests/support/SampleTables.h"
#include "tests/support/ScreenTest.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

class TilesTest : public ScreenTest {
public:
    // GoogleTest constructs the fixture anew for each test, so this runs ahead of each test body.
    // The tables are loaded before the two components are created.
    TilesTest()
    {
        LoadSampleTables();
        SceneObject::Make("player").AddComponent<PlayerInfoScript>();
        SceneObject::Make("sprites").AddComponent<SharedSpriteLoader>();
    }
    // Puts an instance of the prefab under the canvas and hands out its T by reference. The
    // component is dereferenced at once, so the path must lead to a prefab on which GetComponent
    // finds a T.
    template <class T>
    T& Make(std::string_view path)
    {
        return *Instantiate(Template::Load(path), canvas)->template GetComponent<T>();
    }
};

TEST_F(TilesTest, SharedPicturesFollowTheirRules)
{
    SharedSpritesHolder& shared = *SharedSpritesHolder::Instance();
    EXPECT_TRUE(shared.GetRarityStarSprite(WrestlerTier::Gold));
    // The cast makes a tier that is expected to have no star. Such values, like the -1 and
    // GemType::None below, must give an empty sprite and not some neighbour from the list.
    EXPECT_FALSE(shared.GetRarityStarSprite(WrestlerTier(3)));
    EXPECT_FALSE(shared.GetMissionTypeIcon(-1));
    EXPECT_FALSE(shared.GetGemSprite(GemType::None));
    EXPECT_EQ(shared.GetGemColor(GemType::Rainbow), shared.GetGemColor(GemType::Loot));
    EXPECT_EQ(shared.GetGemColor(GemType::None), Color());
    // A player without a rank gets the bronze picture, so None has no picture of its own. Silver
    // is then read from index 2 of rankSeason.
    EXPECT_EQ(shared.GetIconSeason(SeasonRank::None), shared.GetIconSeason(SeasonRank::Bronze));
    EXPECT_EQ(shared.GetIconSeason(SeasonRank::Silver), shared.rankSeason[2]);
    // The method draws on two lists: "Green" is found in buttonSprites and "Blue" in
    // buttonSprites_r42, so a change to the order of either list shows up here.
    EXPECT_EQ(shared.GetButtonSpriteR42("Green"), shared.buttonSprites[0]);
    EXPECT_EQ(shared.GetButtonSpriteR42("Blue"), shared.buttonSprites_r42[2]);

    // The name depends on both rarity and plate. Rarity 2 has a side plate but no name for the
    // centre, while the side of rarity 6 uses BeltGrp2 just as rarity 4 does; only its centre gets
    // BeltGrp3.
    const std::tuple<int, SharedSpritesHolder::Plate, std::string_view> belts[] = {{2, SharedSpritesHolder::Plate::Center, ""},
        {2, SharedSpritesHolder::Plate::Side, "BeltGrp1"}, {4, SharedSpritesHolder::Plate::Side, "BeltGrp2"},
        {6, SharedSpritesHolder::Plate::Center, "BeltGrp3"}, {6, SharedSpritesHolder::Plate::Side, "BeltGrp2"}};
    for (auto& [rarity, plate, name] : belts) EXPECT_EQ(SharedSpritesHolder::GetURLBaseBeltRarity(rarity, plate), name) << rarity;
}

TEST_F(TilesTest, RewardsSayHowMany)
{
    RewardTileScript& tile = Make<RewardTileScript>("Prefabs/Tiles/Reward");
    // The text before the colon is the reward's ID and the number after it the amount. Currency
    // mode adds an x and groups thousands, so 1234 becomes "x1,234"; Looted mode shows the bare
    // number.
    const std::tuple<const char*, RewardTileScript::RewardTileMode, std::string_view> cases[] = {
        {"SoftCurrency:1234", RewardTileScript::RewardTileMode::Currency, "x1,234"},
        {"SoftCurrency:1", RewardTileScript::RewardTileMode::Currency, "x1"},
        {"SoftCurrency:7", RewardTileScript::RewardTileMode::Looted, "7"}};
    for (auto& [reward, mode, text] : cases) {
        tile.TileMode = mode;
        tile.Populate(New<RewardEntry>(std::string_view(reward)));
        EXPECT_EQ(tile.Amount->GetText(), text) << reward;
    }

    // In this mode the text is the number added against the maximum, and the reward's own amount
    // of 1 does not appear. RewardAdded is set after Populate, so the counter has to pick it up
    // later; by 1.2 seconds it has arrived at "12 / 30".
    tile.TileMode = RewardTileScript::RewardTileMode::LootGemCounter;
    tile.MaxLootGemCount = 30;
    tile.Populate(New<RewardEntry>("SoftCurrency:1"), {.animatesAmount = true});
    tile.RewardAdded = 12;
    Seconds(1.2);
    EXPECT_EQ(tile.Amount->GetText(), "12 / 30");
}

TEST_F(TilesTest, TokensCountInTwoWays)
{
    TokenTileScript& tile = Make<TokenTileScript>("Prefabs/UI_All_Token_Tile");
    const Ptr<TokenData> token = TokenDataManager::Instance().GetDatabase()[0];
    // The zero comes second on the same tile, so it also shows that the earlier "x5" is cleared
    // and not just left unset.
    for (auto [count, text] : {std::pair(5, "x5"), std::pair(0, "")}) {
        tile.Populate(token, count);
        EXPECT_EQ(tile.Amount->GetText(), text);
    }
}

TEST_F(TilesTest, PrizesFillTheirFrameWithoutBeingStretched)
{
    PrizeButtonTileScript& tile = Make<PrizeButtonTileScript>("Prefabs/frontEnd_prize_button_tile");
    // The frame is 100 by 100 and the longer side decides the scale. A picture of 200 by 100 is
    // halved to 100 by 50, and one of 100 by 200 to 50 by 100, so the proportions stay.
    for (auto [picture, size] : {std::pair(Vector2{200, 100}, Vector2{100, 50}), std::pair(Vector2{100, 200}, Vector2{50, 100})}) {
        tile.prizeImage->SetSprite(New<Sprite>(New<Texture>(int(picture.x), int(picture.y))));
        tile.FitPrizeImage(100, 100);
        EXPECT_EQ(tile.prizeImage->GetRectTransform().GetSize(), size);
    }
    // An amount of 0 leaves the text empty, 1 is still written out as "x1", and a mentor bonus
    // takes a plus in place of the x.
    for (auto [amount, isBonus, text] : {std::tuple(0, false, ""), std::tuple(1, false, "x1"), std::tuple(3, true, "+3")}) {
        tile.Populate(New<RewardEntry>("SoftCurrency", amount), {.isMentorBonus = isBonus});
        EXPECT_EQ(tile.prizeAmountText->GetText(), text);
    }
    // The loop above left its last RewardEntry in the tile. A loot box has no such entry, so
    // filling the tile with one must also drop the old reference.
    tile.PopulateHealthLootBox(20, /*isSpacey=*/false);
    EXPECT_FALSE(tile.rewardEntry) << "a tap would explain the reward before";
}

TEST_F(TilesTest, EachRewardFindsItsTile)
{
    ItemManager& items = SceneObject::Make("items").AddComponent<ItemManager>();
    const std::string token = TokenDataManager::Instance().GetDatabase()[0]->ID;
    EXPECT_TRUE(items.PopulateItemPanel(canvas, New<RewardEntry>("SoftCurrency:5"), {})->GetComponent<CurrencyTileScript>());
    EXPECT_TRUE(items.PopulateItemPanel(canvas, New<RewardEntry>(token + ":5"), {})->GetComponent<TokenTileScript>());
    EXPECT_TRUE(items.PosterTilePrefab()->GetComponent<PosterTileScript>());
    EXPECT_TRUE(items.SkinTilePrefab()->GetComponent<SkinTileScript>());
    // Counted after the first two panels were put on the canvas. An ID that belongs to nothing
    // must return null and leave the count as it was, so no half-made tile remains.
    const int before = canvas->ChildCount();
    EXPECT_FALSE(items.PopulateItemPanel(canvas, New<RewardEntry>("nobody knows:5"), {}));
    EXPECT_EQ(canvas->ChildCount(), before);
    // Five kinds of reward go through the same calendar tile and must format 1200 alike. The list
    // holds views, so token and the poster's row have to outlive the loop.
    for (const std::string_view item :
        List<std::string_view>{"SoftCurrency", token, PosterDataManager::Instance().GetDatabase()[0]->ID, "Shard_111", "Belt_Plain"}) {
        const Ref<SceneObject> tile = items.PopulateRewardForMonthlyCalendar(canvas, New<RewardEntry>(item, 1200), /*isBonus=*/false);
        // Has to be an ASSERT, since the next line dereferences the tile.
        ASSERT_TRUE(tile) << item;
        EXPECT_EQ(tile->GetComponent<MissionRewardTile>()->Amount->GetText(), "x1,200") << item;
    }
}

TEST_F(TilesTest, StarsAreARowUpToFive)
{
    List<Ref<SceneObject>> stars;
    for (int i = 0; i < 5; ++i) stars.Add(&AddBox("star", {0, 0, 10, 10}));
    SceneObject &number = AddBox("number", {0, 0, 10, 10}), &row = Add("row", {0, 0, 10, 10});
    ZQXText& text = Add("text", {0, 0, 10, 10}).AddComponent<ZQXText>();
    auto wrestler = New<WrestlerItem>(WrestlerDataManager::Instance().GetDatabase()[0], 0);
    // With a rarity of 1 the first star is on and the fifth off, and the picture for the number
    // stays hidden because the row can show this rarity itself.
    wrestler->StartedRarity = 1;
    WrestlerTileScript::SetRarityStars(wrestler, stars, number.GetComponent<Image>(), &text, &row);
    EXPECT_TRUE(stars[0]->IsActive());
    EXPECT_FALSE(stars[4]->IsActive() || number.IsActive());
    // Six is more than the row holds, so the number replaces it: the text says "6", its picture
    // goes on and the whole row goes off. The list of stars isn't needed for this.
    WrestlerTileScript::SetNewRarityStars(6, WrestlerTier::Gold, number.GetComponent<Image>(), &text, &row);
    EXPECT_EQ(text.GetText(), "6");
    EXPECT_TRUE(number.IsActive() && !row.IsActive());
}

TEST_F(TilesTest, ASuperstarTileKeepsNothingOfTheOneBefore)
{
    WrestlerTileScript& tile = Make<WrestlerTileScript>("Prefabs/Tiles/Superstar");
    auto wrestler = New<WrestlerItem>(WrestlerDataManager::Instance().GetDatabase()[0], 0);
    // Full health and a place in the fight card lead to the InFightCard status expected below,
    // which brings the lock icon with it.
    wrestler->CurrentHP = wrestler->HP();
    wrestler->InFightCard = true;
    tile.TileMode = WrestlerTileMode::PreMatchSelect;
    tile.Populate(wrestler);
    EXPECT_TRUE(tile.SetSelected(wrestler->Form->ID));
    EXPECT_EQ(tile.mWrestlerStatus, WrestlerDisplayStatus::InFightCard);
    EXPECT_EQ(tile.mTextTalent->GetText(), Grouped(wrestler->Talent()));
    EXPECT_TRUE(tile.WhyLockedIcon->GetObject().IsActive() && tile.TalentGroup->IsActive() && tile.RarityGroup->IsActive());

    // Null stands for an empty place. It has to switch off the lock icon, the talent, the stars
    // and also the selection made above by SetSelected, as the tile itself stays in use.
    tile.Populate(nullptr);
    EXPECT_EQ(tile.mWrestlerStatus, WrestlerDisplayStatus::Empty);
    EXPECT_FALSE(tile.WhyLockedIcon->GetObject().IsActive() || tile.TalentGroup->IsActive() || tile.RarityGroup->IsActive());
    EXPECT_FALSE(tile.mSelectedGroup->IsActive());
}

TEST_F(TilesTest, OnlyTheHallOfFameHasALargerLogo)
{
    // A8 of a superstar names the ID of its era, and the era's LogoTexture is what differs between
    // the two rows: one path ends in HallOfFame, the other does not.
    TableRows eras("EraAndStableDataManager", R"([{"ID": "Era_Fame", "LogoTexture": "UI/ErasAndStables/UI_GroupLogo_Era_HallOfFame"},
        {"ID": "Era_Neon", "LogoTexture": "Era_Neon"}])",
        "EraAndStableGroup");
    TableRows superstars("WrestlerDataManager", R"([{"ID": "famous", "E8": "SS_101", "A8": "Era_Fame"},
        {"ID": "plain", "E8": "SS_101", "A8": "Era_Neon"}])",
        "Wrestler");
    WrestlerTileScript& tile = Make<WrestlerTileScript>("Prefabs/Tiles/Superstar");
    tile.mSortDisplayType = WrestlerSortDisplayType::Eras;
    // The famous one comes first on purpose of order: its logo is 145 wide and moved by -10, and
    // the plain one after it must get back to 120 and 0 on the same tile.
    for (const auto& [id, width, x] : {std::tuple("famous", 145.f, -10.f), {"plain", 120.f, 0.f}}) {
        tile.Wrestler = New<WrestlerItem>(id, 0);
        tile.UpdateSortIcon();
        EXPECT_EQ(tile.mImageEraTransform->GetSize().x, width) << id;
        EXPECT_EQ(tile.mImageEraTransform->GetLocalPosition().x, x) << id;
    }
}

TEST_F(TilesTest, TheModeOfASuperstarTileDecidesOnTaps)
{
    WrestlerTileScript& tile = Make<WrestlerTileScript>("Prefabs/Tiles/Superstar");
    const auto wrestler = New<WrestlerItem>(WrestlerDataManager::Instance().GetDatabase()[0], 0);
    using enum WrestlerTileMode;
    // An empty place can be tapped in PreMatchSelect but not in GetInLoot, which needs a
    // superstar. MapPortrait ignores the tap even with one.
    const std::tuple<WrestlerTileMode, Ptr<WrestlerItem>, bool> cases[] = {
        {PreMatchSelect, nullptr, true}, {GetInLoot, nullptr, false}, {GetInLoot, wrestler, true}, {MapPortrait, wrestler, false}};
    for (auto& [mode, superstar, expected] : cases) {
        bool heard = false;
        tile.TileMode = mode;
        tile.Populate(superstar);
        // The callback refers to heard, which lives for a single pass, so it is replaced in each
        // pass before the tap.
        tile.OnClickCallback = [&](Ref<WrestlerTileScript>) { heard = true; };
        tile.OnClickPortrait();
        EXPECT_EQ(heard, expected) << NameOf(mode);
    }
}

TEST_F(TilesTest, EqualBoostsAreSummedUp)
{
    const auto breakfast = New<MomentPosterItem>("Moment_Breakfast", 0, 3, 1, true, true);
    MomentPosterItem::Boosts boosts = breakfast->BoostItem();
    // Puts the first boost in the list a second time. The merged text must still have two entries,
    // counted by their brackets and minus signs, and not a third for the repetition.
    boosts.Add(boosts[0]);
    const std::string text = WrestlerTileScript::MergeBoostDesc(boosts);
    EXPECT_EQ(std::count(text.begin(), text.end(), '['), 2) << text;
    EXPECT_EQ(std::count(text.begin(), text.end(), '-'), 2) << text;
    // The list holds pointers to the boosts, so summing has to work on a copy. Adding in place
    // would turn 0.04 into 0.08 here.
    EXPECT_DOUBLE_EQ(boosts[0]->BoostVal, 0.04) << "the poster's own stay as they are";

    BoostTileController_R57& line = Make<BoostTileController_R57>("Prefabs/Tooltip/Boost");
    line.GetValueNextLevel(*boosts[0], 3, 6);
    EXPECT_EQ(line.valueLabel->GetText(), "<color=@mint>+4%</color>");
    // With 3 given twice there is no gain to tell, and the label must go off even though the call
    // before had filled it.
    line.GetValueLevelForDetailTab(*boosts[0], 3, 3, 0);
    EXPECT_FALSE(line.valueLabel->GetObject().IsActive());
}

TEST_F(TilesTest, APosterShowsItsStarsAndCanBeChosen)
{
    PosterTileScript& tile = Make<PosterTileScript>("Prefabs/UI_All_Poster_Tile");
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetDatabase()[0];
    tile.TileMode = PosterTileMode::MoveUpgrade;
    tile.Populate(poster);
    // Counts the stars that are on, not those in the list, since the prefab's spare stars are only
    // hidden.
    EXPECT_EQ(std::ranges::count_if(tile.RarityStars, [](const Ref<SceneObject>& star) { return star->IsActive(); }), poster->Rarity());
    // In this mode a tap toggles the choice: the first one selects the poster and the second takes
    // the selection back.
    for (const bool selected : {true, false}) {
        tile.OnClickPoster();
        EXPECT_EQ(tile.SelectedGroup->IsActive(), selected);
    }
}

TEST_F(TilesTest, ASecondSkinTurnsIntoCurrency)
{
    SkinTileScript& tile = Make<SkinTileScript>("Prefabs/UI_All_Skin_Tile");
    tile.SetActiveCurrencyBanner(40);
    EXPECT_EQ(tile.CurrencyBannerLabel->GetText(), "+40");
    tile.PlayDuplicateFlipOverTweens();
    // The burst belongs to a later moment of the flip. It must still be off when the tweens start
    // and be on half a second later.
    EXPECT_FALSE(tile.FireworkBurst->IsActive());
    Seconds(0.5);
    EXPECT_TRUE(tile.FireworkBurst->IsActive());
    tile.ShowConvertedToCurrency();
    EXPECT_FALSE(tile.CurrencyBanner->IsActive());
}
