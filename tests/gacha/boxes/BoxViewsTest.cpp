/*
 * Opens the popups of a social box over the home screen and checks what they show and what they
 * leave behind in the shared SBGManager. Before each test a small box is written straight into the
 * manager, so its numbers are known without asking the server for them. A test then opens a popup
 * with its arguments, presses buttons, lets frames or seconds pass, and reads texts, the manager's
 * state or the saved player data.
 */
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "gacha/boxes/progress/SBGProgressPopupController.h"
#include "gacha/boxes/pull/SocialBoxGachaUpsellPopup.h"
#include "gacha/boxes/SBGActivityTrackerController.h"
#include "gacha/boxes/SBGBoostActive.h"
#include "gacha/boxes/SBGBoostData.h"
#include "gacha/boxes/SBGEventPlayerData.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

static const char* const kClaim = "lk_sbg/claim_levelup_bonus/";

// What the popups of a social box tell: its levels, what they bring, boosts, and what is missing.
class BoxViewsTest : public HomeSuite {
public:
    // The base runs first, so that the box below is written over whatever it has prepared.
    void SetUp() override
    {
        HomeSuite::SetUp();
        // Each list has one entry per item, and the same position means the same item in all of
        // them: position 0 is the poster, of tier 1, opened at level 2. A new item needs an entry
        // in each list.
        SBGWeightTableData& table = *Boxes().selectedWeightTable;
        table.ItemsID = {"Poster_1233B", "HardCurrency", "SoftCurrency", "Token_Red"};
        table.Tier = {1, 2, 3, 3};
        table.LevelUnlock = {2, 1, 1, 1};
        table.QuantityPerAmount = {1, 5, 100, 2};
        table.Amount = table.HCValue = table.Weight = {3, 10, 40, 20};
        table.HiddenUntilPulled = {0, 0, 0, 1};
        // These maps turn Tier and LevelUnlock round, from tier or level to item positions. They
        // are filled by hand and must follow when the columns above change: items 2 and 3 share
        // tier 3, and item 0 alone waits for level 2.
        Boxes().ListItemsByTier = {{1, {0}}, {2, {1}}, {3, {2, 3}}};
        Boxes().ListItemsByLevel = {{1, {1, 2, 3}}, {2, {0}}};
        const auto segment = New<SBGSegmentData>();
        // Level n begins at entry n - 1, so the 14 points set below lie in level 2, which runs
        // from 10 to 30. The reward lists use the same positions.
        segment->LevelPointReq = {0, 10, 30};
        segment->LevelUpBoostReward = {{}, {"1"}, {"2"}};
        segment->LevelUpBonusRewardIDs = {"", "Market_2", "Market_3"};
        segment->PointMethods = {"Draw", "FindBag"};
        Boxes().selectedSBGEventID = "Box_Market";
        SBGEventDetailsDataResponse& box = *Boxes().selectedSBGEvent;
        box.segmentData = segment;
        box.CurrentLevel = 2;
        box.CurrentPoint = 14;
        // Level 2 is reached but its bonus is still open.
        box.lastLevelBonusClaimed = 1;
        // What is left by item position, against full amounts of 3, 10, 40 and 20: the poster is
        // untouched and the red tokens are gone.
        box.ItemsAndRemainingAmount = {{0, 3}, {1, 8}, {2, 30}, {3, 0}};
        box.EndTimestamp = uint32_t(TFUtils::EpochTime() + 7200);
        box.pubnubChannel = "sbg:test";
        for (const char* id : {"2", "1"}) {
            // The std::string makes this compare the text; two char pointers would be compared by
            // address. Boost 2 becomes the personal one and boost 1 the shared one.
            const auto boost = New<SBGBoostActive>(SBGBoostDataManager::Instance().GetData(id), TFUtils::EpochTime(), 0, 0, "Rosa");
            (id == std::string("2") ? box.PersonalBoosts : box.SharedBoosts).Add(boost);
        }
    }
    static SBGManager& Boxes() { return *SBGManager::Instance(); }
};

TEST_F(BoxViewsTest, ARisenBoxIsSeenOnce)
{
    SBGEventPlayerData{"box", "", "sbg:test", 1, 4}.Save();
    // The run is watched to its end once and skipped once, and both must end alike: 34 points are
    // past the 30 that level 3 needs.
    for (const bool skips : {false, true}) {
        SCOPED_TRACE(skips);
        Open("frontEnd_sbg_levelup_popup", {{"NewPoint", 34}, {"LastPoint", 4}});
        EXPECT_TRUE(Boxes().avoidUpdateWhenPulling);
        if (skips) Press("Buttons/Skip");
        // The Skip button goes away when the run is over, pressed or not, so its absence marks the
        // end in both passes.
        ASSERT_TRUE(Until([] { return !IsShown("Buttons/Skip"); }, 12));
        EXPECT_EQ(TextAt("Ball/Number"), "3");
        Seconds(1.5);
        Picture("box-levelup");
        Tap("Buttons/Go");
        EXPECT_EQ(SBGEventPlayerData::Find("sbg:test")->level, 3);
        EXPECT_EQ(SBGEventPlayerData::Find("sbg:test")->point, 34);
        EXPECT_FALSE(Boxes().avoidUpdateWhenPulling);
    }
}

// Also the last one, which the bar enters without filling it.
TEST_F(BoxViewsTest, CelebratesEachNewLevel)
{
    Open("frontEnd_sbg_levelup_popup", {{"NewPoint", 14}, {"LastPoint", 4}});
    int bursts = 0;
    bool wasBursting = false;
    for (int i = 0; i < 300; ++i, Frames(1)) {
        const bool isBursting = IsShown("Level/Burst");
        // A burst may stay up for many frames, so only the step from hidden to shown is counted.
        if (isBursting && !wasBursting) ++bursts;
        wasBursting = isBursting;
        // Every 20th of the 300 frames gives a picture, 15 in all. Adding 100 keeps the numbers at
        // three digits, from box-run-100 to box-run-380, so the names sort in order.
        if (i % 20 == 0) Picture("box-run-" + std::to_string(100 + i));
    }
    EXPECT_EQ(bursts, 2);
    EXPECT_EQ(TextAt("Ball/Number"), "2");
}

TEST_F(BoxViewsTest, BonusesAreClaimedOrRefused)
{
    // The answer is in place before the popup opens, so it is there whenever the claim is sent.
    // Its third part, the text 3, ends up as the number in lastLevelBonusClaimed.
    server.Answer(kClaim, R"([13032, 0, "3"])");
    Open("frontEnd_sbg_claim_levelup_bonuses", {{"ClaimedLevel", 1}});
    Seconds(1.2);
    Picture("box-claim");
    Press("Foot/Skip");
    ASSERT_TRUE(Until([] { return IsShown("Foot/Done"); }, 10));
    Picture("box-claimed");
    EXPECT_EQ(Boxes().selectedSBGEvent->lastLevelBonusClaimed, 3);
    Tap("Foot/Done");

    // A negative code in place of the 0 is a refusal. Confirming the message must also take away
    // the claim popup beneath it.
    server.Answer(kClaim, "[13032, -13009]");
    UIManager::Instance()->QueuePush("frontEnd_sbg_claim_levelup_bonuses", New<ScreenInfo>(ScreenInfo{{"ClaimedLevel", 1}}));
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }));
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}

TEST_F(BoxViewsTest, TheProgressHasThreePages)
{
    Open(SBGProgressPopupController::prefab_name);
    Picture("box-levels");
    Press("Top/More/Odds");
    Frames(5);
    Picture("box-odds");
    Press("Tip");
    Press("Tabs/Bonuses");
    Frames(10);
    Picture("box-bonuses");
    Press("Tabs/Log");
    Frames(10);
    Picture("box-log");
    Tap("Top/More/Rules");
    Picture("box-rules");
    Tap("Panel/Close");
    Boxes().selectedSBGEvent->EndTimestamp = uint32_t(TFUtils::EpochTime() - 1); // it ends while the player looks at it
    // The popup has to notice the end by itself and close, as no button is pressed.
    Seconds(2);
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}

TEST_F(BoxViewsTest, BoostsLeaveWhenTheyEnd)
{
    Open("frontEnd_sbg_boost_view");
    Picture("box-boosts");
    // The boost ends by its used pulls here, not by the clock. sharedBoostsOutOfTime then holds
    // its position in SharedBoosts, which is 0.
    Boxes().selectedSBGEvent->SharedBoosts[0]->pullUsed = 100;
    Seconds(2);
    EXPECT_EQ(Boxes().selectedSBGEvent->sharedBoostsOutOfTime, List<int>{0});
    EXPECT_TRUE(Boxes().selectedSBGEvent->personalBoostsOutOfTime.empty());
}

TEST_F(BoxViewsTest, WhoIsShortIsHelped)
{
    bool hasPulled = false;
    using Popup = SocialBoxGachaUpsellPopup;
    // Describes the same shortage each time, with only HC_ALLOW differing. The action refers to
    // the local hasPulled, so it must not run after this test has ended.
    const auto infoWith = [&](bool isCashAllowed) {
        return ScreenInfo{{Popup::LTC_ID_KEY, std::string("GachaToken")}, {Popup::LTC_COST, 900}, {Popup::HC_COST, int64_t(3)},
            {Popup::HC_ACTION, Callback<>([&] { hasPulled = true; })}, {Popup::HC_ALLOW, isCashAllowed}};
    };
    Open(Popup::PrefabName, infoWith(true));
    Picture("box-short");
    Tap("Buttons/Buy");
    EXPECT_TRUE(hasPulled);

    Open(Popup::PrefabName, infoWith(false));
    Seconds(1);
    Picture("box-offer");
    GoBack();

    // The button carries newCost just as it was handed over. With no rewards left, as in the
    // second call, there is no price to pass and the player can only confirm.
    Open("frontEnd_sbg_notenoughitem_popup", {{"rewardLeft", 3}, {"rewardTotal", 40}, {"newCost", 150}});
    Picture("box-few");
    EXPECT_EQ(TextAt("Buy/Price/Amount"), "150");
    Tap("Buttons/Buy");
    Open("frontEnd_sbg_notenoughitem_popup", {{"rewardLeft", 0}});
    Press("Buttons/Ok");
}

TEST_F(BoxViewsTest, TheTickerTellsWhatOthersDo)
{
    using State = SBGActivityTrackerController::TrackerState;
    struct Listener : Shared {
        void Hear(const SBGActivityTrackerController::ActivityTrackerData& news) { heard.Add(news.state); }
        List<State> heard;
    };
    const auto listener = New<Listener>();
    SBGActivityTrackerController& ticker = *SBGActivityTrackerController::Instance();
    // Bound before any news is put in, so that none passes unheard.
    ticker.onFireTriggerActivityTracker += Bind(&*listener, &Listener::Hear);
    // The two names for item 0 are announced one by one, while the six for item 1 are gathered
    // into one announcement.
    Boxes().itemShowInTracker = {{0, {"Rosa", "Kim"}}, {1, {"1", "2", "3", "4", "5", "6"}}};
    ticker.AddEarnLTC(ValueMap{{"player_name", "Rosa"}, {"amount", 3}, {"item_id", "GachaToken"}});
    // The pieces are told one after another, so the ticker needs time to get through them; the map
    // is empty once it has.
    Seconds(90);
    const auto count = [&](State state) { return std::ranges::count(listener->heard, state); };
    EXPECT_EQ(count(State::SHOWING_TIER_1), 1);
    EXPECT_EQ(count(State::SHOWING_TIER_3), 2); // each by name
    EXPECT_EQ(count(State::SHOWING_TIER_7), 1); // all at once
    EXPECT_GT(count(State::SHOWING_TIER_4) + count(State::SHOWING_TIER_6), 0);
    EXPECT_TRUE(Boxes().itemShowInTracker.empty());
}
