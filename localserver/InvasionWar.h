#pragma once
#include "localserver/Call.h"
#include "localserver/people/Person.h"

#include <array>
#include <map>
#include <memory>

// Invasions. The map is not stored: whoever asks gets what the three teams have done since the battle began, played from the start,
// with the player's own attacks at their time. Stored are his team, what he has changed in it, his defences and his attacks.

// ---- Which one

struct Invasion {
    std::string id, state;
    int64_t preparation = 0, battle = 0, end = 0;
    bool IsPreparation() const { return state == "Preparation"; }
    bool IsBattle() const { return state == "Battle"; }
};
Invasion FindInvasion(const Call& call, const std::string& wanted = {}); // the one that runs, or the last one; or one that has begun
std::vector<Invasion> InvasionsBetween(const Call& call, int64_t begin, int64_t end); // whose battles begin then

// What the player has done in the present invasion; a new one begins without anything.
Value OwnInvasion(Call& call, const Invasion& invasion);
std::string OwnInvasionTeam(Call& call, const Invasion& invasion); // "faction:index"; empty without one
void MailInvasionPrize(Call& call);                                // of the last one, if nobody has claimed it
bool IsInAttack(const Call& call);                                 // in the ring: until that is over, no other invasion begins for him
void PayInvasionFight(Call& call);                                 // if there is one; the game hears it when it asks
void LeaveInvasionTeam(Call& call);                                // before he leaves his faction: he keeps his share
void EndLeftInvasionFight(const Call& call);                       // whoever has closed the game before its end has lost it
void NoteStoppedInvasionFight(const Value& player);                // the game has outlived the server, so it was nobody's defeat

// ---- Who. The player may be a guest in another faction's team, or have founded his own.

std::string FactionIn(const std::string& team);
int IndexIn(const std::string& team);
std::string OwnFactionId(const Call& call);
Faction FindFaction(const Call& call, const std::string& id);
std::string NameOfFaction(const Call& call, const std::string& id);
std::vector<Person> PeopleIn(const Call& call, const std::string& team);             // without the player, with guests
std::string HomeOf(const Call& call, const std::string& team, const Person& person); // the faction of one of them; empty for none
bool LeadsTeam(const Call& call);                                                    // the player leads his own
int InvasionTalentOf(const Person& person);
int64_t OwnInvasionTalent(const Call& call);                   // that of his best superstar; from the battle's beginning on it stays
bool IsLargeEnough(const Call& call, const std::string& team); // else it sits the battle out

// Three teams, in the order in which the map counts them. The player's may be any of them.
struct Sides {
    static constexpr int kTeams = 3;
    std::array<std::string, kTeams> teams;
    std::array<Faction, kTeams> factions{Faction(0), Faction(0), Faction(0)};
    int own = 0;
};
Sides FindSides(const Call& call, const Invasion& invasion, const std::string& ownTeam);

// ---- The battle

struct Attack {
    int64_t time = 0;
    int side = 0;
    std::string player, name;
    struct City* city = nullptr;
    size_t node = 0, slot = 0;
    bool isWon = false;
    uint64_t luck = 0;
    double roll = 0, strength = -1;       // 0 to 1; the latter of the player's, as people have their ability
    Value loadout, left;                  // of the player's: his superstars, and the health that the defenders have left
    int owner = Sides::kTeams;            // of the city at that time
    int64_t taken = 0;                    // since when
    std::shared_ptr<const Attack> holder; // of the place at that time
    int points = 0, cityPoints = 0;       // that it has brought; the latter when the city has fallen with it
};

struct Slot {
    std::map<int, Attack> beaten;         // by which side
    std::shared_ptr<const Attack> holder; // has won the place for the present owner, and stays there
    Value left;                           // what the player's team has left of its defenders
    bool isPair = false;
};

// Whoever beats the last node has won a city, and gets it after a while, unless others beat him there. Then it is rebuilt.
struct City {
    static constexpr int kNeutral = 4, kNobody = -1;
    static constexpr int64_t kDispute = 300, kRebuilding = 900; // s

    std::string Id() const { return std::to_string(position) + ":" + std::to_string(index); }
    std::string PlaceId(size_t node, size_t slot) const { return Id() + ":" + std::to_string(node) + ":" + std::to_string(slot); }
    bool IsBeaten(size_t node, int side) const;
    bool IsOpen(size_t node, int side) const;
    bool IsLast(size_t node) const { return next[node] == 0; }
    void Settle(int64_t time);

    int position = 0, index = 0; // as the server counts
    std::string layout;          // id of its row
    int owner = Sides::kTeams;   // a side, or kTeams for nobody
    bool isEmpty = false;        // nobody guards it
    std::vector<std::vector<Slot>> nodes;
    std::vector<int> next; // for each node, those behind it as bits
    int points = 0;        // for whoever takes it
    int winner = kNobody;
    int64_t comesAt = 0, taken = 0, rebuiltAt = 0;
};

struct War {
    static constexpr int kPointsOfWin = 10;
    static constexpr int kSecondsBetweenAttacks = 420;

    void Play(Attack attack, int multiplier);
    City* Find(const std::string& id);
    bool IsNear(const Call& call, const City& city, const Sides& sides, int side) const; // to land of that side
    int MultiplierOf(const Call& call, const Sides& sides, int side) const;              // of all its points: whole zones count more

    std::vector<City> map;
    std::array<double, Sides::kTeams> bonus{1, 1, 1}; // on each victory, by the talent of the whole team
    std::array<int, Sides::kTeams> points{};
    std::vector<Attack> attacks;
};
// Up to that moment.
War PlayWar(Call& call, const Invasion& invasion, const Sides& sides, int64_t until);

// ---- Who stands in a place. The war is played from its start, so what the player has changed there is kept, with the time since when
// the city has been his team's.

const Value* GuardAt(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot); // whom he has put there
void SetGuard(const Call& call, const City& city, size_t node, size_t slot, const Value& guard);        // null: nobody shall stand there
bool IsFree(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot);          // by his wish
Person UsualGuard(const Sides& sides, const City& city, size_t node, size_t slot);                      // or who has won the place

enum AboutInvasion : uint64_t { OfPlace = 611, OfRival, OfGuard, OfAttacks };
