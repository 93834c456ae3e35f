#pragma once
#include <string_view>

// What comes by itself on the home: one thing in each visit, so that the player gets to play. Whatever else is due waits until he
// comes back from somewhere that he went himself, and badges tell of it meanwhile.
//
//     if (HomeVisit::MayTell("frontEnd_offers_home_screen_r53")) UIManager::Instance()->QueuePush(...);
namespace HomeVisit {

bool MayTell(std::string_view what); // true once in a visit, and never before the day's calendar has had its turn
void HasTold(std::string_view what); // of what comes in any case
bool IsPassingBy();                  // on the way into a faction or out of it: a screen that opened now would keep him here
bool HasTaught();                    // a lesson: the next one waits until after a match
bool IsCalendarKnown();              // whether it will come; not in the first moments after the start

void Teach(); // for the lessons

// ---- For the home itself

void Begin();                        // from the start or from a battle
void Leave(std::string_view screen); // for this one
int Arrivals();                      // from start or battle, in this run

} // namespace HomeVisit
