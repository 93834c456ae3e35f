#pragma once
#include <string>

// What the game remembers of its player's Play Games account: the one that it belongs to, or whom it is to stay apart from.
// Identities are those of ZQXGameCenterManager::GameCenterID.
class PlayGamesIdentity {
public:
    static std::string Stored(); // by which the game logs in; empty while it belongs to none
    // Whoever is signed in now:
    static void Store();   // the game belongs to him
    static void Decline(); // it does not, and he is asked about no more
    static bool IsDeclined();
    static bool IsNew();           // the game knows no such account yet
    static bool HasChangedHands(); // it knows others, but not him
};
