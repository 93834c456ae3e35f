#pragma once
#include "localserver/Call.h"

// Makes the belt or rune that a generator of the tables describes, gives it to the player, and answers its record.
// Nothing for any other id.
Value GiveBeltOrRune(Call& call, const std::string& generator);
