#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "items/posters/MomentPosterInventoryController_R57.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "items/posters/PosterLevelPlan.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/SuperstarFixture.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Legibility.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenInfo.h"

namespace {

Ptr<MomentPosterItem> Poster(std::string_view id)
{
    return PlayerInfoScript::Resources().MomentPosters.Find([&](const Ptr<MomentPosterItem>& poster) { return poster->ID == id; });
}
int64_t Amount(std::string_view id) { return PlayerInfoScript::Resources().GetCurrencyAmount(id); }

// The roster's page of moment posters, after its first visit.
class MomentScreens : public HomeFixture {
public:
    explicit MomentScreens(const Value& player = {}) : HomeFixture(player) { OpenPosters(); }
    explicit MomentScreens(SystemLanguage language) : HomeFixture(language) { OpenPosters(); }

    void OpenPosters()
    {
        WaitForLeague();
        Tap("Roster");
        Tap("Tabs/Moments");
        if (TopScreen() != "frontEnd_moment_poster_tutorial_popup_r57") return;
        ExpectLegible(*this, "moments-tutorial");
        for (const char* button : {"Buttons/Next", "Buttons/Next", "Buttons/Go"}) Press(button);
        Seconds(6);
        ASSERT_EQ(TopScreen(), "frontEnd_roster_default");
    }
    // By a tap on its tile, in the upper or the lower half of the list
    void OpenPoster(std::string_view id, bool isBelow = false)
    {
        if (isBelow) MomentPosterInventoryController_R57::Instance->scroller->myScroller->JumpToEnd();
        for (const auto& tile : FindEvery<MomentPosterTileScript_R57>())
            if (tile->momentPosterItem && tile->momentPosterItem->ID == id) return tile->OnClickItem(), Settle();
        FAIL() << id;
    }
    void AskAgain()
    {
        ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 130));
        SimplePopupController::Instance()->OnClickYes();
        Settle();
    }
};

class MomentWalk : public MomentScreens, public testing::WithParamInterface<SystemLanguage> {
public:
    MomentWalk() : MomentScreens(GetParam()) {}
};

class Moments : public MomentScreens {
public:
    using MomentScreens::MomentScreens;
    void TestBody() override {}
};

} // namespace

TEST_P(MomentWalk, EveryPageCanBeRead)
{
    ExpectLegible(*this, "moments");
    Tap("Bar/Boosts");
    ASSERT_EQ(TopScreen(), "frondEnd_BoostedSS_Inventory_Popup_R57");
    ExpectLegible(*this, "moments-boosted");
    Tap("Filter/Order");
    ExpectLegible(*this, "moments-boosted-order");
    Tap("Filter/Order");
    Tap("Panel/Close");
    OpenPoster("Moment_Breakfast");
    Seconds(5);
    ASSERT_EQ(TopScreen(), "momentPoster_Detail_Popup");
    ExpectLegible(*this, "moment");
    Tap("Stage/Most");
    ExpectLegible(*this, "moment-max");
    Tap("Tabs/LevelUp");
    ExpectLegible(*this, "moment-levels");
    Tap("Tabs/Evolve");
    ExpectLegible(*this, "moment-stars");
    Tap("Head/Close");
    OpenPoster("Moment_Sofa", true);
    Tap("Tokens/Find");
    ASSERT_EQ(TopScreen(), "found_in_popup_r57");
    ExpectLegible(*this, "moment-sources");
    Tap("Head/Close");
    ExpectLegible(*this, "moment-locked");
}
INSTANTIATE_TEST_SUITE_P(Languages, MomentWalk, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& info) { return std::string(NameOf(info.param)); });

// Tokens unlock it, shards and coins raise it, spare tokens become coins; whatever gets lost, it is paid once and found again.
TEST(MomentPosterPages, HangRiseAndAreFoundAgain)
{
    Value kept;
    {
        Moments game;
        game.Tap("Tabs/Superstars");
        PlayerInfoScript::Resources().MomentPosters.clear(); // as for a player who is sooner here than the home's questions
        game.Tap("Tabs/Moments");
        const int64_t tokens = Amount("MomentToken_1");
        game.server.Fail("lk_mp/unlock_poster/", Fault::CutAfter(0), 1);
        game.OpenPoster("Moment_Ladder"); // unlocks it
        game.AskAgain();
        EXPECT_TRUE(game.Until([] { return Poster("Moment_Ladder")->IsUnlocked(); }));
        game.Seconds(2);
        ASSERT_EQ(game.TopScreen(), "frontEnd_unlock_moment_poster_popup_r57");
        ExpectLegible(game, "moment-unlocked");
        EXPECT_EQ(Poster("Moment_Ladder")->State(), MomentPosterState::Active) << "its superstars are there";
        EXPECT_EQ(Amount("MomentToken_1"), tokens - 10);
        game.Tap("Buttons/Go");
        ASSERT_EQ(game.TopScreen(), "momentPoster_Detail_Popup");

        game.Tap("Tabs/LevelUp");
        const int64_t coins = Amount("SoftCurrency");
        game.Press("Count/Max");
        game.Seconds(0.15f);
        EXPECT_TRUE(game.IsShown("Fill/Trail")) << "while the bar moves";
        game.Picture("moment-trail");
        game.Seconds(1);
        EXPECT_FALSE(game.IsShown("Fill/Trail"));
        game.server.Fail("lk_mp/level_up", Fault::CutAfter(0), 1);
        game.Press("Buttons/Go");
        game.AskAgain();
        game.Seconds(3);
        EXPECT_EQ(Poster("Moment_Ladder")->Level, 2);
        EXPECT_EQ(Amount("SoftCurrency"), coins - 500);
        ExpectLegible(game, "moment-risen");

        game.Tap("Head/Close");
        ASSERT_EQ(game.TopScreen(), "convert_token_to_coin_popup_r57");
        ExpectLegible(game, "moment-tokens");
        const int64_t moments = Amount("MomentCoin");
        game.Press("Buttons/Go");
        game.Seconds(4);
        EXPECT_EQ(Amount("MomentCoin"), moments + 2 * 5);
        EXPECT_EQ(Amount("MomentToken_1"), 0);
        EXPECT_EQ(game.TopScreen(), "frontEnd_roster_default");
        game.server.Settle();
        kept = game.server.Player();
    }
    Moments again(kept);
    EXPECT_EQ(Poster("Moment_Ladder")->Level, 2);
    EXPECT_EQ(Poster("Moment_Ladder")->State(), MomentPosterState::Active);
}

// What is in the loot has to be asked for first.
TEST(MomentPosterPages, SourcesThatComeLateReplaceTheWordThatThereAreNone)
{
    Moments game;
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().Wrestlers.Find(
        [](const Ptr<WrestlerItem>& each) { return RosterInventoryController::GetAvailableWrestlerListInLoot_R56(each).Count() > 0; });
    ASSERT_TRUE(superstar);
    game.Open("found_in_popup_r57", {{"poster_info", superstar}});
    ExpectLegible(game, "poster-sources");
    EXPECT_TRUE(game.IsShown("Sources/Source(Clone)"));
    EXPECT_FALSE(game.IsShown("Content/Nothing"));
}

// ---- Levels

class PosterLevels : public Superstars {
protected:
    PosterLevels()
    {
        poster = New<MomentPosterItem>("a", /*exp*/ 5, /*level*/ 1, /*rarity*/ 1, true, false);
        plan.Begin(poster, {Giver(10, 1), Giver(10, 2), Giver(0, 3)});
    }
    static PosterLevelPlan::Giver Giver(int owned, int rate)
    {
        const auto giver = New<ShardConversionWrestlerTileData>();
        giver->owned = owned;
        giver->rate = rate;
        return giver;
    }
    int Picked(size_t giver) const { return plan.Givers()[giver]->shardPicked; }

    TableRows posters{"MomentPosterDataManager", R"([{"ID": "a", "A0": "t"}])", "MomentPoster"};
    TableRows tiers{"MomentPosterTierDataManager", R"([{"ID": "t", "A0": 1}])", "MomentPosterTier"};
    TableRows bands{"MomentPosterRarityDataManager", R"([{"ID": "1", "A0": 1, "A1": 5}])", "MomentPosterRarity"};
    TableRows levels{"MomentPosterLevelDataManager", R"([{"ID": "2", "A0": "t", "A1": 2, "A2": 10, "A3": 100, "A4": 1},
        {"ID": "3", "A0": "t", "A1": 3, "A2": 12, "A3": 200, "A4": 2}, {"ID": "4", "A0": "t", "A1": 4, "A2": 14, "A3": 300, "A4": 3}])",
        "MomentPosterLevel"};
    Ptr<MomentPosterItem> poster;
    PosterLevelPlan plan;
};

TEST_F(PosterLevels, TakeShardsInTurnAndCountWhatIsThereAlready)
{
    EXPECT_EQ(plan.ReachableLevels(), 2) << "35 of 36, and the table ends before the top";
    EXPECT_EQ(plan.Price().soft, 100) << "of the next one";
    plan.SetLevels(1);
    EXPECT_EQ(std::pair(Picked(0), Picked(1)), std::pair(5, 0));
    plan.SetLevels(9);
    EXPECT_EQ(plan.Levels(), 2);
    EXPECT_EQ(std::pair(Picked(0), Picked(1)), std::pair(10, 4)); // 17 are missing
    EXPECT_EQ(plan.Milestone().currentEXP, 1);
    EXPECT_EQ(plan.Milestone().maxProgressEXP, 14);
    EXPECT_EQ(plan.Price().soft, 300);
    EXPECT_EQ(plan.PayableLevels({.soft = 299, .moment = 9}), 1);

    plan.Toggle(*plan.Givers()[0]); // nobody else gives more for it
    EXPECT_EQ(plan.Levels(), 1);
    EXPECT_EQ(std::pair(Picked(0), Picked(1)), std::pair(0, 3));
    plan.SelectAll(false);
    EXPECT_EQ(plan.ReachableLevels(), 0);
    EXPECT_FALSE(plan.HasSelected());
    poster->Exp = 10;
    EXPECT_EQ(plan.ReachableLevels(), 1) << "it needs nobody";
}
