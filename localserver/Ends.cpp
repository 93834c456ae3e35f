#include "localserver/Ends.h"

#include "engine/core/Guard.h"

// Each in the source of its answers: brings the player's record up to this moment.
void EndLastBattle(Call& call); // first: it may belong to what has ended since
void EndOddJobs(Call& call);
void EndLeagueDay(Call& call);
void EndCalendarMonth(Call& call);
void EndContests(Call& call);
void EndShowdowns(Call& call);
void EndFightCards(Call& call);
void EndBooks(Call& call);
void EndFactionQuests(Call& call);
void EndInvasion(Call& call);
void EndInvasionSeason(Call& call);
void EndBossBattle(Call& call);
void EndBoxes(Call& call);
void EndReturning(Call& call);

void EndWhatIsOver(Call& call)
{
    if (call.player["beginner"].Bool()) return; // nothing has begun for him yet
    for (const auto end : {EndLastBattle, EndOddJobs, EndLeagueDay, EndCalendarMonth, EndContests, EndShowdowns, EndFightCards, EndBooks,
             EndFactionQuests, EndInvasion, EndInvasionSeason, EndBossBattle, EndBoxes, EndReturning})
        Guarded("what is over", [&] { end(call); }); // a damaged record keeps no other prize back
}
