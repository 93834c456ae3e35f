#pragma once
#include "engine/core/Value.h"
#include "localserver/battle/Rules.h"

#include <array>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace BattleServer {

class Match;

// How a battle begins that somebody wants to look at. All keys may be left out:
//     {"seed": 7, "marker": 21}                                   the next blow pins
//     {"health": [100, 1], "meters": 1}                           percent per side; all moves are full
//     {"safe": 1}                                                 whoever beats the player sees him get up again; no loot
//     {"board": ["KRBGYPKR", ...], "falling": "RRR"}              rows from the top; what falls next. L is loot, W a rainbow gem
//     {"gems": [[3, 4, "Countdown", 2]], "force": ["dodge"]}      column, row, modifier, value; rolls that come true once
//     {"level": 5, "kind": "Survival", "played": [[20001, "3,4,3,5"]]}   the opponent's; the kind of match; what has happened already
//     {"kind": "Scoring"}                                         or "Timed": matches of the server's own books
//     {"moves": ["TablesTurned", "BearHug"]}                      all of the player's superstars have learned them, up to five
//     {"quest": "Q_QXN_005"}                                      the home leads there; without one, to the first of that kind
//     {"idle": 30}                                                seconds until the player counts as gone
//     {"round": 4, "breakers": ["BB_Chaotic", "BB_Focused"]}      against a boss: its turn; the user's and the teammates' special moves
//     {"turn": 10, "time": 60, "cut": 20}                         seconds: of the players' turn, of the whole, until the network is gone
//     {"lost": 3, "late": 5}                                      of all messages, both ways: one never comes, one after 8 s
struct BattleSetup {
    static BattleSetup Read(const std::string& json); // throws for what is none

    std::optional<unsigned> seed;
    std::vector<std::string> board, moves;
    std::string falling, kind, quest;
    struct Modified {
        int column, row;
        std::string modifier;
        int value;
    };
    std::vector<Modified> gems;
    std::optional<std::array<int, 2>> health;
    bool hasFullMeters = false, isSafe = false;
    std::optional<int> marker, level;
    int idleSeconds = Rules::kIdleSeconds;
    int lost = 0, late = 0;
    int bossSeconds = Rules::kBossBattleSeconds, cut = 0;
    std::optional<int> round, turnSeconds;
    std::vector<std::string> breakers;
    std::vector<std::string> force;
    std::vector<std::pair<int, std::string>> played;

    void Apply(Match& match) const; // all but the seed and what was played
    std::string ToText() const;     // with the same keys
};

} // namespace BattleServer
