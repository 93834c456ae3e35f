#pragma once
#include "localserver/Call.h"

// Days, weeks, months, tours and events end while the player is away, fights, or looks on. What he has earned by then and not fetched
// comes by mail. Each feature pays it where its record begins anew; this asks all of them, so that nobody has to open a page for it.
void EndWhatIsOver(Call& call);
