/*
 * Starts the game against a local server and compares what the client has read with the sample
 * player. The earlier tests look at the loaded roster and at how it follows requests: the server
 * changes its player, the answer updates the client, and the test reads the result through
 * Resources(). The later ones damage the player before the start scene loads, refuse the roster
 * once, or hand in a login answer directly. The player is read while loading, so damage meant for
 * that reading has to be in place before the scene starts.
 */
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "net/ICMultiplayer.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/SuperstarEvents.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/Game.h"
#include "ui/popups/SimplePopupController.h"

// The sample player as the local server sends it.

static LKResourceData& Resources() { return PlayerInfoScript::Resources(); }
// Asks the roster afresh at each call. An evolution puts a new object in the place of the old one,
// so a pointer kept from before a request may show a superstar that is no longer in the roster.
static Ptr<WrestlerItem> Owned(std::string_view group) { return Resources().GetWrestlerFromGroupId(group); }

// For a test that has to prepare the server before the player is loaded. It returns nothing
// because a failing ASSERT_TRUE leaves its function with a plain return.
static void Start(Game& game)
{
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(game.ReachesFrontEnd());
    game.Run(1);
}

// The figures are worked out on paper from the sample tables. For SS_104, at level 6 of 30 and evolved by one star:
//     progress 5/29 = 0.172414, curve 2^0.172414 - 1 = 0.126943, growth half way between them = 0.149678
//     health   1973 + ceil(1.03 * 0.149678 * (3288 - 1973) = 202.7)  = 2176
//     talent   131 + floor(1.03 * 0.149678 * (350 - 131) = 33.8) + moves (20 + 10 + 10) + 414 = 618
//     Jaw Jab  at level 2 of 15: 240 + floor(1200 / 14 = 85.7) = 325
//     price    400 * 6^2 from the sixth rung = 14400
// The growth of SS_101 (level 9 of 25) is 0.296627, that of SS_122 (3 of 20, evolved) 0.090477; SS_117 is at its first level and
// SS_152 at its last.
TEST(Arrival, TheSamplePlayersSuperstarsHaveTheirFigures)
{
    Game game("front end");
    game.Run(1);
    // The counts are compared first: a record that was dropped on the way would otherwise go
    // unnoticed unless it is looked up below.
    ASSERT_EQ(Resources().Wrestlers.Count(), game.server.Player()["superstars"].Count());
    // The other prices follow the same rule as the sum above: 10000, 6400, 400 and 1600 are 400
    // times the squares of 5, 4, 1 and 2. The move is an index into AbilitySet, so 0 is the first
    // one.
    const struct {
        const char* group;
        int level, health, talent;
        int64_t evolutionPrice;
        size_t move;
        const char* text;
    } cases[] = {
        {"SS_104", 6, 2164, 623, 14400, 0, "Deals 325 damage. 2 random gems become Strike gems. Each hits 45 harder."},
        {"SS_101", 9, 2020, 637, 10000, 1, "Deals 150 damage and turns 3 red gems grey."},
        {"SS_122", 3, 1526, 606, 6400, 2, "Deals 420 damage and goes straight for the pin."},
        {"SS_117", 1, 900, 504, 400, 1,
            "Deals 180 damage and holds the opponent for 3 turns at most. Each hurts by 40, until all 4 marked gems are broken."},
        {"SS_152", 10, 1755, 641, 1600, 1, "Deals 298 damage and destroys 4 grey gems."},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.group);
        const Ptr<WrestlerItem> superstar = Owned(c.group);
        ASSERT_TRUE(superstar);
        EXPECT_EQ(superstar->Level(), c.level);
        EXPECT_EQ(superstar->GetCurrentHP(), c.health);
        EXPECT_EQ(superstar->Talent(), c.talent);
        // The price is asked for with one star less than the row has, so a single star becomes
        // index 0.
        EXPECT_EQ(EvoParams::Instance().EvoCostInSoftCurrency(superstar->Form->Rarity() - 1, superstar->Form->Tier()), c.evolutionPrice);
        EXPECT_EQ(superstar->AbilitySet[c.move]->GetParsedDescription(), c.text);
    }

    const Ptr<WrestlerItem> soup = Owned("SS_104");
    // The list has five places however many are taken, and a free one is an empty string. The next
    // line checks the same bond from the trainer's side.
    EXPECT_EQ(soup->GetTrainerIDs(), (List<std::string>{"SS_1071B", "SS_1081B", "", "", ""}));
    EXPECT_EQ(Owned("SS_107")->GetTrainee(), soup);
    EXPECT_EQ(soup->EquipedSkinVisual->ID, "Pyjamas_104");
    EXPECT_EQ(Resources().Skins.Count(), 4);
    EXPECT_EQ(Resources().GetPosterCount(PosterDataManager::Instance().GetData("Poster_1411B")), 2);
    EXPECT_EQ(Resources().SoftCurrency(), 50000);
    EXPECT_EQ(Resources().Color_TP_Pools.Get("Red"), 120);
    EXPECT_EQ(ShardDataManager::GetShardAmount("Shard_131"), 40);
}

TEST(Arrival, WhatTheServerDoesToSuperstarsShowsInTheRoster)
{
    Game game("front end");
    game.Run(1); // the roster comes once more
    // Half a second of game time lets the answer come in and be applied before the roster is read
    // again.
    auto send = [&](const Ptr<TFServerOp>& request) {
        request->Execute();
        game.Run(0.5);
    };
    // Both events feed one list, which also fixes their order: the evolution, then the filled
    // star. It is compared with the superstars in the roster at that point, so the event must hand
    // over the new object and not the replaced one.
    List<Ptr<WrestlerItem>> announced;
    ICMultiplayerEvent::onEvoWrestler += [&](const Ptr<WrestlerItem>& superstar) { announced.Add(superstar); };
    ICMultiplayerEvent::onHollowStarFillUp += [&](const Ptr<WrestlerItem>& superstar) { announced.Add(superstar); };

    // The object from before the awakening. Its lineup mark has to move to the successor:
    // afterwards the new one carries it and this one has lost it.
    const Ptr<WrestlerItem> before = Owned("SS_152");
    ASSERT_TRUE(before->IsAwakeningAvailable());
    before->InFactionBossLineup = true;
    send(Multiplayer::EvoWrestler("SS_1521S"));
    EXPECT_EQ(Owned("SS_152")->Form->ID, "SS_1521G");
    EXPECT_TRUE(Owned("SS_152")->InFactionBossLineup);
    EXPECT_FALSE(before->InFactionBossLineup);
    // 1600 is the price that the first test expects for SS_152, which leaves 48400.
    EXPECT_EQ(Resources().SoftCurrency(), 50000 - 1600);

    ASSERT_EQ(Owned("SS_104")->MaxHollowStarCanFill(), 1);
    send(Multiplayer::HSF_FillUp("SS_1042G", "1"));
    EXPECT_FALSE(Owned("SS_104")->IsHasHollowRarity());
    EXPECT_EQ(Owned("SS_104")->TotalHSFCurrency(), 10);
    EXPECT_EQ(announced, (List<Ptr<WrestlerItem>>{Owned("SS_152"), Owned("SS_104")}));

    // The second argument counts the levels to gain: he stands at 1 in the sample, and 1 + 2 = 3.
    send(Multiplayer::LevelUpWrestler("SS_1171B", 2));
    EXPECT_EQ(Owned("SS_117")->Level(), 3);
    send(Multiplayer::WrestlerUpgradeMove("SS_1171B", "BearHug", 10, 6, 1));
    EXPECT_EQ(Owned("SS_117")->GetAbilityLevel("BearHug"), 2);
    EXPECT_EQ(Owned("SS_117")->GetAbilityXP("BearHug"), 1);
    EXPECT_EQ(Owned("SS_117")->GetAmountOfShard(), 14);
    EXPECT_EQ(Resources().Color_TP_Pools.Get("Red"), 110);
    // Puts the client out of step with the server by hand. The next request asks for far more than
    // the 110 left in the red pool and is refused, so the level of 2 has to come back with that
    // refusal.
    Owned("SS_117")->SetAbilityLevel("BearHug", 1);
    send(Multiplayer::WrestlerUpgradeMove("SS_1171B", "BearHug", 9999, 0, 1));
    EXPECT_EQ(Owned("SS_117")->GetAbilityLevel("BearHug"), 2) << "the refusal tells what the move has got";

    const int owned = Resources().Wrestlers.Count();
    send(Multiplayer::RecruitWrestler("Poster_1411B"));
    ASSERT_TRUE(Owned("SS_141"));
    game.server.Change([&](Value& player) { player["posters"].Set("Poster_1413B", 1); });
    send(Multiplayer::FuseWrestler("Poster_1413B"));
    // Fusing lifts the superstar just recruited to three stars and adds nobody, which is why the
    // count goes up by one and not by two.
    EXPECT_EQ(Owned("SS_141")->Form->Rarity(), 3);
    EXPECT_EQ(Resources().Wrestlers.Count(), owned + 1);

    // Plays the part of a page that locks the input while it waits. The refused request has to
    // bring up the popup and give this lock back, and the hollow star must stay unfilled.
    InputLock::Lock();
    game.server.Answer("lk_superstars/superstar/hollow/fill/", "[7016, -3025]");
    send(Multiplayer::HSF_FillUp("SS_1222B", "1"));
    EXPECT_TRUE(SimplePopupController::Instance()->IsActive());
    EXPECT_TRUE(game.Until([] { return !InputLock::IsLocked(); }));
    EXPECT_TRUE(Owned("SS_122")->IsHasHollowRarity());
}

TEST(Arrival, BadValuesCostThemselvesAlone)
{
    Game game;
    game.comparesPurse = false; // what is damaged can't be compared
    const Value player = game.server.Player();
    player["currencies"].Set("VSC", "plenty");
    // This one is no damage: it lies above 4294967295, the most that 32 bits hold, and must arrive
    // whole.
    player["currencies"].Set("MomentCoin", int64_t(5'000'000'000));
    player["posters"].Set("Poster_Nobody", 1);
    player.Set("tokens", 7);
    player.Set("rank_xp", "high");
    player["shards"].Set("Shard_Nobody", 3);
    // An unknown name, a value of the wrong kind and a good skin, so a single skin is left.
    player.Set("skins", ValueList{"Skin_Nobody", ValueMap(), "Pyjamas_101"});
    ValueList& superstars = player["superstars"].List();
    // These two entries are spoilt in place. The list keeps its length, and the roster must come
    // out shorter by exactly two.
    superstars[1].Set("ID", "SS_Nobody");
    superstars[2] = "no record";
    // IsMap comes first because one entry is now plain text and has no ID to look up. The value
    // found still refers to the record in the list, so setting its fields changes the player that
    // is sent.
    const Value soup = superstars.Find([](const Value& one) { return one.IsMap() && one["ID"].Text().starts_with("SS_SergeantSoup_"); });
    soup.Set("StartedTier", "Platinum");
    soup.Set("StartedRarity", 99);
    soup.Set("SkinID", "Skin_Unheard");
    soup.Set("BadgeLoadout", ValueList{"one", 2});
    // Damage inside a list must not shift what follows: this move and the first trainer leave an
    // empty place, while their neighbours keep their index.
    soup["InnateCards"][1].Set("ID", "NoSuchMove");
    soup["TrainerIDs"].List()[0] = "SS_NoTrainer";
    game.server.Change(player.Map());
    // Announced before the start, since the errors arise while the player is being read.
    for (const char* error :
        {"an amount of the server's", "user data, tokens", "user data, rank", "no table knows", "a superstar's record", "what is over"})
        game.ExpectError(error);
    Start(game);

    for (const char* skipped :
        {"Poster_Nobody", "Shard_Nobody", "Skin_Nobody", "SS_Nobody", "Platinum", "Skin_Unheard", "NoSuchMove", "SS_NoTrainer"})
        EXPECT_TRUE(game.Logged(skipped)) << skipped;
    EXPECT_EQ(Resources().HardCurrency(), 800);
    EXPECT_EQ(Resources().GetCurrencyAmount("MomentCoin"), 5'000'000'000);
    EXPECT_EQ(Resources().Color_TP_Pools.Get("Black"), 120);
    EXPECT_EQ(ShardDataManager::GetShardAmount("Shard_112"), 15);
    EXPECT_EQ(Resources().Skins.Count(), 1);
    EXPECT_EQ(Resources().Wrestlers.Count(), superstars.Count() - 2);
    const Ptr<WrestlerItem> read = Owned("SS_104");
    // Health with no factor for evolving: 0.149678 * (3288 - 1973) = 196.8, rounded up to 197,
    // which makes 2170.
    EXPECT_EQ(read->HP(), 1973 + 197) << "as if it had not evolved";
    EXPECT_TRUE(read->IsEquipedSkinVisualDefault());
    EXPECT_EQ(read->BadgeLoadout[1], 2);
    EXPECT_EQ(read->GetAbilityLevel("JawJab"), 2);
    EXPECT_FALSE(read->AbilitySet[1]);
    EXPECT_EQ(read->GetTrainerIDs(), (List<std::string>{"", "SS_1081B", "", "", ""}));
}

TEST(Arrival, ARefusedRosterCanBeAskedForAgain)
{
    Game game;
    const char* const path = "ic_multiplayer/superstars/get/";
    game.server.Answer(path, "[7004, -1]");
    SceneManager::Load("SpindleStartUpScene");
    // The instance is tested first because the popup may not exist yet while the start scene
    // loads.
    ASSERT_TRUE(game.Until([] { return SimplePopupController::Instance() && SimplePopupController::Instance()->IsActive(); }, 30));
    EXPECT_EQ(ShardDataManager::GetShardAmount("Shard_131"), 0) << "shards wait for the superstars";

    // The answer is exchanged before the click, which sends the request again. The roster is JSON
    // within JSON: the list is written to text, and that text is one value of the outer answer.
    game.server.Answer(path, Json::Write(ValueList{7004, 0, ValueMap{{"wrestler_data", Json::Write(game.server.Player()["superstars"])}}}));
    game.Run(1);
    SimplePopupController::Instance()->OnClickYes();
    EXPECT_TRUE(game.Until([] { return ShardDataManager::GetShardAmount("Shard_131") == 40; }, 30));
    EXPECT_EQ(Resources().Wrestlers.Count(), game.server.Player()["superstars"].Count());
}

TEST(Arrival, ADailyClaimOfLastYearIsNotTodays)
{
    Game game("front end");
    game.comparesPurse = false; // the login is made up
    const DateTime now = TFUtils::ServerTimeUtc();
    // Twelve months back normally gives the same day and month, so a comparison that left out the
    // year would take that claim for today's.
    for (const auto& [claimed, isToday] : {std::pair(now, true), {now.AddMonths(-12), false}, {now.AddDays(-1), false}}) {
        ValueList values{
            "{}", 0, "{}", "{}", ValueMap(), Value(), 0, ValueMap(), Value(), ValueMap{{"free_sbg_ltc_pull", "1"}}, Value(), Value()};
        // The values are read by position. Twelve stand before this one, so the claim has index
        // 12.
        values.Add(ValueMap{{"streak_days", 4}, {"last_claim_daily_ts", claimed.ToUnix()}});
        ICMultiplayer::Instance()->CallProcessGetUserDataWaitForBlueprint(values);
        game.Frames(2);
        EXPECT_EQ(PlayerInfoScript::State().isClaimedDaily, isToday);
        EXPECT_EQ(PlayerInfoScript::State().streak_days, 4);
    }
}
