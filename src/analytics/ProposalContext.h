#pragma once
#include "engine/core/Enum.h"

// What becomes of something that is offered to the player, and where. The reports carry these names.
ENUM(ProposalActionType, load = 0, open, accept, decline, complete)
ENUM(ProposalLocationType, store = 0, roster, loot, map, pvp, battle, faction, home, vip_room, home_screen_offer, league_hub)

struct ProposalContext {
    static constexpr const char* descStore = "store";

    ProposalLocationType location;
    std::string context;
};
