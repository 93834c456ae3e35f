/*
 * Plays social boxes from the loot list to the pull room against the test server, checking the
 * screen, the requests and the purse on both sides. Most tests enter through Open, which waits for
 * the box, picks its tile and closes the welcome. Some then change the server's stock or its next
 * answer behind the game's back and wait until the game has caught up. Server::Settle comes before
 * reading requests or the server's player, so that nothing is still on its way.
 */
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "gacha/loot/SBGGachaTileScript_r29.h"
#include "net/ICMultiplayer.h"
#include "tests/app/HomeFixture.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

static const char *const kPull = "lk_sbg/pull_box/", *const kFree = "lk_sbg/pull_free/";
static const std::string kList = "frontEnd_gacha_main", kBox = "frontEnd_sbg_main", kWelcome = "frontEnd_sbg_onboarding",
                         kRoom = "frontEnd_sbg_pull_room";

class SocialBoxTest : public HomeFixture {
public:
    // The free draw counts as used here, so the box offers its paid pulls. The base gets the
    // player before any test code runs.
    explicit SocialBoxTest(const char* player = R"({"free_pull_used": 1})") : HomeFixture(Json::Parse(player)) {}
    ~SocialBoxTest() override { comparesPurse = !Boxes().isInPullSequence; } // while the room shows what was drawn, the purse waits

    static SBGManager& Boxes() { return *SBGManager::Instance(); }
    static Ref<SBGMainController> Screen() { return UIManager::Instance()->GetScreen<SBGMainController>(); }

    // Goes to the loot list and picks the box there. An ASSERT in a helper like this ends the
    // helper only, and the test goes on after it.
    void Choose(std::string_view box)
    {
        ASSERT_TRUE(Until([&] { return Boxes().IsSBGEventActive(box); }));
        Tap("Loot");
        const Ref<GachaMainController_r7> list = UIManager::Instance()->GetScreen<GachaMainController_r7>();
        // The list recycles its rows, so a box further down may have no tile yet. Jumping to the
        // end brings it in, and the tile is then looked up again.
        if (!list->GetSBGGachaTileScript(box)) list->scrollerController->myScroller->JumpToEnd();
        ASSERT_TRUE(Until([&] { return bool(list->GetSBGGachaTileScript(box)); }));
        list->GetSBGGachaTileScript(box)->OnClick();
        Settle();
    }
    // Expects the welcome, so it fits the first visit of a player only; a second visit goes
    // through the tile.
    void Open(std::string_view box)
    {
        Choose(box);
        ASSERT_EQ(TopScreen(), kWelcome);
        Tap("Panel/Close");
        ASSERT_EQ(TopScreen(), kBox);
    }
    // "x1 for 10 at -190"
    std::string Pulls()
    {
        // Buttons that are switched off are left out. Dividing by kUnit and rounding gives whole
        // numbers to compare, whatever the scale. Each entry ends with a comma and a space, the
        // last one too, so the expected texts do as well.
        std::string all;
        for (const Ref<SceneObject>& button : FindObject("Foot/Pulls")->Children())
            if (button->IsActive())
                all += FindChild(*button, "Label")->GetComponent<Text>()->GetText() + " for " +
                       FindChild(*button, "Price/Amount")->GetComponent<Text>()->GetText() + " at " +
                       std::to_string(int(std::lround(button->GetTransform().GetLocalPosition().x / SBGMainController::kUnit))) + ", ";
        return all;
    }
    Value State(std::string_view box) const { return server.Player()["boxes"][box]; }
    void SetStock(std::string_view box, int left) // all of it health packs
    {
        // Requests already under way are finished first, or they could change the stock after it
        // was set.
        server.Settle();
        server.Change([&](Value& player) {
            const Value state = player["boxes"][box];
            // Only keys that are already there get a new amount, so the map keeps its shape while
            // the loop walks over it.
            for (const auto& [item, amount] : state["stock"].Map()) state["stock"].Set(item, item == "19" ? left : 0);
            // The counter goes up with the stock, marking the box as changed.
            state.Set("changed", state["changed"].To<int64_t>() + 1);
        });
    }
};

TEST_F(SocialBoxTest, APlayerIsWelcomedOnceAndLooksAround)
{
    Choose("Box_Market");
    ASSERT_EQ(TopScreen(), kWelcome);
    Picture("box-welcome");
    Press("Panel/Next");
    Press("Panel/Next");
    Tap("Panel/LetsGo");
    ASSERT_EQ(TopScreen(), kBox);
    Picture("box");
    EXPECT_EQ(Pulls(), "x1 for 7 at -190, x1 for 15 at 0, x10 for 128 at 190, ");
    // 20 coupons are in hand and 7 are needed, the price of the first button.
    EXPECT_TRUE(Until([] { return TextAt("Purse/Amount") == "20/7"; })); // the gift of the day
    EXPECT_TRUE(Until([] { return FindObject("Notice")->GetComponent<CanvasGroup>()->GetAlpha() == 1; }));

    Screen()->OnClickSortOpen();
    Settle();
    Picture("box-tiers");
    Screen()->OnClickSortOption(2);
    Settle();
    EXPECT_EQ(Screen()->homeScrollerController->scroller->GetRowCount(), 4); // top area, bar, two rows
    // Another sorting rebuilds the rows but must leave the pull buttons as they were.
    EXPECT_EQ(Pulls(), "x1 for 7 at -190, x1 for 15 at 0, x10 for 128 at 190, ");

    GoBack();
    ASSERT_EQ(TopScreen(), kList);
    // The tile is clicked directly, since Open would wait for a welcome that must not come a
    // second time.
    UIManager::Instance()->GetScreen<GachaMainController_r7>()->GetSBGGachaTileScript("Box_Market")->OnClick();
    Settle();
    EXPECT_EQ(TopScreen(), kBox);
}

TEST_F(SocialBoxTest, OthersEmptyItMeanwhile)
{
    Open("Box_Market");
    SetStock("Box_Market", 4);
    ASSERT_TRUE(Until([&] { return Screen()->homeScrollerController->TotalRemainingRewardCount() <= 4; }, 20));
    Settle();
    SetStock("Box_Market", 0);
    // Read right before the wait, so that only a refill that arrives during it can satisfy the
    // comparison.
    const int refills = Boxes().selectedSBGEvent->refreshCount;
    EXPECT_TRUE(Until([&] { return Boxes().selectedSBGEvent->refreshCount > refills; }, 40)); // it is filled up again
    Settle();
    EXPECT_EQ(Pulls(), "x1 for 7 at -190, x1 for 15 at 0, x10 for 128 at 190, ");
}

TEST_F(SocialBoxTest, WhoWantsMoreThanIsLeftIsOfferedTheRest)
{
    Open("Box_Market");
    // Three are left on the server, while the game still offers ten for 128.
    SetStock("Box_Market", 3);
    const int64_t gems = PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    Press("Pulls/3"); // the game does not know yet
    ASSERT_TRUE(Reaches("frontEnd_sbg_notenoughitem_popup"));
    // The attempt has to be given up completely before the rest is offered, or the next pull would
    // start inside the old one.
    EXPECT_FALSE(Boxes().isInPullSequence);
    Settle();
    Picture("box-rest");
    Press("Buttons/Buy");
    ASSERT_TRUE(Reaches(kRoom));
    server.Settle();
    EXPECT_EQ(server.LastRequest(kPull)["pull_count"].To<int>(), 3);
    // The rest is paid by the piece: 3 x 12 = 36, and the pull that failed has cost nothing.
    EXPECT_EQ(server.Player()["currencies"]["HardCurrency"].To<int64_t>(), gems - 3 * 12);
}

TEST_F(SocialBoxTest, APullIsPaidOnceWhateverIsLost)
{
    Open("Box_Market");
    // The reply never comes, so the game cannot tell whether the pull was made.
    server.Fail(kPull, Fault::NoReply);
    Press("Pulls/1");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsShowing(); }, 130));
    SimplePopupController::Instance()->OnClickYes();
    ASSERT_TRUE(Until([] { return Boxes().isInPullRoom; }));
    server.Settle();
    // 20 - 7 = 13 coupons mean one payment. Had the repeated request been charged as well, 6 would
    // be left.
    EXPECT_EQ(server.Player()["currencies"]["MarketCoupon"].To<int>(), 13); // the game hears of it when all was shown
    EXPECT_EQ(server.LastRequest(kPull)["is_hc_used"].To<int>(), 0);
    EXPECT_TRUE(Reaches(kRoom));
}

TEST_F(SocialBoxTest, ARefusedPullLeavesEverythingInOrder)
{
    Open("Box_Market");
    // Whatever the code, a refusal must clear both flags: the first would leave the game inside a
    // pull, the second would keep updates held back.
    for (const int code : {-13000, -13005, -2070, -99}) {
        server.Answer(kPull, "[13006, " + std::to_string(code) + "]");
        Press("Pulls/1");
        ASSERT_TRUE(Until([] { return !Boxes().isInPullSequence; })) << code;
        EXPECT_FALSE(Boxes().avoidUpdateWhenPulling) << code;
        Settle();
        // Not each code has to bring a message, so one is confirmed only if it is there.
        if (SimplePopupController::Instance()->IsShowing()) SimplePopupController::Instance()->OnClickYes();
        Settle();
    }
    EXPECT_EQ(TopScreen(), kBox);
}

TEST_F(SocialBoxTest, WhatWasDrawnIsThereWhenTheGameEndsInTheMiddle)
{
    Open("Box_Market");
    Press("Pulls/3");
    ASSERT_TRUE(Until([] { return IsShown("Room/Taps"); }, 20));
    // One prize is opened and the others are not, so the game ends with part of the pull still
    // unseen.
    Press("Taps/0");
    QuitGame();
    // Takes the place of a fresh start of the program: the connection is reset and the app
    // prepared before the start scene loads.
    ICMultiplayer::Reset();
    App::Prepare();
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(ReachesFrontEnd());
    EXPECT_FALSE(Boxes().isInPullSequence);
    server.Settle();
    // Nothing may be missing or counted twice: after the start each currency equals what the
    // server has.
    for (const char* id : {"HardCurrency", "SoftCurrency", "GachaToken", "MarketCoupon", "SpotlightPass"})
        EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount(id), server.Player()["currencies"][id].To<int64_t>()) << id;
}

TEST_F(SocialBoxTest, ItEndsWhileThePlayerLooksOn)
{
    Open("Box_Attic");
    EXPECT_EQ(Pulls(), "x1 for 5 at -190, x3 for 15 at 0, x10 for 45 at 190, ");
    // Only the game's own copy of the end time is moved, so it has to notice by its clock and send
    // the player back to the list.
    Boxes().selectedSBGEvent->EndTimestamp = TFUtils::EpochTimeUint() - 1;
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsShowing(); }));
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_EQ(TopScreen(), kList);
}

class NewcomerAtBoxTest : public SocialBoxTest {
public:
    // An empty record has no free_pull_used, so the free draw is still open.
    NewcomerAtBoxTest() : SocialBoxTest("{}") {}
};

TEST_F(NewcomerAtBoxTest, DrawsOnceForFree)
{
    Open("Box_Market");
    // The free pull stands alone and in the middle; the paid ones are hidden until it is used.
    EXPECT_EQ(Pulls(), "x1 for Free at 0, ");
    Press("Pulls/1");
    ASSERT_TRUE(Reaches(kRoom));
    EXPECT_EQ(server.CountRequests(kFree), 1);
    EXPECT_EQ(server.CountRequests(kPull), 0);
    // The 20 coupons are untouched, as the draw went through the free request and not the paid
    // one.
    EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount("MarketCoupon"), 20);
}
