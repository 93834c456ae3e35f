#pragma once
#include "localserver/battle/BattleSetup.h"
#include "localserver/battle/Board.h"
#include "localserver/battle/Dice.h"
#include "localserver/battle/Fighter.h"
#include "localserver/battle/Frame.h"
#include "localserver/battle/Hold.h"
#include "localserver/battle/Modifiers.h"
#include "localserver/battle/Pin.h"

#include <functional>
#include <optional>
#include <vector>

namespace BattleServer {

struct Deed;
struct MatchKind;

inline constexpr int kUser = 0, kOpponent = 1;

struct Side {
    Fighter& Now() { return fighters[active]; }
    const Fighter& Now() const { return fighters[active]; }
    std::optional<size_t> Next() const; // the next one of the line-up who still stands, if any

    std::vector<Fighter> fighters;
    size_t active = 0; // the one in the ring
    int tagWait = 0;   // turns until another may come in
    int kickouts = 0, lootGems = 0, healed = 0;
};

// All that breaks in one go hits once.
struct Blow {
    int damage = 0, rounds = 0;
    int heals = 0, hurts = 0; // whoever breaks the gems
    bool hasFive = false;
};

// One battle between two sides, decided here: the game tells what its player wants and shows what comes back.
//     Match.cpp    intents, and whose turn it is
//     Gems.cpp     what matches, breaks and falls
//     Blows.cpp    what that does to those who fight
//     Runes.cpp    what makes itself felt without anybody's doing
//     Figures.cpp  what the game is told of the whole
class Match {
public:
    // `battle` is what the game has said of both sides.
    Match(const SampleContent& content, const Value& battle, BattleSetup setup);
    Match(const Match&) = delete;
    ~Match();

    Frame Begin();
    // The last one answers the intent; those before it are for the second lane.
    std::vector<Frame> Answer(UserActions intent, const std::string& data);

    bool IsOver() const { return m_winner.has_value(); }
    bool AwaitsRevival() const { return m_awaitsRevival; } // beaten, and asked whether to go on
    int Winner() const { return m_winner.value_or(kOpponent); }
    int Stars() const { return m_stars; }
    bool IsTimed() const { return battle.Flag("isWebGT"); }
    std::string ToText() const { return m_setup.ToText(); } // brings this match back

    // ---- Sides

    Side& Of(int side) { return sides[size_t(side)]; }
    const Side& Of(int side) const { return sides[size_t(side)]; }
    Fighter& InRing(int side) { return Of(side).Now(); }
    const Fighter& InRing(int side) const { return Of(side).Now(); }
    bool IsHeld(int side) const { return (pin && pin->side == side) || (hold && hold->side == side); } // pinned or in a hold

    // ---- Gems

    enum class Why { Match = 1, Move, Four, Line, Blast }; // a gem breaks
    struct Broken {
        Cell cell;
        Why why;
        GemType color; // of its row, which a rainbow gem may have joined
        int place = 0; // in that row
    };
    Blow Break(std::vector<Broken> broken); // these, or what matches, and all that matches then
    void Modify(Cell cell, GemModifier modifier, int value, int owner, const Move* move, bool bySnow = false, bool bySmoke = false);
    void Recolor(Cell cell, GemType color);
    void ForgetModifiers(); // of all but the user's gems
    // They show where a move lands, and stay there until their gem breaks or they are taken away. Some tell what the gem becomes.
    enum class Stamp { OfMove, OfNewModifier, OfNewColor };
    void ShowStamps(const std::vector<Cell>& cells, Stamp look = Stamp::OfMove, GemModifier modifier = GemModifier::None, int counter = 0);
    void EndStamps(const std::vector<Cell>& cells);
    void ShuffleIfStuck();

    // ---- Blows

    int DamageOf(int side, const Gem& gem, GemType color) const; // as the game tells it before
    void Hit(int side, const Blow& blow);
    void Heal(int side, int health);
    void Lose(int side, int health); // without a blow
    void Charge(int side, Move& move, int points);
    void Trigger(int side, EffectConditionType what, GemType color = GemType::None, GemModifier modifier = GemModifier::None);

    void CountLastingEffects(int side); // before the bearer's turn

    void Note(int side, const Deed& deed); // for matches in which deeds count

    void TellStrength(Frame& to) const; // of the user, after something has changed it
    void Restore();                     // for a game that has lost its way
    void AskForGems();                  // once more, while a move waits for them

    // ---- Turns

    void ChangePlaces(int side, size_t fighter); // with the one in the ring
    void CheckGenders(int side, bool isOwnWish); // after somebody has come in there
    void End(int winner);

    const Record battle;
    const Tables tables;
    const Modifiers modifiers;
    const Record quest; // none in battles without one
    Dice dice;
    Board board;
    std::array<Side, 2> sides;
    int turn = kUser, shownTurn = kUser; // who acts; whose turn the game shows
    int turnCount = 0;                   // of the user
    int marker = Rules::kMiddle;
    bool hasMarker = true; // it stands still in some kinds of match
    bool isTagMatch = false;
    const bool isAgainstBoss; // who waits until the user has no more time, and cannot be pinned
    std::optional<Pin> pin;
    std::optional<Hold> hold;
    std::vector<const MatchKind*> kinds;
    int64_t score = 0, endTime = 0;      // the time only in timed matches, in seconds
    Frame frame{kFirstFrame};            // that is being written
    std::function<std::string()> praise; // what the end tells of the players, if anything

private:
    // A move of the user's side that is under way.
    struct Choosing {
        Move move;
        int slot = 0;
        bool isConsumable = false;
    };
    struct Outcome {
        bool endsTurn = false, hasMovedGems = false;
    };
    struct Strike;

    void Play(UserActions intent, const std::string& data);
    void PlaySwap(const std::string& data);
    void PlayMove(const std::string& data);
    void PlayConsumable(const std::string& data);
    void Revive();
    int SkillOfAutoPlay() const;

    bool CanUse(int side, const Move& move) const;
    void SpendMeter(int side, Move& move);
    void Ask(Choosing use);
    std::vector<Cell> ReadChoice(const std::string& data) const;
    void FinishChoice(const std::vector<Cell>& picked);
    Outcome Perform(int side, const Choosing& use, const std::vector<Cell>& picked);
    void FinishMove(int side, Outcome outcome);

    void GoOn();
    bool BeginTurn(int side);
    void ContinueTurn(int side);
    void SwitchTurn(int side);
    void CountGems(int side);
    bool IsStunned(int side);
    void PlayGems(int side);
    void PlayBestTurn(int side);
    bool Tag(int side);
    bool SaveByPartner(int side);
    int TagCooldown(int side) const;
    void Defeat(int side);
    void ShowLoot();

    std::vector<Broken> FindBroken(Blow& blow);
    void TakeAlong(std::vector<Broken>& broken);
    void ShowRound(std::vector<Broken> broken, Blow& blow);
    struct Gust {
        bool isSmoke;
        Modifiers::Turned turned;
        std::vector<Cell> cells;
    };
    std::vector<Gust> ShowGusts(const std::vector<Broken>& broken);
    void BlowOver(const Gust& gust);
    void ShowFalls();
    void ModifyNew(Cell cell);
    bool RecolorQuietly(Cell cell, GemType color);
    bool WouldMatch(Cell cell, GemType color);
    std::vector<Cell> PlainGems();
    void ActByBuffs(int side);
    void ModifyByRune(int side, const Buff& buff);
    void DrainMeters(int attacker);
    void ShowModifier(Cell cell, bool bySnow = false, bool bySmoke = false);

    double AdvantageOf(int side) const;
    double StrengthOnTheMat(int side) const;
    void ShowHealth(int side);
    bool HitByMove(int side, const Move& move, int slot);
    void Land(Strike& strike);
    void ShowDefence(const Strike& strike);
    void MoveMarker(int victim, int damage, bool wasTired, bool pins);

    void UpdateFigures();
    void SuppressMoves(int side);
    std::string GemsAsText() const;
    std::string DamageAsText() const;
    void ShowFigures();
    std::string StatsAsText(int side) const;
    void ShowStats(int side, Steps step = Steps::GetPlayerStats);
    void ShowModifiers();
    void ShowTagCounters();

    BattleSetup m_setup; // with all that has been played
    int m_facing = kUser, m_next = kUser;
    std::array<double, 2> m_advantage{};
    double m_strengthOnTheMat = 1;
    std::array<std::array<int, 2>, 2> m_toldDefence{}; // percent, per attacker, of gems and of moves
    std::vector<std::pair<Cell, Gem>> m_reborn;        // take the places of gems that break
    bool m_hasLuck = false;                            // this turn is a present of a rune
    std::array<bool, 2> m_hasPainted{};                // a rune of that side, since its last turn
    bool m_movesCharge = false;                        // gems that a move breaks charge others
    std::optional<Choosing> m_choosing;
    bool m_awaitsRevival = false, m_hasRisen = false;
    std::optional<int> m_winner;
    int m_stars = 0;
    std::vector<Frame> m_sideFrames;
};

} // namespace BattleServer
