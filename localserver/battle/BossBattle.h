#pragma once
#include "localserver/battle/Match.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace BattleServer {

// Several against a boss, each on a board of their own. While the players' time runs, all of them strike as often as they can; then the
// boss strikes them all. Here the teammates are the server's own: they hit every few seconds, fall, get up again, ask for help and give it.
//     BossBattle.cpp   rounds, time, and what the player wants
//     BossTeam.cpp     the teammates
//     BossScripts.cpp  the moves of the boss
//     Breakers.cpp     the special moves against it
class BossBattle {
public:
    // `players` is what the game has said of each in the room, `boss` the id of its row.
    BossBattle(const SampleContent& content, const ValueMap& players, const std::string& player, const std::string& boss, BattleSetup setup,
        int64_t now);
    BossBattle(const BossBattle&) = delete;

    Frame Begin();
    std::vector<Frame> Answer(UserActions intent, const std::string& data, int64_t now);
    std::vector<Frame> Tick(int64_t now); // once a second: what the server says by itself
    std::vector<Frame> Restore();         // all there is, for a game that comes back or has lost its way

    bool IsOver() const { return m_stage == Stage::Over; }
    const Match& Played() const { return m_match; } // by the user

    // ---- For the moves of the boss, which write into the frame of the match

    Fighter& User() { return m_match.InRing(kUser); }
    Fighter& Boss() { return m_match.InRing(kOpponent); }
    Match& OnBoard() { return m_match; }
    int Round() const { return m_round; }

    // What stays for some turns, on the user or on the boss.
    struct Spell {
        std::string id;
        Steps step; // that tells the turns which are left
        std::function<std::string(int turns)> data;
        int turns = 1;
        std::function<void()> end;
        bool IsOfBoss() const { return step == Steps::SetBossBuffStats; }
        int since = 0; // the round
    };
    void Lay(Spell spell); // in place of the same one
    int Weakened(int amount) const { return amount * (100 - m_thickSkin) / 100; }
    void RaiseShield(const std::string& id, int strength, GemType gem, bool isByGems, int turns);
    void SlowBreakers(int percent); // until the next turn of the boss

private:
    // A special move against the boss, which charges by itself.
    struct Breaker {
        bool IsReady() const { return !id.empty() && charge >= 1; }

        std::string id, deed; // what it does beside its blow
        int amount = 0, turns = 0;
        int seconds = 0; // to charge
        double charge = 0;
        bool hasBegun = false, isToldReady = false, isAskedFor = false;
        int readySince = 0; // seconds
        int uses = 0;
    };
    enum class State { Comes = 1, Fights, Beaten, Away };
    struct Teammate {
        std::string id, superstar;
        int health = 1, maximum = 1, damage = 0;
        std::vector<Move> moves; // only shown
        Breaker breaker;
        State state = State::Comes;
        int64_t returns = 0; // who is away
        int dealt = 0;       // in all
        bool hasRisen = false;
        bool CanAct() const { return health > 0 && state != State::Away; }
    };
    struct Attacks {
        int set = 0;
        std::vector<int> places; // in the boss's list of moves
    };
    enum class Stage { Gathering, Players, Boss, Over };

    // ---- Rounds
    Frame Speak(bool isBoss) const;
    std::vector<Frame> Collect(std::vector<Frame> frames);
    std::vector<Frame> Gather();
    void Start(std::vector<Frame>& frames);
    Frame BeginPlayersTurn();
    void GiveTurnToUser();
    Frame BeginBossTurn();
    void TellTimeIsUp();
    Attacks NextAttacks() const;
    void HitAll(int damage);
    void CountSpells(bool ofBoss);
    void TellShield(Frame& frame, Steps step);
    void CountShield();
    void TellGrowingAttacks(Frame& frame, Steps step);
    void Rise();
    int PlayersSeconds() const { return m_setup.turnSeconds.value_or(int(m_match.tables.Tunable("BossPlayerTurnTimer", 60))); }

    // ---- The team
    void Strike();
    void TellTeam();
    void LoseAndFind();
    void AskForBreaker();
    void HitBoss(Teammate& one, int damage);
    std::string TeamAsText() const;
    std::string HealthOfAll() const;
    std::string Praise() const; // everybody's title and score, as the end of the battle tells them
    bool AreAllDown() const;
    Teammate* FindTeammate(const std::string& id);
    int BlowOf(const Teammate& one) const { return one.damage * (100 + m_fury.percent) / 100; }

    // ---- Breakers
    struct Effect {
        int percent = 0, turns = 0;
    };
    Breaker ReadBreaker(const Record& lineUp, size_t place) const;
    int Use(Breaker& breaker, const std::string& user); // gives what it takes from the boss
    void HealTeam(const Breaker& breaker, const std::string& healer);
    void GiveTime(const Breaker& breaker, const std::string& giver);
    void SpeedUp(const Breaker& breaker, const std::string& giver);
    void Cleanse(const Breaker& breaker, const std::string& cleaner);
    int StrikeTogether(const std::string& caller);
    void SetEffect(Effect& effect, int side, int percent, int turns);
    void CountEffects();
    std::string EffectsAsText() const;
    void ChargeBreakers();
    void TellCharge(const std::string& player, const Breaker& breaker);
    void ForEachBreaker(const std::function<void(const std::string& player, Breaker& breaker)>& visit);

    const BattleSetup m_setup;
    const Record m_boss;
    const std::string m_player;
    Match m_match; // of the user
    std::vector<Teammate> m_teammates;
    Frame m_aside{UserActions::UpdateBossBattleUI}; // what the second lane will hear next
    Stage m_stage = Stage::Gathering;
    std::string m_arrived; // who is there: "player,superstar-player,..."
    size_t m_arrivals = 0;
    int m_round = 0, m_firstSet = 0;
    int m_untouchable = 0; // the round in which nothing hurts the user, who has just got up
    int64_t m_now, m_latestStart, m_end = 0, m_stageEnd = 0, m_nextStrike = 0;
    std::vector<Spell> m_spells;
    struct Shield {
        std::string id;
        bool isByGems = false;
        int turns = 0, since = 0, told = 0;
    } m_shield;                               // how strong it is, the boss's own record says
    std::map<std::string, int> m_toldAttacks; // by script, how hard those will hit that grow
    Breaker m_breaker;                        // the user's
    int m_firstHealth = 0;                    // of the boss
    Effect m_fury, m_chill;                   // by breakers: the players hit harder, the boss softer
    int m_thickSkin = 0, m_skinTurns = 0;     // percent of what weakens the players that is lost on them
    int m_slowness = 0;                       // percent, of breakers
};

} // namespace BattleServer
