#pragma once
#include "localserver/Call.h"

// The quests that the player has won at a difficulty, each with its stars.
Value DoneQuests(const Call& call, int64_t difficulty);

// The same by quest line and difficulty, as the game reads which quests a ticket may clear: {"Main": {"normal": {"Q_1": 3}}}.
// With a quest only that one.
Value ArchiveOf(const Call& call, const std::string& quest = "", int64_t difficulty = 0);
void TellCampaign(Call& call); // how far he has come in all chapters

// What a match brings is the player's as soon as it is over: by the time the game asks how it went, its week or tour may have ended.
// `call` tells the others of it, and whoever has left the match what he owns now.
void PayFinishedBattle(Call& call);
// At the game's start. One that was not over by then holds up no clock any more.
void TellOfLastBattle(const Call& call);
// What was paid for a rescue or a prop that the battle hasn't got to. It comes back once, whatever ends the match.
void GiveBackUnusedHelps(Call& call);
void LeaveLastMatch(Call& call); // before another one begins
// The same for any kind of match: the player's record of it, "battle" or "invasion", keeps the reply to the game's question.
void PayResults(Call& call, const std::string& record, const std::string& question, void (*results)(Call&));
void TellResults(Call& call, const std::string& record);             // that reply, as often as the game asks
void MailUnseenResults(const Call& call, const std::string& record); // a letter to whoever has neither left nor asked
bool IsInvasionBattle(const Call& call);                             // the last match that has begun was an attack there
// By this clock the player's weeks, tours and evenings end. During a match, and until it is paid, it stands where the match has begun:
// whoever begins in time gets what he was promised.
int64_t TimeOfPlay(const Call& call);

// ---- Fight cards: chapters that one locked line-up fights through

// Foes and superstars keep their wounds from match to match. The player's record of it ends with the run.
// The run in which a quest is fought; none for other quests, and before the player has joined.
Value RunOfQuest(const Call& call, const std::string& quest);
// "Token_Gold:3", which the first victory there pays to a line-up of that talent.
std::string PrizeInRun(const Call& call, const Value& run, const std::string& quest);
void NoteInRun(const Value& run, const std::string& quest, const Value& result);
ValueList EndRunsOfClosedCards(const Call& call); // their superstars are free again: what has changed of them
Value ProgressInCards(Call& call);                // of all, for the game's map; tells of those superstars
void JoinCard(Call& call);
void LeaveCard(Call& call);
