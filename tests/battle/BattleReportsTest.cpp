/*
 * Drives the static analytics classes as a battle or a loading ring would, and checks which events
 * come out of AnalyticsPackage with which fields. The fixture listens to the package and keeps
 * what it hears in order of arrival, so a test acts first and then looks an event up by name. The
 * battle's numbers gather in one shared record behind BattleRecord::Current(): setting the
 * parameters starts it, and sending the report closes it. A test that sends nothing has to drop
 * the record itself.
 */
#include "battle/BattleReports.h"
#include "analytics/BattleDataTrack.h"
#include "analytics/LKAnalyticsManager.h"
#include "analytics/RedRingTrackerManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/BattleRecord.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"
#include "sdk/AnalyticsPackage.h"
#include "tests/app/HomeFixture.h"

class BattleReports : public HomeSuite {
public:
    BattleReports() { AnalyticsPackage::onEvent += m_listener; }
    // The event is static and outlives the fixture, while the listener captures this; left in
    // place, it would write into a dead object at the next event.
    ~BattleReports() override { AnalyticsPackage::onEvent -= m_listener; }
    void Note(const std::string& name, const Value& fields)
    {
        if (name != "response_network") events.Add({name, fields});
    }
    const Value* Find(std::string_view name) const
    {
        // The first event of that name wins, which is why the tests clear the list between phases.
        // The pointer leads into events, so it must be fetched again after a clear or a new event.
        for (const auto& [event, fields] : events)
            if (event == name) return &fields;
        return nullptr;
    }
    List<std::pair<std::string, Value>> events;

private:
    const Callback<const std::string&, const Value&> m_listener = [this](
                                                                      const std::string& name, const Value& fields) { Note(name, fields); };
};

TEST_F(BattleReports, TellTheWholeBattleOnce)
{
    LKAnalyticsManager::SetParametersForBattleDataTrack(300);
    LKAnalyticsManager::AddBattlePlayerMovesUsed();
    LKAnalyticsManager::AddBattleConsumableUsed(3); // no such place
    LKAnalyticsManager::OnResurrect();
    // Find gives the first "battle" there is, so the checks of outcome and stars below would also
    // fail if this call had already told the battle as anything but a win with three stars.
    LKAnalyticsManager::SendBattleDataTrack({.rewardType = "loot_box"}); // nothing was in it
    EXPECT_FALSE(Find("battle_rewards"));
    LKAnalyticsManager::SendBattleDataTrack({.isVictory = true, .stars = 3});
    const Value* battle = Find("battle");
    ASSERT_TRUE(battle);
    const std::pair<const char*, Value> fields[] = {{"battle_type", "PvE"}, {"outcome", "Win"}, {"stars", 3}, {"abilities_used", 1},
        {"times_revived", 1}, {"opponent_power_rating", 300}, {"consumable_1", "UnEquip"}, {"ss_1_health_end", 1}};
    for (const auto& [key, value] : fields) EXPECT_EQ((*battle)[key].To<std::string>(), value.To<std::string>()) << key;
    EXPECT_FALSE((*battle)["ss_1_id"].Text().empty());
    EXPECT_FALSE(BattleRecord::Current().IsOpen());
    events.clear();
    LKAnalyticsManager::TrySendAutoLoss();
    EXPECT_FALSE(Find("battle")) << "it has been told";
}

// The battle's own server tells the health of all, and with it the record begins anew.
TEST_F(BattleReports, KeepWhatOnlyTheStartKnew)
{
    LKAnalyticsManager::SetParametersForBattleDataTrack(300);
    BattleRecord::Current().Set("opponent_perk_1_id", "Flag_Towel");
    // Moving the start back stands in for seven seconds of loading. The real time that passes
    // comes on top, hence the check for at least 7.
    BattleRecord::Current().loadingStartTime -= 7;
    LKAnalyticsManager::RenewParametersForBattleDataTrack(42);
    LKAnalyticsManager::SetLoadingTimeParametersForBattleDataTrack();
    LKAnalyticsManager::SetBattleDurationForBattleDataTrack(); // it has ended before the entrance was over
    const std::pair<const char*, Value> fields[] = {
        {"opponent_power_rating", 300}, {"opponent_perk_1_id", "Flag_Towel"}, {"opponent_ss_1_health_start", 42}, {"duration", -1}};
    for (const auto& [key, value] : fields) EXPECT_EQ(BattleRecord::Current().Text(key), value.To<std::string>()) << key;
    EXPECT_GE(BattleRecord::Current().fields["load_time"].To<int>(), 7);
    // Nothing was sent here, so the shared record would still be open for the next test.
    BattleRecord::Current().Drop();
}

TEST_F(BattleReports, OfAGameThatDiedTellADefeat)
{
    const struct {
        const char* outcome;
        bool isNewProcess; // else the game has only been loaded anew
    } cases[] = {{"", true}, {"Win", true}, {"", false}};
    for (const auto& [outcome, isNewProcess] : cases) {
        LKAnalyticsManager::SetParametersForBattleDataTrack(-1);
        if (*outcome) LKAnalyticsManager::SetWinForBattleDataTrack(true);
        // Only the fields in memory are emptied, as after a restart. The second case still expects
        // "Win", so the outcome has to survive outside of them.
        if (isNewProcess) BattleRecord::Current().fields = {};
        events.clear();
        LKAnalyticsManager::TrySendAutoLoss();
        ASSERT_TRUE(Find("battle"));
        EXPECT_EQ((*Find("battle"))["outcome"].Text(), *outcome ? "Win" : "Lose");
        EXPECT_EQ((*Find("battle"))["stars"].To<int>(), 0);
        EXPECT_TRUE(Find("battle")->Contains("elo_end")) << "as of any other battle";
    }
}

TEST_F(BattleReports, CountWaitsBehindTheRing)
{
    using Ring = RedRingTrackerManager;
    const auto show = [] {
        Ring::OnShowRedRing();
        Ring::OnHideRedRing();
    };
    Ring::FrequencyRegister("a screen", "too often", 10, 3);
    Ring::TimeRegister("a screen", "too long", 15);
    // The rings show at 0, 6 and 11 seconds, and the third is too late for a window of 10. One
    // more at 12 makes three since second 6, and that is reported.
    for (const float wait : {0, 6, 5}) Seconds(wait), show();
    EXPECT_FALSE(Find("red_ring_continuously")) << "three within eleven seconds";
    Seconds(1);
    show();
    ASSERT_TRUE(Find("red_ring_continuously"));
    EXPECT_EQ((*Find("red_ring_continuously"))["trigger_location"].Text(), "too often");
    events.clear();
    Ring::OnShowRedRing();
    Seconds(16);
    Ring::OnHideRedRing();
    ASSERT_TRUE(Find("red_ring_continuously"));
    EXPECT_EQ((*Find("red_ring_continuously"))["trigger_location"].Text(), "too long");
    // Registrations are static and held by screen and type, so both have to go, or they would
    // watch the rings of later tests.
    for (const RedRingTrackerType type : {RedRingTrackerType::Time, RedRingTrackerType::Frequency}) Ring::UnRegister("a screen", type);
}
