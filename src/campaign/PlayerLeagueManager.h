#pragma once

// The player's way through the leagues.
class PlayerLeagueManager {
public:
    int CurrentLeagueLevel = 0;
};
