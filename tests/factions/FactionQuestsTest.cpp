/*
 * Drives the faction home screen through its solo and group quests, level-ups and nudges, with a
 * local server answering. The fixture starts as an officer of a level 6 faction and leaves each
 * test on the settled home screen. Most tests about quests change the player's record on the
 * server, fetch it with AskAgain, tap through the screens, and then compare the managers in the
 * game with what the server holds. A change on the server has to come before AskAgain, and
 * AskAgain before any check that depends on it. Requests that fail on purpose are arranged with
 * server.Fail before the tap that sends them.
 */
#include "app/home/BottomMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/system/Preferences.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "factions/feud/FactionFeudLeaderboardController.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/home/FactionNudgePopupController_R47.h"
#include "factions/home/NudgeBell.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/quests/GroupFactionQuestContributionPopupController.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "factions/quests/GroupFactionQuestMilestoneController.h"
#include "factions/quests/SoloFactionQuestController_r47.h"
#include "factions/quests/SoloFactionQuestManager.h"
#include "localserver/Answers.h"
#include "localserver/Call.h"
#include "localserver/SampleContent.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

namespace {

constexpr const char* kHome = "frontEnd_allianceMain";
constexpr const char* kReward = "frontEnd_reward_popup_r42";

struct FactionQuestsTest : HomeFixture {
    FactionQuestsTest()
        : HomeFixture(
              Json::Parse(R"({"faction": {"syndicate_id": "faction-7", "role": "Officer", "syndicate_level": 6, "syndicate_xp": 0}})"))
    {
        WaitForLeague();
        // Set before the tab is first tapped, because the very next check expects the faction's
        // main screen on top and nothing above it.
        BottomMenuController::Instance()->_showWelcomePromptThisSession = true;
        Tap("/BottomMenuController/Bar/Tabs/Factions");
        EXPECT_TRUE(Reaches(kHome, 20));
        Settle();
    }
    static SoloFactionQuestManager& Solo() { return *FactionManager_r47::Instance()->SoloFaction; }
    static GroupFactionQuestManager& Group() { return *GroupFactionQuestManager::Instance(); }
    static int Coins() { return PlayerInfoScript::Resources().GetAdvancedCurrencyR47("R47_FactionCurrency"); }
    void SetProgress(const char* kind, const char* quest, int progress) // "solo", or "done" by all members
    {
        // Changes the server's record alone. The quest managers in the game still hold the old
        // numbers until AskAgain has run.
        server.Change([&](Value& player) { player["faction_quests"][kind].Set(quest, progress); });
    }
    // Good only while the faction home is the top screen. With a popup above it the cast has no
    // home controller to give, so call this before opening anything.
    static FactionHomeController_r47& Home() { return *As<FactionHomeController_r47>(UIManager::Instance()->TopScreen()); }
    static Ptr<AllianceUserData> Mate()
    {
        // Takes the first member whose id is not the player's own. A faction of one yields null,
        // and the callers use the result without checking, so the sample faction must have a
        // second member.
        for (const std::string& id : AllianceManager::Instance()->PlayerAlliance->MemberIds)
            if (id != PlayerInfoScript::Player().ID) return AllianceManager::Instance()->GetAllianceUserData(id);
        return nullptr;
    }
    void AskAgain()
    {
        // Sends the request, lets the server settle, and then gives the screen three seconds to
        // show the answer, so a caller may check or tap right afterwards.
        Multiplayer::GetFactionQuests()->Execute();
        server.Settle();
        Seconds(3);
    }
};

TEST_F(FactionQuestsTest, PayThePlayerForHisDay)
{
    const char *const claim = "Solo/Rows/Quest(Clone)/Claim", *const grand = "Solo/Prize/Claim";
    for (const auto& [quest, progress] : {std::pair("EarnFactionCurrency", 100), {"SpendFactionCurrency", 60}, {"ClaimFinalDailyBag", 1}})
        SetProgress("solo", quest, progress);
    AskAgain();
    Home().FocusOnSoloQuest();
    Seconds(0.5);
    Picture("faction-quests");
    const int before = Coins();
    // Both failures are used up by the one tap below: the first by the tap's own request, the
    // second by the automatic repeat. The Ok in the loop then sends the third request, which gets
    // through.
    server.Fail("ic_syndicate/claim_solo_quest_reward/", Fault::Closed, 2);
    Tap(claim);
    Seconds(3);
    EXPECT_EQ(TopScreen(), kHome); // nothing is shown that has not been paid
    EXPECT_EQ(Coins(), before);
    // These are running totals, not single payments: the three quests pay 40, 40 and 60 in the
    // order in which they are claimed. The first round answers the failed claim with Ok, the other
    // two tap Claim on the next row. The grand prize has to stay hidden until all three are done,
    // which is why it is checked at the start of each round.
    for (const int reward : {40, 80, 140}) {
        EXPECT_FALSE(IsShown(grand));
        Tap(reward == 40 ? "Ok" : claim); // it asks once more by itself
        ASSERT_TRUE(Reaches(kReward));
        Tap("Panel/Buttons/Done");
        Seconds(3);
        EXPECT_EQ(Coins(), before + reward);
    }
    EXPECT_FALSE(IsShown(claim));
    const int bags = PlayerInfoScript::Resources().GetCurrencyAmount("GymBagToken");
    server.Fail("ic_syndicate/claim_solo_quest_reward_all/", Fault::Cut, 1); // the player has the reward, but does not know it
    Tap(grand);
    Seconds(5);
    Tap("Ok");
    ASSERT_TRUE(Reaches(kReward));
    Tap("Panel/Buttons/Done");
    Seconds(1);
    EXPECT_FALSE(IsShown(grand));
    EXPECT_TRUE(IsShown("Solo/Completed"));
    server.Settle();
    // The claim reaches the server twice, once with its answer cut off and once after Ok, yet it
    // may pay only once. With 3 bags before, the server has to hold 5 now and not 7. The server's
    // own record is read because the client's count could hide a double payment.
    EXPECT_EQ(server.Player()["currencies"]["GymBagToken"].To<int>(), bags + 2);
    Picture("faction-quests-done");
}

TEST_F(FactionQuestsTest, PointAtTheOutingsThatEarnCoins)
{
    const Ref<SceneObject> outings = FindObject("Missions/Outings");
    const float height = outings->GetTransform().GetLocalPosition().y;
    Press("Solo/Rows/Quest(Clone)/Go");
    // The list must visibly move within three seconds and be back a second later. The comparison
    // below is exact, so the movement has to end by restoring the stored height; a rounding
    // remainder would fail it.
    EXPECT_TRUE(Until([&] { return outings->GetTransform().GetLocalPosition().y != height; }, 3)) << "nothing would seem to happen";
    Seconds(1);
    EXPECT_EQ(outings->GetTransform().GetLocalPosition().y, height);
    Home().GetComponentsBelow<SoloFactionTile_R47>().back()->OnclickButtonGo(); // the last present of the day's missions
    EXPECT_TRUE(Reaches("frontEnd_league_hub_screen", 20));
}

// Nobody has claimed anything when the day ends, and with it the quests of all.
TEST_F(FactionQuestsTest, MailWhatWasLeft)
{
    server.Change([](Value& player) {
        // Works as a handle on the player's own quests: the Set calls through it are meant to
        // change the record on the server, although the variable itself is const.
        const Value kept = player["faction_quests"];
        for (const auto& [quest, progress] :
            {std::pair("EarnFactionCurrency", 100), {"SpendFactionCurrency", 60}, {"ClaimFinalDailyBag", 1}})
            kept["solo"].Set(quest, progress);
        for (const Value& quest : SampleContent().Table("FactionGroupQuests").List()) kept["done"].Set(quest["ID"].Text(), 99999);
        // Moves the stored day and period into the past, so the next request finds both over and
        // has to settle what was left unclaimed.
        kept.Set("day", 1);
        kept.Set("period", kept["period"].To<int64_t>() - kSecondsPerDay);
    });
    AskAgain();
    const ValueList prizes = MailedPrizes(server, "!!LEFT_MAIL");
    // Lower bounds, since one mailed prize may hold more of an item than the solo quests alone
    // would give. One prize that reaches the amount is enough.
    for (const Portion& least : {Portion("R47_FactionCurrency", 40 + 60), Portion("GymBagToken", 2)})
        EXPECT_TRUE(prizes.Any([&](const Value& prize) {
            const Portion sum(prize.Text());
            return sum.item == least.item && sum.amount >= least.amount;
        })) << least.item;
    EXPECT_GT(prizes.size(), 2u) << "and the faction's presents";
    AskAgain();
    // The second request finds the same old day already settled. More mail here would mean that
    // leftovers are paid again with each request.
    EXPECT_EQ(MailedPrizes(server, "!!LEFT_MAIL").size(), prizes.size());
}

// What a faction needs for its next tier is won in contests as well, and one of those is always on.
TEST_F(FactionQuestsTest, LeadToWhatTheNextTierTakes)
{
    constexpr int kEpic = 2;
    Open("frontEnd_faction_tier_r47");
    Open("frontEnd_faction_items_redirect", {{"selectedItem", kEpic}, {"allianceData", AllianceManager::Instance()->PlayerAlliance}});
    Picture("faction-items-epic");
    for (int press = 0; press < 2; ++press) Press("ItemPlace(Clone)/Go");
    EXPECT_TRUE(Reaches("frontEnd_rbe_event_list"));
}

// What the game announces for a new level lies in the shop.
TEST_F(FactionQuestsTest, RaiseTheFactionAndStockItsShop)
{
    // Has to stay just under what the sample tables ask for the next level: the refresh alone must
    // not raise the faction, but the reward of a single solo quest must. Changing those tables may
    // call for another number here.
    server.Change([&](Value& player) { player["faction"].Set("syndicate_xp", 16999); });
    SetProgress("solo", "EarnFactionCurrency", 100);
    AskAgain();
    Home().FocusOnSoloQuest();
    Seconds(0.5);
    Tap("Solo/Rows/Quest(Clone)/Claim");
    ASSERT_TRUE(Reaches(kReward));
    Tap("Panel/Buttons/Done");
    ASSERT_TRUE(Reaches("frontEnd_faction_level_up", 20)) << "at once, not on the next visit";
    Picture("faction-grown");
    constexpr int kCoins = 5;
    const auto& shelf = FactionManager::Instance()->PlayerFaction->PlayerFactionMerchStoreData.listMerchStorePersonalItemData;
    // Several things on the shelf can share one ID, so they are counted instead of looked up. Two
    // or more must be there once the new level is reached.
    EXPECT_GE(std::ranges::count_if(shelf, [](const auto& thing) { return thing->ID == kCoins; }), 2);
}

TEST_F(FactionQuestsTest, FillTheBarTogether)
{
    Home().FocusOnGroupQuest();
    Seconds(0.5);
    for (const char* quest : {"HealMembers", "LevelUpSS"}) SetProgress("done", quest, 100000);
    AskAgain();
    // This pointer is read again after the claim, when isClaimed must be true on it. The claim
    // therefore has to update the quest in place and not put a new object in the list.
    const Ptr<GroupFactionQuest> quest = Group().GetQuestByIndex(0);
    ASSERT_TRUE(quest->IsClaimable());
    EXPECT_FALSE(quest->HasProgressChange()); // it was seen on the page
    const int before = Group().Milestone()->currentPoint;
    Tap("Tiles/Quest(Clone)");
    Seconds(3);
    EXPECT_EQ(Group().Milestone()->currentPoint, before + quest->groupPointReward);
    EXPECT_TRUE(quest->isClaimed);
    Picture("faction-quests-group");
    Tap("Tiles/Quest(Clone)"); // the one that is claimed now, with the other somewhere behind it: what the mates have done goes by the week
    ASSERT_EQ(TopScreen(), "frontEnd_GroupFactionQuestContribution_r47");
    Picture("faction-quest-who");
    EXPECT_FALSE(IsShown("Foot/Buttons/Claim"));
    // Goes on until a quest with a Claim button appears, at most one step fewer than there are
    // quests. With five quests that is four taps, enough to see each of the others once, and the
    // loop ends even if none can be claimed.
    for (int quests = Group().availableQuests.Count(); quests > 1 && !IsShown("Foot/Buttons/Claim"); --quests) Tap("Steps/Next");
    Tap("Foot/Buttons/Claim");
    EXPECT_FALSE(IsShown("Foot/Buttons/Claim"));
    Tap("Steps/Next");
    Tap("Filter/Order");
    Picture("faction-quest-order");
    GoBack();
    if (TopScreen() != kHome) GoBack(); // the menu was open
    Seconds(3);
    ASSERT_TRUE(Group().Milestone()->milestoneData[0]->isCompleted);
    // A copy, so the item and quantity can still be compared after the claim and whatever it does
    // to the milestone list.
    const GroupFactionQuestRewardEntry coins = Group().Milestone()->milestoneData[0]->rewards[0];
    const int64_t owned = PlayerInfoScript::Resources().GetCurrencyAmount(coins.ItemID);
    EXPECT_GT(coins.Quantity, 1500) << "more than in the first tier";
    Tap("Active/Road/1");
    ASSERT_TRUE(Reaches(kReward));
    Tap("Panel/Buttons/Done");
    EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount(coins.ItemID), owned + coins.Quantity);
    EXPECT_TRUE(Group().Milestone()->milestoneData[0]->isClaimed);
    AskAgain();
    // Checked again after a refresh, since the mark set on the spot could be the client's alone.
    // Here it has to come back from the server.
    EXPECT_TRUE(Group().Milestone()->milestoneData[0]->isClaimed);
}

TEST_F(FactionQuestsTest, NudgeWhoHasDoneNothing)
{
    const std::string path = "ic_syndicate/send_nudge/";
    const Ptr<AllianceUserData> mate = Mate();
    FactionNudgePopupController_R47::Open(mate);
    Settle();
    ASSERT_EQ(TopScreen(), "frontEnd_faction_nudge_r47");
    Picture("nudge");
    Tap("Buttons/Send"); // without a word
    EXPECT_EQ(TopScreen(), "frontEnd_faction_nudge_warning_r47");
    Picture("nudge-warning");
    GoBack();
    FindObject("Content/Subject")->GetComponent<InputField>()->SetText("Wake up");
    FindObject("Content/Message")->GetComponent<InputField>()->SetText("There is cake.");
    Tap("Buttons/Send");
    Seconds(2);
    EXPECT_EQ(TopScreen(), kHome);
    // The attempt with empty fields must not have reached the server, so the total over both taps
    // of Send is one.
    EXPECT_EQ(server.CountRequests(path), 1);
    EXPECT_TRUE(FactionNudgePopupController_R47::IsResting(mate->NudgeCountdown));
    FactionNudgePopupController_R47::Open(mate);
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_faction_nudge_warning_r47");
    Picture("nudge-rests");
    GoBack();
    // A nudge about a contest has a countdown of its own. It goes through here although
    // NudgeCountdown of the same mate is already running, and it sets RbeNudgeCountdown instead.
    Open("frontEnd_contextual_nudge_r47", {{"ContextualNudgeScreen", mate->Id}, {"ContextualNudgeReceiver", mate->Name}});
    Picture("nudge-contest");
    Tap("Buttons/Send");
    Seconds(2);
    EXPECT_EQ(TopScreen(), kHome);
    EXPECT_TRUE(FactionNudgePopupController_R47::IsResting(mate->RbeNudgeCountdown));

    Open("frontEnd_faction_nudge_r47", {{"FactionData", AllianceManager::Instance()->PlayerAlliance}});
    Tap("Tabs/Some");
    FindObject("Content/Subject")->GetComponent<InputField>()->SetText("All hands");
    FindObject("Content/Message")->GetComponent<InputField>()->SetText("Quests!");
    Picture("nudge-some");
    Tap("Buttons/Choose");
    ASSERT_EQ(TopScreen(), "frontEnd_faction_nudge_select_r47");
    Tap("frontEnd_faction_nudge_select_r47(Clone)/Column/Body/List");
    Picture("nudge-select");
}

TEST_F(FactionQuestsTest, ABellRingsUntilTheMemberHasBeenCalled)
{
    using Row = FactionFeudMemberTileScript;
    // With this set, the click on the bell is expected to send the nudge directly: the test taps
    // no Send button in between.
    Preferences::SetInt("NotShowFFContextual", 1);
    const std::string& faction = AllianceManager::Instance()->PlayerAlliance->ID;
    // The row is built from its template beneath the home screen and filled by hand, so the bell
    // can be tried without any feud going on.
    const Ref<Row> row = Instantiate(Template::Load("Prefabs/Factions/FeudMemberRank"), &Home().GetObject())->GetComponent<Row>();
    row->PopulateLeaderboard(FactionFeudLeaderboardMemberEntryData::Of(*Mate(), faction, "Own"));
    const Ref<SceneObject> bell = &row->nudgeBell->GetObject();
    ASSERT_TRUE(bell->IsActive());
    row->OnClickNudge();
    EXPECT_TRUE(Until([&] { return bell->GetTransform().GetLocalEulerAngles().z != 0; }, 1));
    Seconds(3);
    // The swing has to end exactly upright. The faded bell below is what tells the player that
    // this mate cannot be called again yet.
    EXPECT_EQ(bell->GetTransform().GetLocalEulerAngles().z, 0);
    EXPECT_LT(bell->GetComponent<CanvasGroup>()->GetAlpha(), 1); // he rests
    row->OnClickNudge();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_faction_nudge_warning_r47");
    // The second click ends in the warning and sends nothing, so the count is still that of the
    // first.
    EXPECT_EQ(server.CountRequests("ic_syndicate/send_nudge/"), 1);
}

TEST_F(FactionQuestsTest, BringNewLevels)
{
    Tap("Figures/Level");
    ASSERT_EQ(TopScreen(), "frontEnd_faction_tier_r47");
    Picture("faction-levels");
    Tap("Items/Rare");
    EXPECT_EQ(TopScreen(), "frontEnd_faction_items_redirect");
    Picture("faction-items");
    // Two steps back, as the items were opened on top of the tiers. The popups that follow are
    // then opened straight on the home screen, and closing them must lead back to it.
    GoBack();
    GoBack();
    Open("frontEnd_faction_level_up");
    Picture("faction-level-up");
    Tap("Buttons/Continue");
    EXPECT_EQ(TopScreen(), kHome);
    Open("frontEnd_HealthyFactionPopup_r43");
    Picture("faction-healthy");
    GoBack();
    EXPECT_EQ(TopScreen(), kHome);
}

} // namespace
