/*
 * Hands server messages, written as JSON text, to ICMultiplayer and checks what they leave behind
 * in the player's resources, roster and currency timers. The tests send through Receive, which
 * lets a few frames pass before anything is compared. Within a test the state carries over from
 * one message to the next, so the order of the steps matters, and several checks are about what a
 * message must leave alone.
 */
#include "app/profile/LKPlayerData.h"
#include "gacha/boxes/SBGManager.h"
#include "items/CurrencyData.h"
#include "items/ItemEvents.h"
#include "net/ICMultiplayer.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/SuperstarFixture.h"

class PlayerMessages : public Superstars {
protected:
    PlayerMessages() { SceneObject::Make("hub").AddComponent<ICMultiplayer>(); }
    // The text is either one message, [kind, status, payload], or a list of such messages. A
    // failed ASSERT returns from this function alone, so the calling test would still go on to its
    // own checks.
    void Receive(const std::string& messages)
    {
        ASSERT_TRUE(ICMultiplayer::Instance()->UpdateMessagesHandler(messages));
        Frames(3);
    }
};

TEST_F(PlayerMessages, AmountsAreNewTotals)
{
    const Ptr<TokenData> token = TokenDataManager::Instance().GetData("Token_Red");
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData("Poster_1011B");
    // The expected numbers are running totals after each step, not changes. The rows also cover
    // odd input: a name without an amount is passed over, an amount below 0 becomes 0, a status of
    // -1 leaves 80 coins as they were, and 9000000000 tokens stop at INT32_MAX. The last row names
    // just HardCurrency and still takes SoftCurrency from 80 to 0, so that kind replaces the whole
    // set.
    const struct {
        const char* message;
        int64_t coins;
        int tokens, posters;
    } steps[] = {
        {R"([3010, 0, ["SoftCurrency", 5000000000, "HardCurrency"]])", 5'000'000'000, 0, 0},
        {R"([3011, 0, ["SoftCurrency", -4]])", 0, 0, 0},
        {R"([3015, 0, ["Unheard", 1, "SoftCurrency", 70]])", 70, 0, 0},
        {R"([3083, 0, ["SoftCurrency", 80]])", 80, 0, 0},
        {R"([3011, -1, ["SoftCurrency", 1]])", 80, 0, 0},
        {R"([3060, 0, ["Token_Nobody", 1, "Token_Red", 3]])", 80, 3, 0},
        {R"([3070, 0, "{\"Token_Red\": 9000000000}"])", 80, INT32_MAX, 0},
        {R"([3070, 0, "{\"Token_Red\": -2}"])", 80, 0, 0},
        {R"([3020, 0, ["Poster_1011B", 2]])", 80, 0, 2},
        {R"([3026, 0, "{\"Poster_1011B\": 0}"])", 80, 0, 0},
        {R"([3016, 0, "{\"HardCurrency\": 3}"])", 0, 0, 0},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.message);
        Receive(step.message);
        EXPECT_EQ(Resources().SoftCurrency(), step.coins);
        EXPECT_EQ(Resources().GetTokenCount(token), step.tokens);
        EXPECT_EQ(Resources().GetPosterCount(poster), step.posters);
    }
    EXPECT_TRUE(Resources().Posters.Contains(poster)) << "one that was set to 0 stays";

    // One batch of five. The last three have no check of their own, but the handler must still
    // accept the text as a whole.
    Receive(R"([[3028, 0, {"TP_Color_Red": 40}], [3050, 0, 1234], [3030, 0, [1, true]], [3012, 0, 0], [3012, 0, 0, "Pack_Nobody", "t1"]])");
    EXPECT_EQ(Resources().Color_TP_Pools.Get("Red"), 40);
    EXPECT_EQ(PlayerInfoScript::Player().RankXP(), 1234);
}

TEST_F(PlayerMessages, OnlyCurrenciesThatGrowRememberWhen)
{
    TableRows currencies("CurrencyDataManager", "CurrencyID,RegenType\nTickets,Time\nCoins,None\n");
    Receive(R"([3084, 0, {"Tickets": 1700000000, "Coins": 5, "Unheard": 6}])");
    const auto& last = PlayerInfoScript::Instance()->lastRegenCurrency;
    // Tickets has the RegenType Time, Coins has None and Unheard has no row, so one entry is left.
    ASSERT_EQ(last.size(), 1u);
    EXPECT_EQ(last.Get(CurrencyDataManager::Instance().GetData("Tickets")), DateTime::FromUnix(1'700'000'000));
    EXPECT_EQ(Resources().RegenerationCurrencyTimers.size(), 3u);
}

TEST_F(PlayerMessages, UpdatesThatWaitForAPullKeepTheirOrder)
{
    SBGManager& box = SceneObject::Make("box").AddComponent<SBGManager>();
    List<std::pair<bool, int64_t>> seen;
    // Notes the coins at the moment of the event, which shows whether an update was applied before
    // or after its neighbours.
    ICMultiplayerEvent::onProcessInventoryUpdate += [&](bool isPartial) { seen.Add({isPartial, Resources().SoftCurrency()}); };

    box.isInPullSequence = true;
    // Of the pair [900, -100] the first number is the new total.
    Receive(R"([9000, 0, {"Currency": {"SoftCurrency": [900, -100]}}])");
    Seconds(1);
    Receive(R"([9000, 0, {"Currency": {"SoftCurrency": 800}}])");
    Receive(R"([9001, 0, {"Currency": {"SoftCurrency": 700}}])");
    Seconds(1);
    EXPECT_TRUE(seen.empty());
    box.isInPullSequence = false; // the second update is the first to look again
    Seconds(2);
    // Each event sees its own amount, so the held updates are applied one by one. Kind 9000
    // reports a partial update and 9001 a full one.
    EXPECT_EQ(seen, (List<std::pair<bool, int64_t>>{{true, 900}, {true, 800}, {false, 700}}));
}

TEST_F(PlayerMessages, UpdatesFindTheirSuperstarByItsLongId)
{
    const Ptr<WrestlerItem> knuckles = Own("SS_1011S"), doctor = Own("SS_1021B");
    // A payload that is no list and an unknown ID are passed over without stopping the entry after
    // them. The long ID finds the item that is owned as SS_1011S.
    Receive(R"([[7002, 0, 0], [7002, 0, [{"ID": "SS_Nobody", "Xp": 1}, {"ID": "SS_KnucklesMcButter_1Star_Silver", "CurrentHP": 0}]]])");
    EXPECT_TRUE(knuckles->IsInjured());
    Receive(R"([7012, 0, [{"ID": "SS_KnucklesMcButter_1Star_Silver", "CurrentHP": 99999}]])");
    EXPECT_EQ(knuckles->GetCurrentHP(), knuckles->HP());

    Receive(R"([7009, 0, {"ID": "SS_1011S", "Loadout": ["PaperCut"]}])");
    EXPECT_EQ(knuckles->Loadout[0], "PaperCut");
    EXPECT_EQ(knuckles->AbilitySet[0], knuckles->InnateCards[0]) << "whoever asks for other moves has put them in place";

    // The ability is unknown, so the 5 points sent for the pool are not taken over either.
    Receive(R"([7008, 0, {"wrestler_id": "SS_1011S", "ability_id": "Unknown", "SS_TP_Pool": 5, "xp": 15, "Black": 5}])");
    EXPECT_EQ(knuckles->SS_TP_Pool, 0);
    Receive(R"([7003, 0, {"ID": "SS_1021B"}])");
    EXPECT_EQ(Resources().Wrestlers, List<Ptr<WrestlerItem>>{knuckles});

    // The second message has no payload and must not undo the first.
    Receive(R"([[49010, 0, {"SS_105": {}}], [49010, 0]])");
    EXPECT_TRUE(TrainerDataManager::Instance().MentorStats.Contains("SS_105"));
}

TEST_F(PlayerMessages, AnEvolutionIntoNobodyLeavesTheRoster)
{
    const Ptr<WrestlerItem> knuckles = Own("SS_1011S");
    ExpectError("SS_Nobody");
    // The three kinds keep the new ID in different places: at the top, under new_wrestler and
    // under wrestler.
    Receive(
        R"([[7005, 0, {"ID": "SS_Nobody"}], [7011, 0, {"new_wrestler": {"ID": "SS_Nobody"}}], [7016, 0, {"wrestler": {"ID": "SS_Nobody"}}]])");
    EXPECT_EQ(Resources().Wrestlers, List<Ptr<WrestlerItem>>{knuckles});
    Receive(R"([7005, 0, {"ID": "SS_1021S"}])");
    EXPECT_EQ(Resources().Wrestlers.Count(), 2) << "one that was not owned is added";
}
