#pragma once
#include "engine/core/Value.h"
#include "localserver/Answers.h"
#include "localserver/people/Race.h"

#include <optional>

// The player's faction: one of the people's that he has joined, or one that he has founded and to which they come. Its members
// follow from their numbers; the player's record keeps only where he is, who has come or gone since, and what he has changed.
//
//     const Club club(call.player);
//     if (club.Has(act.who)) call.Publish("Chat" + club.Id(), ...);
class Club {
public:
    explicit Club(const Value& player) : Club(player["faction"], player["id"].Text()) {}
    // Those that he has left to the others, the last one first: he may come back, and finds them as they were.
    static std::vector<Club> LeftBehind(const Value& player);
    static ValueList& RecordsLeftBehind(const Value& player);
    explicit operator bool() const { return !m_kept.IsNull(); } // he is in one

    std::string Id() const { return *this ? m_kept["syndicate_id"].Text() : ""; }
    std::string Name() const;
    const Value& Kept() const { return m_kept; } // its record, as the player's holds it
    bool IsFounded() const { return m_block.number == Faction::kReserve; }
    const Faction& Base() const { return m_block; } // of those who were there, or may come
    // All who have ever belonged to it, for what they do together; those who are gone leave it to the others.
    Crowd People() const { return {m_block.First(), m_arrived}; }
    bool Has(int person) const;
    std::vector<Person> Members() const; // without the player
    // Who has belonged to it and is gone, and since when: what they did until then for everybody stays.
    std::vector<std::pair<Person, int64_t>> Former() const;
    std::vector<Person> Knocking() const;

    // What counts of a race for it: all, or what comes after its founding; of a member's points, what comes after his own arrival.
    Race PartOf(Race race, int person = Person::kNobody) const;
    Ladder RanksIn(const Race& race, int64_t now, int64_t own) const; // of its members, with the player
    // Its place among factions, with the points of its members and what the player has won for it. None before it was founded.
    Ladder::Place PlaceIn(const Race& race, int64_t now, int64_t own) const;

    std::string OwnRole() const { return *this ? m_kept["role"].Text() : ""; } // empty for whoever has left
    bool IsOfficer() const;                                                    // the player may let people in, and show them the door
    std::string RoleOf(int person) const;
    void SetRole(const std::string& id, const std::string& role); // also the player's, under his id

    bool IsFull() const;
    // Who comes next of those whose league is high enough; none when it is full. Once all have been there, those who have gone think
    // better of it. All that the player has founded draw on the same people: who is in one of the `others` stays there, unless nobody
    // else is left and more are there than here.
    std::optional<Person> FindNewcomer(const std::vector<Club>& others = {}) const;
    bool Knows(const Person& person) const;                        // has been there before, if only at the door
    void Admit(const Person& person, int64_t time = NowSeconds()); // a newcomer, or somebody who has knocked
    void LetWait(const Person& newcomer, int64_t time = NowSeconds());
    void Dismiss(const Person& person); // also somebody who has knocked

    void NoteAct(const Person& person, int64_t time) const; // of which the player hears
    int64_t LastActOf(const Person& person) const;          // seconds since 1970; 0 for none

    int64_t Level() const;
    // How far it was when the player came; a faction that he has founded began with him.
    int64_t UsualLevel() const { return IsFounded() ? 1 : UsualLevelOf(m_block); }
    int64_t UsualExperience() const { return IsFounded() ? 0 : UsualExperienceOf(m_block); }

    // A faction of the people's as everybody else sees it.
    static int64_t UsualLevelOf(const Faction& faction);
    static int64_t UsualExperienceOf(const Faction& faction); // within its level
    static std::string UsualEmblemOf(const Faction& faction); // the key of its name
    static std::string UsualRoleOf(const Faction& faction, int person);
    std::string EmblemOf(const Faction& faction) const; // as rankings show it: the player's own may have chosen another

private:
    Club(const Value& kept, const std::string& player);
    ValueList& ListOf(const char* key) const;
    Value TimesOf(const char* key) const; // by the ids of people

    Value m_kept;
    std::string m_player;
    Faction m_block;
    int m_arrived;
};
