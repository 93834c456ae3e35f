#pragma once
#include "localserver/people/Acts.h"

#include "engine/core/Value.h"

#include <optional>

class Call;
class SampleContent;

// What people say in chats. The lines stand in the table "ChatLines", by the place where they fit.
namespace Talk {
// Everybody, the faction, its feud; what answers the player; who would like to come in; what a faction says of itself.
constexpr const char *kHall = "Hall", *kSofa = "Sofa", *kCorner = "Corner", *kAnswer = "Answer", *kDoor = "Door", *kMotto = "Motto";

std::string Line(const SampleContent& content, const Value& player, const char* place, uint64_t luck); // in the player's language
std::string LineInTurn(const Call& call, const char* place, const Habit& talking, const Act& act);     // not what has just been said
void WelcomeToFaction(Call& call);                                                                     // which the player has just joined
ValueList OwnCalls(Call& call); // for healing, as long as they are open
Value MakeMessage(const Person& who, const std::string& line, int64_t time, const std::string& faction = "", const std::string& team = "");
}

// What somebody answers the player, and after how many milliseconds.
struct Remark {
    Value MakeMessage() const;

    int after = 0;
    int who = Person::kNobody;
    std::string line, faction, team;
};
// None where nobody listens.
std::optional<Remark> AnswerTo(const Value& player, const SampleContent& content, const std::string& channel, const Value& said);
