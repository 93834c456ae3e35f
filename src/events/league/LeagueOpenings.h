#pragma once
#include "engine/core/List.h"

#include <string>

// What a league opens to the player who reaches it.
struct LeagueOpening {
    std::string text;    // in the player's language
    std::string picture; // its path

    static List<LeagueOpening> Chapters(int league); // roads, then tours
    static List<LeagueOpening> Features(int league);
    static std::string GetDiffModeString(int difficulty); // "" for an unknown one
};
