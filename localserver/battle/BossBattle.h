#pragma once
#include "localserver/battle/Match.h"

#include <string>
#include <vector>

namespace BattleServer {

// Several against a boss, each on a board of their own. While the players' time runs, all of them strike as often as they can; then the
// boss strikes them all. Here the teammates are the server's own: they are ready at once, and hit every few seconds.
class BossBattle {
public:
    // `players` is what the game has said of each in the room, `boss` the id of its row.
    BossBattle(const SampleContent& content, const ValueMap& players, const std::string& player, const std::string& boss, BattleSetup setup,
        int64_t now);

    Frame Begin();
    std::vector<Frame> Answer(UserActions intent, const std::string& data, int64_t now);
    std::vector<Frame> Tick(int64_t now); // once a second: what the server says by itself

    bool IsOver() const { return m_stage == Stage::Over; }
    const Match& Played() const { return m_match; } // by the user

    // ---- For the moves of the boss

    Fighter& User() { return m_match.InRing(kUser); }
    Fighter& Boss() { return m_match.InRing(kOpponent); }
    Match& OnBoard() { return m_match; }
    int Round() const { return m_round; }

private:
    // A special move against the boss, which charges by itself.
    struct Breaker {
        std::string id, deed; // what it does beside its blow
        int amount = 0, turns = 0;
        int seconds = 0;   // to charge
        int64_t ready = 0; // 0: has not begun to charge
        bool isToldReady = false;
        bool IsReady(int64_t now) const { return ready > 0 && now >= ready; }
    };
    struct Teammate {
        std::string id, superstar;
        int health = 1, maximum = 1, damage = 0;
        Breaker breaker;
        int toldState = 0; // as the game knows it
        int dealt = 0;     // in all
    };
    struct Attacks {
        int set = 0;
        std::vector<int> places; // in the boss's list of moves
    };
    enum class Stage { Gathering, Players, Boss, Over };

    Frame Speak(bool isBoss, int64_t end);
    Frame BeginPlayersTurn(int64_t now);
    Frame BeginBossTurn(int64_t now);
    std::vector<Frame> Strike(int64_t now);
    int BlowOf(const Teammate& one) const { return one.damage * (100 + m_fury) / 100; }
    Breaker ReadBreaker(const Record& lineUp) const;
    int Use(Breaker& breaker, const std::string& user, int64_t now, Frame& frame); // gives what it takes from the boss
    void HealTeam(int percent, const std::string& healer, const Breaker& breaker, Frame& frame);
    void SetFury(int percent, int turns);
    void CountFury();
    int PlayersSeconds() const { return int(m_match.tables.Tunable("BossPlayerTurnTimer", 60)); } // in each round
    static Value BeginCharge(Breaker& breaker, int64_t now);
    Frame TellCharges(int64_t now); // those that begin, and those that are full by now
    Frame TellTimeIsUp();
    Attacks NextAttacks() const;
    std::string HealthOfAll() const;
    std::string Praise() const; // everybody's title and score, as the end of the battle tells them
    void HitAll(int damage);
    std::vector<Frame> WithEnd(std::vector<Frame> frames);

    const Record m_boss;
    const std::string m_player;
    Match m_match; // of the user
    std::vector<Teammate> m_teammates;
    Stage m_stage = Stage::Gathering;
    std::string m_arrived; // who is there: "player,superstar-player,..."
    size_t m_arrivals = 0;
    int m_round = 0;
    int64_t m_latestStart, m_end = 0, m_stageEnd = 0, m_nextStrike = 0;
    Breaker m_breaker;               // the user's
    int m_firstHealth = 0;           // of the boss
    int m_fury = 0, m_furyTurns = 0; // a breaker makes all players hit harder by so many percent
};

} // namespace BattleServer
