#pragma once
#include "localserver/Call.h"

// The result of a match in a book that the server describes itself: what it pays, and where the player stands then.
// `team`: who has fought, by short ids.
void SendBookResult(Call& call, const Value& battle, const Value& result, const ValueList& superstars, const ValueList& team);
