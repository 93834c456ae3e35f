#pragma once
#include "localserver/Call.h"
#include "localserver/SampleContent.h"

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

// Somebody who plays day after day, by the local server's own answers and its battles. No game runs, so weeks are over in seconds.
//
//     Regular regular(content, /*matches*/ 12, /*seed*/ 1);
//     for (int day = 1; day <= 90; ++day) print(regular.PlayDay(day));
//     Regular.cpp   what he claims, opens and buys, and with whom he spends his evenings
//     Training.cpp  what he does for his superstars
//     Ring.cpp      whom he sends, and how he fares
//     Newcomer.cpp  his first evening
class Regular {
public:
    Regular(const SampleContent& content, int matches, int seed, bool hasFavourites = false); // he trains these six and nobody else

    Value PlayDay(int day); // what came of it
    // Which of so many first matches he loses. He takes the line-up that the game offers, and what it says before and after a match.
    enum class Habit { Trains, RaisesLevels, DoesAsHeIsTold };
    ValueList PlayFirstMatches(int count, Habit habit);
    std::vector<Value> fights;                                     // on the road: {"quest", "difficulty", "day", "won", "own", "foe"}
    std::map<std::string, std::map<std::string, int64_t>> changes; // of each item so far, by the request that brought or took it

private:
    // ---- The server

    // Its messages; none when it has refused.
    ValueList Ask(const std::string& path, const ValueMap& fields = {});
    Call Plain() const;
    std::map<std::string, int64_t> Purse() const;
    int64_t Has(const std::string& item) const { return Plain().BalanceOf(item); }
    void Wait(int64_t seconds);

    // ---- Evenings

    void Claim();
    void Open();
    void MeetFaction();
    void GoShopping();
    void Trade();
    void CareFor(const Value& poster);
    int64_t SpareOf(const std::string& item) const;
    void VisitShop(const std::string& kind, const ValueMap& fields);
    void FightShowdowns();

    // ---- Superstars

    std::vector<Value> ByTalent() const;
    int TalentOf(const Value& superstar) const;
    bool IsFemale(const Value& superstar) const;
    bool HasMoreToLearn(const Value& superstar) const;
    void Recruit();
    void TrainTeam();
    void Train(const Value& superstar);
    void RaiseLevel(const Value& superstar); // as far as the coins go
    bool TrainMoves(const Value& superstar);
    void Dress(const std::vector<Value>& best); // with belts, and plates on them
    void RaiseFlags();
    ValueMap Equipment(const Value& team) const; // as the game tells it to a battle

    // ---- The ring

    struct Place { // on the road
        std::string quest;
        int difficulty = 0;
    };
    bool IsDone(const Place& place, int stars = 1) const;
    Place NextOnRoad() const; // none when all is done that is open
    Place ToPractise();
    Value ChooseFor(const Value& foe, const std::string& needs, const std::vector<Value>& others);
    double HealthOf(const Value& superstar) const; // the share that is left; 0 for an injured one
    bool IsFit(const Value& superstar) const { return HealthOf(superstar) > 0.5; }
    void Heal(const Value& superstar); // with health packs, as far as he has some
    bool MayStandAgainst(const Value& superstar, const Value& foe, const std::string& needs, const std::vector<Value>& others) const;
    bool Fight(const Place& place, bool isOnRoad);
    bool Play(const Value& said, const ValueMap& battle);

    // ---- The first evening

    int TalentOfFoe(const Value& foe, const Value& loadout) const;
    Value TakeProposed(const Value& foe, const Value& loadout, const std::string& needs, const std::vector<Value>& others);
    void ListenBefore(const std::vector<Value>& team, const ValueList& foes, const ValueList& loadouts);
    void ListenAfterDefeat();
    void RaiseLowest(const std::vector<Value>& team);

    const SampleContent& m_content;
    Value m_player;
    int m_matches, m_seed, m_day = 0;
    int64_t m_now;
    bool m_hasFavourites;
    std::vector<Value> m_learners;     // whom he trains
    Value m_asked;                     // for whom the road waits, since it lets in his class alone
    std::map<std::string, int> m_lost; // today, by quest
    std::set<std::string> m_dry;       // colours whose points are missing
    bool m_isNewcomer = false;
    std::vector<Value> m_team; // of the last match of a newcomer
    int m_levels = 0, m_steps = 0, m_won = 0, m_fought = 0;
};
