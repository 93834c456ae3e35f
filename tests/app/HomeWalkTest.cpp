#include "app/profile/inventory/InventoryTileScript.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Legibility.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/tweens/UITweenController.h"

// Visits what a player can reach from the home, and reads every text there in a small, a large and the usual window.
class HomeWalk : public HomeFixture, public testing::WithParamInterface<SystemLanguage> {
public:
    HomeWalk() : HomeFixture(GetParam()) { WaitForLeague(); }

    void Look(const std::string& place)
    {
        const ToastController& toasts = *ToastController::Instance();
        EXPECT_TRUE(Until([&] { return !toasts.showTween->AnyTweenPlaying() && !toasts.hideTween->AnyTweenPlaying(); }));
        ExpectLegible(*this, place);
    }
    void Visit(std::string_view path, const std::string& place)
    {
        Tap(path);
        Look(place);
    }
    void Peek(std::string_view path, const std::string& place)
    {
        Visit(path, place);
        GoBack();
    }
    void PeekAtEveryItem(const std::string& shelf)
    {
        for (int i = 0; i < FindEvery<InventoryTileScript>().Count(); i++) {
            FindEvery<InventoryTileScript>()[size_t(i)]->OnClickItem();
            Settle();
            Look(shelf + std::to_string(i));
            GoBack();
        }
    }
};

TEST_P(HomeWalk, HomeProfileAndSettings)
{
    EXPECT_EQ(TextAt("Quick/Text"), GetParam() == SystemLanguage::German ? "Die Dorfturnhalle" : "The Village Gym");
    EXPECT_EQ(server.Player()["language"].Text(), GetParam() == SystemLanguage::German ? "DE" : "EN") << "that of his mates";
    Look("home");
    Peek("Panel/Coins", "coins");
    Peek("Tabs/Roster", "coming-soon");
    Peek("Tabs/Fight", "fight");

    Visit("Panel/Player", "profile");
    for (const char* tab : {"InventoryTab", "MessagesTab", "RewardsTab"}) Visit(tab, tab);
    GoBack();

    Visit("Panel/Settings", "settings");
    Peek("Rows/Achievements", "achievements");
    for (const std::string row : {"Blocked", "Delete"}) Peek("Rows/" + row, row);
    Tap("Rows/Support");
    EXPECT_TRUE(Logged("customer-support"));
    Tap("Rows/Terms");
    EXPECT_TRUE(Logged("content/terms"));
    Tap("Rows/Privacy");
    EXPECT_TRUE(Logged("content/privacy"));
    GoBack();

    GoBack();
    Look("quit");
}

TEST_P(HomeWalk, Locker)
{
    Visit("Locker/Ball", "locker");
    Peek("Bar/Kind", "kinds");
    Peek("Bar/Order", "orders");
    EXPECT_EQ(TopScreen(), "frontEnd_inventory_grid"); // the back key closed the lists alone
    EXPECT_FALSE(IsShown("Kinds") || IsShown("Orders"));

    Visit("Recycle/Open", "recycle");
    Visit("Panel/Recycle", "recycled");
    EXPECT_TRUE(IsShown("Recycled"));
}

// A screen is drawn once before its intro begins, so one that fades in has to start out unseen.
TEST_P(HomeWalk, NoScreenFlashesBeforeItFadesIn)
{
    const auto expectFadeIn = [&](const char* button) {
        const std::string before = TopScreen();
        FindObject(button)->GetComponentBelow<Button>()->Click(); // a finger would take the first frames with it
        ASSERT_TRUE(Until([&] { return TopScreen() != before; })) << button;
        const CanvasGroup& screen = *UIManager::Instance()->TopScreen()->GetComponent<CanvasGroup>();
        EXPECT_LT(screen.GetAlpha(), 0.5f) << button;
        Settle();
        EXPECT_EQ(screen.GetAlpha(), 1) << button;
    };
    expectFadeIn("Panel/Player");
    GoBack();
    expectFadeIn("Locker/Ball");
    for (const char* button : {"Recycle/Open", "HealthPack", "GymBagToken"}) {
        expectFadeIn(button);
        GoBack();
    }
}

TEST_P(HomeWalk, BagsThatDidNotComeCanBeAskedForAgain)
{
    server.Fail("lk_grabbag/r37/get_purchasable_bags/", Fault::Closed, 1'000);
    Press("Locker/Ball");
    ASSERT_TRUE(Until([&] { return IsShown("Buttons/Ok"); }, 100));
    Seconds(0.5);
    Tap("Buttons/Ok");
    ASSERT_TRUE(IsShown("MissingBags"));
    Look("missing-bags");

    server.Heal();
    Tap("MissingBags/Again");
    EXPECT_TRUE(IsShown("GymBagToken"));
    EXPECT_FALSE(IsShown("MissingBags"));
}

TEST_P(HomeWalk, SLOW_EveryItem)
{
    Tap("Locker/Ball");
    for (const std::string shelf : {"Posters", "Consumables", "StarFill", "Tokens", "Loot"}) {
        Tap("Bar/Kind");
        Visit("Kinds/" + shelf, shelf);
        PeekAtEveryItem(shelf);
    }
}

TEST_P(HomeWalk, SLOW_Bags)
{
    Visit("Right/FreeBag", "free-bag");
    Visit("LeagueAfter", "next-free-bag");
    Tap("LeagueBefore");
    Visit("OpenBag", "tied");
    for (const char* place : {"first-prize", "second-prize", "coins-of-the-day", "poster-of-the-day", "again"}) Visit("Continue", place);
    Tap("Enough");
    Tap("Button_Close");

    Tap("Locker/Ball");
    Tap("GymBagToken");
    Visit("OpenAll", "bag-info");
    for (int page = 2; page <= 4; page++) Visit("Panel/Next", "bag-info" + std::to_string(page));
    Tap("LetsGo");
    Seconds(1);
    Tap("Continue");
    Seconds(1);
    Visit("Stage/Skip", "summary");
    EXPECT_EQ(TopScreen(), "frontEnd_grabbag_summary");
}

INSTANTIATE_TEST_SUITE_P(Languages, HomeWalk, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& run) { return NameOf(run.param); });
