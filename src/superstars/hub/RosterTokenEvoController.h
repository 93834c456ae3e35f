#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// Evolves a superstar for tokens on a screen of its own, "frontEnd_roster_management_evo", or shows what a fusion has made of it.
class RosterTokenEvoController : public UIScreen {
    COMPONENT(RosterTokenEvoController, UIScreen)
public:
    // Whether the player has what the next evolution or awakening takes: the tokens, and if asked the shards as well.
    static bool IsEvoRequiredTokenMeet(std::string_view wrestlerID, bool includeShards);

    void Setup() override {}
};
