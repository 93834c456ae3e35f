/*
 * Walks through the belt inventory, a superstar's belt panel and the details of a surprise reward,
 * once per language. Belts and plates are changed through the screens or directly through
 * BeltRuneManager_R39, whose state is then compared with what the screens show. At each notable
 * view ExpectLegible looks at the texts, which is why the tests are repeated with longer words.
 */
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "items/belts/BeltGroupRequirementTile_R41.h"
#include "items/belts/BeltInventoryController_R39.h"
#include "items/belts/BeltInventoryDetail_R39.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/RosterSuperStarBeltController.h"
#include "items/belts/TitlesTabController.h"
#include "items/InventoryItem.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Legibility.h"
#include "ui/stack/UIManager.h"

// All belts for one superstar, in one language.
class BeltInventoryTest : public HomeFixture, public testing::WithParamInterface<SystemLanguage> {
public:
    // The belts arrive after the start, so they are waited for. Every tutorial is marked as told,
    // or one could open over the screen under test.
    BeltInventoryTest() : HomeFixture(GetParam())
    {
        Until([] { return !Owned().allBelts.empty(); }, 20);
        for (const BeltTutorial told : All<BeltTutorial>()) BeltRuneManager_R39::SetTutorialActived(told);
    }
    static BeltRuneManager_R39& Owned() { return *BeltRuneManager_R39::GetBeltRuneManager(); }
    // Gives null once the belt is gone, which the sale test relies on.
    static Ptr<BeltItem_R39> Belt(const char* id) { return Owned().GetBeltItemById(id); }
    static int64_t Leather() { return PlayerInfoScript::Resources().GetCurrencyAmount("StrapCurrency"); }
    // Tells the screen of the choice directly, so the belt's row need not be in view.
    void Pick(const char* belt)
    {
        UIManager::Instance()->GetScreen<BeltInventoryController_R39>()->EventBeltItemSelected(Belt(belt));
        Settle();
    }
};

TEST_P(BeltInventoryTest, WhatCostsSomethingIsAskedFirst)
{
    // The superstar must pass both checks, or the Equip button could not lead to the belt being
    // worn.
    const Ptr<WrestlerItem> wearer = PlayerInfoScript::Resources().Wrestlers.Find([](const Ptr<WrestlerItem>& one) {
        return BeltRuneManager_R39::isSsCanEquipBelt(*one, Belt("belt-1").get()) && Belt("belt-1")->IsSSWearable(*one);
    });
    Open("frontEnd_belt_inventory", {{"currentWrestler", wearer}});
    Pick("belt-1");
    Tap("Picked/Buttons/Equip");
    EXPECT_EQ(Owned().GetSsBelt(*wearer), Belt("belt-1")) << "the first one costs nothing";

    // The plate is put in before the belt is changed, so the belt picked next is compared with one
    // that has a plate.
    Owned().EquipRune(Owned().GetRuneItem("rune-1"), nullptr, Belt("belt-1"));
    Settle();
    Pick("belt-4");
    ExpectLegible(*this, "belt-inventory-both");
    // Read before the first question, so the difference at the end also shows that answering No
    // has cost nothing.
    const int64_t before = Leather();
    Tap("Picked/Buttons/Equip");
    ExpectLegible(*this, "belt-inventory-asked");
    Press("Asked/Buttons/No");
    EXPECT_EQ(Owned().GetSsBelt(*wearer), Belt("belt-1"));
    Press("Picked/Buttons/Equip");
    Tap("Asked/Buttons/Yes");
    EXPECT_EQ(Owned().GetSsBelt(*wearer), Belt("belt-4"));
    EXPECT_EQ(Leather(), before - 40) << "it was a rare one";

    // A tap on a plate tells about it, and leads to taking it off.
    Pick("belt-1");
    // The plate stayed in belt-1 when the superstar changed to belt-4, so it can still be taken
    // off from there.
    const Ref<BeltInventoryDetail_R39> picked = UIManager::Instance()->GetScreen<BeltInventoryController_R39>()->beltSelectedCtl;
    picked->OnShowRuneTooltipInfoClicked("1");
    Settle();
    ExpectLegible(*this, "belt-inventory-plate");
    Tap("Root/Remove");
    ExpectLegible(*this, "belt-inventory-plate-asked");
    Tap("Asked/Buttons/Yes");
    EXPECT_FALSE(Owned().GetRuneItem("rune-1")->IsEquiped());
}
TEST_P(BeltInventoryTest, ASaleThatIsCalledOffLeavesItsFirstBeltPicked)
{
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_101");
    Open("frontEnd_belt_inventory", {{"currentWrestler", superstar}});
    Pick("belt-1");
    const Ref<BeltInventoryController_R39> screen = UIManager::Instance()->GetScreen<BeltInventoryController_R39>();
    Press("Picked/Buttons/Sell");
    EXPECT_FALSE(IsShown("Picked/Buttons"));
    // With the sale open, a click on a belt adds it to the choice, so three belts are chosen
    // before the sale is called off.
    screen->page->OnClickBeltItem(Belt("belt-2"));
    screen->page->OnClickBeltItem(Belt("belt-4"));
    Settle();
    ExpectLegible(*this, "belt-inventory-sale");
    GoBack();
    // Going back drops belt-2 and belt-4. If they stayed in the list, the next sale would take
    // them too.
    EXPECT_EQ(screen->page->listBeltSelected, List<std::string>({"belt-1"}));
    EXPECT_TRUE(IsShown("Picked/Buttons"));
    Press("Picked/Buttons/Sell");
    Tap("Choice/Sell");
    Press("Buttons/Yes");
    Seconds(1);
    // The sale that was started anew sells the one belt still chosen, and the manager no longer
    // finds it.
    EXPECT_FALSE(Belt("belt-1"));
    EXPECT_FALSE(IsShown("Picked/Buttons")) << "nothing is picked any more";
}
// The panel over a superstar's page: who wears a belt sees it, and all that it does.
TEST_P(BeltInventoryTest, ASuperstarsPageShowsItsBelt)
{
    // Wearing the belt is arranged through the manager further down, so only the check for
    // equipping is needed here.
    const Ptr<WrestlerItem> wearer = PlayerInfoScript::Resources().Wrestlers.Find(
        [](const Ptr<WrestlerItem>& one) { return BeltRuneManager_R39::isSsCanEquipBelt(*one, Belt("belt-1").get()); });
    Open("frontEnd_roster_ss", {{"wrestler", wearer}});
    Tap("Sides/Belt");
    ExpectLegible(*this, "superstar-no-belt");
    Owned().EquipOrUnEquipBelt(Belt("belt-1"), wearer, nullptr);
    Settle();
    // The plates go in one at a time, each change settling before the next begins.
    for (const char* plate : {"rune-6", "rune-2"}) {
        Owned().EquipRune(Owned().GetRuneItem(plate), nullptr, Belt("belt-1"));
        Settle();
    }
    const Ref<RosterSuperStarBeltController> panel = FindFirst<RosterSuperStarBeltController>();
    // The changes were made through the manager and not through the panel, so the panel is filled
    // again before it is looked at.
    panel->Populate();
    Settle();
    ExpectLegible(*this, "superstar-belt-worn");
    Tap("Belt/More");
    ExpectLegible(*this, "superstar-belt-stats");
    // The second tap folds the stats away again, before the plate is clicked.
    Tap("Belt/More");
    panel->OnBuffRuneClicked(1);
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_rune_inventory");
}
// What a reward may turn into, one by one.
TEST_P(BeltInventoryTest, ASurpriseNamesItsWays)
{
    BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(InventoryItem::FindGenerator("Belt_Surprise"));
    Settle();
    for (const Ref<BeltRuneDetailTile_R39>& line : FindEvery<BeltRuneDetailTile_R39>()) {
        // Lines without a tooltip of their own have nothing to unfold and are passed over.
        if (!line->mTooltipGO->IsActiveItself()) continue;
        line->OnClickTooltip();
        Settle();
        // A surprise with a single way would need no tooltip, so more than one tile must appear.
        EXPECT_GT(FindEvery<BeltRuneDetailTooltipTile_R39>().Count(), 1);
        ExpectLegible(*this, "belt-ways");
    }
    FindFirst<BeltGroupRequirementTile_R41>()->OnTapTooltip();
    Settle();
    // An exact count, so the ways unfolded in the loop must have made room for those of the
    // wearers.
    EXPECT_EQ(FindEvery<BeltRuneDetailTooltipTile_R39>().Count(), 2) << "for men or for women";
    ExpectLegible(*this, "belt-ways-wearers");
    FindFirst<BeltRuneDetailPopup_R39>()->HideTooltip();
    EXPECT_TRUE(FindEvery<BeltRuneDetailTooltipTile_R39>().empty());
}

// The language becomes part of each test's name, so a failure tells which one it was. GoogleTest
// takes only letters, digits and underscores there, which NameOf has to keep to.
INSTANTIATE_TEST_SUITE_P(Languages, BeltInventoryTest, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& info) { return std::string(NameOf(info.param)); });
