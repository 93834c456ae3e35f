#pragma once

// The end of a match that the game knew, and the player did not see: his phone died at the victory. The server has told it by then and
// writes no letter, so the next start makes up for it.
namespace UnseenResult {

void Note(bool isVictory); // the game has heard it
void Forget();             // it stands on the screen
void TellOfLastVisit();    // on the home

} // namespace UnseenResult
