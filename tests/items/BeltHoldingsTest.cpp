/*
 * Feeds server messages and data about belts and runes to the running game and checks what its
 * manager holds, when it asks for everything again, and when it distrusts its local cache. SetUp
 * fetches the holdings first, so each test starts from a known state. Announce brings in messages
 * as if the server had sent them, while the later tests call the manager directly or move the
 * times kept in Preferences.
 */
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/EquipmentRequests.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/ToastController.h"

// What the server says of belts and runes, and what the game keeps of that until the next start.
class BeltHoldings : public HomeSuite {
public:
    void SetUp() override
    {
        HomeSuite::SetUp();
        Multiplayer::GetBeltRuneData()->Execute();
        // The request is answered later, so the wait is for one known rune. If it never comes, the
        // failed ASSERT in SetUp keeps the test body from running.
        ASSERT_TRUE(Until([] { return Owned().runeDict.Contains("rune-1"); }, 20));
        Settle();
    }
    static BeltRuneManager_R39& Owned() { return *BeltRuneManager_R39::GetBeltRuneManager(); }
    static LKPlayerData& Player() { return PlayerInfoScript::Player(); }
    // Counts all fetches so far, the one from SetUp included, so tests compare the number before
    // and after.
    int Fetches() { return server.CountRequests("lk_belt_rune/get_belt_rune_by_user_id/"); }
};

TEST_F(BeltHoldings, ARefusalSaysWhyAndChangesNothing)
{
    // The rune is kept as plain data, so that a change to the item itself would show in the
    // comparison at the end.
    const Value before = Owned().GetRuneItem("rune-1")->SerializeDataToDict();
    // The message type and the code together decide the toast; -39024 gives the same text under
    // three types.
    const struct {
        int type, code;
        const char* toast;
    } cases[] = {
        {39011, -39012, "!!R39_RESTRICTION_NOT_PASS"},
        {39011, -39022, "!!R39_RUNE_NOT_AVAILABLE"},
        {39011, -39015, "!!R39_REINFORCE_STRAP_TO_UNLOCK_SLOT"},
        {39011, -39024, "!!R39_ERROR_MSG_DEF_TEAM_LOCKED"},
        {39012, -39017, "!!R39_RUNE_EQUIPED_BELT_INCORRECT_SLOT"},
        {39012, -39016, "!!R39_RUNE_STILL_FREE"},
        {39002, -39024, "!!R39_ERROR_MSG_DEF_TEAM_LOCKED"},
        {39005, -39024, "!!R39_ERROR_MSG_DEF_TEAM_LOCKED"},
    };
    for (const auto& c : cases) {
        Announce(
            "[" + std::to_string(c.type) + ", " + std::to_string(c.code) + R"(, {"RuneWillEquip": "rune-1", "BeltWillEquip": "belt-1"}])");
        const std::string text = ZQXLocalization::Get(c.toast);
        EXPECT_TRUE(Until([&] { return ToastController::Instance()->description->GetText() == text; }, 20)) << c.type << " " << c.code;
    }
    EXPECT_EQ(Owned().GetRuneItem("rune-1")->SerializeDataToDict(), before);
}

// The stamp says which state of the holdings the server has; who has missed one asks for all of it.
TEST_F(BeltHoldings, AMissedChangeIsFetched)
{
    const int64_t known = BeltRuneManager_R39::LocalLastUpdatedTime();
    ASSERT_GT(known, 0);
    const struct {
        std::string news;
        bool isFetched;
    } cases[] = {
        {R"("PreviousLastUpdated": )" + std::to_string(known), false},
        {R"("PreviousLastUpdated": )" + std::to_string(known + 5), true},
        {R"("ForceUpdate": true)", true},
        {R"("ForceUpdate": false)", false},
    };
    for (const auto& c : cases) {
        const int before = Fetches();
        // The new stamp is the known one in each case, so the stored stamp stays the same and no
        // case depends on the one before it.
        Announce(R"([39010, 0, {"BeltRuneLastUpdated": )" + std::to_string(known) + ", " + c.news + "}]");
        Seconds(2);
        EXPECT_EQ(Fetches() - before, int(c.isFetched)) << c.news;
        EXPECT_EQ(Player().BR_LastedUpdateTime, known);
        EXPECT_FALSE(Owned().LocalCacheNeedUpdated());
    }
}

TEST_F(BeltHoldings, ABeltThatCannotBeReadIsAskedForAgain)
{
    // The second belt lacks its Group and cannot be read. The skill rune comes from a generator
    // that does not exist, so it is left out as well and one rune remains.
    const Value all = Json::Parse(R"({"belts": [{"ID": "good", "Slots": {}, "Group": []}, {"ID": "bad", "Slots": {}}],
        "runes": [{"ID": "one", "SlotID": "1"}], "skill_runes": [{"ID": "gone", "Type": 3, "GeneratorID": "Nobody"}],
        "inv_ext": {"belt_ext": 3, "rune_ext": 4}})");
    // Has to be announced before the update, which reports the unreadable belt as an error.
    ExpectError("a belt");
    Owned().UpdateData(all, /*updateLocalCache=*/true, /*isFromServer=*/true);
    EXPECT_EQ(Owned().allBelts.Count(), 1);
    EXPECT_EQ(Owned().runeDict.Count(), 1);
    // The extension of 3 is added to the base limit and does not replace it.
    EXPECT_EQ(Owned().beltInventorySlot(), MiscParams::Instance().BaseBeltInventoryLimit + 3);
    EXPECT_TRUE(Owned().LocalCacheNeedUpdated());
    Owned().UpdateLocalCacheAfterUpdatingBR();
    EXPECT_TRUE(Owned().LocalCacheNeedUpdated()) << "a later change doesn't make the rest complete";
    // Either the incomplete cache is not loaded at all, or it is loaded without the bad belt.
    EXPECT_FALSE(Owned().LoadDataFromLocalCache() && Owned().allBelts.Contains("bad"));
}

// All of it is fetched now and then, but not by all players in the same minute.
TEST_F(BeltHoldings, AnOldFetchIsRepeatedAtAMomentOfItsOwn)
{
    const char* key = "EstimateTimeInSecondsToForceUpdateLocalBeltRune";
    const int64_t now = TFUtils::EpochTime();
    // Eight days is old enough for a new fetch. The first question still says no, but it picks a
    // moment between 1 and 99 minutes ahead and stores it.
    Preferences::SetText("BR_Latest_Get_Data_Time", std::to_string(now - 8 * 86400));
    EXPECT_FALSE(Owned().LocalCacheNeedUpdated());
    // The default of -1 lies outside the range, so a moment that was never stored fails the check.
    const int64_t moment = Preferences::GetInt(key, -1);
    EXPECT_TRUE(moment >= now + 60 && moment <= now + 99 * 60) << moment - now;
    // Moving the moment into the past stands for waiting until it has come.
    Preferences::SetInt(key, int(now - 1));
    EXPECT_TRUE(Owned().LocalCacheNeedUpdated());
    // The moment is used up and put back to -1. The default is 0 here, so a missing key would not
    // pass for it.
    EXPECT_EQ(Preferences::GetInt(key, 0), -1);
}
