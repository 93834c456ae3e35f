#include "app/home/BottomMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/StrapInfoController_R48.h"
#include "items/belts/StrapSSEquipItem_R48.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Legibility.h"
#include "ui/popups/SimplePopupController.h"

// The player's belts, from the roster's page of them.
class TitlesTest : public HomeFixture {
public:
    explicit TitlesTest(SystemLanguage language = SystemLanguage::English) : HomeFixture(language)
    {
        Tap("Roster");
        Tap("Tabs/Titles");
        if (TopScreen() != "frontEnd_beltrune_welcome_popup") return;
        ExpectLegible(*this, "belts-welcome");
        for (int page = 1; page < 3; ++page) Press("Buttons/Next");
        Tap("Buttons/Go");
    }
    static BeltRuneManager_R39& Belts() { return *BeltRuneManager_R39::GetBeltRuneManager(); }
    static int64_t Leather() { return PlayerInfoScript::Resources().GetCurrencyAmount("StrapCurrency"); }
    void OpenBelt(const char* belt)
    {
        Open("frontEnd_strap_info_r48", {{"belt_item", Belts().GetBeltItemById(belt)}, {"current_wrestler", Ptr<WrestlerItem>()}});
    }
};

class TitlesWalk : public TitlesTest, public testing::WithParamInterface<SystemLanguage> {
public:
    TitlesWalk() : TitlesTest(GetParam()) {}
};

TEST_P(TitlesWalk, EveryPageCanBeRead)
{
    ASSERT_EQ(TopScreen(), "frontEnd_roster_default");
    ExpectLegible(*this, "belts");
    Press("Browse/Sell");
    Tap("BeltRow/1");
    ExpectLegible(*this, "belts-sale");
    Press("Choice/Cancel");
    Tap("Browse/Places");
    ASSERT_EQ(TopScreen(), "frontEnd_Rune_Inventory_Upgrade_Popup");
    ExpectLegible(*this, "belts-room");
    Tap("Panel/Close");
    Tap("BeltRow/1");
    ASSERT_EQ(TopScreen(), "frontEnd_strap_info_r48");
    ExpectLegible(*this, "belt");
    Tap("Belt/Tile");
    EXPECT_EQ(TopScreen(), "frontEnd_belt_rune_detail_popup");
    ExpectLegible(*this, "belt-explained");
    Tap("Panel/Close");
    Tap("Foot/Main/PutOn");
    ASSERT_EQ(TopScreen(), "frontEnd_equip_strap_r48");
    ExpectLegible(*this, "belt-wearer");
}
INSTANTIATE_TEST_SUITE_P(Languages, TitlesWalk, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& info) { return std::string(NameOf(info.param)); });

TEST_F(TitlesTest, ABeltIsPutOnAndTakenOffAgain)
{
    OpenBelt("belt-4");
    Tap("Foot/Main/PutOn");
    FindFirst<StrapSSEquipItem_R48>()->OnEquipClick();
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_strap_info_r48");
    EXPECT_TRUE(Belts().GetBeltItemById("belt-4")->IsBeltEquipped());

    const int64_t before = Leather();
    Tap("Foot/Main/TakeOff");
    Tap("Buttons/Yes");
    EXPECT_FALSE(Belts().GetBeltItemById("belt-4")->IsBeltEquipped());
    EXPECT_LE(Leather(), before);
}

// The list lies above all other screens: it must not be in the way of the page's buttons.
TEST_F(TitlesTest, WhoLacksTheStarsIsShownOnHisOwnPage)
{
    Tap("BeltRow/1");
    Tap("Foot/Main/PutOn");
    FindFirst<StrapSSEquipItem_R48>()->OnManagerClick();
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_roster_ss");
    ExpectLegible(*this, "belt-wearer-page");
    Tap("Bar/Back");
    ASSERT_EQ(TopScreen(), "frontEnd_equip_strap_r48");
    ExpectLegible(*this, "belt-wearer-again");
}

TEST_F(TitlesTest, WhoHasLeftFromHereFindsTheSuperstarsAndComesBack)
{
    BottomMenuController::Instance()->BackToHomeMenu();
    Settle();
    Tap("Roster");
    EXPECT_FALSE(IsShown("Browse/Sell"));
    Tap("Tabs/Titles");
    EXPECT_TRUE(IsShown("Browse/Sell"));
}

TEST_F(TitlesTest, MoreRoomIsPaidOnceAlsoWhenTheAnswerIsLost)
{
    const auto cash = [] { return PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"); };
    const int room = Belts().beltInventorySlot();
    const int64_t before = cash();
    server.Fail("lk_belt_rune/extend_belt_inventory/", Fault::NoReply);
    Tap("Browse/Places");
    Press("Buttons/Buy");
    Seconds(130);
    SimplePopupController::Instance()->OnClickYes(); // asks again
    Settle();
    EXPECT_EQ(Belts().beltInventorySlot(), room + 20);
    EXPECT_EQ(cash(), before - 250);
    EXPECT_EQ(TopScreen(), "frontEnd_roster_default");
}

TEST_F(TitlesTest, SoldBeltsBecomeLeather)
{
    const int belts = Belts().allBelts.Count();
    const int64_t leather = Leather();
    Press("Browse/Sell");
    Press("BeltRow/1");
    Tap("Choice/Sell");
    Tap("Buttons/Yes");
    EXPECT_EQ(Belts().allBelts.Count(), belts - 1);
    EXPECT_GT(Leather(), leather);
}
