#include "battle/rules/Enums.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/battle/BattleSocket.h"
#include "localserver/battle/Moves.h"
#include "localserver/Request.h"
#include "localserver/SampleContent.h"
#include "tests/support/TestRun.h"

using namespace BattleServer;

namespace {

std::vector<int> NumbersIn(const std::string& text)
{
    std::vector<int> numbers;
    for (const std::string& field : Split(text, ',')) numbers.push_back(std::atoi(field.c_str()));
    return numbers;
}

// What a game that only follows the steps believes to see. Every frame is checked on its way in.
class Watcher {
public:
    void See(const Frame& frame)
    {
        for (const BattleAction& action : frame.data.battleaction()) {
            ASSERT_GT(action.battlestep_size(), 0) << "the frame would end here";
            for (const int exit : action.exit()) ASSERT_LT(exit, action.battlestep_size());
            for (const BattleStep& step : action.battlestep()) {
                ASSERT_TRUE(IsDefined(Steps(step.step()))) << step.step();
                See(Steps(step.step()), NumbersIn(step.data()), step.data());
            }
        }
    }

    void SwapByHand(const std::string& data) { See(Steps::SwapBlocks, NumbersIn(data), data); }

    struct Gem {
        int color = 0, modifier = 0, hits = 2, owner = -1;
    };
    std::map<std::pair<int, int>, Gem> gems; // by column and row
    std::array<int, 2> health{};
    int turn = -1, turns = 0, facing = 0;
    std::map<Steps, int> counts;

private:
    Gem& At(int column, int row) { return gems[{column, row}]; }
    void See(Steps step, const std::vector<int>& data, const std::string& text)
    {
        ++counts[step];
        switch (step) {
        case Steps::FillBoard:
            ASSERT_EQ(data.size(), 64u);
            for (int i = 0; i < 64; ++i) At(i % 8, 7 - i / 8) = {data[size_t(i)]};
            break;
        case Steps::SwapBlocks:
        case Steps::DropBlocks:
            if (step == Steps::DropBlocks) ASSERT_EQ(At(data[2], data[3]).color, 0) << "a gem falls onto another: " << text;
            std::swap(At(data[0], data[1]), At(data[2], data[3]));
            break;
        case Steps::ShuffleBoard: std::swap(At(data[1], data[2]), At(data[3], data[4])); break;
        case Steps::DestroyBlock: {
            Gem& gem = At(data[0], data[1]);
            if (gem.modifier == int(GemModifier::Reinforced)) gem.modifier = 0;
            else if (gem.modifier != int(GemModifier::SuperCountdown) || --gem.hits == 0) gem = {};
            break;
        }
        case Steps::PZBlockSetGemModifier:
        case Steps::PZBlockSetGemModifier_ChanceToCreateGemMod:
            if (data[2] == int(GemModifier::Freeze)) break;
            At(data[0], data[1]).modifier = data[2];
            At(data[0], data[1]).owner = data[6];
            break;
        case Steps::PZBlockSetOwner: At(data[0], data[1]).owner = data[2]; break;
        case Steps::PinStartPin: // the game takes the modifiers of a beaten opponent away by itself
            if (data[0] == kOpponent && health[kOpponent] == 0)
                for (auto& [cell, gem] : gems)
                    if (gem.owner != kUser) gem.modifier = 0;
            break;
        case Steps::SpawnBlock: {
            ASSERT_EQ(At(data[0], data[1]).color, 0) << "a gem arrives on another: " << text;
            const std::string id = Split(text, ',')[3];
            for (GemType type : All<GemType>())
                if (ToUpper(NameOf(type)) + "_GEM" == id) At(data[0], data[1]) = {int(type)};
            ASSERT_NE(At(data[0], data[1]).color, 0) << id;
            break;
        }
        case Steps::BoardSwapRow:
            for (int i = 0; i < 8; ++i) std::swap(At(i, data[0]), At(i, data[1]));
            break;
        case Steps::BoardSwapColumn:
            for (int i = 0; i < 8; ++i) std::swap(At(data[0], i), At(data[1], i));
            break;
        case Steps::RandomizeBlocks: {
            const auto before = gems;
            ASSERT_EQ(data.size(), 128u);
            for (int i = 0; i < 64; ++i) At(data[size_t(2 * i)], data[size_t(2 * i + 1)]) = before.at({i % 8, i / 8});
            break;
        }
        case Steps::PZBlockChangeGemType: At(data[0], data[1]).color = data[2]; break;
        case Steps::SetHP:
            ASSERT_GE(data[1], 0);
            ASSERT_LE(data[1], data[2]);
            health[size_t(data[0])] = data[1];
            break;
        case Steps::FlipGemBoard: facing = data[0]; break;
        case Steps::SwitchTurn:
            ASSERT_EQ(facing, data[0]) << "the board lies the wrong way round";
            turn = data[0];
            ++turns;
            break;
        default: break;
        }
    }
};

// One superstar against another, or more of them.
struct Bout {
    explicit Bout(const std::string& setup = "{}", const Value& more = ValueMap{}) : match(content, Said(more), BattleSetup::Read(setup))
    {
        watcher.See(match.Begin());
    }
    static Value Said(const Value& more)
    {
        const auto superstar = [](const char* id, ValueList moves) {
            return ValueMap{{"ID", id}, {"Level", 3}, {"AILevel", 3}, {"Loadout", std::move(moves)}};
        };
        const Value said = ValueMap{{"randomSeed", 7},
            {"playerWrestlersList", ValueList{superstar("SS_1011B", {"JawJab", "PaperCut", "Finisher101"}), nullptr}},
            {"opponentWrestlersList", ValueList{superstar("SS_1021B", {"PianoDrop", "GroundShake"})}}};
        for (const auto& [key, value] : more.Map()) said.Set(key, value);
        return said;
    }
    Frame Play(UserActions intent, const std::string& data = "")
    {
        if (intent == UserActions::SwapGems) watcher.SwapByHand(data); // the finger has moved them already
        std::vector<Frame> frames = match.Answer(intent, data);
        for (const Frame& frame : frames) watcher.See(frame);
        std::string seen, real;
        for (Cell cell : Board::AllCells()) {
            const Watcher::Gem& gem = watcher.gems[{cell.column, cell.row}];
            seen += std::to_string(gem.color) + ":" + std::to_string(gem.modifier) + " ";
            real += std::to_string(int(match.board.At(cell).color)) + ":" + std::to_string(int(match.board.At(cell).modifier)) + " ";
        }
        EXPECT_EQ(seen, real) << match.ToText();
        return std::move(frames.back());
    }

    static inline SampleContent content;
    Match match;
    Watcher watcher;
};

std::string LastData(const Frame& frame, Steps wanted)
{
    std::string data;
    for (const BattleAction& action : frame.data.battleaction())
        for (const BattleStep& step : action.battlestep())
            if (Steps(step.step()) == wanted) data = step.data();
    return data;
}

// Gems that answer the question of step ShowAbilityUserInput.
std::string Eligible(const Match& match, const std::string& asked)
{
    const std::vector<int> fields = NumbersIn(asked);
    std::string cells;
    int left = fields[1];
    for (Cell cell : Moves::Eligible(match, kUser, {Choice::Kind(fields[0]), fields[1], GemType(fields[2]), GemModifier(fields[3])}))
        if (left-- > 0) cells += (cells.empty() ? "" : ",") + std::to_string(cell.column) + "," + std::to_string(cell.row);
    return cells;
}

} // namespace

// All quests once, played by the computer: every frame can be followed, and every match ends.
TEST(BattleServer, PlaysEveryQuestOfTheRoad)
{
    TestRun run;
    const Tables tables(Bout::content, 0);
    int won = 0, quests = 0;
    for (const Record& quest : tables.All("Quest")) {
        ValueList ids, opponents;
        for (int place = 0; place < 5; ++place) {
            const std::string id = quest.Text("B" + std::to_string(place));
            for (const Record& row : tables.All("QuestLoadouts")) {
                if (id.empty() || row.Text("LoadoutID") != id) continue;
                ids.push_back(id);
                opponents.push_back(ValueMap{{"ID", row.Text("A0")}, {"Level", row.Int("A1")}, {"AILevel", row.Int("A2")}});
                break;
            }
        }
        if (opponents.empty()) continue; // against people
        const std::string rules = quest.Text("A3");
        const auto has = [&](const char* rule) { return rules.find(rule) != rules.npos; };
        const std::string best = opponents[0]["ID"].Text();
        const Value superstar =
            ValueMap{{"ID", best}, {"Level", opponents[0]["Level"]}, {"Loadout", ValueList{"JawJab", "BearHug", "SmallPrint"}}};
        Bout bout("{}",
            ValueMap{{"currentActiveQuestId", quest.Text("QuestID")}, {"questLoadoutIDList", ids}, {"opponentWrestlersList", opponents},
                {"playerWrestlersList", ValueList{superstar, superstar, superstar}}, {"isSurvivalMatch", has("Survival")},
                {"hasAlterGemWeightMode", has("AlternateGemRate")}, {"hasGemModSpawnMode", has("GemModSpawn")}});
        int turns = 0;
        for (; !bout.match.IsOver() && turns < 200 && !testing::Test::HasFailure(); ++turns)
            bout.Play(bout.match.AwaitsRevival() ? UserActions::Quit : UserActions::UseAutoPlay);
        ASSERT_TRUE(bout.match.IsOver()) << quest.Text("QuestID") << " does not end: " << bout.match.ToText();
        ++quests;
        won += bout.match.Winner() == kUser;
    }
    EXPECT_GT(won, quests / 4);
    EXPECT_LT(won, quests);
}

// Every move there is, used once by the player and once by the computer, on a board full of special gems.
TEST(BattleServer, KnowsEveryMove)
{
    TestRun run;
    const Tables tables(Bout::content, 0);
    for (const Record& row : tables.All("Ability")) {
        const std::string id = row.Text("ID");
        EXPECT_TRUE(Moves::IsKnown(tables.Find("AbilityTriggerScript", row.Text("B4")).Text("A0"))) << id;
        const Value superstar = ValueMap{{"ID", "SS_1012S"}, {"Level", 5}, {"Loadout", ValueList{id}}};
        Bout bout(R"({"meters": 1, "gems": [[3, 3, "Blast", 1], [4, 4, "Countdown", 3], [1, 6, "Freeze", 1], [6, 1, "Reinforced", 1]]})",
            ValueMap{{"playerWrestlersList", ValueList{superstar}}, {"opponentWrestlersList", ValueList{superstar, superstar}}});
        const bool isDefensive = row.Flag("B7");
        const Frame used = bout.Play(UserActions::UseAbility, "0,0");
        ASSERT_EQ(used.data.battleaction_size() > 0, !isDefensive) << id;
        if (isDefensive) continue;
        const std::string asked = LastData(used, Steps::ShowAbilityUserInput);
        EXPECT_EQ(!asked.empty(), bool(Moves::ChoiceFor(Move::Read(tables, id, 1)))) << id;
        if (!asked.empty()) bout.Play(UserActions::AbilityUserInputConfirm, Eligible(bout.match, asked));
        EXPECT_EQ(bout.match.InRing(kUser).moves[0].filled < bout.match.InRing(kUser).moves[0].cost, true) << id;
        for (int turn = 0; turn < 3 && !bout.match.IsOver() && !bout.match.AwaitsRevival(); ++turn) bout.Play(UserActions::UseAutoPlay);
        if (HasFailure()) FAIL() << id << ": " << bout.match.ToText();
    }
}

// It has cost its charge already.
TEST(BattleServer, NothingPassesTheMoveThatHasAskedForGems)
{
    TestRun run;
    const Value superstar = ValueMap{{"ID", "SS_1012S"}, {"Level", 5}, {"Loadout", ValueList{"SmallPrint"}}};
    Bout bout(R"({"meters": 1})", ValueMap{{"playerWrestlersList", ValueList{superstar}}});
    const std::string asked = LastData(bout.Play(UserActions::UseAbility, "0,0"), Steps::ShowAbilityUserInput);
    ASSERT_NE(asked, "");
    for (const auto& [intent, data] : {std::pair{UserActions::SwapGems, "2,7,3,7"}, {UserActions::UseAbility, "0,0"},
             {UserActions::SwitchTag, "0,0"}, {UserActions::UseConsumable, "0"}, {UserActions::ReconnectNormalBattle, ""}})
        EXPECT_EQ(LastData(bout.Play(intent, data), Steps::ShowAbilityUserInput), asked) << NameOf(intent);
    const Frame frame = bout.Play(UserActions::UseAutoPlay); // chooses as well
    ASSERT_GT(frame.data.battleaction_size(), 0);
    EXPECT_EQ(Steps(frame.data.battleaction(0).battlestep(0).step()), Steps::PlayerAIConfirmUseAbility);
}

// The game lets nobody point at a gem that works for both sides.
TEST(BattleServer, AsksOnlyForGemsThatCanBeStolen)
{
    TestRun run;
    const Value superstar = ValueMap{{"ID", "SS_1012S"}, {"Level", 5}, {"Loadout", ValueList{"LostAndFound"}}};
    for (const auto& [gem, isAsked] : {std::pair{"Blast", false}, {"Multiplier", false}, {"Trap", false}, {"Charge", true}}) {
        Bout bout(R"({"meters": 1, "gems": [[3, 3, ")" + std::string(gem) + R"(", 2]]})",
            ValueMap{{"playerWrestlersList", ValueList{superstar}}});
        EXPECT_EQ(!LastData(bout.Play(UserActions::UseAbility, "0,0"), Steps::ShowAbilityUserInput).empty(), isAsked) << gem;
    }
}

TEST(BattleServer, RefusesWhatTheRulesForbid)
{
    TestRun run;
    const std::string quiet =
        R"({"board": ["KRBGYPKR", "BGYPKRBG", "YPKRBGYP", "KRBGYPKR", "BGYPKRBG", "YPKRBGYP", "KRBGYPKR", "RRGRKRBG"]})";
    const struct {
        UserActions intent;
        const char* data;
        std::vector<Steps> steps;
    } cases[] = {
        {UserActions::SwapGems, "0,0,1,0", {Steps::SwapBlocks, Steps::UndoSwapBlocks}}, // nothing matches
        {UserActions::SwapGems, "0,7,4,7", {Steps::SwapBlocks, Steps::UndoSwapBlocks}}, // no neighbours
        {UserActions::SwapGems, "7,7,8,7", {Steps::SwapBlocks, Steps::UndoSwapBlocks}},
        {UserActions::UseAbility, "0,0", {}}, // its meter is empty
        {UserActions::UseAbility, "0,9", {}},
        {UserActions::AbilityUserInputConfirm, "1,1", {}}, // nobody has asked
        {UserActions::SwitchTag, "0,0", {}},
        {UserActions::Resurrect, "", {Steps::InvalidResurrectAction}},
        {UserActions::DebugCheatWinOrLoseBattle, "0", {}},
    };
    for (const auto& c : cases) {
        Bout bout(quiet);
        const Frame answer = bout.Play(c.intent, c.data);
        std::vector<Steps> steps;
        for (const BattleAction& action : answer.data.battleaction())
            for (const BattleStep& step : action.battlestep()) steps.push_back(Steps(step.step()));
        EXPECT_EQ(steps, c.steps) << NameOf(c.intent) << " " << c.data;
        EXPECT_EQ(bout.match.InRing(kOpponent).health, bout.match.InRing(kOpponent).maximum);
    }
    Bout allowed(quiet);
    allowed.Play(UserActions::SwapGems, "2,7,3,7"); // three red ones
    EXPECT_LT(allowed.match.InRing(kOpponent).health, allowed.match.InRing(kOpponent).maximum);
}

// The line in the log brings a match back, gem by gem.
TEST(BattleServer, PlaysTheSameMatchFromTheSameLine)
{
    TestRun run;
    Bout first(R"({"seed": 11, "meters": 1, "marker": 6})");
    for (int turn = 0; turn < 4; ++turn) first.Play(UserActions::UseAutoPlay);
    Bout second(first.match.ToText());
    EXPECT_EQ(second.match.ToText(), first.match.ToText());
    for (int side : {kUser, kOpponent}) EXPECT_EQ(second.match.InRing(side).health, first.match.InRing(side).health);
    for (Cell cell : Board::AllCells()) EXPECT_EQ(second.match.board.At(cell).color, first.match.board.At(cell).color);
}

TEST(BattleServer, GivesThePinnedOneThreeTurns)
{
    TestRun run;
    int broken = 0, lost = 0;
    for (int seed = 0; seed < 30; ++seed) {
        Bout bout(R"({"health": [60, 100], "marker": 1, "seed": )" + std::to_string(seed) + "}");
        for (int turn = 0; turn < 9 && !bout.match.pin; ++turn) bout.Play(UserActions::UseAutoPlay);
        if (!bout.match.pin || bout.match.IsOver() || bout.match.AwaitsRevival()) continue; // the player was quicker, or has fallen over
        ASSERT_EQ(bout.match.pin->side, kUser);
        int turns = 0;
        for (; bout.match.pin && bout.match.pin->side == kUser && !bout.match.AwaitsRevival(); ++turns) bout.Play(UserActions::UseAutoPlay);
        EXPECT_LE(turns, 3);
        bout.match.AwaitsRevival() ? ++lost : ++broken;
        EXPECT_EQ(bout.watcher.counts[Steps::PlayPinKickoutAnimation], bout.match.Of(kUser).kickouts + bout.match.Of(kOpponent).kickouts);
    }
    EXPECT_GT(broken, lost); // most get up again
    EXPECT_GT(lost, 0);
}

TEST(BattleServer, LetsTheBeatenGoOnOnce)
{
    TestRun run;
    Bout bout(R"({"health": [1, 100], "marker": 11})");
    while (!bout.match.AwaitsRevival()) bout.Play(UserActions::UseAutoPlay);
    EXPECT_EQ(bout.watcher.counts[Steps::ShowResurrectionPopup], 1);
    bout.Play(UserActions::UseAutoPlay); // not before the question is answered
    EXPECT_TRUE(bout.match.AwaitsRevival());
    bout.Play(UserActions::Resurrect);
    EXPECT_GE(bout.match.InRing(kUser).health, bout.match.InRing(kUser).maximum / 3);
    while (!bout.match.IsOver()) bout.Play(UserActions::UseAutoPlay);
    EXPECT_EQ(bout.watcher.counts[Steps::ShowResurrectionPopup], 1);
    EXPECT_EQ(bout.match.helps.Count(), 1);
}

TEST(BattleServer, RunesMakeThemselvesFelt)
{
    TestRun run;
    const Value belts =
        ValueMap{{"currentBeltRuneBuffDict", ValueMap{{"SS_1011B", "1,Effect_Paint,1;1,Effect_Polish,1;1,Effect_Encore,0.5"}}},
            {"currentOpponentBeltRuneBuffDict", ValueMap{{"SS_1021B", "0,Effect_Guard,0.1"}}}};
    Bout bout("{}", belts);
    for (int turn = 0; turn < 8; ++turn) bout.Play(UserActions::UseAutoPlay);
    for (Steps step : {Steps::CreateGemColor, Steps::PZBlockSetGemModifier_ChanceToCreateGemMod, Steps::ShowActiveEffectExtraTurnR39,
             Steps::ShowGemDamageReductionStatus})
        EXPECT_GT(bout.watcher.counts[step], 0) << NameOf(step);
}

TEST(BattleServer, WhoComesInPaysMoreForASuppressedMove)
{
    TestRun run;
    const auto superstar = [](const char* id) { return ValueMap{{"ID", id}, {"Level", 3}, {"Loadout", ValueList{"JawJab", "PaperCut"}}}; };
    Bout bout("{}", ValueMap{{"playerWrestlersList", ValueList{superstar("SS_1011B"), superstar("SS_1021B")}}});
    const int cost = bout.match.Of(kUser).fighters[1].moves[0].cost;
    bout.match.InRing(kOpponent).buffs.push_back(
        {.id = "gag", .meaning = {BuffEffectType::Suppression, BuffType::Debuff}, .value = 3, .left = 1, .moves = 1});
    bout.Play(UserActions::SwitchTag);
    Move& move = bout.match.InRing(kUser).moves[0];
    EXPECT_EQ(move.cost, cost + 3);
    move.filled = move.cost;
    bout.Play(UserActions::UseAbility, "0,0");
    EXPECT_EQ(move.cost, cost) << "it was for one use";
}

TEST(BattleServer, APlayerOfThreeChoosesWhoComesIn)
{
    TestRun run;
    const auto superstar = [](const char* id) { return ValueMap{{"ID", id}, {"Level", 3}, {"Loadout", ValueList{"JawJab"}}}; };
    for (const auto& [data, comesIn] : {std::pair("0,0", 1u), std::pair("0,1", 2u)}) {
        Bout bout("{}", ValueMap{{"playerWrestlersList", ValueList{superstar("SS_1011B"), superstar("SS_1021B"), superstar("SS_1141B")}}});
        bout.Play(UserActions::SwitchTag, data);
        EXPECT_EQ(bout.match.Of(kUser).active, comesIn);
    }
}

// The screen shows the one in the ring first, whatever place he has in the line-up.
TEST(BattleServer, LootFollowsTheHealthOfWhomItIsDrawnBeside)
{
    TestRun run;
    const auto superstar = [](const char* id) { return ValueMap{{"ID", id}, {"Level", 3}, {"Loadout", ValueList{"JawJab"}}}; };
    const ValueList two{superstar("SS_1011B"), superstar("SS_1021B")}, three{two[0], two[1], superstar("SS_1141B")};
    const struct {
        const ValueList& team;
        size_t hurt;
        const char* counts;
    } cases[] = {{two, 0, "5,0,0|"}, {three, 0, "3,0,3,0|"}, {three, 2, "3,0,0,3|"}};
    for (const auto& c : cases) {
        Bout bout("{}", ValueMap{{"playerWrestlersList", c.team}});
        bout.Play(UserActions::SwitchTag, "0,0"); // the second one comes in
        bout.match.Of(kUser).fighters[c.hurt].health = 1;
        bout.match.frame = Frame(UserActions::SwapGems);
        bout.match.End(kUser);
        const std::string data = LastData(bout.match.frame, Steps::ShowLootBoxAnim);
        EXPECT_TRUE(data.starts_with(c.counts)) << data << " in place of " << c.counts;
    }
}

// Three players against a boss, each with a breaker of their own. Whoever is active plays on, uses it and asks others for theirs.
struct BossBout {
    BossBout(std::array<const char*, 3> breakers, const std::string& setup = "{}")
        : battle(Bout::content,
              {{"1", Player("me", "SS_1011B", breakers[0])}, {"2", Player("Gerda", "SS_1021B", breakers[1])},
                  {"3", Player("Horst", "SS_1171B", breakers[2])}},
              "me", "Boss_Sofa", BattleSetup::Read(setup), now)
    {
        watcher.See(battle.Begin());
    }
    static Value Player(const char* id, const char* superstar, const char* breaker)
    {
        const Value said = Bout::Said(ValueMap{{"playerID", id}, {"isBossMode", true}});
        said["playerWrestlersList"][0].Set("ID", superstar);
        said["playerWrestlersList"][0].Set("BBID", breaker);
        return said;
    }
    int See(const std::vector<Frame>& frames) // answers the type of the last one
    {
        for (const Frame& frame : frames) {
            watcher.See(frame);
            bossTurns += frame.data.isbossturn();
        }
        return frames.empty() ? 0 : frames.back().data.type();
    }
    void Gather()
    {
        See(battle.Answer(UserActions::UpdateSetupScreenInfo, "me,SS_1011B", now));
        for (const UserActions expected :
            {UserActions::UpdateSetupScreenInfo, UserActions::UpdateSetupScreenInfo, UserActions::PrepareBossBattle})
            EXPECT_EQ(See(battle.Tick(++now)), int(expected));
        See(battle.Answer(UserActions::FinishedIntroAnim, "me,SS_1011B", now));
    }
    void PlayToTheEnd(bool isActive)
    {
        for (int seen = 0; !battle.IsOver() && now < 5000; ++now) {
            See(battle.Tick(now));
            if (isActive && now % 4 == 0 && seen == bossTurns) See(battle.Answer(UserActions::UseAutoPlay, "", now));
            if (isActive && now % 20 == 1) See(battle.Answer(UserActions::UseBossBreaker, "", now));
            if (now % 5 == 0 && seen < bossTurns) See(battle.Answer(UserActions::SetBossActionEnded, "", now)), seen = bossTurns;
        }
        EXPECT_TRUE(battle.IsOver());
    }

    int64_t now = 1000;
    BossBattle battle;
    Watcher watcher;
    int bossTurns = 0;
};

// The players strike for a minute, then the boss strikes all of them, until one side has had enough.
TEST(BattleServer, SendsTeammatesAgainstABoss)
{
    TestRun run;
    for (const bool isActive : {true, false}) {
        BossBout bout({"BB_Chaotic", isActive ? "BB_Focused" : "BB_Defensive", "BB_Aggressive"});
        bout.Gather();
        bout.PlayToTheEnd(isActive);
        std::map<Steps, int>& counts = bout.watcher.counts;
        EXPECT_EQ(bout.battle.Played().Winner(), isActive ? kUser : kOpponent)
            << bout.now << " " << bout.battle.Played().InRing(kOpponent).health;
        EXPECT_GT(bout.bossTurns, 1);
        EXPECT_GT(counts[Steps::OnUseBossBreaker], 2);
        EXPECT_EQ(counts[Steps::PlayBossBreakerAnimation] > 0, isActive);
        EXPECT_EQ(counts[Steps::OnReceivedBBRequest] > 0, !isActive) << "whoever lets a full breaker lie is asked for it";
    }
}

// What the boss lays on the players ends after its turns, and a breaker takes it away before.
TEST(BattleServer, EndsWhatABossHasLaidOnThePlayers)
{
    TestRun run;
    for (const bool isCleansed : {false, true}) {
        BossBout bout({"BB_Vacuum", "BB_Cutter", "BB_Coffee"}, R"({"round": 8, "meters": 1})");
        bout.Gather();
        const int maximum = bout.battle.User().maximum;
        const auto pass = [&](int seconds) {
            while (seconds-- > 0) bout.See(bout.battle.Tick(++bout.now));
        };
        pass(65);
        EXPECT_LT(bout.battle.User().maximum, maximum);
        EXPECT_GT(bout.battle.Boss().shield, 0) << "only gems break it";
        bout.See(bout.battle.Answer(UserActions::SetBossActionEnded, "", bout.now));
        pass(1);
        if (isCleansed) bout.See(bout.battle.Answer(UserActions::UseBossBreaker, "", bout.now));
        EXPECT_EQ(bout.battle.User().maximum == maximum, isCleansed);
        pass(180);
        EXPECT_EQ(bout.battle.User().maximum, maximum);
        EXPECT_EQ(bout.battle.Boss().shield, 0);
    }
}

// A game that has lost its connection takes up the match where it was, however often it asks.
TEST(BattleServer, RepeatsWhatALostConnectionHasSwallowed)
{
    struct Wire : Socket {
        void Send(Kind, std::string data) override { frames.emplace_back().ParseFromString(data); }
        void SendRaw(std::string) override {}
        void Close(int, std::string reason) override { goodbye = reason; }
        void Drop() override {}
        void FallSilent() override {}
        std::vector<BattleActionData> frames;
        std::string goodbye;
    };
    TestRun run;
    std::vector<std::function<void()>> later;
    const Value said = Bout::Said(ValueMap{{"selectedConsumableIDs", ValueList{"Smelling_Salts"}}});
    const Value player = ValueMap{{"id", "me"}, {"battle", ValueMap{{"id", "b"}, {"battle_data", Json::Write(said)}}}};
    BattleSocket server(
        Bout::content, player, [&](int, std::function<void()> work) { later.push_back(std::move(work)); },
        [](const std::string& complaint) { ADD_FAILURE() << complaint; });
    const auto connect = [&](const std::string& battle = "b") {
        auto wire = std::make_shared<Wire>();
        server.Open(Request::Read("GET", "/battle/play?battleid=" + battle, {}, ""), wire);
        return wire;
    };
    const auto play = [](const std::shared_ptr<Wire>& wire, int index, UserActions type = UserActions::UseAutoPlay) {
        BattleActionData intent;
        intent.set_type(int(type));
        intent.set_index(index);
        intent.set_data("0");
        wire->onMessage(intent.SerializeAsString());
        return wire->frames.back().battleaction_size();
    };
    const auto first = connect();
    const int actions = play(first, 1);
    EXPECT_GT(actions, 0);

    const auto second = connect();
    ASSERT_EQ(second->frames.size(), 2u);
    EXPECT_EQ(second->frames[0].type(), int(kFirstFrame));
    EXPECT_EQ(second->frames[0].index(), 1);
    EXPECT_EQ(second->frames[0].battleaction_size(), first->frames[0].battleaction_size()) << "the first one may have been lost";
    EXPECT_EQ(second->frames[1].battleaction_size(), actions);
    EXPECT_EQ(play(second, 1), actions) << "what has been played is not played again";

    later.front()(); // he has moved since
    EXPECT_TRUE(second->goodbye.empty());
    later.back()(); // the time of an idle player is over
    EXPECT_EQ(second->goodbye, "server kick out");
    EXPECT_FALSE(player["battle_result"]["victory"].Bool());
    EXPECT_TRUE(player["battle_result"].Contains("has_left")) << "the home tells him, and no results";

    player["battle"].Set("id", "c");
    EXPECT_EQ(connect("b")->goodbye, "server kick out") << "before the next one has come up";
    const auto next = connect("c"); // on another phone, while this one still lies there with its match
    EXPECT_GT(play(next, 1), 0);
    const size_t frames = next->frames.size();
    second->onMessage(next->frames[0].SerializeAsString());
    EXPECT_EQ(connect("b")->goodbye, "server kick out");
    EXPECT_EQ(next->frames.size(), frames);
    play(next, 2);
    EXPECT_GT(next->frames.size(), frames) << "it goes on";
    EXPECT_EQ(player["battle"]["used_helps"].Count(), 0);
    play(next, 3, UserActions::UseConsumable);
    EXPECT_EQ(player["battle"]["used_helps"], Value(ValueList{"Smelling_Salts"})) << "whoever leaves it now doesn't get that back";

    player["battle"].Set("id", "e");
    connect("e");
    player["battle"].Set("id", "d"); // has begun since, but the game hasn't heard of it yet
    player.Set("battle_result", nullptr);
    later.back()();
    EXPECT_TRUE(player["battle_result"].IsNull()) << "that one isn't lost";
}
