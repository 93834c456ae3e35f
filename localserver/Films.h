#pragma once
#include "localserver/Call.h"

// Films for rewards. The game reports that one was seen to its end, and the server pays for it.
bool IsSeenFilm(const Value& report);
void PayForFilm(Call& call);
Value SeenFilms(const Call& call); // as the game counts them
