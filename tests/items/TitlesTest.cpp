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
#include "ui/stack/UIManager.h"

// The player's belts, from the roster's page of them.
class TitlesTest : public HomeFixture {
public:
    explicit TitlesTest(SystemLanguage language = SystemLanguage::English) : HomeFixture(language)
    {
        Press("Roster");
        Settle();
        Press("Tabs/Titles");
        Settle();
        if (TopScreen() != "frontEnd_beltrune_welcome_popup") return;
        ExpectLegible(*this, "belts-welcome");
        for (int page = 1; page < 3; ++page) Press("Buttons/Next");
        Press("Buttons/Go");
        Settle();
    }
    static BeltRuneManager_R39& Belts() { return *BeltRuneManager_R39::GetBeltRuneManager(); }
    static int64_t Leather() { return PlayerInfoScript::Resources().GetCurrencyAmount("StrapCurrency"); }
    void Open(const char* belt)
    {
        UIManager::Instance()->QueuePush("frontEnd_strap_info_r48",
            New<ScreenInfo>(ScreenInfo{{"belt_item", Belts().GetBeltItemById(belt)}, {"current_wrestler", Ptr<WrestlerItem>()}}));
        Settle();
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
    Press("BeltRow/1");
    Settle();
    ExpectLegible(*this, "belts-sale");
    Press("Choice/Cancel");
    Press("Browse/Places");
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_Rune_Inventory_Upgrade_Popup");
    ExpectLegible(*this, "belts-room");
    Press("Panel/Close");
    Settle();
    Press("BeltRow/1");
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_strap_info_r48");
    ExpectLegible(*this, "belt");
    Press("Foot/Main/PutOn");
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_equip_strap_r48");
    ExpectLegible(*this, "belt-wearer");
}
INSTANTIATE_TEST_SUITE_P(Languages, TitlesWalk, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& info) { return std::string(NameOf(info.param)); });

TEST_F(TitlesTest, ABeltIsPutOnAndTakenOffAgain)
{
    Open("belt-4");
    Press("Foot/Main/PutOn");
    Settle();
    FindFirst<StrapSSEquipItem_R48>()->OnEquipClick();
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_strap_info_r48");
    EXPECT_TRUE(Belts().GetBeltItemById("belt-4")->IsBeltEquipped());

    const int64_t before = Leather();
    Press("Foot/Main/TakeOff");
    Settle();
    Press("Buttons/Yes");
    Settle();
    EXPECT_FALSE(Belts().GetBeltItemById("belt-4")->IsBeltEquipped());
    EXPECT_LE(Leather(), before);
}

// The list lies above all other screens: it must not be in the way of the page's buttons.
TEST_F(TitlesTest, WhoLacksTheStarsIsShownOnHisOwnPage)
{
    Press("BeltRow/1");
    Settle();
    Press("Foot/Main/PutOn");
    Settle();
    FindFirst<StrapSSEquipItem_R48>()->OnManagerClick();
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_roster_ss");
    ExpectLegible(*this, "belt-wearer-page");
    Press("Bar/Back");
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_equip_strap_r48");
    ExpectLegible(*this, "belt-wearer-again");
}

TEST_F(TitlesTest, WhoHasLeftFromHereFindsTheSuperstarsAndComesBack)
{
    BottomMenuController::Instance()->BackToHomeMenu();
    Settle();
    Press("Roster");
    Settle();
    EXPECT_FALSE(IsShown("Browse/Sell"));
    Press("Tabs/Titles");
    Settle();
    EXPECT_TRUE(IsShown("Browse/Sell"));
}

TEST_F(TitlesTest, ASuperstarIsOfferedTheBestBeltThatFits)
{
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().Wrestlers[0];
    StrapInfoController_R48::OfferBest(superstar);
    Settle();
    Press("Foot/Main/PutOn");
    Settle();
    const Ptr<BeltItem_R39> belt = Belts().GetSsBelt(*superstar);
    ASSERT_TRUE(belt);
    for (const auto& [id, other] : Belts().allBelts)
        if (other->IsSSWearable(*superstar) && Belts().isSsCanEquipBelt(*superstar, other.get()))
            EXPECT_LE(other->BeltRarityData()->beltRarity, belt->BeltRarityData()->beltRarity);
}

TEST_F(TitlesTest, PlatesGoOnTogetherAndComeOffTogether)
{
    Open("belt-1");
    const auto plates = [] { return Belts().GetBeltItemById("belt-1")->GetFilledSlotCount(); };
    Press("Foot/Main/Plates");
    Settle();
    EXPECT_EQ(plates(), 2);
    ExpectLegible(*this, "belt-plates");
    Press("Foot/Main/Plates");
    Settle();
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_EQ(plates(), 0);
}

TEST_F(TitlesTest, MoreRoomIsPaidOnceAlsoWhenTheAnswerIsLost)
{
    const auto cash = [] { return PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"); };
    const int room = Belts().beltInventorySlot();
    const int64_t before = cash();
    server.Fail("lk_belt_rune/extend_belt_inventory/", Fault::NoReply);
    Press("Browse/Places");
    Settle();
    Press("Buttons/Buy");
    Seconds(130);
    SimplePopupController::Instance()->OnClickYes(); // asks again
    Settle();
    EXPECT_EQ(Belts().beltInventorySlot(), room + 1);
    EXPECT_EQ(cash(), before - 250);
    EXPECT_EQ(TopScreen(), "frontEnd_roster_default");
}

TEST_F(TitlesTest, SoldBeltsBecomeLeather)
{
    const int belts = Belts().allBelts.Count();
    const int64_t leather = Leather();
    Press("Browse/Sell");
    Press("BeltRow/1");
    Press("Choice/Sell");
    Settle();
    Press("Buttons/Yes");
    Settle();
    EXPECT_EQ(Belts().allBelts.Count(), belts - 1);
    EXPECT_GT(Leather(), leather);
}
