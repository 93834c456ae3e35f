#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/TopMenuController.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Json.h"
#include "engine/input/EventSystem.h"
#include "engine/input/InputModule.h"
#include "engine/scene/Find.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/loot/GachaDetailController_r7.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "gacha/loot/GachaTileScript_r7.h"
#include "gacha/modal/GachaOpenController.h"
#include "gacha/results/GachaBonusItemsController.h"
#include "gacha/results/GachaSummaryRewardCell_R54.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "social/DeepLinkManager.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

static const char *const kDetails = "lk_gacha/r7/get_gacha_details/", *const kPull = "lk_gacha/r7/open_gacha/";
static const std::string kList = "frontEnd_gacha_main", kPage = "frontEnd_gacha_details", kSummary = "frontEnd_gacha_result_r54";

class LootTest : public HomeFixture {
public:
    template <class Screen>
    static Ref<Screen> Get()
    {
        return UIManager::Instance()->GetScreen<Screen>();
    }
    static int64_t Owned(std::string_view currency) { return PlayerInfoScript::Resources().GetCurrencyAmount(currency); }

    void OpenList()
    {
        Tap("Loot");
        ASSERT_EQ(TopScreen(), kList);
    }
    void Choose(std::string_view event)
    {
        const Ref<GachaMainController_r7> list = Get<GachaMainController_r7>();
        ASSERT_TRUE(list && list->CenteringCell(event)) << event;
        Frames(3);
        list->GetGachaTileScript(event)->OnClick();
        Settle();
    }
    std::string Packs()
    {
        std::string all;
        for (const Ref<SceneObject>& pack : FindObject("Foot/Packs")->Children())
            if (pack->IsActive())
                all += FindChild(*pack, "Count")->GetComponent<Text>()->GetText() + " for " +
                       FindChild(*pack, "Price/Amount")->GetComponent<Text>()->GetText() + ", ";
        return all;
    }
    std::string StarRange()
    {
        const auto count = [](std::string_view name) {
            int lit = 0;
            for (const Ref<SceneObject>& star : FindObject("Body/Range")->Children())
                lit += star->GetName().starts_with(name) && star->IsActive() && star->GetComponent<Image>() &&
                       star->GetComponent<Image>()->IsComponentEnabled();
            return std::to_string(lit);
        };
        return count("From") + " to " + count("To");
    }
    std::string AnswerPopup()
    {
        SimplePopupController& popup = *SimplePopupController::Instance();
        EXPECT_TRUE(Until([&] { return popup.IsActive(); }, 130));
        const std::string text = popup.Title->GetText();
        popup.OnClickYes();
        Settle();
        return text;
    }
};

TEST_F(LootTest, APlayerLooksPullsAndComesBack)
{
    OpenList();
    Picture("loot");
    Choose("Gacha_Village");
    EXPECT_EQ(TopScreen(), kPage);
    Picture("loot-page");
    EXPECT_EQ(Packs(), "x1 for 1, x5 for 5, x10 for 9, ");
    Tap("Sides/Contents/Ball");
    EXPECT_EQ(TopScreen(), "frontEnd_gacha_table");
    Picture("loot-table");
    Tap("Panel/Close");

    const int64_t tokens = Owned("GachaToken");
    Press("Packs/2");
    Press("OpenMultipleGachaController/Skip");
    const Ref<SceneObject> below = FindObject("Packs/3");
    EXPECT_FALSE(EventSystem::Current().GetModule().HearsPress(below, ToScreenPoint(*below))) << "a second tap would pay for ten more";
    Settle();
    EXPECT_EQ(TopScreen(), kSummary);
    Picture("loot-summary");
    for (int tap = 0; tap < 3; tap++) Tap("Buttons/Again"), Seconds(0.5); // he goes on tapping to see his loot
    EXPECT_EQ(Owned("GachaToken"), tokens - 5);
    Tap("Buttons/Done");
    EXPECT_EQ(TopScreen(), kPage);
    for (const std::string& screen : {kList, std::string("frontEnd_main_menu_root")}) {
        GoBack();
        EXPECT_EQ(TopScreen(), screen);
    }
}

// Loot that holds a contest's superstar is marked in the list, on its page and among its contents.
TEST_F(LootTest, AContestMarksItsSuperstars)
{
    RBEManager& contests = *RBEManager::Instance();
    Ptr<RBEUser> running;
    ASSERT_TRUE(Until([&] {
        running = contests.lastRBEUserData.Find(
            [](const Ptr<RBEUser>& one) { return one->Event() && one->Event()->EventStatus() == RBE_STATUS::RUNING; });
        return bool(running);
    }));
    const Ptr<GachaEventData> raffle = GachaEventDataManager::Instance().GetData("Gacha_Village");
    for (const Ptr<RewardEntry>& reward : raffle->GetPossibleRewards(raffle->leagueLevel()))
        if (const Ptr<WrestlerData> recruit = reward->ItemRewarded->GetRecruit())
            contests.cssManager->AddCSS(recruit->GroupID(), running->EventID);
    const auto countMarks = [](std::string_view place) {
        int marks = 0;
        for (const Ref<SceneObject>& icon : FindObject(place)->Children()) marks += icon->IsActive();
        return marks;
    };
    OpenList();
    const Ref<GachaMainController_r7> list = Get<GachaMainController_r7>();
    ASSERT_TRUE(list->CenteringCell("Gacha_Village"));
    Frames(3);
    Picture("loot-marked");
    EXPECT_GT(FindBelow(list->GetGachaTileScript("Gacha_Village")->GetObject(), "Contests")->ChildCount(), 0);
    Choose("Gacha_Village");
    Seconds(1);
    Picture("loot-marked-page");
    Tap("Sides/Contents/Ball");
    Seconds(1);
    Picture("loot-marked-table");
    EXPECT_GT(countMarks("Contests"), 0);
}

TEST_F(LootTest, EachEventHasItsPacksAndItsRangeOfStars)
{
    std::string spotlight;
    for (const Ptr<GachaEventStatus>& status : GachaMainController_r7::GetAvailableLootEvents(/*skipLimitedTime=*/false))
        if (spotlight.empty() && status->Active && status->LimitedTimeGacha) spotlight = status->Event->ID;
    const struct {
        std::string event;
        const char *packs, *stars;
    } cases[] = {
        {spotlight, "x2 for 2, x10 for 540, ", "1 to 3"}, // the passes that the player has, then cash
        {"Gacha_Morning", "x1 for 1, ", "0 to 0"},
        {"Gacha_Locker", "x1 for 10, ", "0 to 0"},
        {"Gacha_Workshop", "x1 for 60, x5 for 270, ", "0 to 0"},
        {"Gacha_Fame", "x1 for 150, x10 for 1,350, ", "2 to 3"},
    };
    OpenList();
    for (const auto& [event, packs, stars] : cases) {
        Choose(event);
        EXPECT_EQ(Packs(), packs) << event;
        EXPECT_EQ(StarRange(), stars) << event;
        GoBack();
    }
}

TEST_F(LootTest, ARefusedPriceLeadsToWhatIsMissing)
{
    OpenList();
    Choose("Gacha_Fame");
    EXPECT_EQ(Packs(), "x1 for 150, x10 for 1,350, ");
    Tap("Packs/2");
    EXPECT_EQ(TopScreen(), "frontEnd_ContextualUpsell_Popup_r45");
    EXPECT_EQ(server.CountRequests(kPull), 0);
    GoBack();
    EXPECT_EQ(TopScreen(), kPage);
}

TEST_F(LootTest, ALostReplyLeavesNoDeadButton)
{
    OpenList();
    server.Fail(kDetails, Fault::Closed);
    Choose("Gacha_Harbour");
    AnswerPopup();
    EXPECT_EQ(TopScreen(), kList);
    Choose("Gacha_Harbour");
    ASSERT_EQ(TopScreen(), kPage);

    const int64_t cash = Owned("HardCurrency");
    server.Change([&](Value& player) { player["currencies"].Set("HardCurrency", 0); });
    Press("Packs/1");
    EXPECT_EQ(AnswerPopup(), "Something Went Wrong");
    EXPECT_FALSE(TopMenuController::Instance()->isLockCurrency);
    server.Change([&](Value& player) { player["currencies"].Set("HardCurrency", cash); });
    server.Fail(kPull, Fault::Closed);
    Press("Packs/1");
    AnswerPopup();
    EXPECT_TRUE(Until([&] { return Owned("HardCurrency") == cash - 50; })) << "it was not asked again";
}

TEST_F(LootTest, ALinkOpensThePageOfItsEventAboveTheList)
{
    DeepLinkManager& links = *DeepLinkManager::Instance();
    for (const auto& [link, screen] : {std::pair("larkspur://dat.Action.gachamain", kList), {"larkspur://dat.Action.gacha/over", kList},
             {"larkspur://dat.Action.gacha/Gacha_Harbour", kPage}}) {
        links.HandleOnDeepLinkRequested(link, /*shade=*/false);
        EXPECT_TRUE(Until([&] { return !links.JumpActive; }, 20));
        Settle();
        EXPECT_EQ(TopScreen(), screen) << link;
    }
}

TEST_F(LootTest, ACurrencyLeadsToTheFirstEventThatTakesIt)
{
    const auto info = New<ScreenInfo>(ScreenInfo{{GachaMainController_r7::infoGotoByCurrency, std::string("LockerKey")}});
    BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Gacha, info, kPage);
    EXPECT_TRUE(Reaches(kPage));
    Settle();
    EXPECT_EQ(Get<GachaDetailController_r7>()->EventName(), "!!GACHAEVENTS_GACHA_LOCKER_NAME");
}

TEST_F(LootTest, BonusItemsTurnOverBeforeTheSummary)
{
    List<Ptr<RewardEntry>> rewards;
    for (const char* item : {"Token_Gold:2", "SoftCurrency:2500", "Poster_1013B"}) rewards.Add(New<RewardEntry>(item));
    UIManager::Instance()->QueuePush("frontEnd_gacha_bonus_items", New<ScreenInfo>(ScreenInfo{{"rewards", rewards}}));
    EXPECT_TRUE(Until([&] { return IsShown("Foot/Claim"); }));
    Settle();
    Picture("loot-bonus");
    Tap("Foot/Claim");
    EXPECT_EQ(TopScreen(), kSummary);
}

// The draw of the first steps takes the same coins, and gives less.
TEST_F(LootTest, TheLockerOpensTheLootOfThePlayersLeague)
{
    WaitForLeague();
    server.Change([](Value& player) { player["currencies"].Set("GachaToken", 700); });
    PlayerInfoScript::Resources().SetCurrencyInventory({{"GachaToken", 700}});
    comparesPurse = false;
    InventoryModalsScript::ShowLoot(CurrencyDataManager::Instance().GetData("GachaToken"), 700);
    Settle();
    Tap("Buttons/OpenLoot");
    Press("Offer/Open");
    Seconds(1);
    EXPECT_EQ(server.LastRequest(kPull)["amount"].To<int>(), 500) << "more at once are refused";
    EXPECT_NE(server.LastRequest(kPull)["event_type_id"].Text(), std::string(GachaEventData::kPremiumTutorialID));
}

TEST_F(LootTest, ABagOfLootShowsOnePrizeAfterTheOther)
{
    const List<Ptr<GachaEventStatus>> events = GachaMainController_r7::GetAvailableLootEvents(/*skipLimitedTime=*/true);
    const Ptr<GachaEventStatus> village = events.Find([](const auto& status) { return status->Event->ID == "Gacha_Village"; });
    GachaOpenController::Instance()->OpenGachaModal(village);
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_gacha");
    Picture("loot-bag");
    Press("Offer/Open");
    EXPECT_TRUE(Until([] { return Owned("GachaToken") == 0; })) << "it takes all of them";
    for (int taps = 0; taps < 30 && TopScreen() == "frontEnd_gacha"; ++taps) {
        Press("Stage/Next");
        Seconds(1.2);
    }
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_gacha_result"); // all of it at one glance
    Picture("loot-result");
    Tap("Buttons/Done");
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}
