#pragma once
#include "localserver/Call.h"
#include "localserver/people/Person.h"

#include <algorithm>
#include <array>
#include <vector>

// A brawl of a feud: two teams, whose members claim each other and fight. It is not stored: whoever asks gets what has happened since it
// began, played from the start, with the player's own claims and fights at their time.

struct BrawlFighter {
    std::string id; // of his row
    double health = 1;
};
struct BrawlMember {
    int who; // kNobody: the player
    std::string id, name;
    Value lineup;
    std::vector<BrawlFighter> fighters;
    int64_t score = 0;
    BrawlMember* claims = nullptr;
    int64_t claimedAt = 0; // by an act of that time
    std::string claimedBy;
    ValueList fights; // of who has claimed this one: whether he has won

    bool IsPlayer() const { return who == Person::kNobody; }
    BrawlFighter* FindFit()
    {
        const auto fit = std::ranges::find_if(fighters, [](const BrawlFighter& each) { return each.health > 0; });
        return fit == fighters.end() ? nullptr : &*fit;
    }
};
struct Brawl {
    std::array<std::vector<BrawlMember>, 2> sides; // the player's first
    int64_t end = 0;
    std::vector<std::pair<int64_t, bool>> news; // when somebody has claimed or fought, or else let go

    BrawlMember* Find(const std::string& id)
    {
        for (std::vector<BrawlMember>& side : sides)
            for (BrawlMember& member : side)
                if (member.id == id) return &member;
        return nullptr;
    }
    bool IsBeaten(size_t side)
    {
        return std::ranges::none_of(sides[side], [](BrawlMember& member) { return member.FindFit(); });
    }
};

// Up to that moment. `kept` is the record of MakeBrawl, in answers/Feud.cpp.
Brawl PlayBrawl(const Call& call, const Value& kept, int64_t until);

// ---- Superstars

constexpr size_t kPlacesInFeud = 5;
Value FullRecord(const Call& call, const Value& fighter); // as the server keeps those of players
ValueList LineupOfPlayer(const Call& call);               // by the numbers of his superstars, which stay the same when they rise
ValueList RecordsOfPlayer(const Call& call);              // of the same; null for a free place
Value RosterOf(const Call& call);                         // of the same, as the game asks for it
