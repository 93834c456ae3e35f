#pragma once
#include "localserver/Call.h"

struct Deed;

// Players who come back after a long time, by the server's clock. Two weeks: a letter with presents, and a challenge with a task more
// each day. A few days: a small present.
void NoteVisit(Call& call); // with each login
void TellLoginOfReturning(Call& call, const Value& login);
constexpr const char* kOfferForReturning = "Offer_Back";
std::string OfferForReturning(const Call& call); // as long as there are tasks
bool IsPresentWaiting(const Call& call);         // for a short absence
void CountForReturning(Call& call, const Deed& deed);
