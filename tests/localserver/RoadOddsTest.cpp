// How hard the road is: the battle server plays both sides of its quests.
#include "battle/rules/Enums.h"
#include "localserver/battle/BossBattle.h"
#include "localserver/battle/Match.h"
#include "localserver/SampleContent.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

using namespace BattleServer;

namespace {

constexpr int kBeginner = 1, kAutoPlay = 3; // skills

class RoadOdds : public testing::Test {
public:
    // A rung is a step of tier or star, from one star bronze. Moves stand where the last step has asked for them.
    Value Superstar(int number, int rung, int level) const
    {
        const int stars = 1 + rung / 3, moveLevel = rung == 0 ? 1 : 2 + (rung - 1) / 3;
        const std::string id = "SS_" + std::to_string(number) + std::to_string(stars) + "BSG"[rung % 3];
        const Value row = content.Row("Wrestler", id), prices = content.Row("TPTable", std::to_string(stars));
        int64_t points = 0;
        for (int step = 1; step < moveLevel; ++step) points += prices["L" + std::to_string(step)].To<int>();
        ValueList loadout, learned;
        for (const char* column : {"C0", "C1", "C2"}) {
            loadout.push_back(row[column]);
            learned.push_back(ValueMap{{"ID", row[column]}, {"Xp", points}});
        }
        return ValueMap{{"ID", id}, {"StartedRarity", 1}, {"Level", level}, {"Loadout", loadout}, {"InnateCards", learned}};
    }

    // Of so many matches, the part that somebody of this skill wins with superstars of this rung and level.
    double Odds(const std::string& quest, int rung, int level, int skill, int matches) const
    {
        ValueList own, others, loadouts;
        for (const Value& row : content.Table("QuestLoadouts").List()) {
            const std::string id = row["LoadoutID"].Text();
            if (!id.starts_with("L_" + quest + "_") || loadouts.Contains(id)) continue;
            loadouts.push_back(id);
            others.push_back(ValueMap{{"ID", row["A0"]}, {"Level", row["A1"]}, {"AILevel", row["A2"]}});
        }
        for (int number : {101, 114, 121}) // the second and third are not trained as well
            own.push_back(
                number == 101 ? Superstar(number, rung, level) : Superstar(number, std::max(0, rung - 2), std::max(1, level - 8)));
        own.resize(std::min(own.size(), others.size()));
        const Value said = ValueMap{{"currentActiveQuestId", quest}, {"questLoadoutIDList", loadouts}, {"playerWrestlersList", own},
            {"opponentWrestlersList", others}};
        int won = 0;
        for (int seed = 1; seed <= matches; ++seed) {
            Match match(content, said, BattleSetup::Read(R"({"seed": )" + std::to_string(seed * 31) + "}"));
            for (Fighter& fighter : match.Of(kUser).fighters) fighter.skill = skill;
            match.Begin();
            for (int turn = 0; turn < 200 && !match.IsOver() && !match.AwaitsRevival(); ++turn) match.Answer(UserActions::UseAutoPlay, "");
            const bool isWon = match.IsOver() && match.Winner() == kUser;
            if (isWon) EXPECT_GE(match.Stars(), 1) << "or the game would have it fought again";
            won += isWon;
        }
        return double(won) / matches;
    }

    // The same in pairs against another player's pair, so many rungs ahead. All use their moves.
    double OddsAgainstPeople(int rung, int ahead, int matches) const
    {
        const int foe = std::max(0, rung + ahead), level = 5 + 4 * rung;
        ValueList own, others;
        for (int number : {101, 114}) own.push_back(Superstar(number, rung, level));
        for (int number : {102, 122}) {
            const std::string id = "SS_" + std::to_string(number) + std::to_string(1 + foe / 3) + "BSG"[foe % 3];
            const Value row = content.Row("Wrestler", id);
            ValueList loadout, levels;
            for (const char* column : {"C0", "C1", "C2"}) {
                loadout.push_back(row[column]);
                levels.push_back(row[column].Text() + ":" + std::to_string(1 + foe / 2)); // as MovesOf has them
            }
            others.push_back(ValueMap{{"ID", id}, {"StartedRarity", 1 + foe / 3}, {"Level", level}, {"Loadout", loadout},
                {"AbilityIDs", levels}, {"AILevel", Tables(content, 0).Tunable("PVPAILevel", 0)}});
        }
        const Value said = ValueMap{
            {"currentActiveQuestId", "PVP_TagTeam"}, {"isPVP", true}, {"playerWrestlersList", own}, {"opponentWrestlersList", others}};
        int won = 0, used = 0;
        for (int seed = 1; seed <= matches; ++seed) {
            Match match(content, said, BattleSetup::Read(R"({"seed": )" + std::to_string(seed * 31) + "}"));
            for (Fighter& fighter : match.Of(kUser).fighters) fighter.skill = kAutoPlay;
            match.Begin();
            for (int turn = 0; turn < 200 && !match.IsOver(); ++turn)
                for (const Frame& frame : match.Answer(UserActions::UseAutoPlay, ""))
                    for (const BattleAction& action : frame.data.battleaction())
                        for (const BattleStep& step : action.battlestep())
                            used += Steps(step.step()) == Steps::ClearAbilityMeter && step.data().starts_with("1,");
            won += match.Winner() == kUser;
        }
        EXPECT_GT(used, matches / 2) << "they have moves, too";
        printf("   rung %d against %+d: %d of %d, they used %d moves\n", rung, ahead, won, matches, used);
        return double(won) / matches;
    }

    // Of so many battles, the part that four players of this strength win, or three with somebody who only looks on.
    enum class User { Plays, LooksOn };
    double OddsAgainstBoss(const std::string& boss, int rung, int level, int battles, User user = User::Plays) const
    {
        ValueMap players;
        const std::pair<int, const char*> team[] = {
            {101, "BB_Focused"}, {114, "BB_Chaotic"}, {121, "BB_Aggressive"}, {136, "BB_Defensive"}};
        for (const auto& [number, breaker] : team) {
            const Value superstar = Superstar(number, rung, level);
            superstar.Set("BBID", breaker);
            const std::string id = std::to_string(number);
            players.Set(id, ValueMap{{"playerID", id}, {"isBossMode", true}, {"playerWrestlersList", ValueList{superstar}}});
        }
        int won = 0;
        for (int seed = 1; seed <= battles; ++seed) {
            int64_t now = 0;
            BossBattle battle(content, players, "101", boss, BattleSetup::Read(R"({"seed": )" + std::to_string(seed * 31) + "}"), now);
            battle.Begin();
            battle.User().skill = kAutoPlay;
            battle.Answer(UserActions::FinishedIntroAnim, "", now);
            for (; !battle.IsOver(); ++now) {
                bool isBoss = false;
                for (const Frame& frame : battle.Tick(now)) isBoss = isBoss || frame.data.isbossturn();
                if (isBoss) battle.Answer(UserActions::SetBossActionEnded, "", now += 10);
                if (user == User::LooksOn) continue;
                if (now % 4 == 0) battle.Answer(UserActions::UseAutoPlay, "", now);
                if (now % 20 == 1) battle.Answer(UserActions::UseBossBreaker, "", now);
            }
            won += battle.Played().Winner() == kUser;
            printf("   %s rung %d level %d: %s after %d s, health %d of %d, boss %d of %d\n", boss.c_str(), rung, level,
                battle.Played().Winner() == kUser ? "won" : "lost", int(now), battle.User().health, battle.User().maximum,
                battle.Boss().health, battle.Boss().maximum);
        }
        return double(won) / battles;
    }

    const SampleContent content;
};

} // namespace

// The first five are won by everybody: also by who has not trained at all for the first three.
TEST_F(RoadOdds, LetNewcomersWin)
{
    const struct {
        const char* quest;
        int level, skill;
        double least;
    } cases[] = {
        {"Q_QXN_001", 1, kBeginner, 0.95},
        {"Q_QXN_002", 1, kBeginner, 0.9},
        {"Q_QXN_003", 1, kAutoPlay, 0.95},
        {"Q_QXN_004", 3, kAutoPlay, 0.9},
        {"Q_QXN_005", 3, kBeginner, 0.95},
        {"Q_QXN_007", 5, kAutoPlay, 0.85},
        {"Q_QXN_009", 5, kAutoPlay, 0.7},
    };
    for (const auto& [quest, level, skill, least] : cases) EXPECT_GE(Odds(quest, 0, level, skill, 20), least) << quest;
    EXPECT_LE(Odds("Q_QXN_009", 0, 1, kAutoPlay, 20), 0.5) << "the boss is for who has trained";
}

// A boss gets stronger at each level: a room of those who are ready for it wins, and the last one takes all four of the strongest.
TEST_F(RoadOdds, LetMatesBeatABoss)
{
    const struct {
        const char* boss;
        int rung, level;
    } cases[] = {
        {"Boss_Sofa", 0, 5}, {"Boss_Wardrobe_3", 1, 10}, {"Boss_Sofa_6", 8, 40}, {"Boss_Sofa_10", 14, 75}, {"Boss_Wardrobe_10", 14, 75}};
    for (const auto& [boss, rung, level] : cases) EXPECT_GE(OddsAgainstBoss(boss, rung, level, 3), 0.6) << boss;
    for (const char* last : {"Boss_Sofa_10", "Boss_Wardrobe_10"}) {
        EXPECT_LE(OddsAgainstBoss(last, 14, 75, 20, User::LooksOn), 0.2) << last << ": three are not enough";
        EXPECT_LE(OddsAgainstBoss(last, 6, 30, 3), 0.1) << last << " is for who has trained";
    }
}

// People win some 76, 62 and 50 percent against somebody weaker, as strong and stronger.
TEST_F(RoadOdds, LetShowdownsBeWonAndLost)
{
    int won = 0;
    for (const int rung : {1, 4, 8})
        for (const int ahead : {-1, 0, 1}) won += int(100 * OddsAgainstPeople(rung, ahead, 20));
    EXPECT_GT(won / 9, 45);
    EXPECT_LT(won / 9, 80);
}
