/*
 * Checks how a lockbox shows its progress, when its states change, and how its gift bags are
 * looked at and opened. The tests make a lockbox in a chosen state from the first row of the table
 * and hand it to the panel or to the gift bag screen, so nothing depends on the hour of the run.
 * The panel and the older headquarters have no screen of their own here; they are put into the
 * content of the ruleset screen, which must be open first.
 */
#include "core/TFUtils.h"
#include "engine/core/DateTime.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "factions/headquarters/FactionData.h"
#include "factions/headquarters/FactionHeadOfficeController.h"
#include "factions/headquarters/FactionLockboxDetailController.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionRooms.h"
#include "gacha/GrabBagModalScript.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"

using State = LockBoxState;

struct LockboxTest : HomeSuite {};

static Ptr<FactionLockBoxInfoData> Box() { return FactionLockBoxInfoDataManager::Instance().GetData("1"); }
// The state is set as given, not worked out from the times, which lie one, two and three hours
// ahead. So a test can ask for a state without waiting for it.
static LockboxPanel::Lockbox In(State state)
{
    const DateTime now = TFUtils::ServerTimeUtc();
    return New<LockboxJobManagerR23::CurrentLockBoxData>(
        LockboxJobManagerR23::CurrentLockBoxData{0, Box(), {now.AddSeconds(3600), now.AddSeconds(7200), now.AddSeconds(10800)}, state});
}

// Tiers at 100, 300 and 900 points
TEST_F(LockboxTest, TellsHowFarItIs)
{
    UIManager::Instance()->QueuePush("frontEnd_faction_details_lockbox_ruleset", New<ScreenInfo>(ScreenInfo{{"LockboxInfoData", Box()}}));
    Settle();
    Picture("lockbox-rules");
    const Ref<SceneObject> parent = FindObject("frontEnd_faction_details_lockbox_ruleset(Clone)/Panel/Content");
    ASSERT_TRUE(parent);
    EXPECT_EQ(parent->Children().size(), 2);
    const Ref<LockboxPanel> panel = Instantiate(Template::Load("Prefabs/Factions/LockboxPanel"), parent)->GetComponent<LockboxPanel>();
    // The way is counted from the tier reached last: 180 points are 80 of the 200 between 100 and
    // 300. Past 900 there is no next tier, and the bare 950 remains. An empty way is not checked,
    // an empty tier must really be empty, and an empty waits means that the waiting part is
    // hidden.
    const struct {
        State state;
        int points;
        const char *tier, *way, *waits;
    } cases[] = {
        {State::ACTIVE, 40, "0/3", "40/100", ""},
        {State::ACTIVE, 180, "1/3", "80/200", ""},
        {State::ACTIVE, 950, "3/3", "950", ""},
        {State::COLLECTION, 180, "1/3", "Collect", ""},
        {State::ELIGIBLE, 180, "0/3", "0/100", ""}, // the next one has begun
        {State::INACTIVE, 0, "", "", "Counting"},
        {State::ELIGIBLE, 0, "", "", "Not This Time"},
        {State::NONE_OF_LOCKBOX, 0, "", "", "Coming Soon"},
    };
    FactionHeadOfficeLockboxData own;
    for (const auto& c : cases) {
        own.LockBoxPoint = c.points;
        // Without any lockbox the panel is given null, which it has to show as one still to come.
        panel->Show(c.state == State::NONE_OF_LOCKBOX ? nullptr : In(c.state), c.points, own);
        Settle();
        const std::string top = "LockboxPanel(Clone)/";
        EXPECT_EQ(TextAt(top + "Tier"), c.tier) << NameOf(c.state) << c.points;
        if (*c.way) EXPECT_EQ(TextAt(top + "Going/Way/Label"), c.way) << NameOf(c.state) << c.points;
        EXPECT_EQ(IsShown(top + "Waiting"), *c.waits != 0);
        if (*c.waits) EXPECT_EQ(TextAt(top + "Waiting/Title"), c.waits);
    }
    own.LockBoxPoint = 90;
    panel->Show(In(State::ACTIVE), 90, own);
    Settle();
    Picture("lockbox");
    // From 90 to 320 it passes the tiers at 100 and 300 and must rest at 2/3. The celebration then
    // goes on from 320 past 900 to 3/3, with a picture taken on the way.
    panel->ClimbTo(In(State::ACTIVE), 90, 320);
    Seconds(3);
    EXPECT_FALSE(panel->IsClimbing());
    EXPECT_EQ(TextAt("LockboxPanel(Clone)/Tier"), "2/3");
    panel->Celebrate(In(State::ACTIVE), 320, 950);
    Seconds(1.6);
    Picture("lockbox-full");
    Seconds(3);
    EXPECT_FALSE(panel->IsClimbing());
    EXPECT_EQ(TextAt("LockboxPanel(Clone)/Tier"), "3/3");
    // In the same inactive state the player's own panel showed no tier above; for another faction
    // 180 points still give 1/3.
    panel->ShowOthers(In(State::INACTIVE), Box(), 180);
    EXPECT_EQ(TextAt("LockboxPanel(Clone)/Until/Words"), "Next in") << "another faction still stands where it came to";
    EXPECT_EQ(TextAt("LockboxPanel(Clone)/Tier"), "1/3");
    EXPECT_FALSE(FactionHeadOfficeController::OwnLockbox()) << "nobody fills one any more";
}

TEST_F(LockboxTest, ItsFirstRunCanBeMoved)
{
    // Works on a copy, so the row that the other tests share keeps its times.
    FactionLockBoxInfoData box = *Box();
    const DateTime now = TFUtils::ServerTimeUtc();
    box.ActiveStateDurationSeconds = 100;
    box.Cheat_StartTime(now);
    box.Cheat_EndTime(now.AddSeconds(300));
    // Both ends belong to the earlier state: second 100 is still active and 101 is for collection,
    // second 300 is still for collection and 301 is inactive. Before the start, at -1, it is
    // inactive as well.
    for (const auto& [seconds, state] : {std::pair(-1, State::INACTIVE), {0, State::ACTIVE}, {100, State::ACTIVE}, {101, State::COLLECTION},
             {300, State::COLLECTION}, {301, State::INACTIVE}})
        EXPECT_EQ(box.GetCurrentState(now.AddSeconds(seconds)), state) << seconds;
}

// The older headquarters, to which no way leads any more
TEST_F(LockboxTest, StandsInTheHeadOfficeBesideOtherRooms)
{
    UIManager::Instance()->QueuePush("frontEnd_faction_details_lockbox_ruleset", New<ScreenInfo>(ScreenInfo{{"LockboxInfoData", Box()}}));
    Settle();
    const Ref<SceneObject> parent = FindObject("frontEnd_faction_details_lockbox_ruleset(Clone)/Panel/Content");
    ASSERT_TRUE(parent);
    Instantiate(Template::Load("Prefabs/Factions/Headquarters"), parent);
    Settle();
    EXPECT_FALSE(FactionHeadOfficeUIManager::IsOpen());
    Press("Doors/Office");
    EXPECT_TRUE(FactionHeadOfficeUIManager::IsOpen());
    EXPECT_TRUE(IsShown("Headquarters(Clone)/Office"));
    Picture("headquarters");
    Press("Signs/Store");
    EXPECT_TRUE(UIToolTipController::Instance()->IsActive());
    UIToolTipController::Instance()->SetActive(false);
    Press("Doors/Arena");
    EXPECT_EQ(TopScreen(), "frontEnd_invasion_rule_popup_r28") << "at the first visit";
    GoBack();
    EXPECT_FALSE(IsShown("Headquarters(Clone)/Office"));
    EXPECT_TRUE(IsShown("Doors/Office"));
    EXPECT_TRUE(IsShown("Headquarters(Clone)/Arena"));
}

TEST_F(LockboxTest, ItsBagsShowWhatTheyMayHold)
{
    // With 320 points the second tier is the last one reached, so the screen starts at bag 2. One
    // step on is bag 3, the next goes round to bag 1, and Own leads back to 2. While the lockbox
    // is active, no bag can be opened.
    FactionHeadOfficeController::OpenGiftBag(In(State::ACTIVE), 320, 10, /*isOwn=*/true);
    Settle();
    Picture("lockbox-bags");
    const Ref<SceneObject> tiles = FindObject("frontEnd_faction_headOffice_giftBag(Clone)/Panel/Content/Contents/Tiles");
    ASSERT_TRUE(tiles);
    EXPECT_GT(tiles->Children().size(), 1);
    for (const char* title : {"Gift Bag 3", "Gift Bag 1"}) {
        Press("Tiers/After");
        EXPECT_EQ(TextAt("Panel/Title"), title);
    }
    Press("Tiers/Own");
    EXPECT_EQ(TextAt("Panel/Title"), "Gift Bag 2");
    EXPECT_FALSE(IsShown("Buttons/Open"));
}

TEST_F(LockboxTest, ItsBagOpensOnceAndInTime)
{
    FactionHeadOfficeController::OpenGiftBag(In(State::COLLECTION), 320, 10, /*isOwn=*/true);
    Settle();
    Picture("lockbox-bag");
    EXPECT_FALSE(IsShown("Content/Tiers")) << "the one that waits is enough";
    Press("Buttons/Open"); // the server has no lockbox
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 5));
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");

    FactionHeadOfficeController::OpenGiftBag(In(State::COLLECTION), 320, 10, /*isOwn=*/true);
    Settle();
    // The prize is a JSON text inside the JSON answer, hence the escaped quotes.
    server.Answer("lk_enterprise/open_lockbox/", {R"([12101, 0, ["{\"item_id\": \"SoftCurrency:500\", \"amount\": 500}"]])"});
    Press("Buttons/Open");
    // The screen is asked for only once it lies on top, and the wait has to catch it while it is
    // still revealing.
    EXPECT_TRUE(Until(
        [] { return TopScreen() == "frontEnd_grabBag" && UIManager::Instance()->GetScreen<GrabBagModalScript>()->IsRevealing(); }, 10));
}
