#pragma once
#include "tests/app/HomeFixture.h"

// Somebody who is in a faction.
class FactionMember : public testing::Test, public Game, public HomeControls {
public:
    // Starts the game, with the server's clock so far ahead; false when the home never came.
    [[nodiscard]] bool Begins(int hoursAhead);
};
