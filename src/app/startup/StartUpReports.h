#pragma once

// What the start-up screen tells the analytics about the player's way into the game.
class StartUpReports {
public:
    static void GameLoad();        // on an installation that has not yet reached the game
    static void AutomaticLogin();  // the server knew the player of a new installation
    static void RestoredAccount(); // the player signed in to an earlier account
};
