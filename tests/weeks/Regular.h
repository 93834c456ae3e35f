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
class Regular {
public:
    Regular(const SampleContent& content, int matches, int seed);

    Value PlayDay(int day);    // what came of it
    std::vector<Value> fights; // on the road: {"quest", "difficulty", "day", "won", "own", "foe"}

private:
    // ---- The server

    // Its messages; none when it has refused.
    ValueList Ask(const std::string& path, const ValueMap& fields = {});
    Call Plain() const;
    int64_t Has(const std::string& item) const { return Plain().BalanceOf(item); }
    void Wait(int64_t seconds);

    // ---- Evenings

    void Claim();
    void Open();
    void MeetFaction();
    void GoShopping();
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
    bool IsFit(const Value& superstar) const;
    bool Fight(const Place& place, bool isOnRoad);
    bool Play(const Value& said, const ValueMap& battle);

    const SampleContent& m_content;
    Value m_player;
    int m_matches, m_seed, m_day = 0;
    int64_t m_now;
    std::map<std::string, int> m_lost; // today, by quest
    std::set<std::string> m_dry;       // colours whose points are missing
    int m_levels = 0, m_steps = 0, m_won = 0, m_fought = 0;
};
